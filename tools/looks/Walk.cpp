/*
 * Plays one script in the real game and writes down what it finds. Take runs the program with two
 * hooks: Begin brings the account to where the script starts, and Look is called at each shot. An
 * ordinary walk takes a picture there and looks for faults in three window shapes; one with a
 * language in between only reads the texts. Findings and log lines above info go through Say into
 * one file. The walk changes the game's global state, so each needs its own process.
 */
#include "tools/looks/Walk.h"

#include <unistd.h>

#include <algorithm>
#include <cstdio>

#include "engine/app/Program.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"
#include "engine/draw/Stage.h"
#include "game/app/Game.h"
#include "game/app/LocalizationController.h"
#include "game/app/PopupManager.h"
#include "game/battle/offers/PopupMercenaryCostReward.h"
#include "game/data/AttendanceConfig.h"
#include "game/data/ConfigManager.h"
#include "game/data/ContentConfig.h"
#include "game/data/ShopConfig.h"
#include "game/data/SummonLevelConfig.h"
#include "game/meta/IAPImplementation_editor.h"
#include "game/meta/StageController.h"
#include "game/services/TrustedClock.h"
#include "game/state/AttendanceModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/MissionModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/state/SummonModel.h"
#include "game/ui/account/PopupBanUser.h"
#include "game/ui/account/PopupDeletedAccount.h"
#include "game/ui/shell/LoadingMenu.h"
#include "game/ui/shop/PopupPayment.h"
#include "tools/looks/Cloud.h"
#include "tools/looks/Looks.h"
#include "tools/sim/Headless.h"
#include "tools/sim/Simulation.h"

namespace fs = std::filesystem;

namespace {

constexpr Walk::Size shapes[] = {{1920, 1080}, {1024, 768}, {2560, 1080}};

/// Who has come far has also won stars, kept something, and left runs behind him.
void FillPurse() {
  constexpr PartType story = PartType::mode_story;
  const int next = StageController::GetLocationValue(story);
  for (int location : StageController::GetStages(story))
    for (int star = 0; star < 3 && location < next; ++star)
      AddOnce(*StageController::GetStageAchievementObject(story, location), star);
  auto& purse = GetPlayerModel<CurrencyModel>();
  for (const auto& [name, held] : purse.GetDicCurrency())
    if (held >= 0) purse.Set(*EnumFromName<CurrencyType>(name), 12'345);
  // Must come after the loop, which has just filled these two as well.
  for (CurrencyType pass : {CurrencyType::attendance_pass_ticket, CurrencyType::item_stage_part1_pass_ticket})
    purse.Set(pass, 0);  // he may still buy these
  const auto& calls = *GetConfig<SummonLevelConfig>().GetConfig(SummonType::summon);
  GetPlayerModel<SummonModel>().SetSummonCount(calls.GetCountPrevLevel(calls.MAX_LEVEL()));
  GetPlayerModel<GameModeInfinityModel>().infiniteModeHighestClearRx = 145;
  GetPlayerModel<GameModeEndlessModel>().SetEndMode(ElementalType::none, 123, 45'678);
}

/// Nothing is left on the calendars but what begins anew.
void TakeAllPresents() {
  for (const auto& calendar : GetConfig<AttendanceConfig>()) {
    auto& record = GetPlayerModel<AttendanceModel>().GetAttendance(calendar.index_num);
    // Every calendar stands on its last day with the present claimed.
    record.SetDay(calendar.attributes.back().day);
    record.SetClaim(true);
  }
}

// ---- Screens that no press leads to

Task<> TellOfDeletion() {
  constexpr int64_t day = 24 * 60 * 60;
  const int64_t now = TrustedClock::UtcNow().unixSeconds;
  auto popup = co_await PopupManager::instance->OpenPopup<PopupDeletedAccount>();
  popup->info.request_time = now - 2 * day;
  // With two days gone and 28 to come, the account is in the middle of a term of 30 days.
  popup->info.out_time = now + 28 * day;
  // The dates are set after the popup has opened, so its text has to be made anew.
  popup->UpdateContentText();
}
void FailToStart(bool isShown) {
  for (const LoadingMenu* loading : World::Root(Lifetime::scene).GetBelow<LoadingMenu>()) {
    loading->txtCause->SetText("The disk is full: PlayerModels/UnitModel");
    loading->panelError->SetActive(isShown);
  }
}

/// Opens the one of that name, if it is one of them, and closes it again.
class StandIn {
 public:
  explicit StandIn(const std::string& name) : name_(name) {
    if (name == "banned") PopupManager::instance->OpenPopup<PopupBanUser>().Detach();
    if (name == "deleted") TellOfDeletion().Detach();
    if (name == "hero-for-hire") PopupMercenaryCostReward::Open();
    if (name == "start-failed") FailToStart(true);
    // Frames are run only for popups; the error panel is shown at once.
    for (int frame = 0; frame < 30 && IsPopup(); ++frame) Loop::Frame();  // until it has grown
  }
  StandIn(const StandIn&) = delete;
  ~StandIn() {
    // Closes every popup, not just the one opened here.
    if (IsPopup()) PopupManager::instance->CloseAllPopup();
    if (name_ == "start-failed") FailToStart(false);
  }

 private:
  bool IsPopup() const { return name_ == "banned" || name_ == "deleted" || name_ == "hero-for-hire"; }
  const std::string name_;
};

/// The highest price stands on everything.
struct DearStore : IAPImplementation_editor {
  std::string GetPrice(const std::string&) override { return "KRW " + FormatNumber(119'000, "N0"); }
  double GetLocalizedPrice(const std::string&) override { return 119'000; }
  void Purchase(const std::string& productId) override { Ask(productId).Detach(); }
  // Takes the id by value: Purchase returns while this still waits for the popup, and a reference
  // could be dead by then.
  Task<> Ask(std::string productId) {
    auto popup = co_await PopupManager::instance->OpenPopup<PopupPayment>();
    popup->Setup(*GetConfig<ShopConfig>().GetConfig(productId), [this, productId] { return Take(productId); });
  }
  // Gives the goods at once, without asking any store.
  Task<> Take(std::string productId) {
    IAPController::instance->RewardPlayer(productId);
    co_return;
  }
};
COMPONENT(DearStore);

class Walker {
 public:
  explicit Walker(const Walk& walk) : walk_(walk), findings_(std::fopen(walk.Findings().c_str(), "w")) {}
  // A copy would close the same file a second time.
  Walker(const Walker&) = delete;
  ~Walker() { std::fclose(findings_); }

  /// What the program returns.
  int Go() {
    // Walks run side by side, and the process id keeps their saves apart.
    const fs::path saves = fs::temp_directory_path() / fmt::format("looks-{}", getpid());
    // Both strings must outlive the run, as the arguments only point into them.
    const std::string data = saves, script = walk_.script;
    const char* arguments[] = {"looks", "--data", data.c_str(), "--script", script.c_str()};
    // Set before the program runs, so that warnings from its start are findings too. Lines of
    // level info are dropped.
    usual_ = SetLogSink([this](LogLevel level, const std::string& line) {
      if (level != LogLevel::info) Say("log", line);
    });
    const int result = Program::Run(
        std::size(arguments), arguments,
        {.name = "looks", .start = [this] { Begin(); }, .look = [this](const std::string& name) { Look(name); }});
    // The sink refers to this Walker and must not outlast it.
    SetLogSink(usual_);
    fs::remove_all(saves);
    return result;
  }

 private:
  void Say(const std::string& path, std::string what) {
    // The findings are read line by line, so a text of several lines has to become one.
    std::replace(what.begin(), what.end(), '\n', ' ');
    fmt::print(findings_, "{}\t{}\t{}\n", path, what, where_);
  }

  void Begin() {
    // A new player begins with the start of the game itself and not in the menu. The language can
    // only be set once the localization is there, hence the waiting loop.
    if (walk_.Account() != "first") return OpenMenu();
    StartGame();
    while (!LocalizationController::instance || !LocalizationController::instance->IsLoaded()) RunFrames(1);
    Speak(walk_.between.value_or(walk_.language.language));
  }

  /// The account is his from the menu on, which begins anew with it.
  void OpenMenu() {
    Headless::OpenMenu();
    if (walk_.Name().ends_with(".cloud")) OpenCloud();
    UseAccount(walk_.Account());
    constexpr auto story = PartType::mode_story;
    // Only an account that has left the first stage of the story gets a purse and the dear store.
    if (StageController::GetLocationValue(story) > StageController::GetFirstLocation(story)) {
      FillPurse();
      IAPController::instance->Use<DearStore>();  // a new player sees the game without one
    }
    auto& told = GetPlayerModel<NotificationModel>();
    // Marks every content as already announced, so that no news gets in the way of the walk.
    for (const auto& row : GetConfig<ContentConfig>()) told.AddContentNotified(EnumName(row.index));
    Speak(walk_.between.value_or(walk_.language.language));
    // The texts are loaded in the background; these frames give them time before the scene is
    // built.
    RunFrames(10);
    LoadScene("4-menu");
    if (walk_.Account() != "raised") return;
    TakeAllPresents();
    // Undoes the marking above for this one account, after the menu has loaded.
    told.collectionContentNotified.Clear();  // he hears all the news now
  }

  /// The texts may be of another language than the one that is chosen.
  void Speak(Language texts) const {
    // The chosen language stays that of the walk even while the texts are of another. Nothing
    // waits for the loading here, so the caller has to run frames before it reads or looks.
    GetPlayerModel<SettingModel>().language = walk_.language.language;
    LocalizationController::instance->LoadLocalizationData(texts).Detach();
  }

  void Look(const std::string& name) {
    const StandIn standIn(name);
    if (walk_.between) return Read(name);
    Show(walk_.size);  // before the widest shape, which scrolls back what ends earlier there
    // The number has two digits, so names sort in the order of the stops: "day_90-03-shop.png" is
    // the third.
    Stage::Shot(walk_.pictures / fmt::format("{}-{:02}-{}.png", walk_.Name(), ++shots_, name));
    for (Walk::Size shape : shapes) {
      Show(shape);
      // Set after the window has changed, so log lines written during the change still carry the
      // place before.
      where_ = fmt::format("{} {} {}x{}", name, walk_.language.code, shape.width, shape.height);
      for (const LookFault& fault : FindLookFaults()) Say(fault.path, fault.what);
    }
    // The script goes on in the first shape, whichever was looked at last.
    Show(shapes[0]);
  }

  void Read(const std::string& name) {
    // The texts return to the walk's own language just for the reading. Widgets that don't follow
    // within these frames keep their old words, which is what the comparison shows.
    Speak(walk_.language.language);
    RunFrames(10);
    // Holds neither language nor size, so that lines of the steady and the changing walk can be
    // equal.
    where_ = name;
    for (const ReadText& seen : ReadTexts()) Say(seen.path, seen.text);
    // What opens on the way to the next stop is then made in the language in between.
    Speak(*walk_.between);
    RunFrames(10);
  }

  static void Show(Walk::Size window) {
    Stage::SetWindowSize(window.width, window.height);
    // Gives the layout time to follow the window before anything is measured.
    RunFrames(3);
  }
  static void RunFrames(int count) {
    for (int frame = 0; frame < count; ++frame) Loop::Frame();
  }

  // Only a reference: the walk must outlive its Walker.
  const Walk& walk_;
  std::FILE* findings_;
  LogSink usual_;
  std::string where_ = "start";
  int shots_ = 0;
};

}  // namespace

// The Walker is gone before this returns, which closes the findings file. The caller leaves with
// _exit, which would lose lines still in its buffer.
int Take(const Walk& walk) { return Walker(walk).Go(); }
