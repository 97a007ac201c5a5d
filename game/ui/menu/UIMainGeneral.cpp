/*
 * Runs the frame of the main menu: tab bar, side buttons with badges, the panel of the chosen tab
 * and the cover above it all. The cover waits for two things that may come in either order, the
 * end of OnStart and the event that the battle map is ready. Each sets its flag and calls
 * OnShowUI, which goes on only with both. It then fades the cover, and EndCover tells what is new
 * before clearing isCovered.
 */
#include "game/ui/menu/UIMainGeneral.h"

#include <utility>

#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "engine/draw/Stage.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/Match.h"
#include "game/meta/CollectionController.h"
#include "game/meta/TutorialController.h"
#include "game/ui/account/PopupQuitGame.h"
#include "game/ui/account/PopupSettingMenu.h"
#include "game/ui/account/ReviewManager.h"
#include "game/ui/attendance/PopupAttendance.h"
#include "game/ui/guide/PopupGameTip.h"
#include "game/ui/guide/PopupNotificationContent.h"
#include "game/ui/menu/ItemMenuTabContent.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/menu/map/ContentBattleStoryMode.h"
#include "game/ui/pass/PopupBattlePass.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(UIMainGeneral);

namespace {

// The button is taken by value because the coroutine runs on after the click handler has returned.
// The guard lives as long as the coroutine, so it spans the wait for the popup.
Task<> OpenSettings(Ref<Button> button) {
  const BusyGuard busy(button);
  auto settings = co_await PopupManager::instance->OpenPopup<PopupSettingMenu>();
  settings->Setup([](PopupSetting& popup) { popup.ClosePopup(); });
}

}  // namespace

void UIMainGeneral::OnCreate() {
  imgLoading->SetActive(true);
  isCovered = true;
  // Subscribed before OnStart creates the tabs, whose content can raise the event; a raise without
  // a listener would be lost.
  ContentBattleStoryMode::OnEventLoadBGComplete.Subscribe(subs, [this] {
    isStoryMapInitialized = true;
    OnShowUI();
  });
}

void UIMainGeneral::OnStart() {
  PopupManager::instance->onClickBtnBack.Subscribe(subs,
                                                   [] { PopupManager::instance->OpenPopup<PopupQuitGame>().Detach(); });
  CollectionController::UpdateDataForMonsterFoundCollection(0, true);
  // Relies on the types being numbered from 0 without gaps, with `count` last.
  for (int type = 0; type < static_cast<int>(MenuContentType::count); ++type)
    Instantiate<ItemMenuTabContent>(templateItemTabContent, *parentItemTabContent)
        .Setup(static_cast<MenuContentType>(type));
  // Bound rather than read: RedDotController may still be working out its flags over the first
  // frames.
  redDotGrowthPassPresenter->Set(RedDotController::instance->growthPassState);
  redDotAttendancePresenter->Set(RedDotController::instance->attendanceState);
  btnGametip->onClick.Subscribe(subs, [] { PopupManager::instance->OpenPopup<PopupGameTip>().Detach(); });
  btnPass->onClick.Subscribe(subs, [] { PopupManager::instance->OpenPopup<PopupBattlePass>().Detach(); });
  btnAttendance->onClick.Subscribe(subs, [] { PopupManager::instance->OpenPopup<PopupAttendance>().Detach(); });
  btnSetting->onClick.Subscribe(subs, [this] { OpenSettings(btnSetting).Detach(); });
  MenuController::instance->selectedContentTypeRx().Subscribe(subs, [this](MenuContentType type) { ShowTab(type); });
  // Only now may the cover go. If the map was ready earlier, the call below starts that; otherwise
  // it returns and the event does.
  isInitialized = true;
  OnShowUI();
}

// Both conditions must be met anew after hiding. `isUncovered_` stays set, so the fade isn't
// repeated.
void UIMainGeneral::OnHide() { isInitialized = isStoryMapInitialized = false; }

Template UIMainGeneral::GetContentObject(MenuContentType type) const {
  return Match<MenuContentType, Template>(type,
                                          {{MenuContentType::battle, contentBattleModeStory},
                                           {MenuContentType::upgrade_and_deck, contentUpgradeAndDeck},
                                           {MenuContentType::collection, contentCollection},
                                           {MenuContentType::summon, contentSummon},
                                           {MenuContentType::shop, contentShop}},
                                          {});
}

void UIMainGeneral::ShowTab(MenuContentType type) {
  localizedSelectedTab->SetKey(LocalizedHelper::GetKeyMenuContent(type));
  imgSelectedTab->SetPicture(AssetManager::instance->LoadSpriteIconMenu(type, true));
  // A tab is built on its first visit and afterwards only shown or hidden, so it keeps its state.
  // It must be in the map before the loop and the tween below use it.
  if (!cacheContents_.Contains(type)) cacheContents_[type] = &Instantiate(GetContentObject(type), *parentContent);
  for (auto& [tab, panel] : cacheContents_) panel->SetActive(tab == type);
  TweenScale(*cacheContents_[type], {1, 1}, 0.26).From(Vec2{1.06f, 1.06f}).SetEase(Ease::outCubic);  // it settles
}

/// The cover goes on as the title that the start has shown, and fades. It holds nobody up meanwhile, unless somebody is
/// about to speak: who taps at what he saw last would open something below it, and wouldn't be told.
void UIMainGeneral::OnShowUI() {
  if (!isInitialized || !isStoryMapInitialized) return;
  // Where somebody is about to speak the map shouldn't flash up before.
  const bool isTaught = TutorialController::ContainTutorialHere(TutorialOpenContentType::content_chapter);
  const bool isSpokenTo = isTaught || TutorialController::InTutorial();
  if (!isSpokenTo) ReviewManager::ShowReviewPopup();
  // The first complete call gets false and goes on; later ones stop here, after the review popup
  // has had its chance.
  if (std::exchange(isUncovered_, true)) return;
  PointerOf(*imgLoading).enabled = isSpokenTo || PopupNotificationContent::IsTelling();
  // Only a lesson in this place adds the half second, so the fade ends after 0.8 seconds instead
  // of 0.3. A tutorial running elsewhere blocks taps but doesn't delay it.
  After(subs, isTaught ? 0.5 : 0, [this] {
    constexpr double seconds = 0.3;
    Animate(
        subs, seconds, Ease::inQuad, [this](float part) { imgLoading->Get<Tint>()->color.a = 1 - part; },
        [this] { Bound(subs, EndCover()); });
  });
}

/// What is new comes first: lessons wait for the end of the cover, then for popups.
Task<> UIMainGeneral::EndCover() {
  // The cover is transparent by now but still active: if its pointer was enabled, it goes on
  // catching taps until everything is told.
  co_await PopupNotificationContent::TellWhatIsNew();
  imgLoading->SetActive(false);
  isCovered = false;
}
