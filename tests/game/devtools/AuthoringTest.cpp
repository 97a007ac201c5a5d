// The tools that write designer assets, each before a copy of them.
#include "engine/base/Files.h"
#include "engine/core/Loop.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/devtools/scenes/ToolConfigureAnimationFrame.h"
#include "game/devtools/scenes/ToolConfigureCustomizeVFX.h"
#include "game/devtools/scenes/ToolConfigureImpact.h"
#include "game/devtools/scenes/ToolConfigureSkeleton.h"
#include "tests/game/app/ContentFolder.h"
#include "tests/game/battle/TestBattle.h"

namespace {

// The same fighter under two keys: saved assets are looked up by the character's name, while the
// stage's selection and SpawnAlly take the index of the card.
const std::string squire = "human_sword", card = "item_unit_unitcard_human_sword_01";

struct Authoring : testing::Test {
  // This body runs before the members are destroyed, so the assets are forgotten while the folder
  // and the battle still exist.
  ~Authoring() override { ForgetAssets(); }

  // The scene has to be loaded completely before the folder is set up. A test that reads a saved
  // file does so between Open and GoToBattle, because GoToBattle drops the folder again.
  void Open(const char* scene) {
    LoadScene(scene);
    battle.RunUntil([] { return !IsSceneLoadPending(); });
    battle.RunSeconds(0.1);
    content.emplace(std::vector<std::string>{"assets", "audio", "skeleton", "templates"});
  }
  // ASSERT_TRUE leaves only this helper: if the menu isn't reached, Enter is skipped, but the
  // calling test goes on.
  void GoToBattle() {
    content.reset();
    ASSERT_TRUE(battle.world.Play("tap btnHome\nuntil btnStoryMode 10"));
    battle.Enter(101001);
  }
  void Play(const std::string& commands) { ASSERT_TRUE(battle.world.Play(commands)); }
  // The field is emptied first, because typing adds to the text that is there. Return hands the
  // text over, and the short wait lets the tool accept it or put the old value back.
  void Type(TextInput& field, const std::string& text) {
    field.SetText("");
    Play("tap " + field.object().Name() + "\ntype " + text + "\nkey Return\nwait 0.1");
  }
  template <class T>
  T& Tool() {
    return *World::Root(Lifetime::scene).GetBelow<T>().at(0);
  }

  // Declared before the folder, so it is destroyed after it.
  TestBattle battle;
  std::optional<ContentFolder> content;
};

// Asks the saved asset and not the tool, so a call before btnSave still gives the old anchors.
ScriptableSkeletonCharacter SavedSquire() {
  return ScriptableSkeletonPart::Read("unit-anchors").GetCharacter(squire, "");
}

}  // namespace

TEST_F(Authoring, AMovedAnchorIsWhereTheNextBattleDrawsItsEffects) {
  Open("tool-skeleton");
  SkeletonBoneSystem::instance->selectedIndexRx = card;
  // The bone is chosen first, then the part that shall be anchored to it; row 5 is the foot, as
  // the checks below show.
  Play("wait 0.1\ntap boneParent/above_head\ntap btnSetAs\ntap ItemSelectPartSkeleton[5]\nwait 0.1");
  EXPECT_EQ(SavedSquire().BoneOf(CharacterPartType::foot), "foot") << "it isn't saved yet";
  Play("tap btnSave\nwait 0.1");
  EXPECT_EQ(SavedSquire().BoneOf(CharacterPartType::foot), "above_head");
  EXPECT_EQ(SavedSquire().defaultSkin, "skin_3");

  GoToBattle();
  UnitBase& unit = AllyController::instance->SpawnAlly({.item_index = card, .pos = {3, 0}});
  const Vec2 above = unit.GetPositionCharacter(CharacterPartType::above_head);
  // Without this the next check would prove little: two anchors that both fell back to the unit's
  // own place at y = 0 would be equal too.
  EXPECT_GT(above.y, 1);
  EXPECT_EQ(unit.GetPositionCharacter(CharacterPartType::foot), above);
}

TEST_F(Authoring, SizeAndBlowsAreSavedAndNonsenseIsNot) {
  Open("tool-skeleton");
  SkeletonBoneSystem::instance->selectedIndexRx = card;
  auto& tool = Tool<ToolConfigureSkeleton>();
  // "nan" and "inf" are texts that common number parsers accept, so they need refusing as much as
  // a plain word. After each the scale must still be 0.005.
  for (const std::string wrong : {"tall", "nan", "inf"}) {
    Type(*tool.ipf_Scale, wrong);
    EXPECT_EQ(SkeletonBoneSystem::instance->selectedScaleRx.Get(), 0.005f) << wrong;
  }
  Type(*tool.ipf_Scale, "0.0128");
  Play("tap impactTimes[0]/btnAddImpact\ntap impactTimes[1]/btnAddImpact");
  // Digits after the third are cut off and not rounded: 0.45678 becomes 0.456, where rounding
  // would give 0.457. The label and the saved value must agree on it.
  tool.impactTimes[0]->sldRatioImpacTime->SetValue(0.45678f);
  Play("expect impactTimes[0]/txtRatioValue 0.456\ntap btnSave\nwait 0.1");
  Play("tap impactTimes[0]/btnRemoveImpact\nwait 0.1");  // after the save it counts, but isn't written

  auto impacts = ScriptableImpact::Read("unit-impacts");
  // The first list had 0.48 already and gets the new blow behind it. The second list's new blow
  // stays at 0, since nobody moved its slider.
  EXPECT_EQ(impacts.GetValue(squire), (std::vector{0.48f, 0.456f}));
  EXPECT_EQ(impacts.GetValue(squire, true), std::vector{0.f});
  GoToBattle();
  UnitBase& unit = AllyController::instance->SpawnAlly({.item_index = card});
  EXPECT_EQ(unit.scaleSkeleton->Scale(), (Vec2{0.0128f, 0.0128f} * ScriptableUnitData::drawingScale));
  // The battle works with the loaded data, from which the second blow was removed after the save.
  // So it strikes once, at 0.48, although two blows were written.
  EXPECT_EQ(unit.impacts->GetValue(squire), std::vector{0.48f});
}

TEST_F(Authoring, TheTurnOfEverybodyEndsWithTheChosenCard) {
  Open("tool-skeleton");
  auto& stage = *SkeletonBoneSystem::instance;
  stage.selectedIndexRx = card;
  Play("tap btnAutoGenerateAll\nuntil PopupConfirm\nwait 0.5\ntap btnConfirm\nwait 1");
  EXPECT_FALSE(Tool<ToolConfigureSkeleton>().btnSave->interactable) << "somebody else stands there";
  // An empty index marks the end of the walk through all characters; until then the stage shows
  // one after another. The walk is long, hence the limit of 300.
  ASSERT_TRUE(battle.RunUntil([&] { return stage.selectedAutoIndexRx.Get().empty(); }, 300));
  // The stage must come back to the card chosen before the walk, not stay with the last character.
  EXPECT_EQ(stage.skeletonAnim->skeleton.GetData(), Skeleton::Load(squire).GetData());
  auto saved = ScriptableSkeletonPart::Read("unit-anchors");
  EXPECT_GT(saved.characters.size(), 100u);
  // Each character needs all seven anchors, and each anchor must name a bone that its own skeleton
  // has, since bones differ between characters.
  for (const auto& character : saved.characters) {
    const auto bones = Skeleton::Load(character.resource_char).Bones();
    EXPECT_EQ(character.parts.size(), 7u);
    for (const ScriptablePart& part : character.parts)
      EXPECT_TRUE(std::ranges::count(bones, part.name)) << character.resource_char << ": " << part.name;
  }
}

TEST_F(Authoring, AnEffectOfItsOwnIsWhatBattlesShow) {
  Open("tool-effects");
  auto& tool = Tool<ToolConfigureCustomizeVFX>();
  Play(
      "tap DDCategoryType\nwait 0.1\ntap DDCategoryType/DropOption[2]\ntap DDVFXType\nwait 0.1\n"
      "tap DDVFXType/fieldFind\ntype blood\nwait 0.1\ntap DDVFXType/DropOption\nwait 0.4");
  Type(*tool.inputSize, "1.5");
  // A comma is taken as a decimal point here: the file below holds 0.25.
  Type(*tool.inputX, "0,25");
  Type(*tool.inputY, "-1");
  Type(*tool.inputZ, "2");
  Type(*tool.inputDelay, "0.1");
  Type(*tool.inputSize, "huge");
  EXPECT_EQ(tool.inputSize->Text(), "1.5") << "what counts is what stands there";
  // Another moment of the battle is looked at, and nothing is lost.
  Play("tap DDCategoryType\nwait 0.1\ntap DDCategoryType/DropOption[3]\nwait 0.1");
  // The other moment has no effect of its own, so the field shows 1. The 1.5 typed before belongs
  // to slash_hit and must still reach the file.
  EXPECT_EQ(tool.inputSize->Text(), "1");
  Play("tap btnSave\nwait 0.1");
  // Compares the raw text, so the order of the keys and the way numbers are written count too: -1
  // and 2 stand without a fraction.
  EXPECT_NE(Files::ReadContent("assets/unit-effects.json")
                .find(R"({"resource_char": "human_sword", "vfxTypes": [{"type": "slash_hit", )"
                      R"("vfxType": "vfx_skeleton_blood", "size": 1.5, "offset": [0.25, -1], "z": 2, "delay": 0.1}]})"),
            std::string::npos);
  GoToBattle();
  EXPECT_TRUE(CombatVFXController::ContainCategoryType(squire, VFXCategoryType::slash_hit));
  EXPECT_FALSE(CombatVFXController::ContainCategoryType(squire, VFXCategoryType::burst_impact));
}

TEST_F(Authoring, AllMonstersGetTheSameSkills) {
  Open("tool-effects");
  Play("tap btnCustomizeCode\nuntil PopupConfirm\nwait 0.5\ntap btnConfirm\nwait 0.5");
  const auto saved = ScriptableCustomizeVFX::Read("unit-effects");
  const auto stomp = VFXCategoryType::skill_unit_enemy_active_knockback;
  // The lines below dereference what Find gives, so the test has to stop here if there is nothing.
  ASSERT_TRUE(saved.Find("goblin", stomp));
  EXPECT_EQ(saved.Find("goblin", stomp)->size, 0.8f);
  EXPECT_EQ(saved.Find("goblin", stomp)->offset, (Vec2{0, 1}));
  EXPECT_TRUE(saved.Find("king_nither", VFXCategoryType::skill_unit_enemy_active_shield));
  // The squire is no monster, and the button must not touch him.
  EXPECT_FALSE(saved.Find(squire, stomp));
}

TEST_F(Authoring, APoseWhenHitIsHeldInBattles) {
  Open("tool-hit-poses");
  auto& tool = Tool<ToolConfigureAnimationFrame>();
  EXPECT_EQ(tool.skelAnimation->Time(), 0.14f) << "it stands there as it was stored";
  // One step back and one forward lead to the squire again, whose pose is saved below. Choosing
  // the animation comes before the time, which is a moment within it.
  Play("tap btnPrevious\ntap btnNext\ntap DDAnimationType\nwait 0.1\ntap DDAnimationType/DropOption[0]\nwait 0.1");
  tool.sliderTime->SetValue(0.25f);
  EXPECT_EQ(tool.skelAnimation->Current(), "attack");
  EXPECT_EQ(tool.skelAnimation->Time(), 0.25f);
  Play("tap btnSave\nwait 0.1");
  EXPECT_EQ(ScriptableAnimationFrame::Read("unit-hit-poses").GetAttribute(squire).time, 0.25f);

  GoToBattle();
  UnitBase& unit = AllyController::instance->SpawnAlly({.item_index = card});
  unit.SetHitAnimation();
  // No time runs between the hit and these checks, so the pose has to be there at once.
  EXPECT_EQ(unit.skeleton->Current(), "attack");
  EXPECT_EQ(unit.skeleton->Time(), 0.25f);
}

TEST_F(Authoring, TheBlowThatIsShownIsWhenBattlesStrike) {
  Open("tool-impacts");
  auto& tool = Tool<ToolConfigureImpact>();
  EXPECT_FALSE(tool.btnSave->interactable) << "nobody is shown";
  // Two blows are given so that the save can show that the second survives when only the first is
  // moved.
  tool.data->SetValue(squire, {0.48f, 0.9f}, {});
  Type(*tool.ipfResourceChar, squire);
  Play("tap btnLoad\nwait 0.1");
  EXPECT_EQ(tool.sliderImpactValue->Value(), 0.48f) << "he has no effect of his own";
  tool.sliderImpactValue->SetValue(0.3f);
  // Only btnLoad changes who is shown. The save has to go to the squire, who is on the stage, and
  // not to the name in the field.
  Type(*tool.ipfResourceChar, "furry_sword");  // isn't shown yet
  Play("tap btnSave\nwait 0.1");
  EXPECT_EQ(ScriptableImpact::Read("unit-impacts").GetValue(squire), (std::vector{0.3f, 0.9f}));

  GoToBattle();
  UnitBase& unit = AllyController::instance->SpawnAlly({.item_index = card});
  EXPECT_EQ(unit.impacts->GetValue(squire), (std::vector{0.3f, 0.9f}));
}

TEST_F(Authoring, AnAttackIsMeasuredOfWhomeverTheNameFinds) {
  Open("tool-impacts");
  auto& tool = Tool<ToolConfigureImpact>();
  Type(*tool.ipfResourceChar, "furry_sword");
  Play("tap btnLoad\nwait 0.1\nexpect txtDurationAnimation Animation Duration : 0.7");
  const float length = Effect::Load("slash").Length();
  // The slider holds a share of the animation, not seconds. An effect of 0.35 seconds in an attack
  // of 0.7 would put it at 0.5.
  EXPECT_FLOAT_EQ(tool.sliderImpactValue->Value(), length / 0.7f);
  // A path is as unknown a name as "nobody". Each is quoted in the banner, and the character
  // loaded before stays on the stage.
  for (const std::string wrong : {"../skeleton/human_sword", "/etc/passwd", "nobody"}) {
    Type(*tool.ipfResourceChar, wrong);
    Play("tap btnLoad\nwait 0.1\nexpect ItemBanner There is no character \"" + wrong + "\"");
    EXPECT_EQ(tool.skeleton->skeleton.GetData(), Skeleton::Load("furry_sword").GetData());
  }
}
