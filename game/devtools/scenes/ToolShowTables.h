#pragma once
#include <vector>

#include "engine/core/Observable.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Widgets.h"
#include "game/base/SceneSingleton.h"
#include "game/devtools/scenes/ValidateDataConfig.h"

/// A line of the tool's lists: a text with a smaller one above it.
class ItemTableLine : public Component {
  FIELDS(Component, btn, selected, txtNote, txtText)
  void Setup(const std::string& note, const std::string& text);
  /// A press makes it the chosen one of its list.
  void Setup(const std::string& note, const std::string& text, Rx<int>& chosen, int index);

  Maybe<Button> btn;
  Maybe<Object> selected;
  Ref<Label> txtNote, txtText;
};

/// The sheets that fill the tables, to be read: one of them, those of its rows that hold what is typed, and what the
/// chosen row says.
class ToolShowTables : public SceneSingleton<ToolShowTables> {
  FIELDS(SceneSingleton, tables, txtFolder, fieldFind, sheets, rows, cells, btnLoad, btnHome)
  void OnStart() override;

  Ref<ValidateDataConfig> tables;
  Ref<Label> txtFolder;
  Ref<TextInput> fieldFind;
  Ref<ListView> sheets, rows, cells;
  Ref<Button> btnLoad;  // again, after a change
  Ref<Button> btnHome;

 private:
  using Line = std::vector<std::string>;
  void Load();
  void FindRows();
  void ShowRows();
  void ShowCells();
  bool Holds(const std::string& cell) const { return cell.find(fieldFind->Text()) != std::string::npos; }
  const ValidateDataConfig::DataCsv& Sheet() const { return *tables->dicDataCsv.Find(names_.at(sheetRx_.Get())); }

  std::vector<std::string> names_;                          // of the sheets
  std::vector<std::span<const Line>> rows_;                 // a list in a row takes a line for each element
  std::vector<std::pair<std::string, std::string>> cells_;  // column, text
  Rx<int> sheetRx_, rowRx_;
};
