/*
 * Checks the ways that item tooltips offer against what the config tables hand out. WhatIsWhere
 * turns the tables inside out: for a kind of place it collects the names of the items to be had
 * there, and AddStages does the part that concerns stages. The first test walks the items and
 * looks up the ways of their tooltips in that map. The other two open tooltips or ask WaysTo while
 * the state of the game changes, since a way may depend on whether a store exists or on the stars
 * the player has.
 */
#include <map>
#include <set>

#include "engine/app/Script.h"
#include "game/data/AttendanceConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/MissionConfig.h"
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/data/ModeInfinityConfig.h"
#include "game/data/RandomBoxConfig.h"
#include "game/data/StageChapterConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/data/SummonItemConfig.h"
#include "game/data/SummonLevelConfig.h"
#include "game/data/TooltipConfig.h"
#include "game/meta/IAPImplementation_editor.h"
#include "game/meta/StageController.h"
#include "game/meta/UnitController.h"
#include "game/ui/widgets/PopupTooltip.h"
#include "tests/game/ui/MenuTest.h"

namespace {

using To = TooltipShortcutType;
using Places = std::map<To, std::set<std::string>>;

void AddStages(Places& places) {
  const std::map<PartType, To> maps{{PartType::mode_story, To::battle},
                                    {PartType::event_normal, To::event_normal},
                                    {PartType::event_frozen, To::event_frozen}};
  for (const auto& part : GetConfig<StagePartConfig>())
    for (const auto& chapter : part.attributes) {
      // Chapter achievements count for parts of any type, so they are gathered before parts
      // without a way of their own are skipped.
      for (const auto& feat : chapter.chapterAchievements)
        places[To::achievement].insert(feat.chapter_achieve_reward_item_ref);
      // Without this guard maps.at would throw for a part type outside the three above.
      if (!maps.contains(part.part_type)) continue;
      auto& map = places[maps.at(part.part_type)];
      for (const auto& stage : GetRow<StageChapterConfig>(chapter.chapter_ref).attributes) {
        for (const auto& reward : stage.rewards) map.insert(reward.reward_item_ref);
        for (const auto& star : stage.stageAchieves) map.insert(star.stage_achieve_reward_item_ref);
        map.insert(stage.stageAchievesBonus.achieve_additional_reward_item_ref);
      }
    }
}

/// All that can be had there. Of the shop the tooltip itself asks.
Places WhatIsWhere() {
  Places places;
  AddStages(places);
  for (const auto& row : GetConfig<MissionConfig>())
    for (const auto& step : row.attributes) places[To::mission].insert(step.reward_item_ref);
  for (const auto& row : GetConfig<AttendanceConfig>())
    for (const auto& day : row.attributes) places[To::attendance].insert(day.reward_item);
  // A summoned unit is noted under its pieces, the same name by which the test below looks up a
  // unit card.
  for (const auto& row : GetConfig<SummonItemConfig>())
    for (const auto& unit : row.attributes) places[To::summon].insert(unit.item_unitpiece_index_ref);
  for (const auto& row : GetConfig<SummonLevelConfig>())
    for (const auto& level : row._attributes)
      places[To::summon].insert(level.reward.summon_level_rewards.begin(), level.reward.summon_level_rewards.end());
  for (const auto& card : GetConfig<ModeInfinityConfig>())
    places[To::mode_infinity].insert(card.infinity_card_item_ref);
  for (const auto& row : GetConfig<ModeEndlessRewardConfig>())
    for (const auto& band : row.attributes)
      places[To::mode_endless].insert(band.reward_item_refs.begin(), band.reward_item_refs.end());
  // This one is added by name, beside the items that the reward bands list.
  places[To::mode_endless].insert("item_resource_endless_wave_point");
  // An index_type other than the two named here counts as pass_stage, so a new kind of pass would
  // land there as well.
  for (const auto& pass : GetConfig<GrowthPassConfig>())
    places[pass.index_type == "pass_attendance" ? To::pass_attendance
           : pass.index_type == "pass_summon"   ? To::pass_summon
                                                : To::pass_stage]
        .insert(pass.pass_open);
  // What a random box holds counts as found wherever the box is, and the box itself stays in the
  // set. The inner loop runs over a copy because items grows meanwhile. That also makes it a
  // single pass: a box that comes out of another box is not opened, unless it was in the set
  // before.
  for (auto& [place, items] : places)
    for (const std::string& box : std::set(items))
      if (const auto* row = GetConfig<RandomBoxConfig>().GetConfig(box))
        items.insert(row->rewardItem.item_indexs.begin(), row->rewardItem.item_indexs.end());
  return places;
}

}  // namespace

TEST_F(MenuTest, EveryWayOfATooltipLeadsToWhatItTellsOf) {
  const Places places = WhatIsWhere();
  // Counts the ways that were really compared, see the end of the test.
  int ways = 0;
  for (const auto& item : GetConfig<ItemConfig>()) {
    if (item.short_cut_ref == NONE_STR) continue;
    const std::string& found = item.item_type == ItemType::unitcard  // comes as its pieces, too
                                   ? UnitController::GetAttribute(item.index_num).unitpiece_item_ref
                                   : item.index_name;
    for (To way : GetRow<TooltipConfig>(item.short_cut_ref).shortcuts()) {
      const auto place = places.find(way);
      // A way without an entry in the map, such as the shop, cannot be judged here and is not
      // counted.
      if (place == places.end()) continue;
      ++ways;
      EXPECT_TRUE(place->second.contains(found)) << item.index_name << ": " << EnumName(way);
    }
  }
  // If the map or the shortcuts came out empty, the loop would pass without comparing anything.
  // More than 200 comparisons are demanded to rule that out.
  EXPECT_GT(ways, 200);
}

TEST_F(MenuTest, ATooltipLeadsToTheShopOnlyWhereItSellsSome) {
  // Opens the tooltip, reads the labels of its ways and closes it with the back key, so that the
  // next call starts without a popup. The ways are told by their English text, so rewording either
  // label breaks the test.
  auto leadsToShop = [&](const std::string& item) {
    PopupTooltip::Open(item).Detach();
    EXPECT_TRUE(world.Play("until PopupTooltip\nwait 0.5"));
    bool leads = false;
    for (Object* label : FindShown("PopupTooltip/txtContentName")) {
      const std::string text = label->Get<Label>()->Text();
      leads |= text == "Buy gems" || text == "To the shop";
    }
    EXPECT_TRUE(world.Play("key back\nwait 0.6"));
    return leads;
  };
  const std::string gems = "item_resource_gem", rare = "item_resource_rare_summon_ticket",
                    common = "item_resource_common_summon_ticket";
  // This has to come before the store is put in place below, because the same two items are
  // expected to lead to the shop afterwards.
  EXPECT_FALSE(leadsToShop(gems) || leadsToShop(rare)) << "there is no store";
  IAPController::instance->Use<IAPImplementation_editor>();
  EXPECT_TRUE(leadsToShop(gems) && leadsToShop(rare));
  EXPECT_FALSE(leadsToShop(common)) << "nobody sells it";
}

TEST_F(MenuTest, NothingLeadsToAnEventWhoseStarsHeHas) {
  const auto& shard = GetRow<ItemConfig>("item_resource_star_promotion_04");
  const std::vector<int> stages = StageController::GetStages(PartType::event_frozen);
  // The ways are checked before a stage gets its stars, so the event must still be offered when
  // just the last stage is incomplete. Stars 0, 1 and 2 are then added to that stage, and after
  // the final round the mission alone remains.
  for (int location : stages) {
    EXPECT_EQ(WaysTo(shard), (std::vector{To::event_frozen, To::mission})) << location;
    for (int star : {0, 1, 2}) StageController::GetStageAchievementObject(PartType::event_frozen, location)->Add(star);
  }
  EXPECT_EQ(WaysTo(shard), std::vector{To::mission});
}
