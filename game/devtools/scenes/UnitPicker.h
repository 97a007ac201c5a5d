#pragma once
#include <string>

#include "engine/core/Observable.h"
#include "engine/ui/ListView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Widgets.h"

/// Which unit card a tool is about. There are a thousand of them: those whose name holds what is typed. Many share one
/// character, and with it all that tools set.
class UnitPicker : public Component {
  FIELDS(Component, txtSelectedIndex, fieldFind, list, isOfCharacters)
  void OnStart() override;
  /// Whom a unit card shows: a row of content/skeleton/characters.json.
  static const std::string& GetResourceChar(const std::string& itemIndex);

  /// To a neighbour; after the last comes the first.
  void Step(int places);

  Ref<Label> txtSelectedIndex;
  Ref<TextInput> fieldFind;
  Ref<ListView> list;
  bool isOfCharacters = false;  // then each has one card, its first

  Rx<std::string> selectedIndexRx{"item_unit_unitcard_human_sword_01"};

 private:
  void Show(const std::string& part);
  std::vector<std::string> indexes_, shown_;
};

class ItemUnitPick : public Component {
  FIELDS(Component, imgIcon, imgSelected, btnPick)
  void Setup(UnitPicker& picker, const std::string& index);

  Ref<Image> imgIcon, imgSelected;
  Ref<Button> btnPick;
};
