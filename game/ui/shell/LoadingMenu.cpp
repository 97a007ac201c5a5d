#include "game/ui/shell/LoadingMenu.h"

#include <algorithm>

#include "engine/app/Program.h"
#include "engine/base/Log.h"
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/draw/Stage.h"
#include "game/app/AssetManager.h"
#include "game/app/AudioController.h"
#include "game/app/GameReloader.h"
#include "game/app/LocalizationConfig.h"
#include "game/app/LocalizationController.h"
#include "game/app/PopupYesNoOk.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/data/ConfigManager.h"
#include "game/data/GuideEnums.h"
#include "game/data/ShopConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/EndlessController.h"
#include "game/meta/GameloopController.h"
#include "game/meta/IAPController.h"
#include "game/meta/StageController.h"
#include "game/meta/SystemNotificationController.h"
#include "game/meta/TutorialController.h"
#include "game/services/AttributionController.h"
#include "game/services/CloudServicesController.h"
#include "game/services/EventOutbox.h"
#include "game/services/MoreManager.h"
#include "game/services/Platform.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIController.h"
#include "game/services/Version.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SaveLock.h"
#include "game/state/SettingModel.h"
#include "game/ui/account/AccountFlow.h"
#include "game/ui/account/PopupForceUpdate.h"
#include "game/ui/account/TermAndConditionManager.h"
#include "game/ui/account/TermAndConditionView.h"
#include "game/ui/adverts/AdController.h"

COMPONENT(LoadingMenu);

void LoadingMenu::OnStart() {
  btnRetry->onClick.Subscribe(subs, [] { GameReloader::instance->Reload(); });
  btnQuit->onClick.Subscribe(subs, [] { Program::Quit(); });
  Run().Detach();
}

Task<> LoadingMenu::Run() try { co_await StartAsync(); } catch (const std::exception& error) {
  LogError("the game can't start: {}", error.what());
  txtCause->SetText(error.what());
  panelError->SetActive(true);
}

Task<> LoadingMenu::StartAsync() {
  MoreManager::instance->Init(MOREGAME_STORE_ID);
  co_await Frames(1);  // the title is seen before the tables are read
  co_await ConfigManager::instance->LoadAllConfigs();
  if (!co_await LoadSaves()) co_return;
  AudioController::instance->ListenChangeSettingModel(GetPlayerModel<SettingModel>().musicVolume,
                                                      GetPlayerModel<SettingModel>().soundVolume);
  co_await LoadTexts();
  ExpectNextScene();
  if (co_await CheckHasNewUpdate()) co_return;
  co_await TermAndConditionManager::instance->OpenTerm();
  EventOutbox::instance->Open();
  SetValueNotice();
  co_await AdController::instance->Initialize();
  SystemNotificationController::instance->Init();
  IAPController::instance->Init(GetConfig<ShopConfig>().GetDicIAPProduct());
  co_await LoginForAWhile();
  if (ServerAPIController::IsLoggedIn())
    AttributionController::instance->AddUID();
  else
    AttributionController::instance->RemoveUID();
  constexpr double titleSeconds = 0.6;  // long enough to be seen
  co_await Until([] { return ExpectNextScene() && Clock::Now() >= titleSeconds; });
  Ref<LoadingMenu> loading(this);
  GameloopController::Run();  // else the menu would open on the day that is over
  LoadScene();
  co_await Frames(2);
  if (loading) throw Error("no scene follows the loading screen");
  co_await TellOfDamage();
  if (ServerAPIController::IsLoggedIn() && !isLoginLate_) co_await FinishSignIn();
}

/// What fills the window behind the title. Whether it is there.
bool LoadingMenu::ExpectNextScene() {
  AssetManager& assets = *AssetManager::instance;
  if (TutorialController::ContainTutorialHere(TutorialOpenContentType::first_battle)) {
    constexpr PartType mode = PartType::tutorial_mode;
    const int first = StageController::GetFirstLocation(mode);
    return assets.ExpectLand(StageController::GetStage(mode, first)->resource_background, 1);
  }
  const int next = StageController::GetLocationValue(PartType::mode_story);
  const bool isMapThere = assets.ExpectMap(StageUtils::GetPart(next), StageUtils::GetChapter(next));
  Stage::Expect(Picture::Load("pictures/scenery/edges.svg"), 10);
  constexpr float opening = 1.03f;  // tabs begin a little larger than they stay
  Stage::Expect(Picture::Load("pictures/scenery/hall.svg"), opening);
  return isMapThere;
}

/// False when they are out of reach, and the player was told why.
Task<bool> LoadingMenu::LoadSaves() {
  bool isInUse = false;
  try {
    PlayerModelManager::instance->LoadAllModels();
    co_return true;
  } catch (const SavesInUse&) {
    isInUse = true;
  } catch (const InvalidVersion& error) {
    if (!error.fromNewerGame) throw;
    LogWarning("the saves are newer than the game: {}", error.what());
  }
  const Language language = LocalizationConfig::SupportedOrEnglish(Platform::SystemLanguage());
  co_await LocalizationController::instance->LoadLocalizationData(language);
  if (isInUse) {
    txtReason->SetKey("uitext_save_in_use");
    panelError->SetActive(true);  // he ends the other game and tries again
  } else {
    auto popup = co_await PopupManager::instance->OpenPopup<PopupForceUpdate>();
    popup->txtDesc->SetKey("uitext_save_newer");
  }
  co_return false;
}

Task<> LoadingMenu::LoadTexts() {
  auto& settings = GetPlayerModel<SettingModel>();
  settings.language = LocalizationConfig::SupportedOrEnglish(settings.language.Get());
  co_await LocalizationController::instance->LoadLocalizationData(settings.language.Get());
}

/// True when the player must get a newer game first.
Task<bool> LoadingMenu::CheckHasNewUpdate() {
  std::string remoteVersion = co_await CloudServicesController::instance->GetRemoteConfig("game_version");
  if (remoteVersion.empty()) co_return false;
  try {
    if (StaticUtils::CompareVersion(remoteVersion, Platform::version) <= 0) co_return false;
  } catch (const std::exception& error) {  // a typing error there must not lock everybody out
    LogWarning("the remote game_version: {}", error.what());
    co_return false;
  }
  auto popup = co_await PopupManager::instance->OpenPopup<PopupForceUpdate>();
  popup->newVersion = remoteVersion;
  co_return true;
}

bool LoadingMenu::HasAccount() { return AccountFlow::IsSaveOfAccount() && PlayerCode::Known(); }

/// Goes on signed out when the backend takes too long, or was silent before. An answer that comes later still counts.
Task<> LoadingMenu::LoginForAWhile() {
  if (!HasAccount() || ServerAPIController::IsLoggedIn()) co_return;
  const double end = Clock::Now() + (CloudServicesController::instance->hasBackendAnswered ? longestLogin : 0);
  const bool* isDone = &isLoginDone_;
  KeepLoggingIn().Detach();
  co_await Until([isDone, end] { return *isDone || Clock::Now() >= end; });
  isLoginLate_ = !isLoginDone_;
}

/// Without an answer it asks again every minute: the network may come up after the game.
Task<> LoadingMenu::KeepLoggingIn() {
  constexpr double secondsToRetry = 60;
  while (!co_await Login()) {
    co_await Seconds(secondsToRetry);
    if (!HasAccount() || ServerAPIController::IsLoggedIn()) co_return;
    isLoginLate_ = true;
  }
}

/// False without an answer: what the last one said of the account still holds.
Task<bool> LoadingMenu::Login() {
  ServerAPIController& server = *ServerAPIController::instance;
  const LoginResult loginResult = co_await server.Login(true);
  if (!loginResult.loginSuccess && !loginResult.restrictAccess) {
    isLoginDone_ = true;
    co_return false;
  }
  auto& settings = GetPlayerModel<SettingModel>();
  // The deleted account is gone. One that is still there was kept after all, and its player needs his code.
  if (loginResult.loginStatusCode == ServerAPIResponseStatus::new_login &&
      settings.lastLoginStatus == ServerAPIResponseStatus::deleted_user) {
    settings.needToLogin = false;
    co_await CloudServicesController::instance->DeleteUser();
    co_await server.Logout();
  }
  settings.lastLoginStatus = loginResult.loginStatusCode;
  settings.Save();
  isLoginDone_ = true;
  if (!isLoginLate_ || !server.LoggedInRx().Get()) co_return true;
  AttributionController::instance->AddUID();
  co_await FinishSignIn();
  co_return true;
}

/// The game may begin anew with another save then, so nobody must be in a battle.
Task<> LoadingMenu::FinishSignIn() {
  co_await Until([menu = nextScene] { return CurrentScene() == menu; });
  if (PlayerModelManager::instance->Damages().empty())
    co_await AccountFlow::FinishStart();
  else  // the player was asked already
    co_await EndlessController::FollowBoardRounds();
}

void LoadingMenu::SetValueNotice() {
  auto& settings = GetPlayerModel<SettingModel>();
  // Taken once: after a reload the settings may say something else.
  if (auto notice = std::exchange(TermAndConditionView::enableNotice, {})) settings.notice = *notice;
  if (auto night = std::exchange(TermAndConditionView::enableNightNotice, {})) settings.noticeNight = *night;
  settings.Save();
}

void LoadingMenu::LoadScene() {
  CloudServicesController::instance->LogEventFirstTitle();
  TutorialController::ResetTutorial();
  TutorialController::TrySetupTutorial(TutorialOpenContentType::first_battle, -1);

  if (TutorialController::InTutorial()) {
    TutorialController::TryAutoUpdateTutorialProgress();
    if (IsSceneLoadPending()) return;
  }
  auto& more = *MoreManager::instance;
  if (!TutorialController::InTutorial() && more.CheckMoreGame() &&
      more.LoadMoreGameScene({&more, [next = nextScene] { ::LoadScene(next); }}))
    return;
  ::LoadScene(nextScene);
}

/// In the next scene, since a dialog ends with its own.
Task<> LoadingMenu::TellOfDamage() {
  auto& saves = *PlayerModelManager::instance;
  if (saves.Damages().empty()) co_return;
  const bool allOlder = std::ranges::all_of(saves.Damages(), &PlayerModelManager::Damage::olderRead);
  co_await PopupYesNoOk::ShowOk(allOlder ? "uitext_save_older" : "uitext_save_lost");
  if (!GetPlayerModel<SettingModel>().needToLogin) co_return saves.AllowUploads();
  const Ref<PopupYesNoOk> notice = PopupManager::instance->GetPopup<PopupYesNoOk>();
  co_await Until([notice] { return !notice; });
  // The cloud may keep something better. Only the player can say which one shall stay.
  auto question = co_await PopupYesNoOk::ShowYesNo("uitext_save_replace_cloud",
                                                   [] { PlayerModelManager::instance->AllowUploads(); });
  question->HoldTouches();
}
