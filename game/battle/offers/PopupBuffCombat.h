#pragma once
#include <vector>

#include "engine/core/Template.h"
#include "game/app/LocalizedText.h"
#include "game/battle/view/BattlePopup.h"
#include "game/data/Enums.h"

/// Sells buffs for the battle, which waits meanwhile. Those of the kind `buy_buff` let a fallen castle stand up again;
/// whoever takes none of them begins the stage anew.
class PopupBuffCombat : public BattlePopup {
  FIELDS(BattlePopup, localizedDesc, tfParent, itemBuy_buff_adshop, itemBuy_buff_shop, itemBuy_buff)
  void OnClosePopup(bool isRunAnim) override;
  /// As BuffsOnOffer has it.
  void Setup(BuffType buffType, const std::vector<ConditionType>& conditionTypes);
  /// With all that helps while the battle goes on.
  static void Open();

  Ref<LocalizedText> localizedDesc;
  Ref<Object> tfParent;
  Template itemBuy_buff_adshop, itemBuy_buff_shop, itemBuy_buff;

 private:
  const Template& GetItemBuff(BuffType buffType) const;
  bool restarts_ = false;
};
