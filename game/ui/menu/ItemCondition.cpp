/*
 * Turns a feature's config row into the look of a control. Setup drops what the previous feature
 * had subscribed, wires the reason for the lock to text and buttons, and hands over to Follow,
 * which calls Show once or on changes of the story location. When the story has just passed the
 * condition, a padlock animation follows that waits until the control is uncovered.
 */
#include "game/ui/menu/ItemCondition.h"

#include "engine/core/Tween.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentConfig.h"
#include "game/data/GuideEnums.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/UIMainGeneral.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ItemCondition);

void ItemCondition::OnStart() {
  if (initInspector) Setup(type);
}

void ItemCondition::Setup(ContentIndex newType) {
  type = newType;
  // Takes along the old feature's press handlers and story subscription and an animation still
  // running, which would otherwise act on the new one.
  dispose_.Clear();
  if (parentAnimation) parentAnimation->SetActive(false);
  if (type == ContentIndex::undefined) return Show(true, HideType::none);
  const ContentConfigItem* row = GetConfig<ContentConfig>().GetConfig(type);
  if (!row) throw Error("ContentConfig has no \"{}\", which {} asks for", EnumName(type), object().Path());

  const Refusal why = ContentController::GetLocalizeNotReachCondition(type);
  if (localizedLock) localizedLock->SetKeyAndParameters(why.key, why.parameters);
  for (Ref<Button> button : btnLock) button->onClick.Subscribe(dispose_, [why] { Refuse(why); });
  Follow(*row);
}

/// Levels of units and summons keep nothing closed here: who enters is asked again.
void ItemCondition::Follow(const ContentConfigItem& row) {
  if (row.open_type != OpenType::story_mode_stage) return Show(row.isOpen(), row.hide_type);
  StageController::GetLocation(PartType::mode_story).Subscribe(dispose_, [this, &row](int location) {
    // The same strict comparison as in ContentController::IsUnlocked, so look and entry agree.
    const bool isOpen = row.GetLocation() < location;
    Show(isOpen, row.hide_type);
    if (isOpen && enableAnimation && HasJustOpened(row)) DoUnlockAnimation();
  });
}

void ItemCondition::Show(bool isOpen, HideType hideType) {
  isHide_ = !isOpen && hideType == HideType::contents_hide;
  // Closed with another hide type is neither hidden nor locked: objOpen goes away, but the buttons
  // stay pressable.
  isLock_ = !isOpen && hideType == HideType::contents_lock;
  for (Ref<Object> one : objHide) one->SetActive(!isHide_);
  for (Ref<Object> one : objOpen) one->SetActive(isOpen);
  for (Ref<Object> one : objLock) one->SetActive(isLock_);
  for (Ref<Button> one : btnMain) one->SetInteractable(!isLock_);
  for (Ref<Object> one : grayscaleObjs) UIGrayscale::Apply(*one, isLock_ ? 1.f : 0.f);
  // Last, so that listeners read the new isLock and isHide.
  notifyRx.Notify();
}

bool ItemCondition::HasJustOpened(const ContentConfigItem& row) const {
  const int reached = MenuController::nextLocationStoryModeRx.Get();
  // Zero counts as nothing reached. Otherwise the stage right after the condition must be the one
  // reached, so a feature that opened stages ago doesn't play again.
  return reached != 0 && StageController::TryGetNextStage(PartType::mode_story, row.GetLocation()) == reached;
}

void ItemCondition::DoUnlockAnimation() {
  // A template with this object needs imgLock and imgUnlock as well: they are used unchecked
  // below.
  if (!parentAnimation) return;
  parentAnimation->SetActive(true);
  imgLock->SetActive(true);
  imgLock->SetScale(0.5f);
  imgUnlock->SetActive(false);
  imgUnlock->SetScale(0.7f);
  // Show has just given the colour back; the animation has to start from full grey.
  for (Ref<Object> one : grayscaleObjs) UIGrayscale::Apply(*one, 1);
  Bound(dispose_, SpringOpen());
}

/// Once nothing covers it any more but a lesson: that may point right at it.
Task<> ItemCondition::SpringOpen() {
  constexpr double padlockSeconds = 0.33, colorSeconds = 3;
  co_await Until([] {
    return !UIMainGeneral::isCovered &&
           (PopupManager::instance->countListPopupOpen() == 0 || TutorialController::IsTutorialScript());
  });
  Tween::Sequence(dispose_)
      .Append(TweenScale(*imgLock, {1, 1}, padlockSeconds))
      .AppendCall([this] {
        imgLock->SetActive(false);
        imgUnlock->SetActive(true);
      })
      .Append(TweenScale(*imgUnlock, {1, 1}, padlockSeconds))
      .AppendCall([this] { imgUnlock->SetActive(false); });
  // Runs beside the padlock, which is done after 0.66 seconds. At 1.5 seconds the grey is down to
  // 0.5, and at 3 the padlock's place is hidden.
  Animate(
      dispose_, colorSeconds, Ease::linear,
      [this](float part) {
        for (Ref<Object> one : grayscaleObjs) UIGrayscale::Apply(*one, 1 - part);
      },
      [this] { parentAnimation->SetActive(false); });
}
