/*
 * Runs the battle's overlay: the loading cover, the clock, the pause button and two banners.
 * Battle events switch the cover and the pause button, and the back button takes the same way as a
 * click on pause. Banners are tasks that share the counter banners_: each start or DisableBanner
 * raises it, and a running Pass that sees another number than its own knows that it was cut short.
 */
#include "game/battle/view/UIMainGameplay.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/result/PopupPause.h"
#include "game/battle/view/CameraController.h"
#include "game/meta/TutorialController.h"

COMPONENT(UIMainGameplay);

void UIMainGameplay::OnCreate() {
  SceneSingleton::OnCreate();
  Instantiate(cover, *imgLoading);
  imgLoading->SetActive(true);
  imgBanner->SetActive(false);
  startBanner->SetActive(false);
  // From the win until the next stage loads there is no pausing.
  GameController::OnEventWinStage.Subscribe(subs, [this] { btnPause->SetInteractable(false); });
  GameController::OnEventLoadStage.Subscribe(subs, [this] { btnPause->SetInteractable(true); });
  GameController::OnEventResourceLoaded.Subscribe(subs, [this] { imgLoading->SetActive(false); });
}

void UIMainGameplay::OnStart() {
  btnPause->onClick.Subscribe(subs, [this] { Pause().Detach(); });
  btnNext->onClick.Subscribe(subs, [] { CameraController::instance->AutoZoom(); });
  if (auto popups = PopupManager::instance) popups->onClickBtnBack.Subscribe(subs, [this] { OnClickBtnBack(); });
}

void UIMainGameplay::OnUpdate() {
  auto game = GameController::instance;
  if (!txtTime || !game) return;
  // Whole seconds, with minutes that start again after an hour: 3725 seconds show as 02:05.
  int seconds = static_cast<int>(game->timeStart);
  txtTime->SetText(fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60));
}

bool UIMainGameplay::HasSecondRow() const {
  return std::any_of(secondRow.begin(), secondRow.end(), [](const Ref<Object>& part) { return part->IsActive(); });
}

// ---- Pause

bool UIMainGameplay::MayPause() const {
  auto game = GameController::instance;
  if (!game || game->IsOver()) return false;
  // A second press while the popup is open must not open another one.
  if (PopupManager::instance->GetPopup<PopupPause>()) return false;
  // A lesson pauses it already, and would lie over the popup when the window comes back.
  if (TutorialController::IsTutorialScript()) return false;
  return GameController::partType() != PartType::tutorial_mode && !TutorialController::IsHolding();
}

Task<> UIMainGameplay::Pause() {
  if (!MayPause()) co_return;
  BusyGuard busy(btnPause);
  Subscriptions opening;  // until the popup holds it
  GameController::instance->Pause(opening);
  co_await PopupManager::instance->OpenPopup<PopupPause>();
}

// ---- Banners

void UIMainGameplay::DisableBanner() {
  // Raised before the tweens are completed, so that a Pass which wakes up from them already finds
  // itself cut and leaves the banners alone.
  ++banners_;
  for (Ref<Object> each : {imgBanner, startBanner}) {
    CompleteTweens(*each);
    each->SetActive(false);
  }
}

Task<bool> UIMainGameplay::Pass(Ref<Object> banner, double seconds) {
  constexpr double comes = 0.25, goes = 0.2;
  DisableBanner();
  // The number is taken after DisableBanner has raised it. Taken before, the banner would count as
  // cut from its first moment.
  auto isCut = [this, mine = banners_] { return mine != banners_; };
  banner->SetActive(true);
  banner->SetScale({1, 0});
  // The closing belongs to the given time: with 1.65 seconds it begins after 1.45 and takes the
  // last 0.2.
  const double leaves = Clock::Now() + seconds - goes;
  TweenScale(*banner, {1, 1}, comes).SetEase(Ease::outBack);
  co_await Until([isCut, leaves] { return isCut() || Clock::Now() >= leaves; });
  if (!isCut()) co_await TweenScale(*banner, {1, 0}, goes).SetEase(Ease::inQuad).Done();
  const bool isWhole = !isCut();
  // The banner may have been destroyed during the waiting, hence the second check.
  if (isWhole && banner) banner->SetActive(false);
  // A Pass that was cut waits here for its successor, so its caller doesn't go on under a banner
  // that is still seen. If imgBanner is destroyed the waiting ends too.
  co_await Until([this] { return !imgBanner || !(imgBanner->IsActive() || startBanner->IsActive()); });
  co_return isWhole;
}

Task<> UIMainGameplay::ShowBanner(std::string msgKey, TextParameters parameters, bool showStartBanner) {
  localizedBanner->SetKeyAndParameters(msgKey, parameters);
  // The call to battle follows only a banner that ran to its end. After a cut one it would push
  // away whatever replaced it.
  if (co_await Pass(imgBanner, 1.65) && showStartBanner) co_await ManualStartBanner();
}

Task<> UIMainGameplay::ManualStartBanner() { co_await Pass(startBanner, 2); }
