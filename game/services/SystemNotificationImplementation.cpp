/*
 * Turns each reminder into a systemd service and timer in the player's home, and has the user's
 * manager follow those files. `SendNotification` and `CancelAllNotifications` change only the
 * files, then call `TellDesktop`, which marks them as stale and starts `FollowFiles` unless it
 * runs already. That task waits a frame, so that several changes share one reload, and then stops,
 * reloads and starts the units from what is on disk.
 */
#include "game/services/SystemNotificationImplementation.h"

#include <cstdlib>
#include <ctime>

#include "engine/app/RunProgram.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Unfinished.h"
#include "engine/draw/PictureData.h"
#include "game/app/LocalizationController.h"

COMPONENT(SystemNotificationImplementation_desktop);

namespace fs = std::filesystem;

namespace {

// Marks the units as the game's own: `OurFiles` and the pattern for `stop` find them by it alone.
constexpr const char* prefix = "keepwarden-reminder-";

/// Where systemd looks for units of programs that live in the player's home.
fs::path UnitFolder() {
  // An empty XDG_DATA_HOME counts as unset; HOME=/home/a then gives
  // /home/a/.local/share/systemd/user.
  const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
  return (data && *data ? fs::path(data) : fs::path(home ? home : "/") / ".local/share") / "systemd/user";
}

/// What stands there begins with the manager.
fs::path WantedFolder() { return UnitFolder() / "timers.target.wants"; }

std::vector<fs::path> OurFiles(const fs::path& folder) {
  std::vector<fs::path> ours;
  std::error_code missing;
  // With the error code, a folder that doesn't exist gives an empty list instead of an exception.
  for (const auto& file : fs::directory_iterator(folder, missing))
    if (file.path().filename().string().starts_with(prefix)) ours.push_back(file.path());
  return ours;
}

/// In a unit file, where a per cent sign means something.
std::string Plain(const std::string& text) {
  std::string plain;
  for (char c : text) plain += c == '%' ? "%%" : std::string(1, c);
  return plain;
}

/// A command there, word for word.
std::string Command(const std::vector<std::string>& words) {
  std::string command;
  for (const std::string& word : words) {
    command += command.empty() ? "\"" : " \"";
    for (char c : word) {
      // Quotes and backslashes get a backslash, a dollar is doubled so that no variable is put in,
      // and a line break, which would end the setting, becomes a space: `pay $5` turns into `"pay
      // $$5"`.
      if (c == '"' || c == '\\') command += '\\';
      if (c == '$') command += '$';
      command += c == '\n' ? ' ' : c;
    }
    command += '"';
  }
  return Plain(command);
}

/// To the minute: the machine's clock and the game's don't tick at the same moment.
std::string Moment(int64_t seconds) {
  // Adding 30 rounds to the nearest minute: 1100 seconds give 18 minutes, thus 1080, while 1115
  // give 19, thus 1140.
  const int64_t minutes = (std::time(nullptr) + seconds + 30) / 60;
  return FormatDate(DateTime::Unix(60 * minutes), "yyyy-MM-dd HH:mm:ss") + " UTC";
}

std::string Icon() {
  const fs::path file = Files::Data() / "icon.svg";
  // Without the picture the path is returned all the same, and nothing is written.
  if (const Picture tower = Picture::Load("ui/tower")) Files::Write(file, Svg::ToFile(tower.GetData()->drawing));
  return file;
}

Task<int> Manager(std::vector<std::string> words) {
  words.insert(words.begin(), {"systemctl", "--user", "--quiet"});
  return RunProgram(std::move(words));
}

}  // namespace

Task<bool> SystemNotificationImplementation_desktop::IsThere() {
  constexpr const char* service = "org.freedesktop.Notifications";
  // Stops at the first check that fails: the program that shows notices, the user's manager with
  // its timers, and a notification service that answers within three seconds.
  co_return co_await RunProgram({"notify-send", "--version"}) == 0 &&
      co_await Manager({"is-active", "timers.target"}) == 0 &&
      co_await RunProgram({"busctl", "--user", "--timeout=3", "call", service, "/org/freedesktop/Notifications",
                           service, "GetServerInformation"}) == 0;
}

void SystemNotificationImplementation_desktop::SendNotification(const std::string& name, const std::string& title,
                                                                const std::string& text,
                                                                const std::vector<int64_t>& seconds) try {
  const std::string unit = prefix + name;
  std::string timer = "[Timer]\nAccuracySec=1s\n";
  // One timer holds all moments of a reminder, since each OnCalendar line adds another.
  for (int64_t after : seconds) timer += "OnCalendar=" + Moment(after) + "\n";
  // It waits while the reminder is on display, and takes it away when it is interrupted: at the latest before the next
  // one is due. Who has removed the game isn't reminded of it.
  const std::string service =
      "[Unit]\nConditionPathExists=" + Plain(Files::Content()) +
      "\n[Service]\nKillSignal=SIGINT\nRuntimeMaxSec=2d\nExecStart=" +
      Command({"notify-send", "--wait",
               "--app-name=" + LocalizationController::instance->GetLocalizationText("name_text_app"),
               "--icon=" + Icon(), "--", title, text}) +
      "\n";
  fs::create_directories(WantedFolder());
  Files::Write(UnitFolder() / (unit + ".service"), service);
  Files::Write(UnitFolder() / (unit + ".timer"), timer);
  const fs::path wanted = WantedFolder() / (unit + ".timer");
  // A link can't be created over an existing one, so that of an earlier reminder with this name
  // goes first.
  fs::remove(wanted);
  // The target is relative to the folder of the link, so `..` leads back to the unit files.
  fs::create_symlink("../" + unit + ".timer", wanted);
  TellDesktop();
} catch (const std::exception& error) {
  LogWarning("the desktop won't remind of the game: {}", error.what());
}

void SystemNotificationImplementation_desktop::CancelAllNotifications() {
  // With no files left the manager isn't bothered at all.
  if (OurFiles(UnitFolder()).empty()) return;
  std::error_code gone;
  for (const fs::path& folder : {WantedFolder(), UnitFolder()})
    for (const fs::path& file : OurFiles(folder)) fs::remove(file, gone);
  TellDesktop();
}

void SystemNotificationImplementation_desktop::TellDesktop() {
  // A task that is already running sees this flag and goes round once more, so there is never a
  // second one beside it.
  isStale_ = true;
  if (!isFollowing_) FollowFiles().Detach();
}

/// After all changes of this frame.
Task<> SystemNotificationImplementation_desktop::FollowFiles() {
  const Unfinished unfinished;
  isFollowing_ = true;
  co_await Frames(1);
  // The flag is cleared before the work: a change that comes in during one of the waits sets it
  // again and isn't lost.
  while (std::exchange(isStale_, false)) {
    // Stopping the services also takes away reminders on display, as their `notify-send` is
    // interrupted.
    co_await Manager({"stop", std::string(prefix) + "*"});
    co_await Manager({"daemon-reload"});
    std::vector<std::string> start{"start"};
    for (const fs::path& timer : OurFiles(WantedFolder())) start.push_back(timer.filename());
    // The first word is the command itself, so a size of 1 means that no timer is left to start.
    if (start.size() > 1 && co_await Manager(start) != 0) LogWarning("the desktop won't remind of the game");
  }
  isFollowing_ = false;
}
