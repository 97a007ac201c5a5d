/*
 * Finds the columns of a table by letting a new row read itself from a stream that has no source
 * behind it. ColumnLister answers each call of that reading by leaving the value as it is and
 * noting its path, its kind and what it held. The names are put together only in Take, since it
 * takes the whole reading to know which places came more than once.
 */
#include "tools/tables/Columns.h"

#include <map>

#include "game/data/BaseConfig.h"

namespace {

/// Gives a row what it already holds, one element for each list, and writes down what was asked for.
class ColumnLister : public IFileStream {
 public:
  // Call this once, after the reading: it moves the columns out.
  std::vector<SourceColumn> Take() {
    for (size_t i = 0; i < columns_.size(); ++i)
      for (const Step& step : paths_[i]) {
        std::string& name = columns_[i].name;
        if (!name.empty()) name += '.';
        name += step.name;
        // The final count decides on the number: a place read three times gives [0], [1] and [2],
        // a place read once stays bare.
        if (times_[step.place] > 1) name += fmt::format("[{}]", step.time);
      }
    return std::move(columns_);
  }

 protected:
  bool IsReading() const override { return true; }
  void Value(bool& value, Name name) override { Add(name, "truth", value ? "True" : "False"); }
  void Value(int32_t& value, Name name) override { Add(name, "whole", fmt::format("{}", value)); }
  void Value(int64_t& value, Name name) override { Add(name, "whole", fmt::format("{}", value)); }
  void Value(float& value, Name name) override { Add(name, "real", fmt::format("{}", value)); }
  void Value(double& value, Name name) override { Add(name, "real", fmt::format("{}", value)); }
  void Value(std::string& value, Name name) override { Add(name, "text", value); }
  void Value(DateTime&, Name name) override { Add(name, "date", ""); }
  void EnumValue(int32_t& number, const EnumType& type, Name name) override {
    std::string usual;
    // Members may share a number, and the first one then gives the name. When none has it, the
    // usual value stays empty.
    for (const EnumMember& member : type.members)
      if (member.value == number && usual.empty()) usual = member.name;
    Add(name, "choice", usual);
    // Add has just appended this column, so it is the last one.
    columns_.back().choices = type;
  }
  void BeginGroup(Group& group, Name name) override {
    // A new row may hold empty lists; with a count of one, the columns of an element are still
    // read.
    group.count = 1;
    path_.push_back(StepTo(name));
    if (group.kind == GroupKind::records) ++lists_;
  }
  void EndGroup(const Group& group) override {
    path_.pop_back();
    if (group.kind == GroupKind::records) --lists_;
  }

 private:
  struct Step {
    std::string name, place;
    int time;  // the same name comes once for each place of an array
  };

  Step StepTo(Name name) {
    // The parent's time is part of the key, so each element of an array counts its own names: "b"
    // below the second "a" is "a[1].b" and starts at 0 again.
    std::string place = path_.empty() ? "" : fmt::format("{}[{}].", path_.back().place, path_.back().time);
    place += name;
    return {std::string(name), place, times_[place]++};
  }
  void Add(Name name, const char* kind, std::string usual) {
    // Both vectors grow together here, as Take pairs them by index.
    paths_.push_back(path_);
    paths_.back().push_back(StepTo(name));
    columns_.push_back({.kind = kind, .usual = std::move(usual), .repeats = lists_ > 0});
  }

  std::vector<SourceColumn> columns_;
  std::vector<std::vector<Step>> paths_;
  std::vector<Step> path_;
  std::map<std::string, int> times_;
  // A depth, not a flag: after an inner list ends, columns of the outer one still repeat.
  int lists_ = 0;
};

}  // namespace

std::vector<SourceColumn> ColumnsOf(const IBaseConfig& table) {
  ColumnLister lister;
  table.ReadNewRow(lister);
  return lister.Take();
}
