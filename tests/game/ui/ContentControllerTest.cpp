/*
 * Checks when a feature opens, what someone who follows it is told, and which text explains a
 * refusal. A test first replaces the content table with a single row, then moves the player along
 * the story or raises a unit. The direct question and the subscription must then agree.
 */
#include "game/data/ContentConfig.h"
#include "game/meta/StageController.h"
#include "game/state/SummonModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/menu/ContentController.h"
#include "tests/game/meta/RulesTest.h"

namespace {

// Must be the same feature as the row that Use writes, or the questions would concern one without
// a row.
constexpr ContentIndex feature = ContentIndex::main_summon_open;

class Contents : public RulesTest {
 protected:
  /// One feature in place of the shipped ones.
  void Use(const std::string& openType, const std::string& openPoint) {
    // The point is quoted because it can hold commas itself: 1,1,5 has to stay one column.
    player.tables.Read("ContentConfig", "index,hide_type,open_type,open_point\nmain_summon_open,contents_lock," +
                                            openType + ",\"" + openPoint + "\"\n");
  }
  static void StandAt(int location) { StageController::SetLocation(PartType::mode_story, location); }
  // Takes the first unit in the map, so the player must own at least one.
  static void RaiseAUnitTo(int level) { GetPlayerModel<UnitModel>().units.begin()->second.levelRx = level; }
};

// One row of the table below: the condition, where the player stands, and what must come of it.
// The refusal is compared for open features as well.
struct OpeningCase {
  const char *name, *openType, *openPoint;
  int location, unitLevel;
  bool isOpen;
  const char* refusal;
};

class Openings : public Contents, public testing::WithParamInterface<OpeningCase> {};

}  // namespace

TEST_P(Openings, FollowTheirCondition) {
  const OpeningCase& given = GetParam();
  Use(given.openType, given.openPoint);
  // Starts as the opposite of the answer, so a subscription that never reports fails the test.
  // Subscribing before the player moves lets the changes reach it.
  bool told = !given.isOpen;
  Subscriptions subs;
  ContentController::GetObservableUnlocked(feature).Subscribe(subs, [&](bool isOpen) { told = isOpen; });
  StandAt(given.location);
  RaiseAUnitTo(given.unitLevel);
  EXPECT_EQ(ContentController::IsUnlocked(feature), given.isOpen);
  EXPECT_EQ(told, given.isOpen) << "who follows it sees something else";
  EXPECT_EQ(ContentController::GetLocalizeNotReachCondition(feature).key, given.refusal);
}

constexpr const char *clearStage = "uitext_common_not_unlock_yet_must_open",
                     *gone = "uitext_common_no_longer_available", *summonMore = "uitext_pickup_summon_unlock_condition";
// A stage counts once it is won: at 101005 the player still stands before stage 1-1-5, at 101006
// he has passed it. For units, level 9 is too low for 10 and level 10 suffices. The cases that
// never open use a player at 705010 with a unit of level 99, so lack of progress can't be the
// cause.
INSTANTIATE_TEST_SUITE_P(
    Menu, Openings,
    testing::Values(OpeningCase{"stage_ahead", "story_mode_stage", "1,1,5", 101005, 1, false, clearStage},
                    OpeningCase{"stage_won", "story_mode_stage", "1,1,5", 101006, 1, true, clearStage},
                    OpeningCase{"unit_too_low", "unit_level", "10", 101001, 9, false, ""},
                    OpeningCase{"unit_high_enough", "unit_level", "10", 101001, 10, true, ""},
                    OpeningCase{"never", "not_open", "0", 705010, 99, false, gone},
                    OpeningCase{"unknown_summon", "summon_level", "999,1", 705010, 99, false, summonMore},
                    OpeningCase{"always", "none", "0", 101001, 1, true, ""}),
    [](auto& info) { return info.param.name; });

TEST_F(Contents, AskedAboutOneUnitOnlyItsLevelCounts) {
  Use("unit_level", "10");
  // His own unit would open the feature, so the refusal at 9 shows that the level passed in
  // replaces the player's units.
  RaiseAUnitTo(50);
  EXPECT_FALSE(ContentController::IsUnlocked(feature, 9));
  EXPECT_TRUE(ContentController::IsUnlocked(feature, 10));
}

TEST_F(Contents, AreAnnouncedOnceWhenTheyOpen) {
  Use("story_mode_stage", "1,1,4");
  std::vector<int> counts;
  Subscriptions subs;
  ContentController::GetObservableNotification().Subscribe(
      subs, [&] { counts.push_back(static_cast<int>(ContentController::GetNotificationAvailables().size())); });
  StandAt(101004);
  StandAt(101005);
  ContentController::SetContentNotification(feature);
  StandAt(101006);
  // Winning stage 4 opens the feature and brings the 1. Marking it as announced takes it off the
  // list, and going on to 101006 doesn't bring it back. Comparing the whole list also fixes how
  // often the follower is called.
  EXPECT_EQ(counts, (std::vector{0, 0, 1, 0}));
}
