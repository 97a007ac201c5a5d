#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/BaseContentPresenter.h"
#include "game/data/StageChapterConfig.h"
#include "game/ui/menu/stage/ItemStageRandomBox.h"
#include "game/ui/menu/stage/StageMonsterInfoPresenter.h"
#include "game/ui/widgets/TooltipButtonPresenter.h"

/// A stage before its battle: what waits there, what it gives, who will fight, and the way in. The events have neither
/// neighbours nor sweeps.
class ContentSelectStagePresenter : public BaseContentPresenter {
  FIELDS(BaseContentPresenter, btnCloses, btnStart, btnSweep, btnDeck, btnStage, contentStage, contentDeck,
         btnPreviousStage, btnNextStage, objNextWaits, localizedStage, starCollected, txtTicketCost, tooltipTicketCost,
         parentItem, parentItemPiece, parentSpecialItem, objSpecial, templateReward, templateSpecial, parentRequireStar,
         itemRequireTemplate, itemStageRandomBox, localizedTextReceivedBonusReward, objReward, imgReward, txtAmount,
         localizedText, txtStarRequire, monsterInfoPresenter, imgDeckUnits, txtMoreUnits)
  void OnStart() override;
  /// Any stage, at any time.
  void Setup(int location, PartType part_type);
  /// The star rule alone.
  static bool CanSweep(int location, PartType part_type);

  std::vector<Ref<Button>> btnCloses;
  Ref<Button> btnStart, btnSweep, btnDeck, btnStage, btnPreviousStage, btnNextStage;
  Ref<Object> objNextWaits;                            // on the way to a stage that wasn't won yet
  std::vector<Ref<Object>> contentStage, contentDeck;  // the one or the other is seen, with its tab's mark
  Ref<LocalizedText> localizedStage;
  std::vector<Ref<Image>> starCollected;
  Ref<Label> txtTicketCost;
  Ref<TooltipButtonPresenter> tooltipTicketCost;
  Ref<Object> parentItem, parentSpecialItem, objSpecial;
  Ref<Object> parentItemPiece;  // pieces for units' stars stand apart
  Template templateReward, templateSpecial;
  Ref<Object> parentRequireStar;
  Template itemRequireTemplate;
  Ref<ItemStageRandomBox> itemStageRandomBox;
  Ref<LocalizedText> localizedTextReceivedBonusReward;  // the stars that the chest takes, until it is empty
  Ref<Object> objReward;                                // in place of the chest: a single item
  Ref<Image> imgReward;
  Ref<Label> txtAmount;
  Ref<LocalizedText> localizedText;  // the stars that it takes
  Ref<Label> txtStarRequire;         // had and needed for a sweep
  Ref<StageMonsterInfoPresenter> monsterInfoPresenter;
  std::vector<Ref<Image>> imgDeckUnits;  // the first of the deck
  Ref<Label> txtMoreUnits;               // how many more there are

 private:
  using StageEntry = StageChapterConfigItem::Attribute;
  void ShowDeck(bool isShowDeck);
  void ShowStars(const StageEntry& stage);
  void ShowRewards();
  void ShowBonus(const StageEntry& stage);
  void ShowNeighbour(Button& button, std::optional<int> location);
  void ShowUnits();
  Task<> Sweep();
  Task<> Start();

  int location_ = 0;
  PartType type_ = PartType::mode_story;
  Subscriptions stage_;
};

/// A reward of the stage: from how many stars on, how likely, and whether the player has it.
class ItemStageSelectReward : public RewardCell {
  FIELDS(RewardCell, objCollected, starObjs, txtRate)
  void Setup(int location, PartType part_type, const StageChapterConfigItem::Attribute::RewardValid& reward);

  Maybe<Object> objCollected;
  std::vector<Ref<Object>> starObjs;
  Maybe<Label> txtRate;

 protected:
  /// With the player's bonuses where it is given again and again.
  static int64_t Amount(const StageChapterConfigItem::RewardAttribute& row);
};

/// What a star asks for.
class ItemRequireStarRewardPresenter : public Component {
  FIELDS(Component, imgBG, imgStar, txtDescription, bgActiveSpr, bgInactiveSpr, starActiveSpr, starInactiveSpr)
  void Setup(int location, PartType partType, int star_num);

  Ref<Image> imgBG, imgStar;
  Ref<LocalizedText> txtDescription;
  Picture bgActiveSpr, bgInactiveSpr, starActiveSpr, starInactiveSpr;
};
