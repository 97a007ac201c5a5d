#pragma once
#include <deque>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/JsonRecord.h"
#include "game/base/SceneSingleton.h"

/// Tells the makers when something went wrong that they must look into, without asking the player. Reports leave one
/// after the other, as soon as he has agreed to the terms.
class UserReportManager : public SceneSingleton<UserReportManager> {
 public:
  struct AttachmentInfo {
    std::string title, content;  // the title is the file's name too
    JSON_FIELDS(title, content)
  };
  struct ReportInfo {
    std::string summary;
    OrderedMap<std::string, std::string> dimensions;  // by which reports are sorted
    std::string description;
    std::vector<AttachmentInfo> attachment;
    JSON_FIELDS(summary, dimensions, description, attachment)
  };

  /// With the game's version as a dimension and the error's text as "exception.txt".
  static ReportInfo About(const std::exception& error, std::string summary, std::string description);
  void SendReport(ReportInfo reportInfo);
  /// For lists of chapters: what goes wrong with one while `show` runs is reported, once, and goes on.
  static void Watch(const std::string& chapter, const std::function<void()>& show);

  void OnUpdate() override;

 private:
  std::deque<ReportInfo> waitingReports;
  std::set<std::string> brokenChapters_;
};
