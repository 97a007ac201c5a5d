#pragma once
#include "engine/ui/Image.h"

enum class ElementalType : int8_t;

/// Hides the icon where there is no element.
void ShowElementIcon(Image& icon, ElementalType element);
