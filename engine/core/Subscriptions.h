#pragma once
#include <cstdint>

#include "engine/core/Counted.h"

class Component;
class Subscriptions;

/// What a group can end: a subscription, a tween, a timer, a task.
class GroupItem : public Counted {
 public:
  ~GroupItem() override { Leave(); }

  /// Ends it and takes it out of its group. Ending twice is harmless.
  void End();
  bool IsEnded() const { return !group_ && added_; }
  /// The component whose group this is, for error messages; none outside the scene.
  Component* Owner() const { return owner_; }

 protected:
  virtual void OnEnd() = 0;
  /// Out of the group without OnEnd: the work is done.
  void Leave();

 private:
  friend class Subscriptions;
  GroupItem *previous_ = nullptr, *next_ = nullptr;
  Subscriptions* group_ = nullptr;
  Component* owner_ = nullptr;
  uint64_t added_ = 0;  // counts up over all groups; 0 before it is in one
};

/// A group of subscriptions and other work that ends together. One that is a member of a component ends with it,
/// for good.
class Subscriptions {
 public:
  Subscriptions();
  ~Subscriptions();
  Subscriptions(const Subscriptions&) = delete;
  Subscriptions& operator=(const Subscriptions&) = delete;

  /// Takes in an item and keeps it. False when the group has ended for good: then the item ends at once.
  bool Add(GroupItem& item);
  /// Also ends `item`, which lives in another group, when this one ends.
  void AddToo(const Keep<GroupItem>& item);
  /// Ends everything inside; the group stays usable.
  void Clear();
  /// Ends everything inside; what is added later ends at once.
  void End();
  bool IsEnded() const { return ended_; }
  bool IsEmpty() const { return !first_; }
  Component* Owner() const { return owner_; }

 private:
  friend class GroupItem;
  friend struct World;
  GroupItem *first_ = nullptr, *last_ = nullptr;
  Component* owner_ = nullptr;
  Subscriptions* nextOfOwner_ = nullptr;
  bool ended_ = false;
};

/// How many items live in groups. After a visit to a screen the number is what it was before.
int LiveSubscriptions();
