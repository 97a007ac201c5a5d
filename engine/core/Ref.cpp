/*
 * Gives each tracked thing a table slot that outlives it and numbers its lives there, so that a
 * Ref can tell them apart even after the slot is reused.
 */
#include "engine/core/Ref.h"

#include <vector>

RefBase::Slot* RefBase::slots = nullptr;

namespace {

std::vector<uint32_t>& FreeSlots() {
  static auto* free = new std::vector<uint32_t>();  // static things may still end after the program's last line
  return *free;
}

}  // namespace

Tracked::Tracked() {
  static auto* slots = new std::vector<RefBase::Slot>(1);
  if (FreeSlots().empty()) {
    slot_ = static_cast<uint32_t>(slots->size());
    slots->emplace_back();
    // Growing may move the table, so the shared pointer is set anew.
    RefBase::slots = slots->data();
  } else {
    slot_ = FreeSlots().back();
    FreeSlots().pop_back();
  }
  RefBase::Slot& slot = RefBase::slots[slot_];
  slot.whole = slot.first = ++slot.counter;
}

Tracked::~Tracked() {
  EndLife();
  RefBase::Slot& slot = RefBase::slots[slot_];
  // With counter at 2, first becomes 3: lives 1 and 2 now fail HasMemory, and the slot's next
  // thing starts with life 3.
  slot.first = slot.counter + 1;
  FreeSlots().push_back(slot_);
}

void Tracked::EndLife() { RefBase::slots[slot_].whole = RefBase::slots[slot_].showing = 0; }

void Tracked::BeginShowing() {
  RefBase::Slot& slot = RefBase::slots[slot_];
  slot.showing = ++slot.counter;
}

void Tracked::EndShowing() { RefBase::slots[slot_].showing = 0; }
