/*
 * Runs a wave over a label's letters, one of them a cluster, and checks that a new text is taken
 * up and the subscription ends.
 */
#include "engine/test/TestWorld.h"
#include "engine/text/Label.h"
#include "game/app/RichTextHelper.h"

TEST(RichTextHelper, RaisesLettersInTurn) {
  TestWorld world;
  Label& label = world.Make<Label>("<label/>");
  label.SetText("한 <color=red>ที่");
  RichTextHelper::SubscribeWaveText(label.subs, label, 0.1f, 0.2f, 1);
  world.RunSeconds(0.15);
  EXPECT_EQ(label.Text(),
            "<voffset=0.222em>한</voffset><voffset=0.222em> <color=red></voffset><voffset=0.2em>ที่</voffset>");
  // The Thai consonant and its two marks are one letter, tags are none.
  EXPECT_EQ(label.LetterCount(), 3u);
  label.SetText("other");  // in another language
  world.RunSeconds(0.2);
  EXPECT_EQ(label.LetterCount(), 5u);
  world.RunSeconds(1);
  EXPECT_EQ(LiveSubscriptions(), 0) << "it has ended after one pass";
}
