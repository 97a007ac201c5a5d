#pragma once
#include <string>

#include "engine/core/Template.h"
#include "engine/particle/Emitter.h"
#include "game/app/LocalizedText.h"
#include "game/battle/flow/CombatReward.h"
#include "game/battle/result/BattleEndPopup.h"
#include "game/ui/rewards/MyNewItemDisplay.h"

/// A won stage: who is new, then its stars and what it gave. While the player lets the battles follow one another it
/// goes on by itself.
class PopupCompleteNormalMode : public BattleEndPopup {
  FIELDS(BattleEndPopup, parentMain, myNewItemDisplay, starObjects, fxStars, itemStar, parentConditionStar,
         txtChapterStage, templatePresenter, templateSpecialPresenter, parentReward, parentSpecialReward,
         objContentSpecialReward, btnNextStage, objTime, localizedTime)
  void OnStart() override;
  void OnUpdate() override;
  bool TakesBack() override;

  /// Of what was granted before.
  void Setup(const CombatRewards& rewards, bool isStarChanged, int location, const std::string& u_play_id);

  Ref<Object> parentMain;  // hidden while new units are shown
  Ref<MyNewItemDisplay> myNewItemDisplay;
  std::vector<Ref<Image>> starObjects;
  std::vector<Ref<Emitter>> fxStars;
  Template itemStar;
  Ref<Object> parentConditionStar;
  Ref<LocalizedText> txtChapterStage;
  Template templatePresenter, templateSpecialPresenter;
  Ref<Object> parentReward, parentSpecialReward, objContentSpecialReward;
  Ref<Button> btnNextStage;
  Ref<Object> objTime;
  Ref<LocalizedText> localizedTime;

 protected:
  virtual LocalizedParameter StageName() const;
  /// Whether the way on is offered.
  virtual bool CanGoOn(int location, int next) const;

 private:
  void ShowConditions();
  void ShowRewards(const CombatRewards& rewards, int location);
  void ShowNewItems(const CombatRewards& rewards);
  void ShowStars();
  void LandStar(size_t star, bool isEarned);
  void OnEverythingSeen(int location);

  double timeAutoClose_ = 5;
};
