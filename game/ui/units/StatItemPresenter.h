#pragma once
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"
#include "game/data/StatEnums.h"

/// A stat with its icon, its name and its value: the line that all lists of stats are made of.
class StatItemPresenter : public Component {
  FIELDS(Component, imgIcon, localizedName, txtValue, bg)
  /// Its value comes by itself, or with SetTextValue.
  virtual void Setup(GroupStatType stat);
  /// Its marks and decimals follow the language.
  void SetTextValue(std::function<std::string()> write) { WriteText(*txtValue, std::move(write)); }
  /// Every second line of a list has a shade of its own.
  void SetupBackground(int line);

  /// Of a unit at a level. 0 is a unit that the player doesn't have yet: it counts as level 1.
  static double GetTotalStatValue(int index_num, GroupStatType stat, int level);

  // What a value reads like, with the next one behind an arrow when that is asked for and differs.

  /// `format` writes one value.
  static std::string WithNext(double now, double next, bool getNextStat,
                              const std::function<std::string(double)>& format);
  /// In any case.
  static std::string WithNext(const std::string& now, const std::string& next);
  static std::string GetStatValue(int index_num, GroupStatType stat, int level, bool getNextStat);
  /// Percentages with their sign.
  static std::string GetFormatStat(GroupStatType stat, double totalStat, double totalNextStat, bool getNextStat);

  Maybe<Image> imgIcon, bg;
  Maybe<LocalizedText> localizedName;
  Ref<Label> txtValue;
};

/// A line of the tables that tell where a stat comes from: its value, then what each source gives.
class StatSourcesPresenter : public StatItemPresenter {
  FIELDS(StatItemPresenter, txtSources)
  using StatItemPresenter::Setup;
  void Setup(GroupStatType stat, const std::string& value, const std::vector<std::string>& sources);
  /// One more line at the end of a table.
  static void Add(Object& list, const Template& line, GroupStatType stat, const std::string& value,
                  const std::vector<std::string>& sources);

  std::vector<Ref<Label>> txtSources;
};
