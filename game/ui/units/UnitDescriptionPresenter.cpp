/*
 * Shows the selected unit and redraws just the part that a change touches. OnStart builds the stat
 * rows and then follows the selection; Show draws what is fixed for the unit and subscribes the
 * rest. Promotion leads to FollowStats, which renews the subscriptions for level, amount, stars
 * and treasures, while boosters come in through OnShow. All these paths end in ShowStats, which
 * writes the rows.
 */
#include "game/ui/units/UnitDescriptionPresenter.h"

#include <algorithm>

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/StatEnums.h"
#include "game/data/UnitAllyConfig.h"
#include "game/meta/BuffController.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"
#include "game/state/TreasureModel.h"
#include "game/ui/guide/PopupElemental.h"
#include "game/ui/units/PopupViewGrowthAppearance.h"
#include "game/ui/units/UnitHead.h"
#include "game/ui/units/UnitStats.h"
#include "game/ui/widgets/ElementIcon.h"

COMPONENT(UnitDescriptionPresenter);

namespace {

auto StatsAt(const ItemConfigItem& unit, int level) {
  return StatController::GetAllStat(unit, TreasureApplyTargetType::unit, unitBoosterTargets, level);
}

/// From which level on the unit looks otherwise than at first; -1 when it never does.
int MinLevelSkinChange(const ItemConfigItem& unit) {
  // Only the skin type is compared, with that of the first band. Bands from 1, 30 and 60 with
  // skins A, A and B give 60.
  const auto& bands = LevelsOf(unit.index_name).attributes;
  const auto* change = FirstWhere(
      bands, [&](const auto& band) { return band.resource_char_skin_type != bands.front().resource_char_skin_type; });
  return change ? change->level_min : -1;
}

}  // namespace

void UnitDescriptionPresenter::OnStart() {
  // One row for each main stat, in the same order: ShowStats later pairs rows and stats by index.
  for (GroupStatType stat : mainUnitStats) {
    auto& row = Instantiate<StatItemPresenter>(templateStatInfoUpgrade, *parentStatInfo);
    row.Setup(stat);
    row.SetupBackground(static_cast<int>(rows_.size()));
    rows_.push_back(&row);
  }
  btnElemental->onClick.Subscribe(subs, PopupElemental::Open);
  btnViewGrowthAppearance->onClick.Subscribe(
      subs, [] { OpenGrowthAppearance(MinLevelSkinChange(GetRow<ItemConfig>(SelectedUnit()))).Detach(); });
  // The preview button and a successful tap on upgrade play the same blow. Both share `attack_`,
  // so a new blow cancels the pending return to idle of the one before.
  for (Event<>* event : {&btnPreviewAnimation->onClick, &onRise})
    event->Subscribe(subs, [this] { ShowUnitAttack(*skeletonGraphic, attack_); });
  // Comes after the rows are built, since following the selection leads to Show, which fills them.
  SelectedUnitPart::OnStart();
  BuffController::OnRunningChange(subs, [this] { OnShow(); });
}

/// Boosters may have begun or run out.
void UnitDescriptionPresenter::OnShow() {
  // Shown before OnStart there are no rows yet, and with -1 no unit is selected that could be
  // looked up.
  if (HasStarted() && SelectedUnit() != -1) ShowStats(GetRow<ItemConfig>(SelectedUnit()));
}

void UnitDescriptionPresenter::Show(const ItemConfigItem& unit) {
  ShowWho(unit);
  auto& units = GetPlayerModel<UnitModel>();
  const auto& growth = units.GetUnitGrowth(unit.index_num);
  // The lambdas here keep a reference to the config row, so the row must outlive `selection`.
  Combine(growth.levelRx, growth.amountRx).Subscribe(selection, [this, &unit] { ShowLevel(unit); });
  units.GetUnitPromotion(unit.index_num).promoLevelRx.Subscribe(selection, [this, &unit] { FollowStats(unit); });
  GetPlayerModel<TowerModel>().GetNotifyStatChanged().Subscribe(selection, [this, &unit] {
    // The cost is computed when the tower signals and captured, so that the text can be written
    // again from the same number.
    WriteText(*txtFood, [food = UnitController::GetFoodCost(unit.index_name)] { return StringHelper::ToTenth(food); });
  });
}

void UnitDescriptionPresenter::ShowWho(const ItemConfigItem& unit) {
  const auto& ally = GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref);
  localizedUnitName->SetKey(unit.name_text);
  localizedRank->SetKey(LocalizedHelper::GetKeyRank(unit.rank));
  txtClassType->SetKey(LocalizedHelper::GetKeyClassType(ally.class_type));
  imgClass->SetPicture(AssetManager::instance->LoadSpriteClassIcon(ally.class_type));
  btnElemental->object().SetActive(ally.elemental_type != ElementalType::none);
  ShowElementIcon(*imgElemental, ally.elemental_type);
  objFXLegend->SetActive(unit.rank == RankType::legend);
  objFXSuperLegend->SetActive(unit.rank == RankType::superlegend);
}

void UnitDescriptionPresenter::ShowLevel(const ItemConfigItem& unit) {
  const auto& growth = GetPlayerModel<UnitModel>().GetUnitGrowth(unit.index_num);
  ShowUnitLevel(*localizedLevel, unit.index_num);
  // Offered only while the change still lies ahead. A unit that never changes gives -1, which no
  // level from 0 up is below, so the button stays hidden.
  btnViewGrowthAppearance->object().SetActive(growth.Level() < MinLevelSkinChange(unit));
  // One that isn't here yet is seen as a shadow.
  skeletonGraphic->color = growth.IsUnlocked() ? Color() : Color{50 / 255.f, 50 / 255.f, 50 / 255.f, 1};
  auto looks = UnitController::GetResourceCharAlly(unit.index_num);
  // Most level changes would otherwise restart the idle animation for nothing. The shadow colour
  // is set above this return, because unlocking must lift it even when the looks stay the same.
  if (looks == looks_) return;
  looks_ = looks;
  // Drops the timer of a blow begun with the old skeleton; the new looks start idle by themselves.
  attack_.Clear();
  ShowUnitLooks(*skeletonGraphic, *scriptableSizeUnitCharacter, unit.index_num);
}

/// Anew with each promotion: it opens stars of its own, whose levels the signal before doesn't know.
void UnitDescriptionPresenter::FollowStats(const ItemConfigItem& unit) {
  auto& units = GetPlayerModel<UnitModel>();
  const auto& growth = units.GetUnitGrowth(unit.index_num);
  // Ends the signal of the former promotion, or of the unit shown before, so that its stars no
  // longer write into these rows.
  stats_.Clear();
  ShowStats(unit);  // gives those stars their records
  // OnChange and not Subscribe: the rows were just written by the call above.
  Combine(growth.levelRx, growth.amountRx, units.GetObservableNotifyUnitPromotion(unit.index_num),
          GetPlayerModel<TreasureModel>().listItemTreasure.Items())
      .OnChange(stats_, [this, &unit] { ShowStats(unit); });
}

void UnitDescriptionPresenter::ShowStats(const ItemConfigItem& unit) {
  const auto& growth = GetPlayerModel<UnitModel>().GetUnitGrowth(unit.index_num);
  // A unit not yet owned has level 0 and shows the stats of level 1.
  int level = std::max(growth.Level(), 1);
  auto now = StatsAt(unit, level), next = StatsAt(unit, level + 1);
  // A locked unit and one at its top level show their present values without an arrow.
  bool showsNext = growth.IsUnlocked() && !UnitController::IsUnitMaxLevel(unit.index_num);
  for (size_t i = 0; i < rows_.size(); ++i) {
    GroupStatType stat = mainUnitStats[i];
    // The numbers are captured by value, so the row can be written again in another language
    // without computing the stats anew.
    rows_[i]->SetTextValue([=, value = now[stat].GetFinalValue(), nextValue = next[stat].GetFinalValue()] {
      return StatItemPresenter::GetFormatStat(stat, value, nextValue, showsNext);
    });
  }
}
