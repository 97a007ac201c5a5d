#pragma once
#include "engine/core/Tween.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/GuideEnums.h"
#include "game/data/TutorialScriptConfig.h"
#include "game/tutorial/DialogueCharacterItem.h"

/// What the characters of the tutorial say. It stays open, without a text, while a line points at a widget, and closes
/// by itself when there is no line to say. A battle waits meanwhile.
class PopupDialogue : public BasePopup {
  FIELDS(BasePopup, btnContinue, btnSkip, parentScript, characterLhs, characterRhs, objAlly, txtNameTextAlly,
         txtDescriptionAlly, objEnemy, txtNameTextEnemy, txtDescriptionEnemy, imgBgFade)
  /// Unless it is open or about to open.
  static void Open();

  void OnStart() override;
  void OnDestroy() override;

  /// Goes on with a line that points at no widget.
  void ContinueTutorial();
  bool TakesBack() override;
  /// Ends the whole tutorial, and a battle that was made for it.
  void SkipTutorial();

  Ref<Button> btnContinue, btnSkip;
  Ref<Object> parentScript;
  Ref<DialogueCharacterItem> characterLhs, characterRhs;
  Ref<Object> objAlly, objEnemy;
  Ref<LocalizedText> txtNameTextAlly, txtDescriptionAlly, txtNameTextEnemy, txtDescriptionEnemy;
  Ref<Image> imgBgFade;

 private:
  using Line = TutorialScriptConfigItem::Attribute;
  void Refresh();
  void ShowDialogue(const Line& line);
  void DoEffectDialogue(TutorialEffectType effect);
  Tween Fade(Color to);
  Tween fade_;
};
