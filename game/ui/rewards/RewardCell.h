#pragma once
#include <optional>
#include <string>

#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

struct ItemConfigItem;

/// An item that was won or can be won: its picture in the frame of its rank. Cards of units fill the frame, anything
/// else lies inside it.
class RewardCell : public Component {
  FIELDS(Component, imgIcon, imgIconFull, txtAmount)
  void Show(const std::string& item, int64_t amount);

  Ref<Image> imgIcon, imgIconFull;
  Ref<Label> txtAmount;

 protected:
  /// Its own frame gives way to that of a rank and comes back for what has none. Null, with a line in the log, when
  /// there is no such item: then there is no picture either.
  const ItemConfigItem* ShowIcon(const std::string& item);
  virtual bool FillsFrame(ItemType type) const { return type == ItemType::unitcard; }

 private:
  std::optional<Picture> ownFrame_;  // while that of a rank stands in its place
};

/// Cells that come in one after another.
void PopIn(Object& cell, int place);
