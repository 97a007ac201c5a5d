/*
 * Picks the picture once, at the start, by the system's language and not by the game's setting:
 * Korean or else English.
 */
#include "game/ui/account/BILanguage.h"

#include "game/services/Platform.h"

COMPONENT(BILanguage);

void BILanguage::OnStart() { imgBi->SetPicture(Platform::SystemLanguage() == Language::Korean ? srKr : srEng); }
