/*
 * Checks the content of every character and the rules by which skeletons move, change skins and
 * place their bones. EveryCharacter runs for each name from Skeleton::Names(), so a new name there
 * is tested without further work. Skeleton knows the animations and data, SkeletonArt the drawings
 * and colours of one skin, and SkeletonView plays them on an object. Bones are mostly read right
 * after a change, with no frame in between, because the view has to be up to date at once.
 */
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/draw/Materials.h"
#include "engine/draw/Painter.h"
#include "engine/skeleton/SkeletonArt.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/test/TestWorld.h"

class EveryCharacter : public testing::TestWithParam<std::string> {};

TEST_P(EveryCharacter, HasWhatABattleAsksFor) {
  TestWorld world;
  Skeleton skeleton = Skeleton::Load(GetParam());
  for (const std::string& animation : skeleton.Animations()) {
    EXPECT_GT(skeleton.Length(animation), 0) << animation;
    EXPECT_LE(skeleton.Impact(animation), skeleton.Length(animation)) << animation;
  }
  // Of the effects only the lengths and impacts are checked; they need none of the names below.
  if (GetParam() == "effects") return;
  // What has a "tower_idle" needn't move or attack, but it still needs the bones.
  bool isCastle = skeleton.Has("tower_idle");
  for (const char* name : {"idle", "hit", "die"}) EXPECT_TRUE(skeleton.Has(name)) << name;
  if (!isCastle)
    for (const char* name : {"move", "attack", "active_skill"}) EXPECT_TRUE(skeleton.Has(name)) << name;
  auto& view = world.Add<SkeletonView>();
  view.SetSkeleton(skeleton);
  // The foot is at the origin, so all of these have to lie above it.
  for (const char* anchor : {"above_head", "head", "body", "right_hand", "left_hand"})
    EXPECT_GT(view.Bone(anchor).y, 0) << anchor;
}

TEST_P(EveryCharacter, IsDrawnWithAllItsColours) {
  TestWorld world;
  Skeleton skeleton = Skeleton::Load(GetParam());
  const Skeleton::Data& data = *skeleton.GetData();
  for (const std::string& skin : skeleton.Skins()) {
    // Gradients() throws when a drawing asks for a colour that the skin lacks, so each drawing is
    // tried with each skin.
    SkeletonArt& art = SkeletonArt::Of(data, skin);
    for (size_t i = 0; i < data.rig->drawings.size(); ++i)
      EXPECT_NO_THROW(art.Gradients(art.Svg(static_cast<int>(i)))) << data.rig->drawings[i];
  }
  EXPECT_TRUE(Picture::Exists("portrait/" + GetParam()));
  Painter painter;
  // Turns the y axis round and puts the origin in the middle: (0, 100) lands on pixel (960, 440).
  painter.Begin({{1, 0}, {0, -1}, {960, 540}}, {{0, 0}, {1920, 1080}});
  auto& view = world.Add<SkeletonView>();
  view.SetSkeleton(skeleton);
  view.OnDraw(painter);
  painter.End();
  // Four vertices are a single quad, the least that shows that something was drawn.
  EXPECT_GE(painter.Vertices().size(), 4u);
}
INSTANTIATE_TEST_SUITE_P(Content, EveryCharacter, testing::ValuesIn(Skeleton::Names()));

TEST(Skeleton, AliasesLeadToTheCharactersOwnMovement) {
  Skeleton archer = Skeleton::Load("archer");
  EXPECT_EQ(archer.Length("attack"), archer.Length("shoot"));
  EXPECT_EQ(archer.Length("active_skill"), archer.Length("shoot"));
  EXPECT_LT(archer.Impact("attack"), archer.Length("attack"));
  EXPECT_EQ(Skeleton::Load("elf_archer").Length("attack"), archer.Length("shoot")) << "a row that is like the other";
  // An unknown animation is no error and lasts 0 s, while an unknown character throws.
  EXPECT_EQ(archer.Length("fly"), 0);
  EXPECT_FALSE(archer.Has("fly"));
  EXPECT_THROW(Skeleton::Load("nobody"), std::runtime_error);
}

TEST(Skeleton, AnotherSkinReplacesPartsAndColours) {
  Rig rig;
  rig.drawings = {"head", "hat"};
  SkeletonArt plain(rig, {"default", {"human"}, {{"skin", "#112233"}}});
  // "skin" names "glove" instead of a colour, so the search has to go on to #445566. The hat, at
  // index 1, comes with "garlic", which the plain skin doesn't have.
  SkeletonArt crowned(rig, {"king", {"human", "garlic"}, {{"skin", "glove"}, {"glove", "#445566"}}});
  EXPECT_EQ(plain.Get(1), nullptr);
  EXPECT_NE(crowned.Get(1), nullptr);
  EXPECT_NE(plain.Gradients("url(#skin)").find("#112233"), std::string::npos);
  EXPECT_NE(crowned.Gradients("url(#skin-flat)").find("#445566"), std::string::npos);
  EXPECT_THROW(plain.Gradients("url(#nothing)"), std::runtime_error);
}

TEST(Skeleton, AnElementTurnsOnlyCoolColours) {
  auto colour = [](const char* character, const char* skin, const char* material) {
    return Materials::Find(material, Skeleton::Load(character).GetData()->FindSkin(skin).colours);
  };
  // Only the order of the channels is compared below, so a shade may change a little without
  // breaking the test.
  Color wind = colour("goblin", "wind", "cloth"), ember = colour("goblin", "fire", "cloth");
  EXPECT_TRUE(wind.g > wind.b && wind.b > wind.r) << "purple rags turn teal";
  EXPECT_TRUE(ember.r > ember.g && ember.g > ember.b);
  EXPECT_LT(colour("goblin", "dark", "skin").g, colour("goblin", "water", "skin").g);
  EXPECT_EQ(colour("boar", "wind", "mane"), colour("boar", "default", "mane")) << "it is red";
}

TEST(SkeletonView, BonesAreRightInTheSameFrame) {
  TestWorld world;
  auto& view = world.Make<SkeletonView>(
      "<node x='100' y='10' scale='2'><SkeletonView skeleton='swordsman' unitScale='0.5'/></node>");
  EXPECT_EQ(view.BoneInWorld("foot"), (Vec2{100, 10}));
  Vec2 hand = view.Bone("right_hand");
  // Bone() contains the view's unitScale but not the scale of the node. A hand at (20, 30) would
  // be at (140, 70) in the world.
  EXPECT_EQ(view.BoneInWorld("right_hand"), (Vec2{100, 10}) + hand * 2);
  view.mirrored = true;
  EXPECT_EQ(view.Bone("right_hand"), (Vec2{-hand.x, hand.y}));
  view.Play("attack", false);
  // The pose at the start of the attack, to compare with the one 0.2 s later.
  Vec2 raised = view.Bone("right_hand");
  view.SetTime(0.2f);
  EXPECT_GT(Distance(view.Bone("right_hand"), raised), 10);
  // `mirrored` stays on when the skeleton changes.
  view.SetSkeleton(Skeleton::Load("wolf"));
  EXPECT_GT(view.Bone("tail").x, 0) << "mirrored, it looks to the left";
}

TEST(SkeletonView, AChangeFadesWhatHasStoodAndNothingElse) {
  TestWorld world;
  auto& view = world.Make<SkeletonView>("<skeleton skeleton='goblin'/>");
  auto& other = world.Make<SkeletonView>("<skeleton skeleton='goblin' animation='die'/>");
  other.SetTime(0.9f);
  Vec2 dead = other.Bone("head"), standing = view.Bone("head");
  // With speed 0 only SetTime() moves the animation. No frame has run yet, so there is nothing to
  // fade from and the head is exactly where the other view has it.
  view.Play("die", false, 0);
  view.SetTime(0.9f);
  EXPECT_EQ(view.Bone("head"), dead) << "its first pose";
  // After this frame the pose has stood, and the next change has to fade from it.
  world.RunFrames(1);
  view.Play("idle", true, 0);
  EXPECT_EQ(view.Bone("head"), dead);
  // After 0.06 s the head is still more than 20 from both poses, and after 0.16 s it has arrived.
  // The fade runs on although "idle" plays at speed 0.
  world.RunSeconds(0.06);
  EXPECT_GT(Distance(view.Bone("head"), dead), 20);
  EXPECT_GT(Distance(view.Bone("head"), standing), 20);
  world.RunSeconds(0.1);
  EXPECT_NEAR(Distance(view.Bone("head"), standing), 0, 0.01);
}

TEST(SkeletonView, TimeRunsWithBothSpeedsAndLoopsOrStays) {
  TestWorld world;
  auto& view = world.Make<SkeletonView>("<skeleton skeleton='archer'/>");
  float length = view.skeleton.Length("attack");
  struct Case {
    bool loop;
    float speed, timeScale, seconds, time;
  } cases[] = {{false, 1, 1, 0.5f, 0.5f},         {false, 2, 1, 0.2f, 0.4f}, {false, 1, 1, 5, length},
               {true, 1, 1, length + 0.1f, 0.1f}, {true, 1, 0, 1, 0},        {false, 0, 1, 1, 0}};
  // One view goes through all the cases, so Play() has to start from 0 even if "attack" is already
  // playing. 0.2 s at speed 2 lead to 0.4, a loop that runs 0.1 s past its length is at 0.1 again,
  // and without a loop 5 s end at the length.
  for (const Case& one : cases) {
    view.timeScale = one.timeScale;
    view.Play("attack", one.loop, one.speed);
    world.RunSeconds(one.seconds);
    EXPECT_NEAR(view.Time(), one.time, 0.02) << one.seconds << " s at " << one.speed;
  }
}
