#pragma once
#include <fmt/format.h>

#include <map>
#include <set>
#include <string>
#include <vector>

/// What a check of the content found.
struct Report {
  std::vector<std::string> wrong;              // with table, row and column
  std::map<std::string, std::string> undrawn;  // art that is still to be drawn, and the first row that names it
  std::set<std::string> unwritten;             // keys without a text: the first who names one reports it
  std::vector<std::string> untranslated;
  std::vector<std::string> counts;  // how much of everything there is

  /// Wrong("StageConfig", "meadow_3", "wave_mon_group_ref", "there is no \"{}\"", group)
  template <class... A>
  void Wrong(const std::string& table, const std::string& row, const std::string& column,
             fmt::format_string<A...> format, A&&... arguments) {
    std::string text = fmt::format(format, std::forward<A>(arguments)...);
    wrong.push_back(fmt::format("{}, row {}, {}: {}", table, row, column, text));
  }
  void Undrawn(const std::string& art, const std::string& table, const std::string& row) {
    undrawn.try_emplace(art, fmt::format("{}, row {}", table, row));
  }
};

/// Reports on one row: `RowReport wrong(report, "ShopConfig", name); wrong("item_count", "it gives nothing");`
class RowReport {
 public:
  RowReport(Report& report, std::string table, std::string row)
      : report_(report), table_(std::move(table)), row_(std::move(row)) {}

  template <class... A>
  void operator()(const std::string& column, fmt::format_string<A...> format, A&&... arguments) const {
    report_.Wrong(table_, row_, column, format, std::forward<A>(arguments)...);
  }
  /// What `read` throws is wrong with the column.
  template <class F>
  void IfFails(const std::string& column, F read) const {
    try {
      read();
    } catch (const std::exception& error) {
      (*this)(column, "{}", error.what());
    }
  }

 private:
  Report& report_;
  std::string table_, row_;
};
