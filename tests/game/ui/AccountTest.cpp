/*
 * Drives the name, language, sound and notice settings through their popups, as a player would.
 * Scripts passed to world.Play tap and type, and the tests then compare the models or the mixer
 * with what was done. The name tests share Write, which makes the typing script, and Change, which
 * sees to it that the popup is open before the script runs.
 */
#include "engine/test/SilentAudio.h"
#include "game/app/PopupManager.h"
#include "game/meta/TimeController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/SettingModel.h"
#include "game/ui/account/PopupChangeNickName.h"
#include "game/ui/account/PopupPushNotification.h"
#include "game/ui/account/PopupSettingMenu.h"
#include "game/ui/account/VolumeControl.h"
#include "tests/game/ui/MenuTest.h"

namespace {

/// Writes over whatever stands in the field.
std::string Write(const std::string& name) {
  // The cursor goes to the end first, so that the backspaces reach the whole text. Fourteen are
  // enough for the longest name typed here, which has 13 letters.
  std::string script = "tap txtName\nkey End\n";
  for (int i = 0; i < 14; ++i) script += "key Backspace\n";
  return script + "type " + name + "\nkey Return\n";
}

/// Signed out: no backend is asked.
class NameTest : public MenuTest {
 protected:
  bool Change(const std::string& script) {
    // A refused name leaves the popup open, and then it is used as it stands instead of opening a
    // second one. The opening is detached, so the script begins by waiting for the popup.
    if (!PopupManager::instance->GetPopup<PopupChangeNickName>())
      PopupManager::instance->OpenPopup<PopupChangeNickName>().Detach();
    return world.Play("until PopupChangeNickName\nwait 0.5\n" + script);
  }
  const SettingModel& settings = GetPlayerModel<SettingModel>();
};

}  // namespace

TEST_F(NameTest, AnotherOneIsFreeOnceAndCostsGemsThen) {
  auto& wallet = GetPlayerModel<CurrencyModel>();
  wallet.Set(CurrencyType::gem, 310);
  // The first change goes through btnFree and must leave all 310 gems. Later ones go through
  // btnChange.
  ASSERT_TRUE(Change(Write("Röwan7") + "tap btnFree\nwait 0.5"));
  EXPECT_EQ(settings.nickName.Get(), "Röwan7");
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupChangeNickName>());
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 310);

  // Nothing is typed here, so the field still holds the present name.
  ASSERT_TRUE(Change("tap btnChange\nwait 0.5\nexpect ItemBanner That is your name already."));
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 310) << "a refusal costs nothing";
  ASSERT_TRUE(Change(Write("솥지기") + "tap btnChange\nwait 0.5"));
  EXPECT_EQ(settings.nickName.Get(), "솥지기");
  // A paid change costs 300: 310 less 300 leaves 10.
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 10);

  // Ten gems don't pay for another change, so name and purse must stay as they were.
  ASSERT_TRUE(Change("wait 2\n" + Write("Rowan") + "tap btnChange\nwait 0.5"));
  EXPECT_EQ(settings.nickName.Get(), "솥지기");
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 10);
}

TEST_F(NameTest, HasLettersAndDigitsOnly) {
  const std::string before = settings.nickName.Get();
  const std::string length = "A name has 2 to 12 letters.", letters = "Only letters and digits, please.";
  // The first two miss the length on either side, with 1 and 13 letters. The others are long
  // enough, so what is refused is the character: a space, a bracket, a sign, an emoji, or one that
  // can't be seen, such as the zero-width space U+200B.
  for (const auto& [name, answer] : {std::pair<std::string, std::string>{"R", length},
                                     {"Rowanrowanrow", length},
                                     {"Ro wan", letters},
                                     {"<b>Ro", letters},
                                     {"Rowan€", letters},
                                     {"Rowan🍲", letters},
                                     {"\u3000\u3000\u3000", letters},
                                     {"\u200B\u200B\u200B", letters},
                                     {"Rowan\u202E", letters}}) {
    EXPECT_TRUE(Change(Write(name) + "tap btnFree\nwait 0.4\nexpect ItemBanner " + answer + "\nwait 2.5")) << name;
    EXPECT_EQ(settings.nickName.Get(), before);
  }
  // Nine refusals must not use up the free change.
  EXPECT_FALSE(settings.isChangeNameFirstTime);
}

TEST_F(MenuTest, TheLanguageIsChangedByItsWordsToo) {
  // The tap goes to the label txtLanguage, and it must open the popup as well.
  EXPECT_TRUE(world.Play("tap btnSetting\nuntil PopupSettingMenu\nwait 0.5\ntap txtLanguage\nuntil PopupLanguage"));
}

TEST_F(MenuTest, TheSlidersOfTheSettingsAreHeard) {
  // The mixer has to be running before the sliders are moved, since the checks read the volumes
  // back from it.
  SilentAudio audio;
  ASSERT_TRUE(world.Play("tap btnSetting\nuntil PopupSettingMenu\nwait 0.5"));
  const auto volumes = PopupManager::instance->GetPopup<PopupSettingMenu>()->object().GetBelow<VolumeControl>();
  ASSERT_EQ(volumes.size(), 2u);
  // Two different values show that neither slider drives the other's volume.
  for (VolumeControl* volume : volumes) volume->slider->SetValue(volume->type == VolumeType::music ? 0.5f : 0.25f);
  // An argument of -1 asks for the volume without changing it. Of the mixer's 128 steps, a half is
  // 64 and a quarter is 32; for channel -1 the answer is the average over the channels.
  EXPECT_EQ(Mix_VolumeMusic(-1), MIX_MAX_VOLUME / 2);
  EXPECT_EQ(Mix_Volume(-1, -1), MIX_MAX_VOLUME / 4);
}

TEST_F(MenuTest, WhoWantsNoNoticesGetsNoneAtNightEither) {
  const auto& settings = GetPlayerModel<SettingModel>();
  ASSERT_TRUE(
      world.Play("tap btnSetting\nuntil PopupSettingMenu\nwait 0.5\ntap tgNotice\n"
                 "until PopupPushNotification\nwait 0.5"));
  // The message names the player's local day, which can differ from the UTC day around midnight.
  DateTime today = TimeController::UtcNow().UtcToLocal();
  EXPECT_TRUE(
      world.Play(fmt::format("expect txtMessage As of {}-{:02}-{:02}, Keepwarden may not send you notifications.",
                             today.Parts().year, today.Parts().month, today.Parts().day)));
  // One tap on tgNotice must switch off both settings.
  EXPECT_FALSE(settings.notice.Get());
  EXPECT_FALSE(settings.noticeNight.Get());
  ASSERT_TRUE(world.Play("tap btnOk\nwait 0.5\ntap tgNoticeNight\nwait 0.5"));
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupPushNotification>()) << "one for both, and night is locked";
  EXPECT_FALSE(settings.noticeNight.Get());
  // With notices back on, the night switch works again and brings a popup of its own.
  ASSERT_TRUE(
      world.Play("tap tgNotice\nuntil PopupPushNotification\nwait 0.5\ntap btnOk\nwait 0.5\n"
                 "tap tgNoticeNight\nuntil PopupPushNotification"));
  EXPECT_TRUE(settings.noticeNight.Get());
}
