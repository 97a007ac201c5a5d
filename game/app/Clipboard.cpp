/*
 * Hands a text to SDL, which puts it on the system clipboard.
 */
#include "game/app/Clipboard.h"

#include <SDL_clipboard.h>

void StaticUtils::CopyToClipboard(const std::string& txt) { SDL_SetClipboardText(txt.c_str()); }
