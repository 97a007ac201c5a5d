/*
 * Ties the buttons for the battle's speed and for its automatic modes to the values that
 * GameController publishes. Taps write those values and the pictures follow from subscriptions, so
 * a change made elsewhere shows as well. A chosen speed is also saved in the player's settings,
 * while the automatic flags are set only on the game.
 */
#include "game/battle/view/hud/SpeedControls.h"

#include "engine/app/Program.h"
#include "game/battle/flow/GameController.h"
#include "game/meta/TutorialController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"

COMPONENT(ButtonSpeed);
COMPONENT(ButtonSpeedItem);
COMPONENT(BattleAutoModePresenter);

namespace {

void ShowOrHide(Object& object) { object.SetActive(!object.IsActive()); }

/// Full colour while it is on.
void ShowOn(Button& button, bool on) {
  // A button without a picture of its own is left as it is.
  if (Image* image = button.object().Get<Image>()) image->grey = on ? 0 : 1;
}

}  // namespace

void ButtonSpeed::OnStart() {
  GameController::instance->gameSpeedRx.Subscribe(subs, [this](GameSpeedType speed) {
    // The enum value is one ahead of the list: a speed with the value 2 loads srSpeed[1]. For
    // no_speed, or a value beyond the list, the last picture stays.
    size_t place = static_cast<size_t>(speed);
    if (speed != GameSpeedType::no_speed && place <= srSpeed.size()) imgSpeed->Load(srSpeed[place - 1]);
  });
  btnSpeed->onClick.Subscribe(subs, [this] { ShowOrHide(*objGroup); });
}

void ButtonSpeedItem::OnStart() {
  btn->onClick.Subscribe(subs, [this] { Choose(); });
  // Each item compares the current speed with its own, so choosing one greys the others without
  // their knowing of each other.
  GameController::instance->gameSpeedRx.Subscribe(
      subs, [this](GameSpeedType speed) { grayscale->grey = speed == speedType ? 0 : 1; });
}

void ButtonSpeedItem::Choose() {
  if (TutorialController::IsHolding() || GameController::instance->IsOver()) return;
  // The running battle changes first, then the choice is stored and saved.
  GameController::instance->SetGameSpeed(speedType);
  auto& settings = GetPlayerModel<SettingModel>();
  settings.SetGameSpeed(speedType);
  settings.Save();
}

void BattleAutoModePresenter::OnStart() {
  auto game = GameController::instance;
  // The button that opens the options is in full colour as soon as one of the three modes is on.
  AnyTrue({game->isAutoBattleRx, game->isBreakthroughRx, game->isAutoSkillRx}).Subscribe(subs, [this](bool any) {
    ShowOn(*btnAutoOption, any);
  });
  btnAutoOption->onClick.Subscribe(subs, [this] { ShowOrHide(*parentAutoOption); });
  auto bind = [&](Ref<Button> button, Rx<bool>& flag) {
    flag.Subscribe(subs, [button](bool on) { ShowOn(*button, on); });
    // The handler keeps a reference to the game's own flag, so that game has to live as long as
    // the subscription. A tap closes the open options and flips the flag; the colour follows from
    // the subscription above.
    button->onClick.Subscribe(subs, [this, &flag] {
      ShowOrHide(*parentAutoOption);
      flag = !flag.Get();
    });
  };
  bind(btnAuto, game->isAutoBattleRx);
  bind(btnBreakthrough, game->isBreakthroughRx);
  bind(btnAutoSkill, game->isAutoSkillRx);
}

/// Scripts need not wait until the story opens it: F4 lets the battle play itself.
void BattleAutoModePresenter::OnUpdate() {
  // Only switches it on; pressing the key again doesn't stop it.
  if (Program::IsScripted() && Input::IsKeyDown("F4")) GameController::instance->isAutoBattleRx = true;
}
