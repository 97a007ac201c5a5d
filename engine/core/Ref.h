#pragma once
#include <concepts>
#include <cstdint>
#include <stdexcept>

/// What a Ref can point to: scene objects and components. Each has a place in one table that outlives it.
class Tracked {
 public:
  Tracked();
  virtual ~Tracked();
  Tracked(const Tracked&) = delete;
  Tracked& operator=(const Tracked&) = delete;

 protected:
  /// From now on every Ref tests as null; -> still reaches it until the memory goes.
  void EndLife();
  /// A pooled copy is shown again, or goes back. Refs made while it was shown read as null afterwards; those made
  /// before its first showing, such as the fields of its own components, stay.
  void BeginShowing();
  void EndShowing();

 private:
  friend class RefBase;
  uint32_t slot_;
};

class RefBase {
 protected:
  static constexpr uint32_t noSlot = 0;

  static void Mark(const Tracked* thing, uint32_t& slot, uint32_t& life) {
    slot = thing->slot_;
    life = slots[slot].showing ? slots[slot].showing : slots[slot].whole;
  }
  static bool IsAlive(uint32_t slot, uint32_t life) {
    return life != 0 && (life == slots[slot].whole || life == slots[slot].showing);
  }
  static bool HasMemory(uint32_t slot, uint32_t life) { return life != 0 && life >= slots[slot].first; }

 private:
  friend class Tracked;
  /// Lives are counted for each slot and never used twice.
  struct Slot {
    uint32_t counter = 0;  // the last life given out
    uint32_t whole = 0;    // of the thing itself; 0 once it is destroyed
    uint32_t showing = 0;  // of a pooled copy in use; 0 while it isn't
    uint32_t first = 1;    // lives before this one have lost their memory
  };
  static Slot* slots;
};

/// Refers to an object or component without owning it: 16 bytes, passed by value. It tests as null once that is
/// destroyed or back in its pool; -> reaches it while its memory is there and throws after that.
template <class T>
class Ref : RefBase {
 public:
  Ref(T* thing = nullptr) : thing_(thing) {
    if (thing) Mark(thing, slot_, life_);
  }
  template <class U>
    requires std::convertible_to<U*, T*>
  Ref(const Ref<U>& other) : thing_(other.thing_), slot_(other.slot_), life_(other.life_) {}

  explicit operator bool() const { return thing_ && IsAlive(slot_, life_); }
  /// Null once the thing has ended.
  T* Get() const { return *this ? thing_ : nullptr; }
  T* operator->() const {
    if (!thing_ || !HasMemory(slot_, life_)) throw std::logic_error("a reference to nothing was used");
    return thing_;
  }
  T& operator*() const { return *operator->(); }

  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

 private:
  template <class U>
  friend class Ref;
  T* thing_;
  uint32_t slot_ = noSlot, life_ = 0;
};
