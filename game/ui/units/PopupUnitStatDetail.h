#pragma once
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"
#include "game/data/StatEnums.h"
#include "game/ui/units/UnitHead.h"

/// Where a unit's stats come from: the unit itself, its growth, the castle, treasures and boosters.
class PopupUnitStatDetail : public BasePopup {
  FIELDS(BasePopup, head, txtUnitDesc, objSkill, imgSkill, localizedSkillDesc, parentStat, statItem)
  void Setup(int index_num);

  Ref<UnitHead> head;
  Ref<LocalizedText> txtUnitDesc, localizedSkillDesc;
  Ref<Object> objSkill;  // gone for a unit without a skill to use
  Ref<Image> imgSkill;
  Ref<Object> parentStat;
  Template statItem;

 private:
  void ShowSkill(const ItemConfigItem& unit);
  void ShowCosts(const ItemConfigItem& unit);
  void ShowStats(const ItemConfigItem& unit);
  void AddLine(GroupStatType stat, const std::string& value, const std::vector<std::string>& sources);
};

/// Of the unit that is selected in the menu.
Task<> OpenUnitStatDetail();
