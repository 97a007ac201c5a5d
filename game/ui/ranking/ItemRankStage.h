#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/services/LeaderboardData.h"
#include "game/ui/widgets/VListAdapter.h"

struct ItemConfigItem;

struct VListStageRankingData {
  LeaderboardPlayerData data;
  LeaderboardType type;
  bool isLarge = false;  // with larger letters
};

/// A unit of somebody's deck, as it looks on its first level: how far he has raised it isn't known here.
class ItemRankingDeckUser : public Component {
  FIELDS(Component, imgBoard, imgBoardOutline, imgIcon)
  void Setup(const ItemConfigItem& unit);

  Ref<Image> imgBoard, imgBoardOutline, imgIcon;
};

/// A player on a leaderboard: his rank, name and record, and the deck that made it.
class ItemRankStage : public Component {
  FIELDS(Component, imgBgRank, imgRankMedal, txtRankNumber, txtName, localizedRecord, decks, srBgTopRank,
         srBgNormalRank, colorsTopRank, colorsTextRank)
  /// Without data: this player, who isn't on it.
  void Setup(const LeaderboardPlayerData* data, LeaderboardType type, bool isLarge = false);
  void SetData(const VListStageRankingData& row) { Setup(&row.data, row.type, row.isLarge); }

  Ref<Image> imgBgRank, imgRankMedal;
  Ref<Label> txtRankNumber, txtName;
  Ref<LocalizedText> localizedRecord;
  std::vector<Ref<ItemRankingDeckUser>> decks;
  Picture srBgTopRank, srBgNormalRank;
  std::vector<Color> colorsTopRank, colorsTextRank;  // of the medals, and of the names beside them

 private:
  void ShowRecord(int64_t score, LeaderboardType type);
};

class VListStageRanking : public VList_BasicGridAdapter<ItemRankStage, VListStageRankingData> {};
