#pragma once
#include <string>
#include <vector>

#include "engine/ui/ListView.h"
#include "engine/ui/Widgets.h"
#include "game/data/ItemConfig.h"

/// A unit card: a press picks it.
class ItemUnitSkeleton : public Component {
  FIELDS(Component, btn, imgIcon, txtName, selected)
  void Setup(const ItemConfigItem& card);

  Ref<Button> btn;
  Ref<Image> imgIcon;
  Ref<Label> txtName;
  Ref<Object> selected;
};

/// The unit cards of one side for the skeleton tool. There are a thousand of them: those whose name holds what is
/// typed.
class ListUnitSkeletonScrollView : public Component {
  FIELDS(Component, list, fieldFind, teamType)
  void OnStart() override;

  Ref<ListView> list;
  Ref<TextInput> fieldFind;
  TeamType teamType = TeamType::team;

 private:
  void Show(const std::string& part);
  std::vector<const ItemConfigItem*> cards_;
};
