/*
 * Speaks the current line of the tutorial and moves it on when the player continues or goes back.
 * Tutorial notices lead to Refresh, which handles each new line once: it logs it, starts its
 * effect and shows the text of a dialogue. For other lines OnUpdate measures how long no widget
 * has been pointed at, and after a second says the text here instead. A static reference to the
 * scene keeps a second popup from opening beside this one.
 */
#include "game/tutorial/PopupDialogue.h"

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/view/CameraController.h"
#include "game/data/ConfigManager.h"
#include "game/data/Match.h"
#include "game/meta/TutorialController.h"
#include "game/services/CloudServicesController.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"

COMPONENT(PopupDialogue);

void PopupDialogue::Open() {
  if (!openIn_) OpenPopup().Detach();
}

Task<> PopupDialogue::OpenPopup() try {
  // Set before the wait, so that another Open during it does nothing. If opening fails the handler
  // below clears it again, or this scene could not open the dialogue any more.
  openIn_ = &World::Root(Lifetime::scene);
  co_await PopupManager::instance->OpenPopup<PopupDialogue>();
} catch (...) {
  openIn_ = nullptr;
  throw;
}

void PopupDialogue::OnStart() {
  BasePopup::OnStart();
  HoldTouches();
  // The dialogue also opens outside battles, where there is nothing to pause.
  if (GameController::instance) GameController::instance->Pause(subs);
  btnContinue->onClick.Subscribe(subs, [this] { ContinueTutorial(); });
  btnSkip->onClick.Subscribe(subs, [this] { SkipTutorial(); });
  TutorialController::SubscribeTutorialNotify(subs, [this] { Refresh(); });
}

void PopupDialogue::OnUpdate() {
  shade->SetActive(!IsTopmost());
  const Line* line = TutorialController::TryGetCurrentLine();
  if (!line || line->category_script_type == TutorialCategoryScriptType::dialogue) return;
  // Taken before the timer moves, so that what follows runs only when the answer flips. At 0.98
  // seconds a frame of 0.05 brings 1.03: lacked is false, LacksWidget is true, and the text
  // appears. Once a widget is pointed at, the timer drops to 0 and the text goes away.
  const bool lacked = LacksWidget();
  withoutWidget_ = TutorialItemPresenter::Pointed() ? 0 : withoutWidget_ + Clock::Delta();
  if (LacksWidget() == lacked) return;
  parentScript->SetActive(!lacked);
  if (!lacked) ShowDialogue(*line);
}

void PopupDialogue::OnDestroy() {
  openIn_ = nullptr;
  BasePopup::OnDestroy();
}

bool PopupDialogue::LacksWidget() const {
  constexpr double patience = 1;  // widgets that come in have no size at first, those of some popups take no touch
  return withoutWidget_ > patience;
}

void PopupDialogue::Refresh() {
  const Line* line = TutorialController::TryGetCurrentLine();
  if (!line) return ClosePopup();
  // Notices can repeat the same line; logging it and starting its effect must happen once. Lines
  // are compared by address.
  if (std::exchange(line_, line) == line) return;
  // A new line gets the full second again, whatever the last one had used up.
  withoutWidget_ = 0;
  CloudServicesController::LogEventTutorialProgress(line->target_ui_name_type, line->script_name_text);
  DoEffectDialogue(line->effect_type);
  const bool isDialogue = line->category_script_type == TutorialCategoryScriptType::dialogue;
  parentScript->SetActive(isDialogue);
  if (isDialogue) ShowDialogue(*line);
}

void PopupDialogue::ShowDialogue(const Line& line) {
  const bool east = line.script_text_location_type == TutorialScriptTextLocationType::east;
  objAlly->SetActive(!east);
  objEnemy->SetActive(east);
  (east ? txtNameTextEnemy : txtNameTextAlly)->SetKey(line.script_name_text);
  (east ? txtDescriptionEnemy : txtDescriptionAlly)->SetKey(line.script_script_text);
  characterLhs->UpdateScale(!east);
  characterRhs->UpdateScale(east);
  // Both are hidden first, since Setup shows a character again only if the line has one for that
  // side.
  characterLhs->object().SetActive(false);
  characterRhs->object().SetActive(false);
  // Copied on purpose: a message box drops the picture below, and the row in the tables must keep
  // it.
  for (auto character : line.characterScripts) {
    if (line.category_script_type == TutorialCategoryScriptType::message_box) character.script_fix_resource = NONE_STR;
    if (!character.IsStaticCharacter() && !character.IsDynamicCharacter()) continue;
    if (character.script_location_type == TutorialCharacterLocationType::left) characterLhs->Setup(character);
    if (character.script_location_type == TutorialCharacterLocationType::right) characterRhs->Setup(character);
  }
}

void PopupDialogue::ContinueTutorial() {
  const Line* line = TutorialController::TryGetCurrentLine();
  // While the widget that the line points at is there, a touch on the dialogue does nothing.
  if (line && (line->target_ui_name_type == TutorialTargetNameType::all_screen || LacksWidget()))
    TutorialController::UpdateTutorialProgress(line->script_action_type, 1);
}

bool PopupDialogue::TakesBack() {
  // Going back counts as continuing and doesn't skip the tutorial.
  ContinueTutorial();
  return true;
}

void PopupDialogue::SkipTutorial() {
  // Copied first, because the type of this tutorial is still needed after it has been completed.
  const std::string index = TutorialController::tutorialIndexRx.Get();
  ClosePopup();
  TutorialController::CompleteTutorial(index);
  if (GetRow<TutorialConfig>(index).tutorial_type != TutorialType::battle_tutorial) return;
  CloudServicesController::LogEventTutorialSkip();
  GameController::ExitGameMode();
  LoadScene("4-menu");
}

void PopupDialogue::DoEffectDialogue(TutorialEffectType effect) {
  const Color black{0, 0, 0, 1};
  if (fade_.IsRunning()) fade_.Rewind();
  imgBgFade->object().SetActive(IsOneOf(
      effect, {TutorialEffectType::fade_in_dark, TutorialEffectType::fade_in_white, TutorialEffectType::fade_out}));
  // This fade and fade_out start from the colour that the image has now. The white one is set to
  // black first, so it runs from black to white whatever came before.
  if (effect == TutorialEffectType::fade_in_dark) fade_ = Fade(black);
  if (effect == TutorialEffectType::fade_out) fade_ = Fade({0, 0, 0, 0});
  if (effect == TutorialEffectType::fade_in_white) {
    imgBgFade->color = black;
    fade_ = Fade({1, 1, 1, 1});
  }
  if (effect == TutorialEffectType::camera_shake && CameraController::instance)
    CameraController::instance->ShakeCamera();
}

Tween PopupDialogue::Fade(Color to) {
  return Tween::Colored(
      subs, [this] { return imgBgFade->color; }, [this](Color now) { imgBgFade->color = now; }, to, 1);
}
