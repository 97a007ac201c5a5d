#include <SDL.h>
#include <SDL_image.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <thread>

#include "engine/app/Program.h"
#include "engine/base/Files.h"
#include "engine/base/FindContent.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"
#include "engine/draw/Stage.h"
#include "game/app/Game.h"
#include "game/app/LocalizationConfig.h"
#include "game/app/LocalizationController.h"
#include "game/app/PopupManager.h"
#include "game/battle/offers/PopupMercenaryCostReward.h"
#include "game/data/AttendanceConfig.h"
#include "game/data/ConfigManager.h"
#include "game/data/ContentConfig.h"
#include "game/data/ShopConfig.h"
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

constexpr const char* usage =
    "looks [--language de] [--walk day_90] [--size 1920x1080]\n"
    "Walks through all screens in every language and window shape and says what doesn't fit. Each walk in tests/looks "
    "is\n"
    "named after the account that takes it (tools/sim/accounts.json), \"first\" after nobody's, and stops to look at "
    "each\n"
    "\"shot\". Those that end with \".cloud\" meet a backend.\n"
    "build/shots/LANGUAGE.png shows what it saw, small; with --size the pictures have that size and stand singly in\n"
    "build/shots/LANGUAGE.\n"
    "Another walk changes the language at each stop: every text there has to follow.\n";

struct Shape {
  int width, height;
  friend bool operator==(const Shape&, const Shape&) = default;
};
constexpr Shape shapes[] = {{1920, 1080}, {1024, 768}, {2560, 1080}};
constexpr Shape small{480, 270};  // on the sheet

struct Arguments {
  std::string language, walk;
  Shape size = small;
};

Arguments Read(int count, char** words) {
  Arguments read;
  for (int i = 1; i < count; i += 2) {
    std::string option = words[i], value = i + 1 < count ? words[i + 1] : "";
    if (option == "--language")
      read.language = value;
    else if (option == "--walk")
      read.walk = value;
    else if (option != "--size" || std::sscanf(value.c_str(), "%dx%d", &read.size.width, &read.size.height) != 2)
      throw Error("{}", usage);
  }
  return read;
}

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
  for (CurrencyType pass : {CurrencyType::attendance_pass_ticket, CurrencyType::item_stage_part1_pass_ticket})
    purse.Set(pass, 0);  // he may still buy these
  GetPlayerModel<GameModeInfinityModel>().infiniteModeHighestClearRx = 145;
  GetPlayerModel<GameModeEndlessModel>().SetEndMode(ElementalType::none, 123, 0);
}

/// Nothing is left on the calendars but what begins anew.
void TakeAllPresents() {
  for (const auto& calendar : GetConfig<AttendanceConfig>()) {
    auto& record = GetPlayerModel<AttendanceModel>().GetAttendance(calendar.index_num);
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
  popup->info.out_time = now + 28 * day;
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
    for (int frame = 0; frame < 30 && IsPopup(); ++frame) Loop::Frame();  // until it has grown
  }
  StandIn(const StandIn&) = delete;
  ~StandIn() {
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
  Task<> Ask(std::string productId) {
    auto popup = co_await PopupManager::instance->OpenPopup<PopupPayment>();
    popup->Setup(*GetConfig<ShopConfig>().GetConfig(productId), [this, productId] { return Take(productId); });
  }
  Task<> Take(std::string productId) {
    IAPController::instance->RewardPlayer(productId);
    co_return;
  }
};
COMPONENT(DearStore);

/// One player in one language, in a process of his own.
struct Walk {
  fs::path script;
  LocalizationConfig::Item language;
  Shape size;
  fs::path pictures;
  /// What he reads between the stops. He only looks at the texts then.
  std::optional<Language> between{};

  std::string Name() const { return script.stem(); }
  std::string Account() const { return Name().substr(0, Name().find('.')); }
  fs::path Findings() const {
    return pictures / fmt::format("{}{}.txt", Name(), between ? LocalizationConfig::Get(*between).code : "");
  }
};

class Walker {
 public:
  explicit Walker(const Walk& walk) : walk_(walk), findings_(std::fopen(walk.Findings().c_str(), "w")) {}
  Walker(const Walker&) = delete;
  ~Walker() { std::fclose(findings_); }

  /// What the program returns.
  int Go() {
    const fs::path saves = fs::temp_directory_path() / fmt::format("looks-{}", getpid());
    const std::string data = saves, script = walk_.script;
    const char* arguments[] = {"looks", "--data", data.c_str(), "--script", script.c_str()};
    usual_ = SetLogSink([this](LogLevel level, const std::string& line) {
      if (level != LogLevel::info) Say("log", line);
    });
    const int result = Program::Run(
        std::size(arguments), arguments,
        {.name = "looks", .start = [this] { Begin(); }, .look = [this](const std::string& name) { Look(name); }});
    SetLogSink(usual_);
    fs::remove_all(saves);
    return result;
  }

 private:
  void Say(const std::string& path, std::string what) {
    std::replace(what.begin(), what.end(), '\n', ' ');
    fmt::print(findings_, "{}\t{}\t{}\n", path, what, where_);
  }

  void Begin() {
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
    if (StageController::GetLocationValue(story) > StageController::GetFirstLocation(story)) {
      FillPurse();
      IAPController::instance->Use<DearStore>();  // a new player sees the game without one
    }
    auto& told = GetPlayerModel<NotificationModel>();
    for (const auto& row : GetConfig<ContentConfig>()) told.AddContentNotified(EnumName(row.index));
    Speak(walk_.between.value_or(walk_.language.language));
    RunFrames(10);
    LoadScene("4-menu");
    if (walk_.Account() != "raised") return;
    TakeAllPresents();
    told.collectionContentNotified.Clear();  // he hears all the news now
  }

  /// The texts may be of another language than the one that is chosen.
  void Speak(Language texts) const {
    GetPlayerModel<SettingModel>().language = walk_.language.language;
    LocalizationController::instance->LoadLocalizationData(texts).Detach();
  }

  void Look(const std::string& name) {
    const StandIn standIn(name);
    if (walk_.between) return Read(name);
    Show(walk_.size);  // before the widest shape, which scrolls back what ends earlier there
    Stage::Shot(walk_.pictures / fmt::format("{}-{:02}-{}.png", walk_.Name(), ++shots_, name));
    for (Shape shape : shapes) {
      Show(shape);
      where_ = fmt::format("{} {} {}x{}", name, walk_.language.code, shape.width, shape.height);
      for (const LookFault& fault : FindLookFaults()) Say(fault.path, fault.what);
    }
    Show(shapes[0]);
  }

  void Read(const std::string& name) {
    Speak(walk_.language.language);
    RunFrames(10);
    where_ = name;
    for (const ReadText& seen : ReadTexts()) Say(seen.path, seen.text);
    Speak(*walk_.between);
    RunFrames(10);
  }

  static void Show(Shape shape) {
    Stage::SetWindowSize(shape.width, shape.height);
    RunFrames(3);
  }
  static void RunFrames(int count) {
    for (int frame = 0; frame < count; ++frame) Loop::Frame();
  }

  const Walk& walk_;
  std::FILE* findings_;
  LogSink usual_;
  std::string where_ = "start";
  int shots_ = 0;
};

int Take(const Walk& walk) { return Walker(walk).Go(); }

// ---- All walks

bool TakeAll(const std::vector<Walk>& walks) {
  unsigned running = 0;
  bool isFine = true;
  auto wait = [&] {
    int status = 0;
    isFine &= ::wait(&status) > 0 && status == 0;
    --running;
  };
  for (const Walk& walk : walks) {
    if (running == std::max(2u, std::thread::hardware_concurrency())) wait();
    if (fork() == 0) _exit(Take(walk));
    ++running;
  }
  while (running > 0) wait();
  return isFine;
}

/// Each fault once, with the first place where it was seen. How many there are.
size_t Report(const std::vector<Walk>& walks) {
  struct Found {
    std::string what, where;
    int times = 0;
  };
  OrderedMap<std::string, Found> all;
  for (const Walk& walk : walks) {
    std::istringstream lines(*Files::Read(walk.Findings()));
    for (std::string path, what, where; std::getline(lines, path, '\t') && std::getline(lines, what, '\t');) {
      std::getline(lines, where);
      Found& found = all[path + what.substr(what.rfind('"') + 1)];
      if (found.times++ == 0) found = {path + ": " + what, where, 1};
    }
    fs::remove(walk.Findings());
  }
  for (const auto& [key, found] : all) fmt::print("{}\n    {}, {} times\n", found.what, found.where, found.times);
  return all.size();
}

std::set<std::string> Lines(const Walk& walk) {
  std::set<std::string> lines;
  std::istringstream file(*Files::Read(walk.Findings()));
  for (std::string line; std::getline(file, line);) lines.insert(line);
  fs::remove(walk.Findings());
  return lines;
}

/// Each widget once whose text another language left behind: who read nothing else all the time never saw it.
size_t ReportLeftBehind(const Walk& steady, const Walk& changing) {
  const std::set<std::string> known = Lines(steady);
  std::set<std::string> widgets;
  for (const std::string& line : Lines(changing)) {
    const std::string path = line.substr(0, line.find('\t'));
    if ((path == "log" || !known.contains(line)) && widgets.insert(path).second)
      fmt::print("when the language changes: {}\n", line);
  }
  return widgets.size();
}

/// All pictures of a folder on one.
void MakeSheet(const fs::path& folder) {
  std::vector<fs::path> files{fs::directory_iterator(folder), fs::directory_iterator()};
  std::sort(files.begin(), files.end());
  constexpr int columns = 6, gap = 6;
  const int rows = (static_cast<int>(files.size()) + columns - 1) / columns;
  SDL_Surface* sheet = SDL_CreateRGBSurfaceWithFormat(0, columns * (small.width + gap), rows * (small.height + gap), 32,
                                                      SDL_PIXELFORMAT_RGBA32);
  for (size_t i = 0; i < files.size(); ++i) {
    SDL_Surface* one = IMG_Load(files[i].c_str());
    SDL_Rect place{static_cast<int>(i % columns) * (small.width + gap),
                   static_cast<int>(i / columns) * (small.height + gap), 0, 0};
    if (one) SDL_BlitSurface(one, nullptr, sheet, &place);
    SDL_FreeSurface(one);
  }
  IMG_SavePNG(sheet, (folder.string() + ".png").c_str());
  SDL_FreeSurface(sheet);
  fs::remove_all(folder);
}

}  // namespace

int main(int count, char** words) try {
  const Arguments arguments = Read(count, words);
  Files::SetFolders(FindContent(), {});
  const fs::path home = Files::Content().parent_path();
  std::vector<Walk> walks, changes;
  std::set<fs::path> folders;
  for (Language language : LocalizationConfig::GetSupportedLanguages()) {
    const LocalizationConfig::Item& item = LocalizationConfig::Get(language);
    if (!arguments.language.empty() && item.code != arguments.language) continue;
    const fs::path pictures = home / "build/shots" / item.code;
    fs::remove_all(pictures);
    fs::create_directories(pictures);
    folders.insert(pictures);
    for (const auto& file : fs::directory_iterator(home / "tests/looks")) {
      if (!arguments.walk.empty() && !file.path().stem().string().starts_with(arguments.walk)) continue;
      walks.push_back({file.path(), item, arguments.size, pictures});
      const bool meetsBackend = file.path().stem().extension() == ".cloud";  // each time as another player
      if (language == Language::German && !meetsBackend)                     // numbers are written otherwise there
        for (Language between : {Language::German, Language::English})
          changes.push_back({file.path(), item, arguments.size, pictures, between});
    }
  }
  if (walks.empty()) throw Error("{}", usage);
  std::vector<Walk> all = changes;  // they take longest
  all.insert(all.end(), walks.begin(), walks.end());
  const bool isFine = TakeAll(all);
  size_t faults = Report(walks);
  for (size_t i = 0; i < changes.size(); i += 2) faults += ReportLeftBehind(changes[i], changes[i + 1]);
  if (arguments.size == small)
    for (const fs::path& folder : folders) MakeSheet(folder);
  fmt::print("{} faults\n", faults);
  return isFine && faults == 0 ? 0 : 1;
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
