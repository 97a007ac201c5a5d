/*
 * Turns stat numbers into text and fills the lines that show them. The static functions compute a
 * unit's total at a level and format it, and both formatters go through WithNext, which decides
 * about the arrow. The table variant writes one value and its sources, and Add appends such a line
 * to a list.
 */
#include "game/ui/units/StatItemPresenter.h"

#include <algorithm>

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/RichTextHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/ui/units/UnitStats.h"

COMPONENT(StatItemPresenter);
COMPONENT(StatSourcesPresenter);

std::string StatItemPresenter::WithNext(double now, double next, bool getNextStat,
                                        const std::function<std::string(double)>& format) {
  // A next value of 0 counts as none: 100 and 120 give an arrow, 100 and 100 or 100 and 0 give
  // just the first.
  return getNextStat && next != now && next != 0 ? WithNext(format(now), format(next)) : format(now);
}

std::string StatItemPresenter::WithNext(const std::string& now, const std::string& next) {
  return now + " " + RichTextHelper::GetSpriteName(RichTextHelper::STAT_ARROW_RICH_TAG) + " <color=#00FFFF> " + next;
}

void StatItemPresenter::Setup(GroupStatType stat) {
  if (imgIcon && stat != GroupStatType::undefined) imgIcon->SetPicture(AssetManager::instance->LoadSpriteStat(stat));
  if (localizedName) localizedName->SetKey(LocalizedHelper::GetKeyStat(stat));
}

void StatItemPresenter::SetupBackground(int line) {
  if (bg) bg->object().SetActive(line % 2 == 0);
}

double StatItemPresenter::GetTotalStatValue(int index_num, GroupStatType stat, int level) {
  return StatController::GetStat(GetRow<ItemConfig>(index_num), stat, TreasureApplyTargetType::unit, unitBoosterTargets,
                                 std::max(level, 1))
      .GetFinalValue();
}

std::string StatItemPresenter::GetStatValue(int index_num, GroupStatType stat, int level, bool getNextStat) {
  // Raised here as well, so that the next level is right: for level 0 it compares 1 with 2, not 1
  // with 1.
  level = std::max(level, 1);
  double next = getNextStat ? GetTotalStatValue(index_num, stat, level + 1) : 0;
  return WithNext(GetTotalStatValue(index_num, stat, level), next, getNextStat,
                  [&](double value) { return GroupStatTypeExtension::FormatStringStat(stat, value); });
}

std::string StatItemPresenter::GetFormatStat(GroupStatType stat, double totalStat, double totalNextStat,
                                             bool getNextStat) {
  return WithNext(totalStat, totalNextStat, getNextStat, [&](double value) {
    return GroupStatTypeExtension::FormatStringStat(stat, value,
                                                    {.checkPercentGroup = true, .forceDecimalIfStatTwoDecimal = true});
  });
}

void StatSourcesPresenter::Setup(GroupStatType stat, const std::string& value,
                                 const std::vector<std::string>& sources) {
  Setup(stat);
  txtValue->SetText(value);
  // There must be at least as many sources as labels, or `at` throws; surplus sources are left
  // out.
  for (size_t i = 0; i < txtSources.size(); ++i) {
    // Judged by the text: without a digit from 1 to 9, as in "0" or "0.0%", the source is written
    // faintly.
    const bool givesNothing = sources.at(i).find_first_of("123456789") == std::string::npos;
    txtSources[i]->SetText(sources.at(i));
    txtSources[i]->SetStyle(TextStyle::Named(givesNothing ? "small faint" : "small"));
  }
}

void StatSourcesPresenter::Add(Object& list, const Template& line, GroupStatType stat, const std::string& value,
                               const std::vector<std::string>& sources) {
  auto& added = Instantiate<StatSourcesPresenter>(line, list);
  added.Setup(stat, value, sources);
  // The new line is already among the children, so the third one gets 3 - 1 = 2 and, being even,
  // the background.
  added.SetupBackground(static_cast<int>(list.Children().size()) - 1);
}
