#pragma once
#include <vector>

#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/ui/units/UpgradeStatInfo.h"

struct ItemConfigItem;

/// Units that an offer brings, and what becomes of the selected one at its highest level.
class PopupInfoUnit : public BasePopup {
  FIELDS(BasePopup, txtLevel, txtRank, txtName, txtDescription, parent, templatePresenter, upgradeStatInfoListPresenter)
  /// At least one.
  void Setup(const std::vector<const ItemConfigItem*>& listUnits);
  void OnDestroy() override;

  /// Null while it isn't open.
  static inline Rx<const ItemConfigItem*> selectedRx;
  static Color ColorOf(RankType rank);

  Ref<LocalizedText> txtLevel, txtRank, txtName, txtDescription;
  Ref<Object> parent;
  Template templatePresenter;
  Ref<UpgradeStatInfoListPresenter> upgradeStatInfoListPresenter;

 private:
  void Show(const ItemConfigItem& unit);
};

Task<> OpenInfoUnit(std::vector<const ItemConfigItem*> units);
