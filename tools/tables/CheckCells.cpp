// What can be said of a value by its column alone.
#include <deque>
#include <map>
#include <unordered_set>

#include "engine/base/Files.h"
#include "engine/draw/Picture.h"
#include "engine/skeleton/SkeletonView.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "tools/tables/Check.h"
#include "tools/tables/Columns.h"
#include "tools/texts/WrittenTexts.h"

namespace {

/// What a text stands for. `in` says where it is found: a table, a folder of pictures.
enum class Means { name, number, row, item, text, yesNo, picture, character, scenery, other };
// MeaningOf takes the first line that fits both column and table. So "resource_icon" lies in
// "sprite-ui/enemy" for UnitEnemyConfig, and in "sprite-ui/unitcard" for a table that has no line
// of its own. For an item, `in` names a second table that may hold it besides ItemConfig.
struct Meaning {
  std::string_view column;
  Means means;
  std::string in = {};
  std::string_view table = {};  // where only that table means this
};

// Every column with texts stands here; what is special to one table comes before what is general.
const Meaning meanings[] = {
    {"index_num", Means::number},  // saves and rankings know rows by them
    {"index_utf", Means::number},
    {"index_name", Means::name},
    {"index", Means::name},
    {"index_group", Means::name},
    {"index_id", Means::name},
    {"index_type", Means::name},
    {"key", Means::name},
    {"val", Means::other},

    {"achieve_additional_reward_item_ref", Means::item, "RandomBoxConfig"},
    {"chapter_achieve_reward_item_ref", Means::item, "RandomBoxConfig"},
    {"item_index_ref", Means::item, "RandomBoxConfig"},
    {"reward_item", Means::item, "RandomBoxConfig"},
    {"reward_item_ref", Means::item, "RandomBoxConfig"},
    {"free_reward_item", Means::item, "RandomBoxConfig"},
    {"paid_reward_item", Means::item, "RandomBoxConfig"},
    {"deck_unit_id", Means::item},
    {"enemy_tower_item_ref", Means::item},
    {"first_summon_item_ref", Means::item},
    {"gallery_reward_item_ref", Means::item},
    {"infinity_card_item_ref", Means::item},
    {"item_indexs", Means::item},
    {"item_ref", Means::item},
    {"item_unit_unitcard_ref", Means::item},
    {"item_unitcard_index_ref", Means::item},
    {"item_unitpiece_index_ref", Means::item},
    {"levelup_item_ref", Means::item},
    {"levelup_share_use_item_ref", Means::item},
    {"mon_item_ref", Means::item},
    {"pass_open", Means::item},
    {"purchase_item_ref", Means::item},
    {"reward_item_refs", Means::item},
    {"select_box_direct_open_item_ref", Means::item},
    {"stage_achieve_reward_item_ref", Means::item},
    {"summon_item_refs", Means::item},
    {"summon_level_rewards", Means::item},
    {"tower_item_ref", Means::item},
    {"towerpiece_item_ref", Means::item},
    {"unit_pickup_event_item_ref", Means::item},
    {"unitpiece_item_ref", Means::item},

    {"ally_unit_detail_ref", Means::row, "UnitAllyConfig"},
    {"chapter_ref", Means::row, "StageChapterConfig"},
    {"contents_stat_value_ref", Means::row, "TreasureBuffConfig"},
    {"custom_ref", Means::row, "TutorialCustomConfig"},
    {"enemy_unit_detail_ref", Means::row, "UnitEnemyConfig"},
    {"infinity_card_skill_ref", Means::row, "BattleSkillLevelConfig"},
    {"script_ref", Means::row, "TutorialScriptConfig"},
    {"short_cut_ref", Means::row, "TooltipConfig"},
    {"stage_part_ref", Means::row, "StagePartConfig"},
    {"stage_ref", Means::row, "StageConfig"},
    {"stat_basic_ref", Means::row, "StatDetailConfig"},
    {"stat_ref", Means::row, "StatDetailConfig"},
    {"status_effect_ref", Means::row, "UnitSkillStatusEffectConfig"},
    {"summon_level_ref", Means::row, "SummonLevelConfig"},
    {"summon_mercenary_ref", Means::row, "StageMercenaryConfig"},
    {"summon_reward_ref", Means::row, "SummonItemConfig"},
    {"summon_select_grade_refs", Means::row, "SummonLevelConfig"},
    {"summon_select_refs", Means::row, "SummonItemConfig"},
    {"tower_skill_ref", Means::row, "BattleSkillLevelConfig"},
    {"unit_active_skill_ref", Means::row, "UnitSkillConfig"},
    {"unit_basic_skill_ref", Means::row, "UnitSkillConfig"},
    {"wave_infinity_mon_group_ref", Means::row, "StageMonGroupConfig"},
    {"wave_mon_group_ref", Means::row, "StageMonGroupConfig"},

    {"info_text", Means::text},
    {"info_text_01", Means::text},
    {"info_text_02", Means::text},
    {"info_text_ref", Means::text},
    {"main_title_text", Means::text},
    {"name_text", Means::text},
    {"script_name_text", Means::text},
    {"script_script_text", Means::text},
    {"sub_title_text", Means::text},
    {"tooltip_text", Means::text},

    {"achieve_additional_reward_item_icon", Means::yesNo},
    {"ad_watch_type", Means::yesNo},
    {"buff_random_or_fix", Means::yesNo},
    {"enemy_tower_attack_avaliability", Means::yesNo},
    {"open_at_send", Means::yesNo},
    {"support_go_location", Means::yesNo},
    {"sweep_button", Means::yesNo},

    {"resource_icon", Means::other, "", "ItemConfig"},  // the kind of item says where it lies
    {"resource_icon", Means::picture, "sprite-ui/batlle_skill", "BattleSkillLevelConfig"},
    {"resource_icon", Means::picture, "sprite-ui/enemy", "UnitEnemyConfig"},
    {"resource_icon", Means::picture, "sprite-ui/icon_skill", "UnitSkillConfig"},
    {"resource_icon", Means::picture, "sprite-ui/battle", "BuffShopConfig"},
    {"resource_icon", Means::picture, "sprite-ui/treasure", "TreasureBuffConfig"},
    {"resource_icon", Means::picture, "sprite-ui/tower_icon", "TowerBaseLevelConfig"},
    {"resource_icon", Means::picture, "sprite-ui/unitcard"},
    {"free_icon_resource", Means::picture, "sprite-ui/battle_pass"},
    {"pass_icon_resource", Means::picture, "sprite-ui/battle_pass"},
    {"image_resource_ref", Means::picture, "sprite-ui/information_image"},
    {"resource_image", Means::picture, "sprite-ui/shop_items"},
    {"script_fix_resource", Means::picture, "sprite-ui/tutorial_icon"},
    {"unit_pickup_resource", Means::picture, "sprite-ui/summon/pickup_summon"},
    {"resource_char", Means::character},
    {"script_char_resource", Means::character},
    {"resource_background", Means::scenery},

    {"buy_stage", Means::other},
    {"condition_value", Means::other},
    {"enemy_boss_active_skill", Means::other},
    {"end_day_str", Means::other},
    {"end_time_str", Means::other},
    {"level_growth_axis_refs", Means::other},
    {"location", Means::other},
    {"open_point", Means::other},
    {"purchase_price", Means::other},
    {"requirement_unlock_value", Means::other},
    {"resource_char_skin_type", Means::other},
    {"resource_vfx", Means::other},
    {"script_char_skin_type", Means::other},
    {"script_open_value", Means::other},
    {"shortcutValue", Means::other},
    {"start_day_str", Means::other},
    {"start_time_str", Means::other},
};

/// "rewards[2].reward_item_ref" is a "reward_item_ref".
std::string_view PlainName(std::string_view column) {
  // Without a dot, rfind gives npos and npos + 1 wraps to 0, so nothing is cut. In
  // "rewards[2].reward_item_ref" the dot is at 10 and 11 characters go. A bracket left behind the
  // last dot is cut off next: "item_refs[0]" becomes "item_refs".
  column.remove_prefix(std::min(column.rfind('.') + 1, column.size()));
  return column.substr(0, column.find('['));
}

// Null when no line fits. That is reported only for columns of kind "text"; numbers and choices
// can be checked without a meaning.
const Meaning* MeaningOf(const std::string& table, const SourceColumn& column) {
  std::string_view name = PlainName(column.name);
  for (const Meaning& meaning : meanings)
    if (meaning.column == name && (meaning.table.empty() || meaning.table == table)) return &meaning;
  return nullptr;
}

/// Takes the rows of a table apart.
class Cells : public IFileStream {
 public:
  using Show = std::function<void(size_t column, const std::string& text)>;

  // Poses as a stream that is written to: WriteRow hands over the values of a row one by one, and
  // at_ counts along to say which column each belongs to. The columns are kept by reference and
  // must outlive it.
  Cells(const std::vector<SourceColumn>& columns, Show show) : columns_(columns), show_(std::move(show)) {}
  // Needed before each row, as at_ would otherwise go on counting behind the last column.
  void StartRow() { at_ = 0; }

 private:
  bool IsReading() const override { return false; }
  void Value(bool& value, Name) override { Give(value ? "True" : "False"); }
  void Value(int32_t& value, Name) override { Give(fmt::format("{}", value)); }
  void Value(int64_t& value, Name) override { Give(fmt::format("{}", value)); }
  void Value(float& value, Name) override { Give(fmt::format("{}", value)); }
  void Value(double& value, Name) override { Give(fmt::format("{}", value)); }
  void Value(std::string& value, Name) override { Give(value); }
  void Value(DateTime&, Name) override { Give(""); }
  // A number that no member has is shown as digits, and by these CheckChoice knows it.
  void EnumValue(int32_t& number, const EnumType& type, Name) override {
    for (const EnumMember& member : type.members)
      if (member.value == number) return Give(std::string(member.name));
    Give(fmt::format("{}", number));
  }
  void BeginGroup(Group& group, Name) override {
    // All records of a list share the same columns, so NextItem goes back to the first of them.
    // With a list in columns 4 and 5, two records show 4, 5, 4, 5, and the value behind the list
    // is in 6.
    if (group.kind == GroupKind::records) list_ = at_;
    // An empty list shows no values, so its columns are passed over here. Otherwise the values
    // behind it would be shown under the list's columns.
    while (group.kind == GroupKind::records && group.count == 0 && at_ < columns_.size() && columns_[at_].repeats)
      ++at_;
  }
  void NextItem(const Group&) override { at_ = list_; }
  // Uses up one column for each value, even if the text is empty, to keep at_ in step with the
  // columns.
  void Give(const std::string& text) { show_(at_++, text); }

  const std::vector<SourceColumn>& columns_;
  Show show_;
  size_t at_ = 0, list_ = 0;
};

/// Knows the names of all rows and texts, and asks of every value whether it is one of them.
class CellCheck {
 public:
  // Does all the work, in two passes. The first collects the names in all tables and reports
  // doubles; the second checks the values. They can't be one, since a row may refer to a table
  // that comes later in the list.
  CellCheck(const ConfigReadWriteManager& tables, Report& report) : report_(report), texts_(ReadWrittenTexts()) {
    // Kept for each table and column, so the same number may stand in two tables or in two
    // columns, but not twice in one column.
    std::map<std::string, std::unordered_set<std::string>> numbers;
    for (const auto& config : tables.listConfigs)
      Walk(config, [&](const SourceColumn& column, const Meaning* meaning, const std::string& text) {
        // Of the columns with plain numbers, only index_num is looked at for doubles.
        if (!meaning || (IsNumber(column) && column.name != "index_num")) return;
        // All the name columns of a table share one set, so a name is also a double when the first
        // one stood in another column. Check finds the targets of references in the same sets.
        if (meaning->means == Means::name && !names_[config.name].insert(text).second)
          Wrong(column.name, "another row is called so");
        if (meaning->means == Means::number && !numbers[config.name + column.name].insert(text).second)
          Wrong(column.name, "another row has the same");
      });
    for (const auto& config : tables.listConfigs)
      Walk(config, [&](const SourceColumn& column, const Meaning* meaning, const std::string& text) {
        // The kind of the column decides first; a meaning is asked for only where it is text. A
        // text column without one is reported once for its table, not again for each row.
        if (IsNumber(column))
          CheckNumber(column, text);
        else if (column.kind != "text")
          CheckChoice(column, text);
        else if (meaning)
          Check(column.name, *meaning, text);
        else if (unexplained_.insert(table_ + column.name).second)
          Wrong(column.name, "what it means is missing among the meanings in tools/tables/CheckCells.cpp");
        // Sees every value, in the order of the columns, as it compares neighbours and must know
        // what came just before.
        CheckWithOthers(column, meaning, text);
      });
  }

 private:
  // An enumeration isn't text either, but its column brings choices.
  static bool IsNumber(const SourceColumn& column) { return column.kind != "text" && column.choices.members.empty(); }

  /// Shows the values of all rows. `row_` says which one it is.
  template <class F>
  void Walk(const ConfigReadWriteManager::Config& config, F show) {
    // Wrong and Undrawn take the place of a finding from table_ and row_, so both are set before
    // `show` is called.
    table_ = config.name;
    auto columns = ColumnsOf(*config.table);
    // Looked up once for each column and kept in the same order, so that `at` fits both lists.
    std::vector<const Meaning*> meaningOf;
    for (const SourceColumn& column : columns) meaningOf.push_back(MeaningOf(table_, column));
    Cells cells(columns, [&](size_t at, const std::string& text) {
      const SourceColumn& column = columns[at];
      // The first value names the row until a better one comes. With 12 in index_num and "a" in
      // index_name behind it, a finding in the first column names row "12", later ones "a". Past
      // the third column an index_name no longer counts, so one deep in a row can't rename it.
      if (at == 0) row_ = text;
      if (at < 3 && PlainName(column.name) == "index_name") row_ = text;
      show(column, meaningOf[at], text);
    });
    for (size_t row = 0; row < config.table->size(); ++row) {
      cells.StartRow();
      config.table->WriteRow(cells, row);
    }
  }

  // Rewards are asked first, so even -1 is wrong there. Elsewhere -1 passes and -2 is reported,
  // unless the column is one that may go below zero, such as one that ends in "_add".
  void CheckNumber(const SourceColumn& column, const std::string& text) {
    if (text.front() != '-') return;
    if (IsReward(column))
      Wrong(column.name, fmt::format("a reward of {} would take something away", text));
    else if (text != "-1" && !MayBeBelowZero(column.name))
      Wrong(column.name, fmt::format("{} is below 0; only -1 may be, where it means \"without limit\"", text));
  }
  /// What changes with each level, from where it begins, and places on the field.
  static bool MayBeBelowZero(const std::string& column) {
    return column.ends_with("_init") || column.ends_with("_add") || column.find("_axis_") != column.npos;
  }
  // Leaves out the first letter to fit both "reward" and "Reward".
  static bool IsReward(const SourceColumn& column) { return column.name.find("eward") != std::string::npos; }

  /// A reward with its amount, behind all that are named together, a range with its end, a time with its kind.
  void CheckWithOthers(const SourceColumn& column, const Meaning* meaning, const std::string& text) {
    if (IsReward(column) && meaning && meaning->means == Means::item) {
      // Items wait here until numbers come, and each number then takes the oldest. After the items
      // A and B, the numbers 5 and 0 mean 5 of A and 0 of B, and the second is reported. The
      // number's column may have any name.
      rewards_.push_back(text);
    } else if (IsNumber(column) && !rewards_.empty()) {
      // Either both say nothing or neither does: NONE_STR needs the amount 0, and a real item any
      // other.
      if ((rewards_.front() == NONE_STR) != (text == "0"))
        Wrong(column.name, fmt::format("the reward would be {} of \"{}\"", text, rewards_.front()));
      rewards_.pop_front();
    }
    // Compares only if the matching "_min" stands directly before: for "wave_max" that is
    // "wave_min". From 5 to 3 is reported, 3 to 3 is not, and a maximum of -1 has no limit to
    // compare. The names are tested before std::stod, which would throw on a text that is no
    // number.
    if (column.name.ends_with("_max") && before_.first == column.name.substr(0, column.name.size() - 3) + "min" &&
        text != "-1" && std::stod(text) < std::stod(before_.second))
      Wrong(column.name, fmt::format("from {} to {} there is nothing", before_.second, text));
    // The type must be the column directly before. A time of 0 needs none.
    if (column.name.ends_with("duration_time") && before_.first.ends_with("duration_type") && text != "0" &&
        before_.second == NONE_STR)
      Wrong(column.name, fmt::format("{} counts only with a duration_type", text));
    // Stays last, as the comparisons above still need the value before this one.
    before_ = {column.name, text};
  }
  // Digits mean that EnumValue found no member for the number. "count" is refused even if a member
  // has that name, and "undefined" passes only where it is the column's usual value.
  void CheckChoice(const SourceColumn& column, const std::string& text) {
    bool isNumber = text.find_first_not_of("-0123456789") == std::string::npos;
    if (isNumber || text == "count" || (text == "undefined" && column.usual != "undefined"))
      Wrong(column.name, fmt::format("\"{}\" is no choice", text));
  }
  void Check(const std::string& column, const Meaning& meaning, const std::string& text) {
    // Comes before NONE_STR, which passes for every meaning: a cell that refers to nothing must
    // say so and can't just be left empty.
    if (text.empty()) return Wrong(column, "it is empty");
    if (text == NONE_STR) return;
    // For a table that isn't among those walked, names_ makes an empty set, so every reference
    // into it is reported.
    if (meaning.means == Means::row && !names_[meaning.in].contains(text))
      Wrong(column, fmt::format("{} has no \"{}\"", meaning.in, text));
    if (meaning.means == Means::item && !IsItem(meaning, text))
      Wrong(column, fmt::format("there is no item \"{}\"", text));
    if (meaning.means == Means::text) CheckText(column, text);
    if (meaning.means == Means::yesNo && text != "Y" && text != "N")
      Wrong(column, fmt::format("\"{}\" is neither Y nor N", text));
    // The column gives the folder and the cell the bare name: "a" in "sprite-ui/enemy" asks for
    // "sprite-ui/enemy/a.png".
    if (meaning.means == Means::picture) Draw(meaning.in + "/" + text + ".png");
    if (meaning.means == Means::scenery) CheckLand(text);
    if (meaning.means == Means::character && !Skeleton::Exists(text)) Undrawn("character " + text);
  }

  // An item may also be a row of the meaning's second table, and a purchase may name AD_WATCH_STR
  // in place of an item.
  bool IsItem(const Meaning& meaning, const std::string& text) {
    return names_["ItemConfig"].contains(text) || (!meaning.in.empty() && names_[meaning.in].contains(text)) ||
           (meaning.column == "purchase_item_ref" && text == AD_WATCH_STR);
  }
  void CheckText(const std::string& column, const std::string& key) {
    // The key goes into `unwritten` only if it isn't found, and is reported only when it is new
    // there. A text missing in fifty rows thus gives one finding, at the first of them.
    if (!texts_.Find(key) && report_.unwritten.insert(key).second)
      Wrong(column, fmt::format("\"{}\" has no text in localization/texts", key));
  }
  void CheckLand(const std::string& name) {
    // A scenery needs its template and seven layers, "name_1.png" to "name_7.png". Each is asked
    // for by itself, so one name can give up to eight findings.
    std::string screen = "templates/background_prefab/" + name + ".xml";
    if (!std::filesystem::exists(Files::Content() / screen)) Undrawn(screen);
    for (int layer = 1; layer <= 7; ++layer)  // as AssetManager::ExpectLand
      Draw(fmt::format("sprite-ui/background_map/{}_{}.png", name, layer));
  }
  // Paints nothing; it only asks whether the picture exists and notes it if it doesn't.
  void Draw(const std::string& address) {
    if (!Picture::Exists(address)) Undrawn(address);
  }
  void Undrawn(const std::string& art) { report_.Undrawn(art, table_, row_); }
  // `what` goes in as an argument of "{}", since it can hold text from the tables, whose braces
  // would otherwise be read as places to fill.
  void Wrong(const std::string& column, const std::string& what) { report_.Wrong(table_, row_, column, "{}", what); }

  Report& report_;
  WrittenTexts texts_;
  std::map<std::string, std::unordered_set<std::string>> names_;  // of the rows of each table
  std::set<std::string> unexplained_;                             // columns
  std::string table_, row_;
  std::deque<std::string> rewards_;             // whose amounts come next
  std::pair<std::string, std::string> before_;  // the last column and its value
};

}  // namespace

namespace {

/// Where AssetManager looks for the icon; empty for kinds that have none of their own.
std::string IconFolder(const ItemConfigItem& item) {
  // Asked before the item type, so a pass has its icon in "battle_pass" whatever its type is.
  if (item.subcontent_type == SubContentType::pass) return "battle_pass";
  return Match<ItemType, std::string>(item.item_type,
                                      {{ItemType::resource, "currency"},
                                       {ItemType::unitcard, "unitcard"},
                                       {ItemType::treasure_item, "treasure"},
                                       {ItemType::unitpiece, "unit_piece_icon"},
                                       {ItemType::towercard, "tower_icon"},
                                       {ItemType::towerpiece, "tower_piece"}},
                                      "");
}

// The meanings list the icon of ItemConfig as `other`, because its folder depends on the kind of
// item, so CellCheck doesn't look for the picture. That is done here.
void CheckItemIcons(Report& report) {
  for (const ItemConfigItem& item : GetConfig<ItemConfig>()) {
    // An empty folder means that no icon is expected: enemies, and the kinds that IconFolder
    // doesn't list.
    std::string folder = item.content_type == ContentType::enemy ? "" : IconFolder(item);
    std::string address = fmt::format("sprite-ui/{}/{}.png", folder, item.resource_icon);
    if (!folder.empty() && item.resource_icon != NONE_STR && !Picture::Exists(address))
      report.Undrawn(address, "ItemConfig", item.index_name);
  }
}

// Fits tables whose rows have `attributes` with a character and a skin. `table` is only the name
// for the report.
template <class Table>
void CheckSkins(const std::string& table, Report& report) {
  for (const auto& levels : GetConfig<Table>())
    for (const auto& band : levels.attributes) {
      bool isFirst = band.resource_char_skin_type == "skin_1";  // every character has one
      // A character that doesn't exist can't be asked for its skins. CellCheck has noted it
      // already, by the column resource_char.
      if (isFirst || !Skeleton::Exists(band.resource_char)) continue;
      if (!Contains(Skeleton::Load(band.resource_char).Skins(), band.resource_char_skin_type))
        report.Undrawn(fmt::format("skin {} of {}", band.resource_char_skin_type, band.resource_char), table,
                       levels.index_name);
    }
}

}  // namespace

// Making the CellCheck is the whole check of the cells; the object isn't needed afterwards. The
// three calls behind it read their rows through GetConfig and not from `tables`, so the findings
// belong together only if both are the same tables.
void CheckCells(const ConfigReadWriteManager& tables, Report& report) {
  CellCheck(tables, report);
  CheckItemIcons(report);
  CheckSkins<UnitLevelConfig>("UnitLevelConfig", report);
  CheckSkins<TowerBaseLevelConfig>("TowerBaseLevelConfig", report);
}
