#include "game/services/UserReportManager.h"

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

void UserReportManager::OnUpdate() {
  if (waitingReports.empty() || !EventOutbox::IsOpen()) return;
  const ReportInfo report = std::move(waitingReports.front());
  waitingReports.pop_front();
  const bool result = EventOutbox::Take({{"name", "report"}, {"parameters", ToJson(report)}});
  LogError("[UserReport] sending report {} with result={}", report.summary, result);
}
