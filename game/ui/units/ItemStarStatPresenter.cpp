/*
 * Draws one promotion stat from its config row and the player's level in it. Setup writes what
 * stays the same and then subscribes Show, which redraws the rest when the resources for the next
 * level or the unit's promotion level change. A press goes to LevelUp, which redraws nothing
 * itself: the new level reaches the screen through that subscription.
 */
#include "game/ui/units/ItemStarStatPresenter.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/text/Counting.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"
#include "game/ui/units/StatItemPresenter.h"
#include "game/ui/widgets/MyItemQuantity.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ItemStarStatPresenter);

namespace {

// The three numbers have to name a stat that the config has, since the result is dereferenced at
// once.
const UnitPromotionConfigItem::PromotionAttribute& Band(int index_num, int slot, int indexStat) {
  const std::string& unit = GetRow<ItemConfig>(index_num).index_name;
  return *PromotionsOf(unit).GetAttributeByPromoLevel(slot, indexStat);
}

}  // namespace

void ItemStarStatPresenter::OnStart() {
  btnLevelUp->onClick.Subscribe(subs, [this] { LevelUp(); });
}

void ItemStarStatPresenter::Setup(int index_num, int slot, int indexStat,
                                  const OrderedMap<GroupStatType, double>& statsBreak) {
  index_num_ = index_num;
  slot_ = slot;
  indexStat_ = indexStat;
  const auto& star = GetRow<StatDetailConfig>(Band(index_num, slot, indexStat).stat_ref).star_stat();
  const GroupStatType stat = GroupStatTypeExtension::ToGroupStatType(star.stat_type);
  // A stat that no break raises is missing from the map and counts as 0.
  const double* fromBreaks = statsBreak.Find(stat);
  statBreak_ = fromBreaks ? *fromBreaks : 0;
  txtNameStat->SetKey(LocalizedHelper::GetKeyStat(stat));
  // As many stars as the number of the promotion: slot 3 draws three.
  for (int i = 0; i < slot; ++i) Instantiate(starTemplate, *parentStar).Get<Image>()->Load("ui/star");
  redDotStarPresenter->Set(RedDotController::instance->GetUnitPromoStar(index_num, slot, indexStat));
  // Decided once, here: only the first stat of a promotion that is already reached takes the name.
  TutorialItemPresenter::NameIf(
      object(), indexStat == 0 && GetPlayerModel<UnitModel>().GetUnitPromotion(index_num).promoLevelRx.Get() >= slot,
      TutorialTargetNameType::unit_star_level_stat_list);
  // Tells at each level, too.
  Combine(UnitController::GetPromoStarResourceRequireChangeRx(index_num, slot, indexStat),
          GetPlayerModel<UnitModel>().GetUnitPromotion(index_num).promoLevelRx)
      .Subscribe(subs, [this] { Show(); });
}

void ItemStarStatPresenter::Show() {
  const auto& band = Band(index_num_, slot_, indexStat_);
  auto& promotion = GetPlayerModel<UnitModel>().GetUnitPromotion(index_num_);
  const int level = promotion.GetPromoStar(slot_).GetLevel(indexStat_);
  // A unit at promotion level 2 has slot 2 open and slot 3 locked.
  const bool isMax = level >= band.level_max, isLocked = promotion.promoLevelRx.Get() < slot_;
  objNotMax->SetActive(!isMax && !isLocked);
  txtDescriptionMax->object().SetActive(isMax || isLocked);
  objLocked->SetActive(isLocked);
  // Full level is told before the lock. When neither holds, the old text stays, but its object is
  // hidden.
  if (isMax)
    txtDescriptionMax->SetKeyAndParameters("uitext_unit_promo_star_level_max", {level});
  else if (isLocked)
    txtDescriptionMax->SetKeyAndParameters("uitext_unit_promo_star_condition", {band.condition_value});
  txtDescriptionNotMax->SetKeyAndParameters("uitext_common_lv", {level});
  imgIconCost->SetPicture(LoadItemIcon(band.levelup_item_ref));
  txtCostNotMax->SetColor(dataColor->GetColor(CurrencyTypeExtension::ToCurrencyType(band.levelup_item_ref)));
  txtCostNotMax->SetText(NumberText(band.GetLevelCost(level)));
  // A locked stat shows its next value as well; only a full one leaves it out.
  txtStatDescription->SetText(GetStatValue(level, !isMax));
  // Grey doesn't decide what a press does: LevelUp checks again by itself.
  const bool can = UnitController::IsCanUpgradePromoStar(index_num_, slot_, indexStat_);
  UIGrayscale::Apply(btnLevelUp->object(), can ? 0.f : 1.f);
}

std::string ItemStarStatPresenter::GetStatValue(int level, bool getNextStat) const {
  const auto& star = GetRow<StatDetailConfig>(Band(index_num_, slot_, indexStat_).stat_ref).star_stat();
  auto value = [&](int at) { return star.GetStatValue(at) + statBreak_; };
  // Level 0 looks like level 1. With 2 at level 1, 3 at level 2 and 5 from breaks, both show 7 now
  // and 8 next.
  const int shown = std::max(level, 1);
  return StatItemPresenter::WithNext(value(shown), value(shown + 1), getNextStat,
                                     [](double each) { return Counting::Percent(FormatNumber(each, "0.######")); });
}

void ItemStarStatPresenter::LevelUp() {
  // Goes on only when WhyNotUpgradePromoStar gives nothing to refuse for.
  if (!Refuse(UnitController::WhyNotUpgradePromoStar(index_num_, slot_, indexStat_)))
    UnitController::UpgradePromoStar(index_num_, slot_, indexStat_);
}
