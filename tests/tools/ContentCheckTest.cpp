/*
 * Tests the content checker by damaging good content and looking for the complaint. The first test
 * reads the shipped tables, makes sure that nothing is wrong with them, spoils many rows in place
 * through Spoil and then runs CheckContent once over the lot. The second takes effects out of the
 * loaded assets one by one and calls CheckEffects after each removal. The third writes two faulty
 * drawings into a content folder of its own and runs CheckDrawings. Findings land in a Report,
 * whose messages are matched by parts of their text.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/data/AttendanceConfig.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/data/EffectAssets.h"
#include "game/data/GeneralConfig.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/MissionConfig.h"
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/data/ScriptableAssets.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "game/data/StageChapterConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/SummonDetailConfig.h"
#include "game/data/SummonLevelConfig.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/TreasureBuffConfig.h"
#include "game/data/TutorialScriptConfig.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/data/UnitSkillConfig.h"
#include "tests/game/TestTables.h"
#include "tests/game/app/ContentFolder.h"
#include "tools/tables/Check.h"

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::Pair;

namespace {

/// The first row that passes the test, to be spoilt.
template <class Table, class Test>
typename Table::Item& Spoil(Test test) {
  // The const is cast away so that the row changes inside the loaded table, where the check will
  // read it.
  for (const auto& row : GetConfig<Table>())
    if (test(row)) return const_cast<typename Table::Item&>(row);
  // Throwing makes a test fail loudly when the content no longer has a fitting row, instead of
  // spoiling nothing.
  throw Error("there is nothing to spoil");
}

}  // namespace

TEST(ContentCheck, NamesTableRowAndColumnOfWhatIsWrong) {
  TestTables tables;
  tables.ReadShipped();
  // The tables must be free of faults beforehand, otherwise a complaint found later might not come
  // from the damage done here.
  ASSERT_THAT(CheckContent(tables.All()).wrong, testing::IsEmpty());

  // Picks the first row of a table. Several calls with it reach the same row, so they have to
  // touch different columns or entries.
  auto any = [](const auto&) { return true; };
  Spoil<StageConfig>(any).enemy_tower_item_ref = "item_castle_in_the_air";
  Spoil<StageConfig>(any).rewards[0].reward_item_value = -5;
  Spoil<ItemConfig>(any).name_text = "name_text_nowhere";
  // Gold gets the same missing text as the first item, which is gem. The last check of this test
  // relies on that: one missing text used by two rows is to be reported once.
  auto& second = Spoil<ItemConfig>([](auto& item) { return item.index_name == "item_resource_gold"; });
  second.name_text = "name_text_nowhere";
  // Here Spoil merely reads. Gold takes over the number of the first item, 100001, so two rows
  // share it.
  second.index_num = Spoil<ItemConfig>(any).index_num;
  // Both counts have to be 0, since a mission that still had one of them would ask for something.
  Spoil<MissionConfig>(any).attributes[0].play_count = Spoil<MissionConfig>(any).attributes[0].play_time = 0;
  // The rates of a group must add up to 10000, so one more is enough to break the sum.
  Spoil<SummonLevelConfig>(any)._attributes[0].group_probability.detail_rates[0] += 1;
  Spoil<UnitSkillConfig>([](auto& skill) { return skill.apply_target == ApplyTargetType::all_enemy; }).apply_target =
      ApplyTargetType::all_enemy_unit;
  Spoil<BuffShopConfig>([](auto& buff) { return buff.buff_type == BuffType::buy_buff_shop; })
      .attributes[0]
      .stats[0]
      .stat_type = StatType::stat_unit_hp_max;
  // A price in cash has to be readable as a number.
  Spoil<ShopConfig>([](auto& item) { return item.purchase_item == ShopPurchaseType::cash; }).purchase_price = "freebie";
  // The first shop row takes the name of a row that exists already, so the name is there twice.
  Spoil<ShopConfig>(any).index_name = ShopIndex::shop_ad_min_01;
  Spoil<StageMonGroupConfig>([](auto& group) { return group.index_name == "mode_endless_mon_group"; })
      .groupDetails[0]
      .groups[0]
      .mon_condition_type = MonsterConditionType::cooldown_time;
  // The comma makes this unreadable as a number, because the tables write decimals with a point.
  Spoil<GeneralConfig>([](auto& setting) { return setting.key == "battle_ui_setting_zoom_button_01"; }).val = "0,4";
  Spoil<TutorialScriptConfig>(any).attributes[0].target_ui_name_type = TutorialTargetNameType::page_three_star_list;

  Spoil<SummonDetailConfig>(any).attribute.summon_item_cots[0] = -270;
  Spoil<SummonDetailConfig>(any).summon_level_ref = "none";
  Spoil<GeneralConfig>([](auto& setting) {
    return setting.key == "mode_infinity_install_cannon_tower_card_appear_num";
  }).val = "item_canon,3";
  Spoil<AttendanceConfig>(any).attributes[0].reward_count = 0;
  // This band runs from rank 11 to 50. After the swap it runs from 50 to 11, which is what the
  // message quotes.
  auto& ranks = Spoil<ModeEndlessRewardConfig>(any).attributes[3];
  std::swap(ranks.rank_receive_reward_min, ranks.rank_receive_reward_max);
  // The row is chosen for its negative starting cost, which the growth per level has to make up
  // for. With a growth of 0 the cost stays below zero.
  Spoil<TowerBaseLevelConfig>([](auto& part) { return part.attributes.back().levelup_cost_init < 0; })
      .attributes.back()
      .levelup_cost_add = 0;
  // Taking out the third present leaves a gap in the slots: 4 follows 2 where 3 belongs.
  auto& presents = Spoil<GrowthPassConfig>(any).attributes;
  presents.erase(presents.begin() + 2);
  // A character without a drawing is not listed among the wrong things but under undrawn, and is
  // looked for there.
  Spoil<UnitEnemyConfig>(any).resource_char = "ogree";
  // The complaint comes up in another table than the damage: the stage that the chapter lost is
  // reported in StageConfig.
  Spoil<StageChapterConfig>(any).attributes.pop_back();
  // This spoils entry 1, while the endless group above had its entry 0 spoilt, so the two cannot
  // overwrite each other even within one row.
  Spoil<StageMonGroupConfig>(any).groupDetails[0].groups[1].mon_condition_type = MonsterConditionType::none;

  Spoil<ShopConfig>([](auto& item) {
    return item.purchase_item == ShopPurchaseType::item_resource_gem;
  }).purchase_price = "0";
  // Steps are counted from 0, so moving the second one to 9 makes step 1 the missing one.
  Spoil<TutorialScriptConfig>([](auto& script) { return script.attributes.size() > 2; }).attributes[1].step = 9;
  // The condition passes over the script whose target was changed to page_three_star_list above,
  // so that this fault lands in a different row. It therefore has to run after that change.
  Spoil<TutorialScriptConfig>([](auto& script) {
    return script.attributes[0].target_ui_name_type != TutorialTargetNameType::all_screen &&
           script.attributes[0].target_ui_name_type != TutorialTargetNameType::page_three_star_list;
  })
      .attributes[0]
      .script_action_type = ScriptActionType::none;
  // A time without a type of duration has no effect, hence the row is picked for a time above 0.
  Spoil<BuffShopConfig>([](auto& buff) { return buff.attributes[0].duration_time > 0; }).attributes[0].duration_type =
      DurationType::none;
  // The treasure dropped from its set is reported in ItemConfig, as an item that belongs to no
  // set.
  Spoil<TreasureBuffConfig>(any).buffAttributes.pop_back();
  // An end at 0:0 leaves no time in which the content is open, and the complaint names the column
  // start_day_str.
  Spoil<ContentsOpenTimeConfig>(any).end_time_str = "0:0";

  // All the damage is checked in one run, so no fault may keep another from being reported.
  Report report = CheckContent(tables.All());
  EXPECT_THAT(report.undrawn, Contains(Pair("character ogree", HasSubstr("UnitEnemyConfig, row"))));
  const auto& wrong = report.wrong;
  // For each entry one single message must hold the table, the column and the reason together.
  // Where a row is named, the fault must be in exactly that row.
  for (auto [table, column, what] : {
           std::tuple("StageConfig, row", "enemy_tower_item_ref", "item_castle_in_the_air"),
           std::tuple("StageConfig, row", "reward_item_value", "a reward of -5"),
           std::tuple("ItemConfig, row item_resource_gem", "name_text", "has no text"),
           std::tuple("ItemConfig, row 100001", "index_num", "another row"),
           std::tuple("MissionConfig, row", "play_count", "asks for nothing"),
           std::tuple("SummonLevelConfig, row", "detail_rates", "not 10000"),
           std::tuple("UnitSkillConfig, row", "apply_target", "all_enemy"),
           std::tuple("TutorialScriptConfig, row", "target_ui_name_type", "no template has a widget"),
           std::tuple("BuffShopConfig, row", "stat_type", "what lasts"),
           std::tuple("GeneralConfig, row battle_ui_setting_zoom_button_01", "val", "numbers have a point"),
           std::tuple("ShopConfig, row", "purchase_price", "no price of \"freebie\""),
           std::tuple("ShopConfig, row shop_ad_min_01", "index_name", "another row"),
           std::tuple("StageMonGroupConfig, row mode_endless_mon_group", "mon_condition_type", "for ever"),
           std::tuple("SummonDetailConfig, row", "summon_item_cots", "-270 is below 0"),
           std::tuple("SummonDetailConfig, row", "summon_level_ref", "no chances"),
           std::tuple("GeneralConfig, row", "val", "no item \"item_canon\""),
           std::tuple("AttendanceConfig, row", "reward_count", "the reward would be 0 of"),
           std::tuple("ModeEndlessRewardConfig, row", "rank_receive_reward_max", "from 50 to 11"),
           std::tuple("TowerBaseLevelConfig, row", "levelup_cost_add", "costs -"),
           std::tuple("GrowthPassConfig, row", "slot", "4 stands where 3 belongs"),
           std::tuple("StageConfig, row", "index_name", "no chapter has this stage"),
           std::tuple("ShopConfig, row", "purchase_price", "it costs nothing"),
           std::tuple("TutorialScriptConfig, row", "step", "step 1 is missing"),
           std::tuple("TutorialScriptConfig, row", "script_action_type", "nothing leads on"),
           std::tuple("BuffShopConfig, row", "duration_time", "counts only with a duration_type"),
           std::tuple("ItemConfig, row", "index_name", "no set of TreasureBuffConfig"),
           std::tuple("ContentsOpenTimeConfig, row", "start_day_str", "it never opens"),
           std::tuple("StageMonGroupConfig, row", "mon_item_ref", "never comes"),
       })
    EXPECT_THAT(wrong, Contains(AllOf(HasSubstr(table), HasSubstr(column), HasSubstr(what))));
  EXPECT_THAT(wrong, Contains(HasSubstr("name_text_nowhere")).Times(1));
}

TEST(ContentCheck, MissesEachLookThatIsTakenAway) {
  TestTables tables;
  tables.ReadShipped();
  Asset<ScriptableEffectLooks> looks("battle-effects");
  Asset<ScriptableCustomizeVFX> own("unit-effects");
  // Starts from an empty report at each call, so a complaint from an earlier removal cannot
  // satisfy this one.
  auto misses = [](const std::string& name) {
    Report report;
    CheckEffects(report);
    EXPECT_THAT(report.wrong, Contains(HasSubstr(name))) << "without " << name;
  };
  // The copy is put back after each round, so just one look is absent at a time.
  auto all = looks->looks;
  for (const char* name :
       {"se_stun", "se_slow", "se_burn", "se_electric", "se_recovery", "se_buff", "se_debuff", "se_clone",
        "tower_range_arrow_attack", "tower_range_arrow_attack_enemy", "tower_range_sword_attack",
        "tower_range_sword_attack_enemy", "vfx_skeleton_tornado", "vfx_skeleton_tornado_enemy"}) {
    std::erase_if(looks->looks, [&](const auto& look) { return look.name == name; });
    misses(name);
    looks->looks = all;
  }
  // The loop runs over this copy because the list in the asset loses entries meanwhile.
  auto everybody = own->datas;
  for (const auto& captain : everybody) {
    // Captains are told by their active melee effect, and the others are passed over.
    if (!captain.Find(VFXCategoryType::skill_unit_enemy_active_melee)) continue;
    std::erase_if(own->datas, [&](const auto& data) { return data.resource_char == captain.resource_char; });
    misses(captain.resource_char);
    own->datas = everybody;
  }
  // With this look gone, the effect file it used has no user left, and the message names that file
  // instead of the look.
  std::erase_if(looks->looks, [](const auto& look) { return look.name == "vfx_boss_spawn"; });
  misses("boss_arrival.json: nobody asks for it");
  // An anchor added to the skeleton under an unknown name must be reported too.
  Asset<ScriptableSkeletonPart>("unit-anchors")->GetCharacter("human_sword", "skin_1").Add({.name = "third_hand"});
  misses("third_hand");
  // The last two changes are not put back by hand, so the altered assets are dropped here.
  ForgetAssets();
}

TEST(ContentCheck, ReadsEveryDrawing) {
  ContentFolder content;
  // The circle is left open, which shows when the closing tag of the svg comes on the third line.
  content.Write("pictures/moon.svg", "<svg>\n<circle>\n</svg>");
  // Five digits make no colour, while the short form #fff and the reference #disc must pass
  // without complaint. The match below is exact, so a third finding would fail it.
  content.Write("pictures/sun.svg", "<svg><circle fill=\"#ffd25\"/><use href=\"#disc\"/><path fill=\"#fff\"/></svg>");
  Report report;
  CheckDrawings(report);
  EXPECT_THAT(report.wrong,
              testing::ElementsAre(HasSubstr("moon.svg:3"), HasSubstr("sun.svg: \"#ffd25\" is no colour")));
}
