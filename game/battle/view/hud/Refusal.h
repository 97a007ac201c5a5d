#pragma once
#include <string>

#include "engine/core/Object.h"
#include "game/app/LocalizedText.h"

// What a tap gets that can't do what it should: a word, or a shake of the button where there is nothing to say.

void Refuse(const std::string& key, const TextParameters& parameters = {});
void Refuse(Object& button);
