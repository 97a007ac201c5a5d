/*
 * Checks how a menu item looks before and after the stage that opens it. Each case writes its own
 * one-row ContentConfig, sets an item up with it, moves the story on and compares the look both
 * times.
 */
#include "game/meta/StageController.h"
#include "game/ui/menu/ItemCondition.h"
#include "tests/game/meta/RulesTest.h"

namespace {

struct LookCase {
  const char *name, *hideType, *openType, *openPoint;
  const char *before, *after;  // stage 1-1-5 is won in between
};

class ConditionLooks : public RulesTest, public testing::WithParamInterface<LookCase> {
 protected:
  static std::string Look(const ItemCondition& item) {
    // Hidden comes first, whatever the lock says. An item counts as locked only if the lock is
    // seen and the button is dead as well; one without the other reads as open.
    if (!item.objHide[0]->IsActive()) return "hidden";
    return item.objLock[0]->IsActive() && !item.btnMain[0]->interactable ? "locked" : "open";
  }
};

}  // namespace

TEST_P(ConditionLooks, FollowTheStory) {
  const LookCase& given = GetParam();
  // The point is put in quotes because its commas would otherwise split it into several columns.
  player.tables.Read("ContentConfig",
                     fmt::format("index,hide_type,open_type,open_point\nmain_summon_open,{},{},\"{}\"\n",
                                 given.hideType, given.openType, given.openPoint));
  StageController::SetLocation(PartType::mode_story, 101005);
  auto& item = player.world.Make<ItemCondition>(
      "<node><ItemCondition/><button name='objHide btnMain' size='90'/><node name='objLock'/></node>");
  item.Setup(ContentIndex::main_summon_open);
  EXPECT_EQ(Look(item), given.before);
  StageController::SetLocation(PartType::mode_story, 101006);
  // Setup isn't repeated, so the item must follow the story by itself.
  EXPECT_EQ(Look(item), given.after);
  item.Setup(ContentIndex::undefined);
  EXPECT_EQ(Look(item), "open") << "nothing of the former feature is left";
}

// The last two cases don't depend on the story: not_open stays locked, and a unit level locks
// nothing here. Each name becomes part of the test's name, so it must be unique and made of
// letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(
    Menu, ConditionLooks,
    testing::Values(LookCase{"locked", "contents_lock", "story_mode_stage", "1,1,5", "locked", "open"},
                    LookCase{"hidden", "contents_hide", "story_mode_stage", "1,1,5", "hidden", "open"},
                    LookCase{"plain", "none", "story_mode_stage", "1,1,5", "open", "open"},
                    LookCase{"never", "contents_lock", "not_open", "0", "locked", "locked"},
                    LookCase{"by_unit_level", "contents_lock", "unit_level", "10", "open", "open"}),
    [](auto& info) { return info.param.name; });
