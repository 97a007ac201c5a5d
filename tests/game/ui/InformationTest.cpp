/*
 * Checks the help popup and the game tips: paging, the number of their pages and whether each help
 * page fits in every language. A TestBattle supplies the world they open in, and the popups are
 * then fetched from PopupManager to look at their parts directly.
 */
#include "game/app/LocalizationConfig.h"
#include "game/app/LocalizationController.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GuideEnums.h"
#include "game/ui/guide/PopupGameTip.h"
#include "game/ui/guide/PopupInformation.h"
#include "tests/game/battle/TestBattle.h"
#include "tools/looks/Looks.h"

TEST(Information, PagesTurnBetweenTheFirstAndTheLast) {
  TestBattle battle;
  // Page 7 is the first of this topic, so the title counts within the topic and says 1/2.
  PopupInformation::Open(InformationIndexType::story_mode_help_0, 7).Detach();
  ASSERT_TRUE(battle.world.Play("until PopupInformation\nwait 0.5\nexpect txtTitle Help 1/2"));
  auto popup = PopupManager::instance->GetPopup<PopupInformation>();
  EXPECT_FALSE(popup->btnLeft->object().IsActive());
  // The exact number of children matters, as blocks left over from the other page would raise it.
  EXPECT_EQ(popup->contentParent->Children().size(), 6u);
  ASSERT_TRUE(battle.world.Play("tap btnRight\nwait 0.2\nexpect txtTitle Help 2/2\nexpect txtMainTitle In battle"));
  EXPECT_FALSE(popup->btnRight->object().IsActive());
  EXPECT_EQ(popup->contentParent->Children().size(), 4u) << "nothing stays of the page before";
  ASSERT_TRUE(battle.world.Play("tap btnLeft\nwait 0.2\nexpect txtTitle Help 1/2"));
}

TEST(Information, EveryPageIsSeenWholeInEveryLanguage) {
  TestBattle battle;
  for (Language language : LocalizationConfig::GetSupportedLanguages()) {
    LocalizationController::instance->LoadLocalizationData(language).Detach();
    battle.world.RunFrames(3);
    for (const auto& topic : GetConfig<InformationConfig>())
      for (int page = topic.pageMin(); page <= topic.pageMax(); ++page) {
        PopupInformation::Open(topic.index, page).Detach();
        // The popup needs a moment to open and lay itself out before it can be judged.
        battle.world.RunSeconds(0.3);
        for (const LookFault& fault : FindLookFaults())
          ADD_FAILURE() << EnumName(language) << ", " << EnumName(topic.index) << ": " << fault.what;
        // Closed before the next page opens, so a fault is reported under its own topic.
        PopupManager::instance->CloseAllPopup();
      }
  }
}

TEST(Information, EveryTabOfTheTipsHasItsPages) {
  TestBattle battle;
  PopupManager::instance->OpenPopup<PopupGameTip>().Detach();
  ASSERT_TRUE(battle.world.Play("until PopupGameTip\nwait 0.5"));
  auto popup = PopupManager::instance->GetPopup<PopupGameTip>();
  size_t pages = 0;
  for (int tab = 0; tab < 8; ++tab) {
    popup->tabPresenter->indexRx = tab;
    ASSERT_TRUE(battle.world.Play("wait 0.2"));
    // The round before left a page open, so changing the tab has to lead back to the main view.
    EXPECT_EQ(PopupGameTip::gameTipSubTabTypeRx.Get(), GameTipSubTabType::main);
    const size_t count = popup->parentSubTab->Children().size();
    pages += count;
    for (size_t i = 0; i < count; ++i) {
      ASSERT_TRUE(battle.world.Play(fmt::format("tap ItemSubTabGameTipPresenter[{}]\nwait 0.1", i)));
      EXPECT_EQ(popup->parentMainTab->Children().size(), 1u) << "tab " << tab << ", page " << i;
    }
  }
  // The sum over the eight tabs; it has to be raised or lowered along with the tips.
  EXPECT_EQ(pages, 41u);
  // Goes back only if entry 2 is the one the loop pressed last, so the last tab needs exactly
  // three entries.
  ASSERT_TRUE(battle.world.Play("tap ItemSubTabGameTipPresenter[2]\nwait 0.2"));
  EXPECT_EQ(PopupGameTip::gameTipSubTabTypeRx.Get(), GameTipSubTabType::main) << "a second press goes back";
}
