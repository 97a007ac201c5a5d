#pragma once
#include <string>

#include "engine/core/Observable.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"

/// Which character a tool is about. Many cards share one, and with it all that tools set: the first of them stands for
/// it.
class UnitPicker : public Component {
  FIELDS(Component, txtSelectedIndex, parentUnit, templateUnit)
  void OnStart() override;
  /// Whom a unit card shows: a row of content/skeleton/characters.json.
  static const std::string& GetResourceChar(const std::string& itemIndex);

  /// To a neighbour; after the last comes the first.
  void Step(int places);

  Ref<Label> txtSelectedIndex;
  Ref<Object> parentUnit;
  Template templateUnit;

  Rx<std::string> selectedIndexRx{"item_unit_unitcard_human_sword_01"};

 private:
  std::vector<std::string> indexes_;
};

class ItemUnitPick : public Component {
  FIELDS(Component, imgIcon, imgSelected, btnPick)
  Ref<Image> imgIcon, imgSelected;
  Ref<Button> btnPick;
};
