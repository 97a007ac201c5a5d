/*
 * Values up to `none` switch the icon off and load no picture; a later element switches it on
 * again.
 */
#include "game/ui/widgets/ElementIcon.h"

#include "game/app/AssetManager.h"

void ShowElementIcon(Image& icon, ElementalType element) {
  const bool isThere = element > ElementalType::none;
  icon.object().SetActive(isThere);
  if (isThere) icon.SetPicture(AssetManager::instance->LoadSpriteIconElement(element));
}
