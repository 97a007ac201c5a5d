#include "engine/core/Subscriptions.h"

#include "engine/core/Component.h"

namespace {

int live = 0;
uint64_t additions = 0;

/// In a second group, which ends an item of another one.
class AlsoEnds : public GroupItem {
 public:
  explicit AlsoEnds(const Keep<GroupItem>& item) : item_(item) {}

 private:
  void OnEnd() override { item_->End(); }
  Keep<GroupItem> item_;
};

}  // namespace

int LiveSubscriptions() { return live; }

void GroupItem::Leave() {
  if (!group_) return;
  (previous_ ? previous_->next_ : group_->first_) = next_;
  (next_ ? next_->previous_ : group_->last_) = previous_;
  previous_ = next_ = nullptr;
  group_ = nullptr;
  --live;
  Release();  // the group's hold: this may be the item's end
}

void GroupItem::End() {
  if (!group_) return;
  Keep<GroupItem> keep(this);
  Leave();
  OnEnd();
}

Subscriptions::Subscriptions() : owner_(Component::BeingMade(this)) {
  if (owner_) nextOfOwner_ = std::exchange(owner_->groups_, this);
}

Subscriptions::~Subscriptions() {
  End();
  if (!owner_) return;
  Subscriptions** place = &owner_->groups_;
  while (*place != this) place = &(*place)->nextOfOwner_;
  *place = nextOfOwner_;
}

bool Subscriptions::Add(GroupItem& item) {
  Keep<GroupItem> keep(&item);
  item.added_ = ++additions;
  item.owner_ = owner_;
  if (ended_) {
    item.OnEnd();
    return false;
  }
  item.group_ = this;
  item.previous_ = last_;
  (last_ ? last_->next_ : first_) = &item;
  last_ = &item;
  ++live;
  item.Hold();
  return true;
}

void Subscriptions::AddToo(const Keep<GroupItem>& item) { Add(*new AlsoEnds(item)); }

void Subscriptions::Clear() {
  // What is added while the others end belongs to the next use.
  uint64_t last = additions;
  while (first_ && first_->added_ <= last) first_->End();
}

void Subscriptions::End() {
  ended_ = true;
  Clear();
}
