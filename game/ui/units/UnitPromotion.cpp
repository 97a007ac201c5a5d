/*
 * Draws the stars of one unit and spends what the next one costs. Show does what is needed once
 * for a unit: it binds the badges, makes the star objects and subscribes to what can change the
 * picture. Each such change runs ShowState, which reads the models afresh instead of using the
 * values that were sent. Promote asks UnitController to act and draws nothing itself, so the panel
 * follows the observables alone.
 */
#include "game/ui/units/UnitPromotion.h"

#include "engine/base/Format.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentConfig.h"
#include "game/data/GuideEnums.h"
#include "game/data/ItemConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/meta/ItemController.h"
#include "game/meta/TutorialController.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/units/LackingResource.h"
#include "game/ui/units/PopupStarLevel.h"
#include "game/ui/widgets/MyItemQuantity.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(UnitPromotion);

namespace {

int PromoLevel(int unit) { return GetPlayerModel<UnitModel>().GetUnitPromotion(unit).promoLevelRx.Get(); }

/// Some features stay out of sight until they open.
bool IsPromotionShown(int unit) {
  // A hired unit has the button unless the feature's row asks for hiding; only then does the
  // unit's own level have to open it. Without a row nothing hides, and a unit that isn't hired
  // never shows the button.
  constexpr auto feature = ContentIndex::upgrade_unit_promotion_open;
  const auto* content = GetConfig<ContentConfig>().GetConfig(feature);
  bool hides = content && content->hide_type == HideType::contents_hide;
  int level = GetPlayerModel<UnitModel>().GetUnitGrowth(unit).Level();
  return UnitController::IsUnitUnlock(unit) && (!hides || ContentController::IsUnlocked(feature, level));
}

}  // namespace

// Gives one flag for each stat of each promotion level, found by the level and the stat's place in
// it. Levels with two and three stats give five flags.
std::vector<Observable<bool>> UnitPromotion::StarFlags(const ItemConfigItem& unit) {
  std::vector<Observable<bool>> flags;
  for (const auto& [level, stats] : PromotionsOf(unit.index_name).GetAttributeFromDictionaryPromotion())
    for (int i = 0; i < static_cast<int>(stats.size()); ++i)
      flags.push_back(RedDotController::instance->GetUnitPromoStar(unit.index_num, level, i));
  return flags;
}

void UnitPromotion::OnStart() {
  btnPromotion->onClick.Subscribe(subs, [this] { Promote(); });
  btnStarLevel->onClick.Subscribe(subs, [] { OpenStarLevel().Detach(); });
  // The base starts last, when both buttons already have their handlers.
  SelectedUnitPart::OnStart();
}

void UnitPromotion::Show(const ItemConfigItem& unit) {
  const int number = unit.index_num;
  redDotPromotePresenter->Set(RedDotController::instance->GetUnitPromo(number));
  redDotPromoStarPresenter->Set(StarFlags(unit));
  // The old stars go first, since ShowState counts the children to know how many stars there are.
  parentStarUnit->DestroyAllChild();
  for (int i = 0; i < PromotionsOf(unit.index_name).MAX_LEVEL_PROMO_LEVEL_CONDITION(); ++i)
    Instantiate(starTemplate, *parentStarUnit);
  auto& units = GetPlayerModel<UnitModel>();
  const auto& growth = units.GetUnitGrowth(number);
  // The values serve only as a signal. The handler keeps a reference to the row, not a copy, so
  // the row must outlive the subscription.
  Combine(UnitController::GetPromoteResourceRequireChangeRx(number), units.GetUnitPromotion(number).promoLevelRx,
          growth.levelRx, growth.amountRx, growth.levelBroke.Count())
      .Subscribe(selection, [this, &unit] { ShowState(unit); });
}

void UnitPromotion::ShowState(const ItemConfigItem& unit) {
  const int number = unit.index_num, promotion = PromoLevel(number);
  const auto& row = PromotionsOf(unit.index_name);
  TutorialController::TrySetupTutorial(TutorialOpenContentType::content_upgrade);
  // Places count from 0: with a promotion of 2, the children 0 and 1 are lit and the rest are off.
  for (int i = 0; i < static_cast<int>(parentStarUnit->Children().size()); ++i)
    parentStarUnit->Children()[static_cast<size_t>(i)]->Get<Image>()->Load(i < promotion ? "ui/star" : "ui/star-off");

  auto firstBreaks = row.GetAttributes(ConditionType::unit_level);
  int level = GetPlayerModel<UnitModel>().GetUnitGrowth(number).Level();
  // The empty check must stay in front, because front() on an empty list is undefined. Past it,
  // both the promotion and the unit's level must reach their thresholds.
  btnStarLevel->object().SetActive(!firstBreaks.empty() && promotion >= row.MIN_LEVEL_PROMO_LEVEL_CONDITION() &&
                                   level >= firstBreaks.front()->condition_value);
  btnPromotion->object().SetActive(IsPromotionShown(number));
  const bool canPromote = UnitController::IsCanPromoUnit(number);
  // The grey and the outline hang on the same answer, so the button is either coloured with an
  // outline or grey without one.
  UIGrayscale::Apply(btnPromotion->object(), canPromote ? 0.f : 1.f);
  objOutlinePromote->SetActive(canPromote);
  const bool isMax = row.IsMaxLevel(promotion);
  objButtonPromoteNotMax->SetActive(!isMax);
  objButtonPromoteMax->SetActive(isMax);
  // At the highest promotion there is no next step to price, so the cost label and its icon keep
  // what they last showed.
  const auto* next = isMax ? nullptr : row.GetAttribute(UpgradeLevelType::promotion_lv, promotion);
  if (!next) return;
  // The amount held stands before the slash, the price of the step from the present promotion
  // after it.
  txtCostPromote->SetText(fmt::format("{}/{}", ItemController::GetAmount(next->levelup_item_ref),
                                      NumberText(next->GetLevelCost(promotion))));
  imgIconCostPromote->SetPicture(LoadItemIcon(next->levelup_item_ref));
}

void UnitPromotion::Promote() {
  const int unit = SelectedUnit();
  // Lacking resources are looked for first, as they have a popup of their own. Other reasons go
  // through Refuse, and the promotion happens only when neither check stops it.
  const std::string lacking = UnitController::GetLackingResourceOnPromoUnit(unit);
  if (!lacking.empty()) return ShowPopupLackingResource(lacking);
  if (!Refuse(UnitController::WhyNotPromote(unit))) UnitController::PromoteUnit(unit);
}
