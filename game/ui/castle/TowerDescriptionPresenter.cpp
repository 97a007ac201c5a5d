/*
 * Keeps two sets of widgets up to date with different lifetimes. The castle's name and skin follow
 * every stat change for as long as the component lives, while the selected stat's texts, icons and
 * colours hang on subscriptions in `selection`. Start-up builds the lines of the stat list once
 * from the config, then lets the base class report selections to Show. Show's level subscription
 * calls ShowLevel, which rewrites everything that depends on the level.
 */
#include "game/ui/castle/TowerDescriptionPresenter.h"

#include "engine/base/Format.h"
#include "engine/text/Counting.h"
#include "game/app/AssetManager.h"
#include "game/app/RichTextHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/meta/StatController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"
#include "game/ui/units/UpgradeStatInfo.h"
#include "game/ui/widgets/MyItemQuantity.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(TowerDescriptionPresenter);

namespace {

std::string GetUnitRate(GroupStatType group) {
  using enum GroupStatType;
  if (group == range_distance) return "m";
  return IsOneOf(group, {production_cost, production_time, food_storage}) ? "%" : "";
}

/// Sums of decimal numbers end in dust: 3.6755000000000067.
std::string Plain(double value) { return FormatNumber(value, "0.######"); }

}  // namespace

std::string TowerDescriptionPresenter::StatUpgradeText(const std::string& index_tower) {
  // The first stat of the row decides the group, and with it the unit and the sign of the whole
  // text. The list must not be empty.
  const GroupStatType group = GroupStatTypeExtension::ToGroupStatType(
      GetRow<StatDetailConfig>(UpgradeController::GetAttribute(index_tower).stat_ref).stats[0].stat_type);
  const bool isLessBetter = GroupStatTypeExtension::IsReduceGroupStat(group);
  const std::string unit = GetUnitRate(group);
  // A stat that is better when lower has its growth negated for display: a growth of 5 reads -5.
  auto text = [&](double value) { return Counting::WithUnit(Plain(isLessBetter ? -value : value), unit); };
  const double now = StatController::GetGrowthStatTower(group);
  // Leaves before the growth at level + 1 is asked for, as there is no such level here.
  if (UpgradeController::IsTowerMaxLevel(index_tower)) return text(now);
  const int level = GetPlayerModel<TowerModel>().GetStat(index_tower).levelRx.Get();
  // With now = 10 and next = 12.5 the numbers read 10, (+2.5), 12.5. For a reducing stat they read
  // -10, (-2.5), -12.5: the bracket writes its sign separately, so it takes the plain difference
  // and not the negated one.
  const double next = StatController::GetGrowthStatTower(group, level + 1);
  // With a thin space before the last number.
  return fmt::format("{}    {}<color=#00FFFF>    ({}{})</color>\u2009{}", text(now),
                     RichTextHelper::GetSpriteName(RichTextHelper::STAT_ARROW_RICH_TAG), isLessBetter ? "-" : "+",
                     Plain(next - now), text(next));
}

void TowerDescriptionPresenter::OnStart() {
  InitTowerStat();
  // Its looks change with its health, whichever stat is selected.
  GetPlayerModel<TowerModel>().GetNotifyStatChanged().Subscribe(subs, [this] { ShowCastle(); });
  SelectedTowerPart::OnStart();
}

void TowerDescriptionPresenter::InitTowerStat() {
  // A row gives as many lines as its first attribute has stats, so two stats make two lines with
  // the same index_stat.
  for (const auto& row : GetConfig<TowerBaseLevelConfig>())
    for (const auto& [stat, value] : GetRow<StatDetailConfig>(row.attributes.front().stat_ref).GetStats(0)) {
      auto& item = Instantiate<StatInfoItemUpgradeTowerPresenter>(statItem, *parentStat);
      item.index_stat = row.index_name;
      item.Setup(GroupStatTypeExtension::ToGroupStatType(stat));
      // The new line is already among the children, so its position from zero is the count less
      // one: the third child gets 2.
      item.SetupBackground(static_cast<int>(parentStat->Children().size()) - 1);
    }
}

void TowerDescriptionPresenter::ShowCastle() {
  localizedTowerName->SetKey(UpgradeController::GetCastle().name_text);
  skeletonGraphic->SetSkin(UpgradeController::GetResourceTowerAlly());
}

void TowerDescriptionPresenter::Show(const std::string& index_tower) {
  // The index is captured by value, because the callback runs long after the reference passed to
  // Show may have changed or gone.
  GetPlayerModel<TowerModel>().GetStat(index_tower).levelRx.Subscribe(selection, [this, index_tower] {
    ShowLevel(index_tower);
  });
  GetPlayerModel<TowerModel>().GetStat(index_tower).unlockedRx.Subscribe(selection, [this](bool isUnlocked) {
    for (Ref<Image> one : {imgIcon, imgBannerLevel}) UIGrayscale::Apply(one->object(), isUnlocked ? 0.f : 1.f);
  });
  UpgradeController::GetCanUpgradeTowerRx(index_tower).Subscribe(selection, [this](bool can) {
    for (Ref<Object> mark : objsUpgradeable) mark->SetActive(can);
  });
}

void TowerDescriptionPresenter::ShowLevel(const std::string& index_tower) {
  // Asked for again at each level change and not kept from Show, so name, icons and cost come from
  // the attributes that hold now.
  const auto& band = UpgradeController::GetAttribute(index_tower);
  for (Ref<LocalizedText> name : {localizedStatName, localizedStatSelectedName}) name->SetKey(band.name_text);
  for (Ref<Image> icon : {imgIcon, imgUpgradeIcon})
    icon->SetPicture(AssetManager::instance->LoadSpriteTowerIcon(band.resource_icon));
  ShowTowerLevel(*localizedLevel, index_tower);
  int level = GetPlayerModel<TowerModel>().GetStat(index_tower).levelRx.Get();
  imgBannerLevel->SetPicture(AssetManager::instance->LoadSpriteBannerLevel(level));
  imgCostResource->SetPicture(LoadItemIcon(band.levelup_item_ref));
  // The cost is looked up with the level the stat has, not the one it will reach: at level 7 the
  // price of the step to 8 is GetLevelCost(7).
  txtAmount->SetText(NumberText(band.GetLevelCost(level)));
  objSelectedCost->SetActive(!UpgradeController::IsTowerMaxLevel(index_tower));
  WriteText(*txtStatUpgradeVal, [index_tower] { return StatUpgradeText(index_tower); });
}
