#pragma once
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
