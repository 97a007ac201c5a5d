#pragma once
#include "engine/core/Tween.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/GuideEnums.h"
#include "game/data/TutorialScriptConfig.h"
#include "game/tutorial/DialogueCharacterItem.h"

/// What the characters of the tutorial say. It stays open, without a text, while a line points at a widget, and closes
/// by itself when there is no line to say. A battle waits meanwhile. It lies above all other popups.
class PopupDialogue : public BasePopup {
  FIELDS(BasePopup, btnContinue, btnSkip, shade, parentScript, characterLhs, characterRhs, objAlly, txtNameTextAlly,
         txtDescriptionAlly, objEnemy, txtNameTextEnemy, txtDescriptionEnemy, imgBgFade)
  /// Unless it is open or about to open.
  static void Open();

  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

  /// Goes on with a line that points at no widget, or at one that isn't there.
  void ContinueTutorial();
  bool TakesBack() override;
  /// Ends the whole tutorial, and a battle that was made for it.
  void SkipTutorial();

  Ref<Button> btnContinue, btnSkip;
  Ref<Object> shade;  // over popups that have opened since
  Ref<Object> parentScript;
  Ref<DialogueCharacterItem> characterLhs, characterRhs;
  Ref<Object> objAlly, objEnemy;
  Ref<LocalizedText> txtNameTextAlly, txtDescriptionAlly, txtNameTextEnemy, txtDescriptionEnemy;
  Ref<Image> imgBgFade;

 private:
  using Line = TutorialScriptConfigItem::Attribute;
  static Task<> OpenPopup();
  void Refresh();
  void ShowDialogue(const Line& line);
  void DoEffectDialogue(TutorialEffectType effect);
  Tween Fade(Color to);
  /// The line points at a widget that isn't there: its text is said in the dialogue.
  bool LacksWidget() const;
  const Line* line_ = nullptr;
  double withoutWidget_ = 0;  // seconds
  Tween fade_;
  /// The scene in which it is open or about to open.
  static inline Ref<Object> openIn_;
};
