// What maps, battles and results take for granted of parts, chapters, stages and waves.
#include "engine/draw/Picture.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/Match.h"
#include "game/data/RandomBoxConfig.h"
#include "game/data/StageChapterConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/data/StatContentDetailConfig.h"
#include "game/data/TreasureBuffConfig.h"
#include "tools/tables/Check.h"

namespace {

using P = PartType;

// These are the modes in which CheckStageEntry wants a condition on each star a stage lists; in
// the other modes a star may be left at none.
bool IsStoryOrEvent(P type) { return IsOneOf(type, {P::mode_story, P::event_normal, P::event_frozen}); }

// The mode is that of the part through which the chapter was reached. A chapter that two parts
// list is therefore checked once for each of them, and its findings come twice.
void CheckStageEntry(const StageChapterConfigItem& chapter, const StageChapterConfigItem::Attribute& entry, P mode,
                     Report& report) {
  // A chapter's row holds many stages, so the label joins both names. Each call of wrong then
  // needs only the column and the message.
  RowReport wrong(report, "StageChapterConfig", fmt::format("{} {}", chapter.index_name, entry.stage_ref));
  // A player who has never won has 0 stars, which already meets a count of 0. The count matters
  // only where the entry can be swept at all.
  if (entry.sweep_star_count < 1 && entry.CanSweep()) wrong("sweep_star_count", "it could be swept before it is won");
  using A = StageAchieveConditionType;
  for (const auto& star : entry.stageAchieves) {
    // These two conditions are refused in whatever mode the stage is played, while the check for
    // none below depends on the mode.
    if (IsOneOf(star.stage_achieve_condition, {A::stage_clear_wave, A::clear_wave_stack_count}))
      wrong("stageAchieves.stage_achieve_condition", "nobody can ever meet this condition");
    if (IsStoryOrEvent(mode) && star.stage_achieve_condition == A::none)
      wrong("stageAchieves.stage_achieve_condition", "the stage needs three stars");
  }
  const auto& bonus = entry.stageAchievesBonus;
  bool isBox = bonus.achieve_additional_reward_payment_type == AchieveAdditionalRewardPaymentType::select_box;
  // Only a select_box bonus names a row of RandomBoxConfig, so the lookup waits for isBox; the
  // item of another payment type isn't looked up here.
  if (isBox && !GetConfig<RandomBoxConfig>().GetConfig(bonus.achieve_additional_reward_item_ref))
    wrong("stageAchievesBonus.achieve_additional_reward_item_ref", "there is no such box");
  if (bonus.CanShowIcon() && bonus.achieve_additional_reward_item_ref == NONE_STR)
    wrong("stageAchievesBonus.achieve_additional_reward_item_icon", "there is no bonus to show");
}

void CheckChapterEntry(const StagePartConfigItem& part, const StagePartConfigItem::Attribute& entry, Report& report) {
  RowReport wrong(report, "StagePartConfig", fmt::format("{} {}", part.index_name, entry.chapter_ref));
  bool ended = false;
  // The order of the places counts here, since a used place may not follow an empty one.
  for (const auto& achievement : entry.chapterAchievements) {
    bool isUsed = achievement.chapter_achieve_condition != ChapterAchieveConditionType::none;
    if (isUsed && ended) wrong("chapterAchievements", "used places come first");
    // This remembers only the place just before, so a gap is reported once: with used, none, used,
    // used the third place is wrong and the fourth passes. A second gap later in the list is
    // reported again.
    ended = !isUsed;
    if (isUsed && achievement.IsBox() &&
        !GetConfig<RandomBoxConfig>().GetConfig(achievement.chapter_achieve_reward_item_ref))
      wrong("chapterAchievements.chapter_achieve_reward_item_ref", "there is no such box");
  }
}

// Follows one part down through its chapters to their stages and compares the number each row
// gives itself with its place in the list. Both counts begin at 1.
void CheckPart(const StagePartConfigItem& part, Report& report) {
  int32_t chapterNumber = 0;
  for (const auto& entry : part.attributes) {
    // This comes before the lookup of the chapter, so the achievements are checked even when
    // chapter_ref finds no row.
    CheckChapterEntry(part, entry, report);
    const StageChapterConfigItem* chapter = GetConfig<StageChapterConfig>().GetConfig(entry.chapter_ref);
    // A chapter without a row doesn't use up a number. If the second of three is missing, the
    // third is compared with 2, and a row that calls itself 3 is reported.
    if (!chapter) continue;
    // The count goes up inside the condition, for each chapter that was found and not just for a
    // wrong one. The picture's name below relies on it having been raised.
    if (chapter->Chapter() != ++chapterNumber)
      report.Wrong("StagePartConfig", part.index_name, "chapter_ref", "chapter {} of the part is number {}",
                   chapterNumber, chapter->Chapter());
    // The name takes the chapter's place in the part, not the number in its own row: part 1 with
    // its third chapter gives chapter_0103.png.
    std::string map = fmt::format("sprite-ui/map_chapter/chapter_{:02}{:02}.png", part.Part(), chapterNumber);
    // Only story parts need a map, and a missing one goes to Undrawn, apart from the rows that are
    // wrong.
    if (part.part_type == P::mode_story && !Picture::Exists(map))
      report.Undrawn(map, "StageChapterConfig", chapter->index_name);
    // Stages are counted anew in each chapter.
    int32_t stageNumber = 0;
    for (const auto& stageEntry : chapter->attributes) {
      CheckStageEntry(*chapter, stageEntry, part.part_type, report);
      const StageConfigItem* stage = GetConfig<StageConfig>().GetConfig(stageEntry.stage_ref);
      // The count is raised only if the stage has a row, because && stops at a null stage before
      // it reaches the increment.
      if (stage && stage->Stage() != ++stageNumber)
        report.Wrong("StageChapterConfig", chapter->index_name, "stage_ref", "stage {} of the chapter is number {}",
                     stageNumber, stage->Stage());
    }
  }
}

// First come the rules on whole types, which need the parts of one type side by side, then those
// on single parts.
void CheckParts(Report& report) {
  const StagePartConfig& parts = GetConfig<StagePartConfig>();
  for (P type :
       {P::mode_story, P::mode_infinite, P::event_normal, P::event_frozen, P::tutorial_mode, P::mode_endless}) {
    auto rows = parts.GetConfigs(type);
    if (rows.empty()) {
      // There is no row to blame, so the text goes straight into the list instead of through
      // Report::Wrong.
      report.wrong.push_back(fmt::format("StagePartConfig has no {}", EnumName(type)));
      // Without rows there is no lowest or highest part to count between.
      continue;
    }
    // Walking the numbers and not the rows brings gaps to light: with parts 1, 2 and 4 the lookup
    // of 3 fails and is reported.
    for (int32_t part = parts.GetMinPart(type); part <= parts.GetMaxPart(type); ++part)
      if (!parts.GetConfigByPart(type, part))
        report.wrong.push_back(fmt::format("StagePartConfig: {} has no part {}", EnumName(type), part));
    // The next stage of an event is asked of the story part with its number.
    if (type == P::event_normal || type == P::event_frozen)
      for (const auto* row : rows)
        if (row->Part() != 1 && row->Part() <= 7)
          report.Wrong("StagePartConfig", row->index_name, "index_num", "an event is part 1 or one above 7");
  }
  // This runs over the whole table, so a part whose type isn't in the list above is checked as
  // well.
  for (const StagePartConfigItem& part : parts) CheckPart(part, report);
}

/// What nothing leads to is never played.
void CheckWays(Report& report) {
  // Holds the names that are referred to, gathered before the rows are compared with them. A name
  // without a row does no harm here, since the sets are only asked about rows that exist.
  std::set<std::string> chapters, stages;
  for (const StagePartConfigItem& part : GetConfig<StagePartConfig>())
    for (const auto& entry : part.attributes) chapters.insert(entry.chapter_ref);
  for (const StageChapterConfigItem& chapter : GetConfig<StageChapterConfig>()) {
    if (!chapters.contains(chapter.index_name))
      report.Wrong("StageChapterConfig", chapter.index_name, "index_name", "no part has this chapter");
    // Stages are gathered from each chapter, even one that no part has. A lost chapter is thus
    // reported by itself, without a further report for each of its stages.
    for (const auto& entry : chapter.attributes) stages.insert(entry.stage_ref);
  }
  for (const StageConfigItem& stage : GetConfig<StageConfig>())
    if (!stages.contains(stage.index_name))
      report.Wrong("StageConfig", stage.index_name, "index_name", "no chapter has this stage");
}

void CheckInfiniteAndEndless(Report& report) {
  const StagePartConfig& parts = GetConfig<StagePartConfig>();
  // A missing row passes quietly here, as CheckParts has reported the type already. The same goes
  // for the endless part below.
  if (const StagePartConfigItem* infinite = parts.GetConfig(P::mode_infinite)) {
    int32_t index = 0;
    const auto* reward =
        infinite->attributes.at(0).GetChapterAchievement(ChapterAchieveConditionType::wave_clear_num_repeat, index);
    // The order matters: reward may be null and must be tested before its type and value are read.
    // A repeat after 0 waves is refused too, so the value must be at least 1.
    if (!reward || !reward->IsBox() || reward->chapter_achieve_condition_value < 1)
      report.Wrong("StagePartConfig", infinite->index_name, "chapterAchievements",
                   "the first chapter needs a select_box for wave_clear_num_repeat");
  }
  const StagePartConfigItem* endless = parts.GetConfig(P::mode_endless);
  if (!endless) return;
  // Gathers the monster groups over all endless chapters, because the four that are needed may be
  // spread among them.
  std::set<std::string> groups;
  for (const auto& chapter : endless->attributes)
    if (const auto* row = GetConfig<StageChapterConfig>().GetConfig(chapter.chapter_ref))
      for (const auto& entry : row->attributes)
        if (const auto* stage = GetConfig<StageConfig>().GetConfig(entry.stage_ref)) {
          // The name is noted whether or not the group has a row; here it only counts that a stage
          // asks for it.
          groups.insert(stage->wave_infinity_mon_group_ref);
          if (!GetConfig<ItemSkillGroupConfig>().GetConfig(stage->enemy_tower_item_ref))
            report.Wrong("StageConfig", stage->index_name, "enemy_tower_item_ref", "the castle has no skills");
        }
  // A suffix such as _fire makes the name mode_endless_mon_group_fire. One stage that uses the
  // group is enough, in whichever chapter it stands.
  for (const char* element : {"", "_fire", "_wind", "_water"})
    if (!groups.contains(fmt::format("mode_endless_mon_group{}", element)))
      report.Wrong("StagePartConfig", endless->index_name, "chapter_ref",
                   "no stage has the monsters mode_endless_mon_group{}", element);
}

/// Whether the wave ends by itself: in these modes there is no castle to fall.
void CheckWaveCanEnd(const StageMonGroupConfigItem& group, const StageMonGroupConfigItem::GroupDetail& wave,
                     Report& report) {
  using M = MonsterConditionType;
  RowReport wrong(report, "StageMonGroupConfig", fmt::format("{} wave {}", group.index_name, wave.unit_group_min));
  // One place that comes to an end is enough for the wave, so this is set once and never taken
  // back. The verdict has to wait until all places have been seen.
  bool ends = false;
  for (const auto& slot : wave.groups) {
    bool isUsed = slot.mon_item_ref != NONE_STR;
    if (!isUsed && slot.mon_max_limit != 0)
      wrong("groups.mon_max_limit", "an empty place counts monsters that never come");
    if (isUsed && slot.mon_condition_type == M::cooldown_time)
      wrong("groups.mon_condition_type", "cooldown_time sends monsters for ever");
    if (isUsed && slot.mon_condition_type == M::cooldown_time_max_limit) ends = true;
    // With mon_occur_value 5 and mon_max_limit 3 the first arrival alone would be more than the
    // wave may have.
    if (slot.mon_condition_type == M::enemy_tower_below_hp_per && slot.mon_occur_value > slot.mon_max_limit)
      wrong("groups.mon_occur_value", "more come at once than the wave can have");
  }
  if (!ends) wrong("groups.mon_condition_type", "no monsters come by cooldown_time_max_limit");
}

// Holds for each group in the table, whatever mode uses it. The stricter rules for waves without a
// castle are in CheckWaveCanEnd.
void CheckMonsters(const StageMonGroupConfigItem& group, Report& report) {
  using M = MonsterConditionType;
  for (const auto& wave : group.groupDetails)
    for (const auto& slot : wave.groups) {
      // An empty place has no monster to send, so its other columns may stay unset as far as this
      // check goes.
      if (slot.mon_item_ref == NONE_STR) continue;
      RowReport wrong(report, "StageMonGroupConfig", fmt::format("{} wave {}", group.index_name, wave.unit_group_min));
      if (slot.mon_max_limit < 1 || slot.mon_occur_value < 1 || slot.mon_condition_type == M::none)
        wrong("groups.mon_item_ref", "{} never comes: mon_occur_value, mon_max_limit or mon_condition_type is missing",
              slot.mon_item_ref);
      // Only cooldown_time_max_limit may leave the value at 0. A place whose condition is none and
      // whose value is 0 fails this check as well as the one above, and is reported twice.
      if (slot.mon_condition_value <= 0 && slot.mon_condition_type != M::cooldown_time_max_limit)
        wrong("groups.mon_condition_value", "it doesn't say when {} comes", slot.mon_item_ref);
    }
}

// Checks a group from the side of one stage, so a group that several stages share is looked at
// once for each of them.
void CheckGroup(const std::string& ref, const StageConfigItem& stage, bool endsByItself, Report& report) {
  const StageMonGroupConfigItem* group = GetConfig<StageMonGroupConfig>().GetConfig(ref);
  if (!group) return;
  RowReport wrong(report, "StageMonGroupConfig", ref);
  // A stage with a castle is asked for wave 1. The other modes may begin with a higher number, so
  // they are asked for the lowest wave the group has.
  const auto* first = group->GetDetail(endsByItself ? group->MIN_GROUP() : 1);
  if (!first || first->GetGroupMonsters().empty())
    return wrong("groups.mon_item_ref", "{} has no first monster", stage.index_name);
  // What follows is about waves that go on without a castle, and doesn't concern an ordinary
  // stage.
  if (!endsByItself) return;

  // The highest number at which a band begins. With bands 1 to 5, 6 to 10 and 11 without end it is
  // 11, and the waves from there on are left to the open band.
  int32_t last = 0;
  bool isOpen = false;
  for (const auto& detail : group->groupDetails) {
    last = std::max(last, detail.unit_group_min);
    // A unit_group_max of -1 means that the band never ends. One such band is enough, wherever it
    // stands in the list.
    isOpen |= detail.unit_group_max == -1;
    CheckWaveCanEnd(*group, detail, report);
  }
  if (!isOpen) wrong("unit_group_max", "the last waves must have no end");
  // Each wave is looked up by itself, so a missing band 6 to 10 gives five reports, one for each
  // wave.
  for (int32_t wave = group->MIN_GROUP(); wave <= last; ++wave)
    if (!group->GetDetail(wave)) wrong("unit_group_min", "wave {} is missing", wave);
  // An infinite stage may start at a later wave, but an endless one may not.
  if (stage.stage_type == StageType::mode_endless && group->MIN_GROUP() != 1)
    wrong("unit_group_min", "the first wave must be 1");
}

void CheckTreasures(Report& report) {
  // Filled while the sets are read and compared with the treasures at the end, so the last loop
  // must stay behind the first.
  std::set<std::string> collected;
  if (!GetConfig<StatContentDetailConfig>().GetConfig("stat_clear_reward_inc_per"))
    report.wrong.push_back("StatContentDetailConfig has no \"stat_clear_reward_inc_per\"");
  for (const TreasureBuffConfigItem& set : GetConfig<TreasureBuffConfig>())
    for (const auto& buff : set.buffAttributes) {
      RowReport wrong(report, "TreasureBuffConfig", fmt::format("{} {}", set.index_name, buff.buff_index_num));
      // The first place decides whether the set is empty; the later ones may be NONE_STR.
      if (buff.items[0].item_ref == NONE_STR) wrong("items", "there is nothing to collect");
      // This is asked for each set, so a page without a common one is reported as often as it has
      // sets.
      if (!GetConfig<TreasureBuffConfig>().GetAttribute(buff.page, RankType::common))
        wrong("rankType", "page {} has no common set", buff.page);
      for (const auto& item : buff.items) {
        collected.insert(item.item_ref);
        const ItemConfigItem* treasure = GetConfig<ItemConfig>().GetConfig(item.item_ref);
        // The shortcut's value is looked up as a stage only when its type is stage. An item
        // without a row is passed over here.
        if (treasure && (treasure->shortcutType != ShortcutType::stage ||
                         !GetConfig<StageConfig>().GetConfig(treasure->shortcutValue)))
          report.Wrong("ItemConfig", treasure->index_name, "shortcutValue", "it must name the stage where it lies");
      }
    }
  // The other direction: the loop above starts from the sets, this one from the treasures, to find
  // those that no set names.
  for (const ItemConfigItem* item : GetConfig<ItemConfig>().GetConfigs(ItemType::treasure_item))
    if (!collected.contains(item->index_name))
      report.Wrong("ItemConfig", item->index_name, "index_name", "no set of TreasureBuffConfig has this treasure");
}

}  // namespace

// Runs the checks on the way from parts to stages, then on treasures and opening times. They only
// add to the report and need nothing from each other. An event type without a part is skipped in
// the last loop, as CheckParts has reported it.
void CheckStages(Report& report) {
  CheckParts(report);
  CheckWays(report);
  CheckInfiniteAndEndless(report);
  CheckTreasures(report);
  for (P event : {P::event_normal, P::event_frozen})
    if (const auto* part = GetConfig<StagePartConfig>().GetConfig(event))
      if (!GetConfig<ContentsOpenTimeConfig>().GetConfig(part->index_name))
        report.wrong.push_back(fmt::format("ContentsOpenTimeConfig doesn't say when {} is open", part->index_name));
}

// Looks at the monsters twice: first group by group for what holds anywhere, then stage by stage
// for what depends on the mode.
void CheckWaves(Report& report) {
  for (const StageMonGroupConfigItem& group : GetConfig<StageMonGroupConfig>()) CheckMonsters(group, report);
  for (const StageConfigItem& stage : GetConfig<StageConfig>()) {
    bool endsByItself = IsOneOf(stage.stage_type, {StageType::mode_infinity_stage, StageType::mode_endless});
    // Only the column that belongs to the stage's mode is read. What the other one holds is
    // neither used nor reported.
    const std::string& used = endsByItself ? stage.wave_infinity_mon_group_ref : stage.wave_mon_group_ref;
    if (used == NONE_STR) report.Wrong("StageConfig", stage.index_name, "wave_mon_group_ref", "nobody comes");
    // This is called even after the report above, and a ref without a row ends the check there at
    // once.
    CheckGroup(used, stage, endsByItself, report);
  }
}
