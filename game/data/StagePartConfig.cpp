/*
 * Answers questions about the parts of a mode: the first and last part, the part a chapter belongs
 * to and the location where the mode begins. The chapter lookup builds an index on first use,
 * while the other searches go through the rows or the table's finders. GetFirstLocation joins
 * three tables, going from the part to its first chapter and on to that chapter's first stage.
 */
#include "game/data/StagePartConfig.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Match.h"
#include "game/data/StageChapterConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StagePoint.h"

using Chapter = StagePartConfigItem::Attribute;
using Achievement = StagePartConfigItem::ChapterAchievementAttribute;

const Achievement* Chapter::GetChapterAchievement(ChapterAchieveConditionType type, int32_t& index) const {
  // The caller's index is itself the loop counter, so a hit leaves it at the place found and a
  // full pass without one leaves it at -1.
  for (index = StagePartConfigItem::CHAPTER_ACHIEVEMENT_TOTAL - 1; index >= 0; --index) {
    const Achievement& achievement = chapterAchievements[static_cast<size_t>(index)];
    if (achievement.chapter_achieve_condition == type) return &achievement;
  }
  return nullptr;
}

std::vector<const Achievement*> Chapter::GetChapterAchievemntAttributesValid() const {
  std::vector<const Achievement*> valid;
  for (const Achievement& achievement : chapterAchievements)
    if (achievement.chapter_achieve_condition != ChapterAchieveConditionType::none) valid.push_back(&achievement);
  return valid;
}

std::vector<const StagePartConfigItem*> StagePartConfig::GetConfigs(PartType type) const {
  return Where([&](const Item& item) { return item.part_type == type; });
}

// Compares Part(), the last two digits of the number, and looks at rows of this type alone.
int32_t StagePartConfig::GetMaxPart(PartType type) const {
  return RangeOf(
             *this, EnumName(type), [&](auto& item) { return item.part_type == type; }, std::mem_fn(&Item::Part))
      .second;
}
int32_t StagePartConfig::GetMinPart(PartType type) const {
  return RangeOf(
             *this, EnumName(type), [&](auto& item) { return item.part_type == type; }, std::mem_fn(&Item::Part))
      .first;
}

const StagePartConfigItem* StagePartConfig::GetConfigByChapterRef(const std::string& chapter_ref) const {
  // Fills the map although the method is const, so the first call after a clear writes to it and
  // must not run beside another lookup.
  if (partOfChapter_.empty())
    for (const Item& part : *this)
      for (const Chapter& chapter : part.attributes) partOfChapter_.try_emplace(chapter.chapter_ref, &part);
  auto found = partOfChapter_.find(chapter_ref);
  return found == partOfChapter_.end() ? nullptr : found->second;
}

int32_t StagePartConfig::GetFirstLocation(PartType type) const {
  // Dereferenced without a check because the part number comes from a row of this same type. The
  // type therefore needs at least one row, and that row at least one chapter.
  const Item& part = *GetConfigByPart(type, GetMinPart(type));
  const auto& chapter = GetRow<StageChapterConfig>(part.attributes.front().chapter_ref);
  const auto& stage = GetRow<StageConfig>(chapter.attributes.front().stage_ref);
  // Part 1, chapter 1, stage 1 gives 101001.
  return StagePoint{part.Part(), chapter.Chapter(), stage.Stage()}.Location();
}
