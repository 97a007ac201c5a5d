#pragma once
#include <algorithm>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/ui/ListView.h"

/// Fills the ListView beside it with records. A screen derives one for each of its lists and registers it; `Item` is
/// the component on the list's cells and shows a record completely in `SetData`, for a cell gets another one at any
/// time. What it binds goes into its group `showing`.
template <class Item, class Data>
class VList_BasicListAdapter : public Component {
 public:
  void SetItems(std::vector<Data> items) {
    items_ = std::move(items);
    View().SetCount(Size(),
                    [this](Object& cell, int index) { Bind(*cell.template Get<Item>(), Items()[Place(index)]); });
  }
  void AddItemAtLast(Data item) { AddItems({std::move(item)}); }
  void AddItems(const std::vector<Data>& items) { AddItemsAt(Size(), items); }
  void AddItemsAt(int index, const std::vector<Data>& items) {
    if (items_.empty()) return SetItems(items);
    items_.insert(items_.begin() + std::clamp(index, 0, Size()), items.begin(), items.end());
    View().Changed(Size());
  }
  void RemoveItem(int index) { RemoveItemsFrom(index, 1); }
  void RemoveItemsFrom(int index, int count) {
    if (index < 0 || index >= Size()) return;
    items_.erase(items_.begin() + index, items_.begin() + std::min(index + std::max(count, 0), Size()));
    View().Changed(Size());
  }
  /// The first one that equals it.
  void Remove(const Data& item) {
    RemoveItem(static_cast<int>(std::find(items_.begin(), items_.end(), item) - items_.begin()));
  }
  /// Stands in for a source that takes its time: empty records come half a second later.
  void RetrieveDataAndUpdate(int count) {
    After(subs, 0.5, [this, count] { AddItems(std::vector<Data>(static_cast<size_t>(count))); });
  }
  const std::vector<Data>& Items() const { return items_; }
  ListView& View() const { return *object().template Get<ListView>(); }

 protected:
  /// Those who override it prepare the record or the cell and call the base.
  virtual void Bind(Item& item, const Data& data) { item.SetData(data); }

 private:
  static size_t Place(int index) { return static_cast<size_t>(index); }
  int Size() const { return static_cast<int>(items_.size()); }
  std::vector<Data> items_;
};

/// The same; how many cells stand in a line is the ListView's matter.
template <class Item, class Data>
using VList_BasicGridAdapter = VList_BasicListAdapter<Item, Data>;
