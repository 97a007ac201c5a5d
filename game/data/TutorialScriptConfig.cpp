/*
 * Picks a script's line by its step, null when there is none, and the characters that a line uses.
 */
#include "game/data/TutorialScriptConfig.h"

#include "game/data/Match.h"

std::vector<const TutorialScriptConfigItem::CharacterScript*> TutorialScriptConfigItem::Attribute::GetCharactersValid()
    const {
  // These point into the line's own array, in slot order but without gaps: with only the second
  // slot filled, its character stands at 0.
  std::vector<const CharacterScript*> valid;
  for (const CharacterScript& character : characterScripts)
    if (character.IsStaticCharacter() || character.IsDynamicCharacter()) valid.push_back(&character);
  return valid;
}

const TutorialScriptConfigItem::Attribute* TutorialScriptConfigItem::GetAttribute(int32_t step) const {
  return FirstWhere(attributes, [&](const Attribute& line) { return line.step == step; });
}
