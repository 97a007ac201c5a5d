/*
 * Takes every chosen walk in a process of its own and sums up what they found. main pairs
 * languages with scripts, TakeAll forks the walks and waits, and the reports then read and remove
 * the findings files. Those files and the exit status are all that the processes tell each other,
 * so no report may begin before TakeAll has returned. The program returns 0 only if each walk
 * ended well and no fault was found.
 */
#include <SDL.h>
#include <SDL_image.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <set>
#include <sstream>
#include <thread>

#include "engine/base/Files.h"
#include "engine/base/FindContent.h"
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "tools/looks/Walk.h"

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

// Also the sign that no other size was asked for: only then does main make sheets.
constexpr Walk::Size small{480, 270};  // on the sheet

// An empty language or walk stands for all of them.
struct Arguments {
  std::string language, walk;
  Walk::Size size = small;
};

Arguments Read(int count, char** words) {
  Arguments read;
  // Options come in pairs with their values. A missing value is read as empty, which "--size"
  // refuses.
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

bool TakeAll(const std::vector<Walk>& walks) {
  unsigned running = 0;
  bool isFine = true;
  // A walk that crashed has a status other than 0 as well, so it counts like one that returned a
  // failure.
  auto wait = [&] {
    int status = 0;
    isFine &= ::wait(&status) > 0 && status == 0;
    --running;
  };
  for (const Walk& walk : walks) {
    // Full house: one has to end before the next begins. The count of processors may be reported
    // as 0, hence at least two.
    if (running == std::max(2u, std::thread::hardware_concurrency())) wait();
    // The child must not go on with this loop. _exit also keeps it from running the parent's exit
    // handlers or writing out the parent's buffered output again.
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
    // A finding is a line of path, fault and place with tabs between them, as Walker::Say writes
    // it.
    for (std::string path, what, where; std::getline(lines, path, '\t') && std::getline(lines, what, '\t');) {
      std::getline(lines, where);
      // The key leaves out the quoted words: of "Save" is cut off only the part behind the last
      // quote counts, so one widget's fault in ten languages is one entry. Without a quote, rfind
      // gives npos, and adding 1 wraps to 0, which takes the whole text.
      Found& found = all[path + what.substr(what.rfind('"') + 1)];
      // Only the first finding sets the words and the place; the later ones just count.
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
  // Both walks read their texts in the same language at each stop, but only the changing one
  // spends the time between in another. A line that only it has is a text that didn't follow.
  const std::set<std::string> known = Lines(steady);
  std::set<std::string> widgets;
  for (const std::string& line : Lines(changing)) {
    const std::string path = line.substr(0, line.find('\t'));
    // Lines of the log are reported even if the steady walk has them too. A path is printed once,
    // with its first line.
    if ((path == "log" || !known.contains(line)) && widgets.insert(path).second)
      fmt::print("when the language changes: {}\n", line);
  }
  return widgets.size();
}

/// All pictures of a folder on one.
void MakeSheet(const fs::path& folder) {
  std::vector<fs::path> files{fs::directory_iterator(folder), fs::directory_iterator()};
  // A directory is listed in no certain order. The names hold the walk and the number of the stop,
  // so sorting puts the pictures in the order of the walk.
  std::sort(files.begin(), files.end());
  constexpr int columns = 6, gap = 6;
  // Rounds up: 13 pictures need three rows.
  const int rows = (static_cast<int>(files.size()) + columns - 1) / columns;
  SDL_Surface* sheet = SDL_CreateRGBSurfaceWithFormat(0, columns * (small.width + gap), rows * (small.height + gap), 32,
                                                      SDL_PIXELFORMAT_RGBA32);
  for (size_t i = 0; i < files.size(); ++i) {
    SDL_Surface* one = IMG_Load(files[i].c_str());
    // Picture 7 stands in the second column of the second row, at 486, 276.
    SDL_Rect place{static_cast<int>(i % columns) * (small.width + gap),
                   static_cast<int>(i / columns) * (small.height + gap), 0, 0};
    // A picture that can't be loaded leaves its place empty.
    if (one) SDL_BlitSurface(one, nullptr, sheet, &place);
    SDL_FreeSurface(one);
  }
  // The sheet is saved beside the folder, not in it, because the folder is removed next.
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
    // Pictures of an earlier run would otherwise end up on the new sheet.
    fs::remove_all(pictures);
    fs::create_directories(pictures);
    folders.insert(pictures);
    for (const auto& file : fs::directory_iterator(home / "tests/looks")) {
      // A beginning is enough: "day" takes every walk whose name starts so.
      if (!arguments.walk.empty() && !file.path().stem().string().starts_with(arguments.walk)) continue;
      walks.push_back({file.path(), item, arguments.size, pictures});
      // The stem still has the inner ending: "first.cloud" is left of "first.cloud.txt", and its
      // extension is ".cloud".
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
  // The changes were added in pairs, German first and English second, so each even place is the
  // steady walk and the next one the changing walk.
  for (size_t i = 0; i < changes.size(); i += 2) faults += ReportLeftBehind(changes[i], changes[i + 1]);
  if (arguments.size == small)
    for (const fs::path& folder : folders) MakeSheet(folder);
  fmt::print("{} faults\n", faults);
  return isFine && faults == 0 ? 0 : 1;
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
