#pragma once
#include <string>

#include "engine/core/Tween.h"
#include "engine/text/Label.h"

/// Pictures inside a text, and letters that move.
namespace RichTextHelper {

/// The tag that puts a picture into a text. `customize` stands behind its name.
std::string GetSpriteName(const std::string& spriteTag, const std::string& customize = "");

inline const std::string STAT_ARROW_RICH_TAG = "stat_arrow";
inline const std::string RANK_UP_CHANGE_SPR = GetSpriteName("rank-up-change");
inline const std::string RANK_UP_UP_SPR = GetSpriteName("rank-up-up");
inline const std::string RANK_DOWN_CHANGE_SPR = GetSpriteName("rank-down-change");
inline const std::string RANK_DOWN_DOWN_SPR = GetSpriteName("rank-down-down");

inline const Curve WAVE_CURVE{{{0, 1}, {0.5f, 1.15f}, {1, 1}}};

/// A wave runs through the label's letters, `meterWord` high in parts of their size, one letter further every
/// `delayWord` seconds: `repeat` times (-1: without end) or until the group ends it. The text stays as the last step
/// left it.
void SubscribeWaveText(Subscriptions& group, Label& label, float delayWord, float meterWord, int repeat = -1,
                       Curve curve = WAVE_CURVE);
/// One without end, a letter high. The text stands so high from the start, or all of it would jump at the first step.
void StartWave(Subscriptions& group, Label& label);

}  // namespace RichTextHelper
