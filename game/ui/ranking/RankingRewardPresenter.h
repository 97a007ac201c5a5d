#pragma once
#include <vector>

#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"
#include "game/ui/widgets/MyItemQuantity.h"

/// What the ranks from one to another earn at the end of a round.
struct RankBand {
  int first = 0, last = 0;
  std::vector<std::pair<std::string, int64_t>> rewards;
};

class RankRewardInfoItemPresenter : public Component {
  FIELDS(Component, txtRequire, rewards)
  void Setup(const RankBand& band);

  Ref<LocalizedText> txtRequire;
  std::vector<Ref<MyItemQuantity>> rewards;
};

/// All rewards of a leaderboard, and the one that waits for this player since the last round.
class RankingRewardPresenter : public Component {
  FIELDS(Component, parentReward, itemReward, yourReward, btnYourReward, noRewardObj)
  void OnStart() override;
  void Setup(LeaderboardType type);

  Ref<Object> parentReward;
  Template itemReward;
  Ref<RankRewardInfoItemPresenter> yourReward;
  Ref<Button> btnYourReward;
  Ref<Object> noRewardObj;

 private:
  /// Of a round that is over, when it wasn't taken yet.
  struct Waiting {
    int currentRound = 0;
    RankBand band;
  };
  Task<std::optional<Waiting>> AskWhatWaits();
  Task<> LoadRewardObjectStatus();
  Task<> Claim();

  LeaderboardType type_ = LeaderboardType::undefined;
  Latest loading_;
};
