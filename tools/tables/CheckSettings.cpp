// The settings, and the features that they and ContentConfig open.
#include <regex>

#include "game/data/ContentConfig.h"
#include "game/data/GeneralConfig.h"
#include "game/data/GuideEnums.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/TutorialConfig.h"
#include "tools/tables/Check.h"

namespace {

/// Calls every getter; each says itself what is wrong with its setting.
std::vector<std::string> AskEverySetting(const GeneralConfig& settings) {
  std::vector<std::string> faults;
  // Each call has its own try, so one broken setting doesn't hide the next, and the number of
  // faults can be compared between two sets of settings, as CheckPoints does.
  auto ask = [&](auto getter) {
    try {
      getter();
    } catch (const std::exception& error) {
      faults.push_back(fmt::format("GeneralConfig: {}", error.what()));
    }
  };
// Wraps one call on settings in a lambda, so that its arguments are worked out inside the try as
// well. The result is dropped, as only the failure counts.
#define ASK(setting) ask([&] { (void)settings.setting; });
#define ASK_BY_NAME(setting) ASK(setting())
  FOR_EACH(ASK_BY_NAME, WHOLE_SETTINGS)
  FOR_EACH(ASK_BY_NAME, REAL_SETTINGS)
  FOR_EACH(ASK_BY_NAME, limit_combat_y_min, limit_combat_y_max, GetRecognitionRange, fix_install_archer_index,
           GetAdsMultiply, GetRefreshLimitBoosterCount, battle_x3_speed_ad_apply_limit_count,
           battle_x3_speed_ad_apply_limit_time)
  for (const EnumMember& member : EnumMembers<UnitType>()) {
    // Getters with an argument are asked for each member, since one value may be fine and another
    // missing.
    ASK(GetCollisionSize(static_cast<UnitType>(member.value)))
    ASK(GetScoreMonsterKillEndlessMode(static_cast<UnitType>(member.value)))
  }
  for (ZoomType zoom : {ZoomType::closer, ZoomType::normal}) ASK(GetZoom(zoom))
  for (int difficulty = 1; difficulty <= 3; ++difficulty) ASK(GetScoreMultiplyEndlessMode(difficulty))
  for (PartType part : {PartType::mode_infinite, PartType::mode_endless}) ASK(GetEntriesResetValue(part))
  for (const EnumMember& member : EnumMembers<RankType>()) {
    ASK(GetUnitPiecePerGem(static_cast<RankType>(member.value)))
    ASK(GetExchangeSharedUnitPiece(static_cast<RankType>(member.value)))
    ASK(GetExchangeUnitPiecePerGold(static_cast<RankType>(member.value)))
  }
  ASK(GetInstallUnitPos(settings.fix_install_archer_index(), 1))
  ask([&] {
    // The limit is read in the loop's condition, outside the inner calls, so the outer ask catches
    // its failure. A limit of 3 asks for places 1, 2 and 3.
    for (int cannon = 1; cannon <= settings.GetLimitUnitInstall(""); ++cannon) ASK(GetInstallUnitPos("", cannon))
  });
  ask([&] {
    // Pages open from the start need no item to unlock them. With 2 open and 5 in all, pages 3, 4
    // and 5 are asked for.
    for (int page = settings.deck_page_start_open_count() + 1; page <= settings.deck_page_max_count(); ++page)
      ASK(GetDeckUnlockItem(page))
  });
  return faults;
}

/// A comma in a number separates thousands, so "0,4" would be 4, and so would "0,,4". No list can be read with that.
void CheckPoints(Report& report, size_t faults) {
  const GeneralConfig& settings = GetConfig<GeneralConfig>();
  // For each row with a comma, all settings are copied with that row's commas doubled and then
  // asked again. A list such as "1,2" becomes "1,,2" and brings a new fault, so it is fine. "0,4"
  // becomes "0,,4", still reads as a number and brings none, so it is reported.
  for (const KeyValueConfigItem& row : settings) {
    if (row.val.find(',') == std::string::npos) continue;
    GeneralConfig doubled;
    for (const KeyValueConfigItem& one : settings)
      doubled.Add({one.key, &one == &row ? std::regex_replace(one.val, std::regex(","), ",,") : one.val});
    // faults is the count for the settings as they are, so faults that were there before don't
    // pass for new ones.
    if (AskEverySetting(doubled).size() <= faults)
      report.Wrong("GeneralConfig", row.key, "val", "\"{}\": numbers have a point", row.val);
  }
}

void CheckWhatSettingsName(Report& report) {
  const GeneralConfig& settings = GetConfig<GeneralConfig>();
  const ItemConfig& items = GetConfig<ItemConfig>();
  // The match stops at the first character that isn't a letter, digit or underscore, so
  // "item_a,item_b" gives two names. The iterators below refer to this object, so it must outlive
  // them.
  static const std::regex name("item_\\w+");
  for (const KeyValueConfigItem& row : settings)
    for (std::sregex_iterator item(row.val.begin(), row.val.end(), name), end; item != end; ++item)
      if (!items.GetConfig(item->str()))
        report.Wrong("GeneralConfig", row.key, "val", "there is no item \"{}\"", item->str());
  auto deck = settings.GetDefaultDeckItems();
  for (size_t slot = 0; slot < deck.size(); ++slot) {
    const ItemConfigItem* unit = items.GetConfig(deck[slot]);
    // NONE_STR is an empty slot and allowed. Slots count from 0 here but from 1 in the settings,
    // so slot 0 is reported as basic_unit_deck_01.
    if (deck[slot] != NONE_STR && (!unit || unit->item_type != ItemType::unitcard))
      report.Wrong("GeneralConfig", fmt::format("basic_unit_deck_{:02}", slot + 1), "val", "\"{}\" is no unit",
                   deck[slot]);
  }
  if (const ItemConfigItem* castle = items.GetConfig(settings.tower_ally_index_num_init());
      !castle || castle->item_type != ItemType::tower)
    report.Wrong("GeneralConfig", "tower_ally_index_num_init", "val", "this item is no castle");
  for (const std::string& tutorial : {settings.first_battle_tutorial_index(), settings.tutorial_select_stage_index()})
    if (!GetConfig<TutorialConfig>().GetConfig(tutorial))
      report.wrong.push_back(fmt::format("GeneralConfig: there is no tutorial \"{}\"", tutorial));
  for (const EnumMember& member : EnumMembers<RankType>()) {
    std::string item = settings.GetExchangeSharedUnitPiece(static_cast<RankType>(member.value)).item_ref;
    // A rank whose pieces can't be exchanged has an empty item, which is skipped.
    if (!item.empty() && !items.GetConfig(item))
      report.wrong.push_back(fmt::format("GeneralConfig: pieces can't become \"{}\", which is no item", item));
  }
}

/// Locks on tabs and buttons know only stages.
bool MustOpenByStage(ContentIndex index) {
  using C = ContentIndex;
  // Whoever teaches one of these locks another way to open must take it off this list, or
  // CheckFeatures goes on refusing it.
  for (C known : {C::main_upgrade_open, C::main_collection_open, C::main_summon_open, C::summon_shop_open,
                  C::upgrade_unit_open, C::upgrade_tower_open, C::buff_shop_chapter_open, C::achive_reward_open,
                  C::pass_summon_open, C::infinity_mode_open, C::endless_mode_open, C::event_mode_open})
    if (known == index) return true;
  return false;
}

void CheckFeatures(Report& report) {
  for (const EnumMember& member : EnumMembers<ContentIndex>()) {
    auto index = static_cast<ContentIndex>(member.value);
    if (index == ContentIndex::undefined) continue;
    const ContentConfigItem* feature = GetConfig<ContentConfig>().GetConfig(index);
    // Each member but undefined needs a row, so adding one to ContentIndex calls for a row in
    // ContentConfig as well.
    if (!feature) {
      report.wrong.push_back(fmt::format("ContentConfig has no row {}", member.name));
      continue;
    }
    RowReport wrong(report, "ContentConfig", EnumName(index));
    if (MustOpenByStage(index) && !IsOneOf(feature->open_type, {OpenType::story_mode_stage, OpenType::none}))
      wrong("open_type", "it must open by a stage, or be open");
    // open_point is read in the way that open_type asks for. For types other than these three it
    // isn't looked at.
    wrong.IfFails("open_point", [&] {
      if (feature->open_type == OpenType::story_mode_stage) feature->GetLocation();
      if (feature->open_type == OpenType::unit_level) feature->open_point_int_value();
      if (feature->open_type == OpenType::summon_level) feature->open_point_summon_value();
    });
  }
}

/// Items that the program itself names.
void CheckKnownItems(Report& report) {
  const ItemConfig& items = GetConfig<ItemConfig>();
  // An index_num of 0 means that the number doesn't matter, and that comparison is left out.
  auto need = [&](const std::string& item, int32_t index_num = 0) {
    const ItemConfigItem* found = items.GetConfig(item);
    // Returns at once, as the tests below read through found.
    if (!found) return report.wrong.push_back(fmt::format("ItemConfig has no \"{}\"", item));
    if (found->amount_max <= 0) report.Wrong("ItemConfig", item, "amount_max", "nobody could hold any");
    if (index_num && found->index_num != index_num)
      report.Wrong("ItemConfig", item, "index_num", "the program expects {}", index_num);
  };
  for (int32_t type = 0; type < static_cast<int32_t>(CurrencyType::count); ++type)
    need(CurrencyTypeExtension::ToItemIndex(static_cast<CurrencyType>(type)));
  for (RankType rank : {RankType::common, RankType::rare, RankType::legend, RankType::superlegend})
    need(RankTypeExtensions::ToSharedUnitPieceItemIndex(rank));
  // The one item here whose number is fixed along with its name.
  need("item_unit_unitcard_human_sword_01", 200001);
  need("item_unitcard_swordman_01");
  need("item_unitcard_event_range_mole_01");
}

}  // namespace

void CheckSettings(Report& report) {
  // This must come first: the faults are reported, their number is the measure for CheckPoints,
  // and they decide whether the next check may run.
  const std::vector<std::string> faults = AskEverySetting(GetConfig<GeneralConfig>());
  for (const std::string& fault : faults) report.wrong.push_back(fault);
  CheckPoints(report, faults.size());
  // That check calls the getters without catching anything, so it runs only once all of them have
  // answered; otherwise a fault already reported would throw and end the checks that follow.
  if (faults.empty()) CheckWhatSettingsName(report);
  CheckFeatures(report);
  CheckKnownItems(report);
}
