#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/meta/RandomBoxController.h"
#include "game/ui/rewards/ItemBoxPresenter.h"

/// The chests of a stage or of the infinite mode: what may lie in them, and one after the other to open. Whatever stays
/// shut can be opened from the map.
class PopupBoxSelection : public BasePopup {
  FIELDS(BasePopup, localizedStage, localizedCount, itemBoxPresenter, parentBoxes, itemRewardPresenter, parentRewards,
         objBoxRemain, localizedTime)
  void OnStart() override;
  void OnUpdate() override;
  void Setup(RandomBoxController::Box newBox);
  std::vector<RandomBoxController::Item> given;  // of a chapter's box, which is open when it comes
  bool goesOn = false;                           // the next battle begins by itself: the popup closes after a while

  /// A chest was opened: the item's place in the box, and the mode.
  static inline Event<int, PartType> cmdReceiveBox;

  Ref<LocalizedText> localizedStage, localizedCount;
  Template itemBoxPresenter, itemRewardPresenter;
  Ref<Object> parentBoxes, parentRewards;
  Ref<Object> objBoxRemain;  // shown while the battles follow one another by themselves
  Ref<LocalizedText> localizedTime;

 private:
  using Item = RandomBoxController::Item;
  void OpenNext();
  void Open(const Item& item, const std::string& u_ad_id);
  void ShowProgress();

  RandomBoxController::Box box_;
  std::vector<Ref<ItemBoxPresenter>> boxes_;
  std::vector<Ref<ItemTitleRewardPresenter>> rewards_;
  size_t opened_ = 0;  // an infinite box that is empty counts anew, but not here
  double timeAutoClose_ = 5;
  bool userActionOnce_ = false;
};

Task<> OpenChest(RandomBoxController::Box chest);
