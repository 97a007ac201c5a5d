/*
 * Tests the dialogs, banners and toasts that the game shows to the player. The fixture builds
 * their managers from the game's templates and loads the English texts; the tests then call the
 * managers and use scripts to tap, wait and compare what is shown. Callbacks made by Say() add to
 * trace, so one string tells which answers ran, how often and in what order.
 */
#include "engine/app/Script.h"
#include "engine/test/TestWorld.h"
#include "engine/text/Label.h"
#include "game/app/AssetManager.h"
#include "game/app/BannerController.h"
#include "game/app/LocalizationConfig.h"
#include "game/app/LocalizationController.h"
#include "game/app/PopupConfirm.h"
#include "game/app/PopupYesNoOk.h"
#include "game/app/ToastManager.h"
#include "game/battle/flow/AllyController.h"
#include "tools/looks/Looks.h"

namespace {

class MessagesTest : public testing::Test {
 protected:
  MessagesTest() {
    Object& root = World::Root(Lifetime::game);
    root.Add<AssetManager>();
    root.Add<LocalizationController>().LoadLocalizationData(Language::English).Detach();
    for (const char* name : {"PopupManager", "BannerController", "ToastManager"})
      Instantiate(LoadTemplate(std::string("managers/game/") + name), root);
    // The texts were only asked for above; they arrive during these frames, before a test shows
    // anything.
    world.RunFrames(3);
  }
  Action<> Say(std::string what) {
    return {BannerController::instance.Get(), [this, what] { trace += what + ", "; }};
  }

  TestWorld world;
  std::string trace;
};

}  // namespace

TEST_F(MessagesTest, EachAnswerRunsOnceAndClosesTheDialog) {
  for (const char* button : {"btnYes", "btnNo", "btnClose"}) {
    PopupYesNoOk::ShowYesNo("text_max_common", Say("yes"), {.noCallback = Say("no")}).Detach();
    world.Play(fmt::format("until {0}\nwait 0.3\ntap {0}\nwait 0.05", button));
    // The dialog is still closing 0.05 seconds after the tap, so its button may still be found.
    // Clicking it again must not run the answer twice. Closing by btnClose runs neither answer, so
    // trace holds just one yes and one no.
    for (Object* again : FindShown(button)) again->Get<Button>()->Click();
    world.RunSeconds(0.3);
    EXPECT_EQ(PopupManager::instance->countListPopupOpen(), 0) << button;
  }
  EXPECT_EQ(trace, "yes, no, ");
}

TEST_F(MessagesTest, AQuestionThatMustBeAnsweredHasNoOtherWayOut) {
  PopupYesNoOk::ShowYesNo("text_max_common", Say("yes"), {.allowClose = false}).Detach();
  world.Play("until btnYes\nwait 0.3\nkey back\nwait 0.3");
  EXPECT_TRUE(FindShown("btnClose").empty());
  // These texts can only be found if the back key has left the dialog open. Only then is it
  // answered, and trace shows that nothing ran before.
  world.Play("expect txtTitle Notice\nexpect txtYes OK\nexpect txtNo Cancel\nexpect txtMessage Max\ntap btnYes");
  EXPECT_EQ(trace, "yes, ");
}

TEST_F(MessagesTest, AnOpenDialogFollowsTheLanguage) {
  // A parameter that is a key, not a finished text, so Max can turn into its Korean form while the
  // dialog is open.
  LocalizedParameter max{"text_max_common"};
  PopupYesNoOk::ShowYesNo("uitext_update_desc", {}, {.messageLocalizeParams = {max}}).Detach();
  world.Play("until btnYes\nexpect txtMessage Version Max is here, and this one can’t go on without it.");
  LocalizationController::instance->LoadLocalizationData(Language::Korean).Detach();
  world.Play("wait 0.1\nexpect txtMessage 최대 버전이 나왔어요. 계속하려면 업데이트해 주세요.\nexpect txtNo 취소");
}

TEST_F(MessagesTest, ADialogWhoseActionFailsClosesAllTheSame) {
  // The exception ends up as a logged error, which the test expects, and the dialog must still be
  // gone 0.3 seconds after the tap.
  PopupYesNoOk::ShowOk("text_max_common", {.okCallback = [] { throw std::runtime_error("no soup"); }}).Detach();
  world.ExpectError("no soup");
  world.Play("until btnOk\nwait 0.3\ntap btnOk\nwait 0.3");
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupYesNoOk>());
}

TEST_F(MessagesTest, ANewBannerTakesThePlaceOfTheOld) {
  auto banner = BannerController::instance;
  banner->ShowBanner(BannerType::good, "text_max_common");
  world.RunSeconds(1.5);
  // This text is shown just as it stands, with neither the tag nor the braces read.
  banner->ShowBanner(BannerType::bad, "<color=red>{0}", {}, false, false);
  world.RunSeconds(1.5);
  world.Play("expect ItemBanner/txt <color=red>{0}");
  // Three seconds after the first banner and 1.5 after the second, only one is left; after 1.5
  // more there is none.
  EXPECT_EQ(FindShown("ItemBanner").size(), 1u);
  world.RunSeconds(1.5);
  EXPECT_TRUE(FindShown("ItemBanner").empty());
}

TEST_F(MessagesTest, BannersOfABattleCanBeReadToTheirEndInEveryLanguage) {
  for (Language language : LocalizationConfig::GetSupportedLanguages()) {
    LocalizationController::instance->LoadLocalizationData(language).Detach();
    world.RunFrames(3);
    for (const char* key : {AllyController::noRoom, "name_text_common_not_enough_food_notice_banner",
                            "uitext_common_place_unit_used", "uitext_save_fails", "uitext_shop_purchase_late"}) {
      BannerController::instance->ShowBanner(BannerType::bad, key);
      world.RunSeconds(0.4);
      // A fault doesn't end the loops, so one run lists those of every language and key.
      for (const LookFault& fault : FindLookFaults()) ADD_FAILURE() << EnumName(language) << ": " << fault.what;
    }
  }
}

TEST_F(MessagesTest, AToastTakesThePlaceOfAllBeforeIt) {
  auto toasts = ToastManager::instance;
  toasts->DisplayToast("text_max_common");
  toasts->DisplayNoLocalizedToast("Saved");
  // Two toasts shown at the same moment stay side by side. One that comes half a second later
  // leaves only itself.
  EXPECT_EQ(toasts->Items().size(), 2u);
  world.RunSeconds(0.5);
  toasts->DisplayToast("name_text_common_confirm");
  ASSERT_EQ(toasts->Items().size(), 1u);
  // It is now 1.7 seconds since the first two and 1.2 since the third. A toast is gone after 1.6,
  // so a timer left over from the first two would have ended this one by now.
  world.RunSeconds(1.2);
  EXPECT_EQ(toasts->Items().size(), 1u) << "the rise of the first use must not end this one";
  world.RunSeconds(0.4);
  EXPECT_TRUE(toasts->Items().empty());
  EXPECT_TRUE(FindShown("ToastItem").empty());
}
