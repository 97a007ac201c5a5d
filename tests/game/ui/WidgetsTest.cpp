/*
 * Tests small widgets one at a time in the world of a test player. The fixture makes a widget from
 * its menu template, the test sets it up with plain or observable values (Rx), then clicks or
 * changes those values and looks at the result. Many checks follow an assignment without a frame
 * between, so the widgets must react within the assignment itself. Where input or animation
 * matters, the world is played or run frame by frame instead.
 */
#include <cmath>

#include "engine/ui/Widgets.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/state/CurrencyModel.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/widgets/DropDown.h"
#include "game/ui/widgets/MyButtonCost.h"
#include "game/ui/widgets/MySlideQuantity.h"
#include "tests/game/meta/RulesTest.h"

namespace {

class MenuWidgets : public RulesTest {
 protected:
  // The AssetManager is put into the world before a test body can make its first widget.
  MenuWidgets() { player.world.Root().Add<AssetManager>(); }
  template <class T>
  T& Make() {
    // The template is found by the registered name of the component, so MySlideQuantity comes from
    // menu/MySlideQuantity. A widget whose template is named otherwise has to be instantiated by
    // hand, as the badge is.
    return Instantiate<T>(LoadTemplate("menu/" + ComponentClass::Of(typeid(T)).name), player.world.Root());
  }
};

/// The choice, and which of the four buttons can be pressed: min, minus, plus, max.
std::string State(const MySlideQuantity& slide) {
  // An x stands for a button that can be pressed and a dash for one that cannot, so "0 --xx" means
  // that the choice is at its lower end.
  std::string state = slide.txtAmount->Text() + " ";
  for (Ref<Button> button : {slide.btnMin, slide.btnMinus, slide.btnPlus, slide.btnMax})
    state += button->interactable ? 'x' : '-';
  return state;
}

}  // namespace

TEST_F(MenuWidgets, AQuantityStaysBetweenItsEnds) {
  auto& slide = Make<MySlideQuantity>();
  Rx<int64_t> held{12};
  // The upper end is the smaller of the limit and what is held: 5 while 12 are held, 3 once held
  // falls to 3.
  slide.Setup(5, held);
  EXPECT_EQ(State(slide), "0 --xx");
  slide.btnMax->Click();
  EXPECT_EQ(State(slide), "5 xx--");
  slide.btnMinus->Click();
  EXPECT_EQ(State(slide), "4 xxxx");
  slide.slider->SetValue(2);
  EXPECT_EQ(State(slide), "2 xxxx");
  slide.SetAmount(99);
  EXPECT_EQ(slide.amount(), 5);
  held = 3;
  EXPECT_EQ(State(slide), "0 --xx") << "what there is has changed: the player chooses anew";
  slide.btnMax->Click();
  EXPECT_EQ(slide.amount(), 3);
  held = 0;
  // With nothing held both ends are 0, so none of the buttons can be pressed.
  EXPECT_EQ(State(slide), "0 ----");
  held = 4;
  EXPECT_EQ(State(slide), "0 --xx") << "some have come while it was open";
}

TEST_F(MenuWidgets, ACostButtonBelongsToWhoSetItUpLast) {
  auto& button = Make<MyButtonCost>();
  std::string clicks;
  auto say = [&](const char* what) {
    return MyButtonCost::OnClick(&button, [&clicks, what](Ref<Button>) { clicks += what; });
  };
  button.Setup(CurrencyType::gem, 1500, say("old "), "text_max_common");
  EXPECT_EQ(button.itemQuantity->txtAmount->Text(), "1500");
  Give(CurrencyType::gold, 70);
  // The second Setup gets the observable amount of gold instead of a number, so the text must go
  // from 70 to 80 by itself. It must also replace the first handler, or the click would add "old "
  // too.
  button.Setup(CurrencyType::gold, *GetPlayerModel<CurrencyModel>().GetRx(CurrencyType::gold), say("new "), "");
  Give(CurrencyType::gold, 80);
  button.btn->Click();
  EXPECT_EQ(clicks, "new ");
  EXPECT_EQ(button.itemQuantity->txtAmount->Text(), "80");
}

TEST_F(MenuWidgets, ABadgeFollowsTheLastFlagsItWasGiven) {
  auto& badge = Instantiate<RedDotPresenter>(LoadTemplate("menu/red-dot"), player.world.Root());
  Rx<bool> one, other;
  badge.Set(one);
  EXPECT_FALSE(badge.objRedDot->IsActive());
  one = true;
  EXPECT_TRUE(badge.objRedDot->IsActive());
  // With several flags the badge is lit while at least one of them is true.
  badge.Set({one, other});
  one = false;
  EXPECT_FALSE(badge.objRedDot->IsActive());
  other = true;
  EXPECT_TRUE(badge.objRedDot->IsActive());
  // Show cuts the badge loose from its flags. The other flag is still true, so its Notify would
  // light the badge again if it were still followed.
  badge.Show(false);
  other.Notify();
  EXPECT_FALSE(badge.objRedDot->IsActive());
}

TEST_F(MenuWidgets, AnOpenListClosesWhenThePlayerPressesElsewhere) {
  auto& popups = player.world.Root().Add<PopupManager>();
  int backs = 0;
  // Counts the presses of the back key that get as far as the popups.
  popups.onClickBtnBack.Subscribe(popups.subs, [&] { ++backs; });
  auto& drop = Make<DropDown>();
  Rx<RankType> rank{RankType::all};
  drop.Setup(rank, {RankType::all, RankType::rare}, LocalizedHelper::GetKeyRank);
  player.world.Play("tap btnDrop\nwait 0.1\ntap DropOption[1]\nwait 0.1");
  EXPECT_EQ(rank.Get(), RankType::rare);
  EXPECT_FALSE(drop.options->IsActive());
  player.world.Play("tap btnDrop\nwait 0.1");
  EXPECT_TRUE(drop.options->IsActive());
  const float open = drop.iconStatus->Rotation();
  // This point lies outside the list, so the press must close it without a choice.
  player.world.Play("tap 600 300\nwait 0.1");
  EXPECT_FALSE(drop.options->IsActive());
  EXPECT_EQ(std::abs(open - drop.iconStatus->Rotation()), 180) << "the arrow turns over";

  // An open list uses up the back key. Only the next press, with the list closed, reaches the
  // popups.
  player.world.Play("tap btnDrop\nwait 0.1\nkey back\nwait 0.1");
  EXPECT_FALSE(drop.options->IsActive());
  EXPECT_EQ(backs, 0) << "the list alone had the key";
  player.world.Play("key back\nwait 0.1");
  EXPECT_EQ(backs, 1);
}

TEST_F(MenuWidgets, AWavingTextStaysInItsPlace) {
  auto& label =
      player.world.Make<Label>("<label size=\"400 40\" text=\"Tap\"><MyWaveTextEffect txtWave=\".\"/></label>");
  const float size = label.ShownSize();
  // The second round shows that hiding the label ends the wave cleanly and that showing it again
  // starts from the same place.
  for (int showing = 0; showing < 2; ++showing) {
    for (int frame = 0; frame < 90; ++frame) {
      player.world.Frame();
      // While the text begins with a raised letter, the label itself must stand lower by one
      // letter size. The two then cancel out to 0, and the line does not jump.
      const float raised = label.Text().starts_with("<voffset=1") ? size : 0;
      ASSERT_FLOAT_EQ(label.object().Position().y + raised, 0) << "showing " << showing << ", frame " << frame;
    }
    EXPECT_NE(label.Text(), "Tap");
    // Hiding must give back the plain text without the markup of the wave.
    label.object().SetActive(false);
    EXPECT_EQ(label.Text(), "Tap");
    label.object().SetActive(true);
  }
}

TEST_F(MenuWidgets, ABattleSaysWhichStageItIs) {
  auto& text = player.world.Make<LocalizedText>("<label><TextLocation/></label>");
  // Both values are static and so outlive this test. The last three digits of the location give
  // the stage, hence 015 is shown as 15.
  GameController::partTypeRx = PartType::mode_story;
  GameController::locationRx = 203015;
  player.world.RunFrames(1);
  EXPECT_EQ(text.key, "name_text_part_chapter_stage");
  EXPECT_EQ(text.Parameters().back().Text(), "15");
  GameController::partTypeRx = PartType::mode_endless;
  EXPECT_EQ(text.key, "name_text_title_sub_tab_mode_endless");
}
