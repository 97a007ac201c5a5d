/*
 * Reads the sheets and narrows them in three steps: a sheet, its rows, the cells of one row. Load
 * fills names_, FindRows fills rows_ and ShowCells fills cells_, each by way of the one before,
 * and the three lists draw their lines from these by index. Another sheet or search text runs
 * ShowRows; another row needs only ShowCells.
 */
#include "game/devtools/scenes/ToolShowTables.h"

#include <algorithm>

#include "engine/core/Loop.h"
#include "game/devtools/Tell.h"
#include "game/devtools/list/DeveloperTool.h"

COMPONENT(ItemTableLine);
COMPONENT(ToolShowTables);

static const DeveloperTool tables("Tables", DeveloperTool::menu, [] { LoadScene("tool-tables"); });

void ItemTableLine::Setup(const std::string& note, const std::string& text) {
  txtNote->SetText(note);
  txtText->SetText(text);
}

// Only this overload uses btn and selected, so a line that lacks them can still take the other.
// chosen is kept by reference and must outlive the listeners.
void ItemTableLine::Setup(const std::string& note, const std::string& text, Rx<int>& chosen, int index) {
  Setup(note, text);
  chosen.Subscribe(showing, [this, index](int now) { selected->SetActive(now == index); });
  btn->onClick.Subscribe(showing, [&chosen, index] { chosen = index; });
}

void ToolShowTables::OnStart() {
  btnHome->onClick.Subscribe(subs, [] { LoadScene("4-menu"); });
  Load();
  sheets->SetCount(static_cast<int>(names_.size()), [this](Object& line, int index) {
    const std::string file = ValidateDataConfig::ConvertTableNameToDevNameConfig(names_[index]);
    line.Get<ItemTableLine>()->Setup(file, names_[index], sheetRx_, index);
  });
  // Sets how a line is filled while there is none yet; ShowCells later only calls Changed.
  cells->SetCount(0, [this](Object& line, int index) {
    line.Get<ItemTableLine>()->Setup(cells_[index].first, cells_[index].second);
  });
  rowRx_.OnChange(subs, [this] { ShowCells(); });
  sheetRx_.Subscribe(subs, [this] { ShowRows(); });
  fieldFind->onChange.Subscribe(subs, [this] { ShowRows(); });
  btnLoad->onClick.Subscribe(subs, [this] {
    Load();
    sheets->Changed(static_cast<int>(names_.size()));
    // rows_ points into the sheets that Load has just read anew, so it is rebuilt before a row is
    // drawn from it. Unlike in ShowRows, rowRx_ isn't reset, so the reader stays at the same
    // place.
    FindRows();
    rows->Changed(static_cast<int>(rows_.size()));
    ShowCells();
  });
}

void ToolShowTables::Load() try {
  txtFolder->SetText(ValidateDataConfig::Folder().lexically_normal());
  // Emptied before Initialize, which may throw: FindRows then finds no sheet and stops at its
  // first check.
  names_.clear();
  tables->Initialize();
  const auto& types = *tables->dicDataCsv.Find("TypeDefine");
  for (const Line& row : types.csvDatas) {
    const std::string& name = row.at(types.GetIndexHeader("TABLE"));
    if (!tables->dicDataCsv.Contains(name))
      TellRefused(fmt::format("There is no sheet for {}", name));
    else if (std::ranges::count(names_, name) == 0)
      names_.push_back(name);
  }
} catch (const std::exception& error) {
  TellRefused(error.what());
}

void ToolShowTables::FindRows() {
  rows_.clear();
  if (sheetRx_.Get() >= std::ssize(names_)) return;
  auto isFound = [this](const Line& line) {
    return std::ranges::any_of(line, [this](const std::string& cell) { return Holds(cell); });
  };
  const std::vector<Line>& lines = Sheet().csvDatas;
  // A line belongs to the group above it while its first cell is empty or the same: first cells a,
  // empty, a, b give a group of three and a group of one. A group is kept whole if any of its
  // cells holds the text. Each line needs at least one cell.
  for (auto begin = lines.begin(), end = begin; begin != lines.end(); begin = end) {
    end = std::find_if(begin + 1, lines.end(),
                       [&](const Line& line) { return !line[0].empty() && line[0] != begin->at(0); });
    if (std::any_of(begin, end, isFound)) rows_.emplace_back(begin, end);
  }
}

void ToolShowTables::ShowRows() {
  FindRows();
  rowRx_ = 0;
  // A missing header counts as column 0. The text is then the first cell itself, and the note
  // stays blank so as not to repeat it.
  const int name = rows_.empty() ? 0 : std::max(0, Sheet().GetIndexHeader("index_name"));
  rows->SetCount(static_cast<int>(rows_.size()), [this, name](Object& line, int index) {
    const Line& first = rows_[index][0];
    line.Get<ItemTableLine>()->Setup(name == 0 ? "" : first[0], first.at(name), rowRx_, index);
  });
  // Needed as well, because rowRx_ may have been 0 already while the rows behind it are others.
  ShowCells();
}

void ToolShowTables::ShowCells() {
  cells_.clear();
  if (rowRx_.Get() < std::ssize(rows_)) {
    const std::span<const Line> lines = rows_[rowRx_.Get()];
    // In a group of several lines the column gets the line's number in front, counted from 1: a
    // header "reward" in the second line reads "2: reward".
    for (size_t line = 0; line < lines.size(); ++line)
      for (size_t i = 0; i < lines[line].size(); ++i)
        if (!lines[line][i].empty())
          cells_.emplace_back((lines.size() > 1 ? fmt::format("{}: ", line + 1) : "") + Sheet().headers.at(i),
                              lines[line][i]);
  }
  cells->Changed(static_cast<int>(cells_.size()));
  const auto found = std::ranges::find_if(cells_, [this](auto& cell) { return Holds(cell.second); });
  if (!fieldFind->Text().empty()) cells->ScrollTo(static_cast<int>(found - cells_.begin()));
}
