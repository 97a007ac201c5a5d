/*
 * Queues error reports and hands them to the event outbox. Watch turns an exception from a
 * callback into a report through About, and SendReport puts it into waitingReports, from which
 * OnUpdate takes one per call. The queue and the set of chapters already reported live in the
 * scene's instance, so Watch reports nothing without one.
 */
#include "game/services/UserReportManager.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StageChapterConfig.h"
#include "game/services/EventOutbox.h"
#include "game/services/Platform.h"
#include "game/services/ServerAPIConfig.h"

COMPONENT(UserReportManager);

UserReportManager::ReportInfo UserReportManager::About(const std::exception& error, std::string summary,
                                                       std::string description) {
  return {.summary = std::move(summary),
          .dimensions = {{"version", Platform::version}},
          .description = std::move(description),
          .attachment = {{"exception.txt", error.what()}}};
}

void UserReportManager::SendReport(ReportInfo reportInfo) {
  if (ServerAPIConfig::instance().IsSet()) waitingReports.push_back(std::move(reportInfo));
}

void UserReportManager::Watch(const std::string& chapter, const std::function<void()>& show) try {
  show();
} catch (const std::exception& error) {
  const bool isThere = GetConfig<StageChapterConfig>().GetConfig(chapter);
  // insert gives true just the first time, so a list that is shown again and again adds one report
  // per chapter.
  if (instance && instance->brokenChapters_.insert(chapter).second)
    instance->SendReport(About(error, "Item Collection Chapter Issue Set Localize",
                               isThere ? "Config " + chapter + " are not null" : "The config are null " + chapter));
  throw;
}

void UserReportManager::OnUpdate() {
  if (waitingReports.empty() || !EventOutbox::IsOpen()) return;
  // Taken out before Take is called: a report that comes back with result=false isn't queued
  // again.
  const ReportInfo report = std::move(waitingReports.front());
  waitingReports.pop_front();
  const bool result = EventOutbox::Take({{"name", "report"}, {"parameters", ToJson(report)}});
  LogError("[UserReport] sending report {} with result={}", report.summary, result);
}
