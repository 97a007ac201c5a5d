#pragma once
#include "game/data/Enums.h"
#include "game/state/BasePlayerModel.h"

/// The records that all modes with stages keep.
struct GameModeSubClass {
  /// One stage.
  struct ModeData {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    int Star() const { return static_cast<int>(stageAchievementIndexs.size()); }
    bool IsStarCollected(int star_num) const { return stageAchievementIndexs.Contains(star_num); }
    /// Whoever records a star asks first whether it is there.
    void SetStageAchievementIndex(int star_num) { stageAchievementIndexs.Add(star_num); }

    bool IsClaimedSpecialReward(int index) const { return specialRewards.Contains(index); }
    void ClaimSpecialReward(int index) { AddOnce(specialRewards, index); }

    int BoxOpenedCount() const { return static_cast<int>(bonusRewardClaimed.size()); }
    bool IsClaimedBonusReward(int index) const { return bonusRewardClaimed.Contains(index); }
    void ClaimBonusReward(int index) { AddOnce(bonusRewardClaimed, index); }
    void ResetBonusReward() { bonusRewardClaimed.Clear(); }

    RxList<int> stageAchievementIndexs;  // stars, in the order in which they came
    RxList<int> specialRewards;
    RxList<int> bonusRewardClaimed;  // chests
  };

  /// One chapter.
  struct ChapterAchievementRewardItem {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    int TotalRewardClaimed() const { return static_cast<int>(rewardClaimIndexs.size()); }
    bool IsClaimed(int index) const { return rewardClaimIndexs.Contains(index); }
    void Claim(int claimIndex) { AddOnce(rewardClaimIndexs, claimIndex); }
    void Reset() { rewardClaimIndexs.Clear(); }

    RxList<int> rewardClaimIndexs;
  };
};

/// What the player has done in the stages of one mode. Stages are found by their location; a record that is asked for
/// exists from then on.
class GameModeModel : public BasePlayerModel {
 public:
  using Lists = std::vector<RxList<int>*>;

  GameModeSubClass::ModeData& GetModeData(int location) { return modeData[location]; }
  RxList<int>& GetStageAchievementItem(int location) { return GetModeData(location).stageAchievementIndexs; }
  RxList<int>& GetSpecialRewards(int location) { return GetModeData(location).specialRewards; }
  RxList<int>& GetSpecialRewardCollection(int location) { return GetSpecialRewards(location); }
  RxList<int>& GetBonusRewardsClaimed(int location) { return GetModeData(location).bonusRewardClaimed; }
  RxList<int>& GetBonusAchievementItem(int location) { return GetBonusRewardsClaimed(location); }
  GameModeSubClass::ChapterAchievementRewardItem& GetChapterAchievementReward(int part, int chapter);

  // Of the stages that have a record, in the order in which they got it.
  Lists GetStageAchievementItems(int part, int chapter);
  template <class Test>
  Lists GetStageAchievementItems(Test passes) {
    return Collect(&GameModeSubClass::ModeData::stageAchievementIndexs, passes);
  }
  template <class Test>
  Lists GetSpecialRewardCollections(Test passes) {
    return Collect(&GameModeSubClass::ModeData::specialRewards, passes);
  }
  Lists GetSpecialRewardCollections() {
    return GetSpecialRewardCollections([](int) { return true; });
  }
  OrderedMap<int, RxList<int>*> GetSpecialRewardsAsDictionary();

  OrderedMap<int, GameModeSubClass::ModeData> modeData;
  /// By the location of the chapter, which is that of its stage 0.
  OrderedMap<int, GameModeSubClass::ChapterAchievementRewardItem> chapterAchievementRewards;

 protected:
  void ReadOrWriteRecords(IFileStream& stream, const char* nameOfChapters);

 private:
  template <class Test>
  Lists Collect(RxList<int> GameModeSubClass::ModeData::* list, Test passes) {
    Lists found;
    for (auto& [location, record] : modeData)
      if (passes(location)) found.push_back(&(record.*list));
    return found;
  }
};

class GameModeStoryModel : public GameModeModel {
 public:
  int ModelVersion() const override { return 1; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelInitializing() override;

  Rx<int> storyModeClearedLocationRx;  // the last stage that was won for the first time
  Rx<int> storyModeLocationRx;         // the next stage to play
};

class GameModeInfinityModel : public GameModeModel {
 public:
  int ModelVersion() const override { return 1; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelInitializing() override;

  void SetInfiniteModeEnterCount() { infiniteModeEnterCountRx += 1; }

  Rx<int> infiniteModeHighestClearRx;     // waves
  Rx<int> infiniteModeEntryRx;            // entries left
  Rx<int> infiniteModeWaveClearRx;        // waves that count towards the next achievement
  Rx<int> infiniteModeDailyWaveRewardRx;  // the most waves when the day began
  Rx<bool> infiniteModeDailyClaimRewardRx;
  Rx<int> infiniteModeEnterCountRx;  // entries ever made
};

class GameModeNormalEventModel : public GameModeModel {
 public:
  int ModelVersion() const override { return 1; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelInitializing() override;

  Rx<int> eventNormalLocationRx;  // the next stage to play
  Rx<int> eventNormalEntryRx;     // entries left
};

class GameModeFrozenEventModel : public GameModeModel {
 public:
  int ModelVersion() const override { return 1; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelInitializing() override;

  Rx<int> eventFrozenLocationRx;  // the next stage to play
  Rx<int> eventFrozenEntryRx;     // entries left
};
