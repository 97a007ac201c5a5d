#include "game/ui/ranking/ItemRankStage.h"

#include "game/app/AssetManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageUtils.h"
#include "game/data/UnitLevelConfig.h"
#include "game/meta/LeaderboardController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"

COMPONENT(ItemRankingDeckUser);
COMPONENT(ItemRankStage);
COMPONENT(VListStageRanking);

namespace {

TextStyle StyleOf(const char* names, bool isLarge) {
  TextStyle style = TextStyle::Named(names);
  if (isLarge) style.size += 2;
  return style;
}

}  // namespace

void ItemRankingDeckUser::Setup(const ItemConfigItem& unit) {
  const auto& levels = LevelsOf(unit.index_name);
  auto& assets = *AssetManager::instance;
  imgBoard->SetPicture(assets.LoadSpriteFrameBoardRarityUnit(unit.rank));
  imgBoardOutline->SetPicture(assets.LoadSpriteFrameOutlineRarityUnit(unit.rank));
  const auto& first = *levels.GetAttribute(levels.MIN_LEVEL(), UpgradeLevelType::undefined);
  imgIcon->SetPicture(assets.LoadSpriteUnitCard(first.resource_icon));
}

void ItemRankStage::Setup(const LeaderboardPlayerData* data, LeaderboardType type, bool isLarge) {
  const bool isTop = data && data->rank > 0 && data->rank <= static_cast<int>(colorsTopRank.size());
  // The first three stand on paper, and whoever isn't on the board yet.
  const bool isOnPaper = isTop || !data;
  imgBgRank->SetPicture(isOnPaper ? srBgTopRank : srBgNormalRank);
  txtName->SetStyle(TextStyle::Named(isOnPaper ? "label paper" : "label"));
  localizedRecord->label().SetStyle(StyleOf(isOnPaper ? "small paper-second" : "small second", isLarge));
  txtRankNumber->SetStyle(StyleOf("heading", isLarge));
  imgRankMedal->object().SetActive(isTop);
  if (isTop) {
    const auto place = static_cast<size_t>(data->rank - 1);
    imgRankMedal->color = colorsTopRank.at(place);
    txtName->SetColor(colorsTextRank.at(place));
  }
  txtRankNumber->SetText(data ? fmt::format("{}", data->rank) : "--");
  txtName->SetText(data ? data->ExtraData.n : GetPlayerModel<SettingModel>().nickName.Get());
  if (data)
    ShowRecord(data->score, type);
  else
    localizedRecord->label().SetText("--");

  const std::vector<int> units = data ? LeaderboardController::GetDecks(data->ExtraData) : std::vector<int>();
  for (size_t slot = 0; slot < decks.size(); ++slot) {
    const auto* unit = slot < units.size() ? GetConfig<ItemConfig>().GetConfig(units[slot]) : nullptr;
    decks[slot]->object().SetActive(unit != nullptr);
    if (unit) decks[slot]->Setup(*unit);
  }
}

void ItemRankStage::ShowRecord(int64_t score, LeaderboardType type) {
  if (type == LeaderboardType::stage_ranking) {
    const auto [part, chapter, stage] = StageUtils::GetLocation(static_cast<int>(score));
    return localizedRecord->SetKeyAndParameters("name_text_part_chapter_stage", {part, chapter, stage});
  }
  if (type == LeaderboardType::infinite_mode)
    return localizedRecord->SetKeyAndParameters("name_infinite_mode_title_wave", {score});
  const auto [wave, point] = LeaderboardController::ConvertScoreToVal(score);
  localizedRecord->SetKeyAndParameters("name_text_rank_endless_mode", {wave, point});
}
