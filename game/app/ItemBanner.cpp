/*
 * Fills the strip with text, picture and sign, then plays it: it unfolds in 0.25 seconds, stays
 * for `seconds`, fades in 0.2 and calls onEventFinish. The tweens hang on running_, so clearing
 * that first drops a run still under way together with its callback.
 */
#include "game/app/ItemBanner.h"

#include <algorithm>

#include "engine/core/Tween.h"
#include "engine/draw/Stage.h"
#include "game/app/AssetManager.h"

COMPONENT(ItemBanner);

void ItemBanner::Show(BannerType bannerType, const std::string& msg, const TextParameters& parameters,
                      Action<> onEventFinish, bool isLocalized, bool isTextMesh) {
  running_.Clear();
  txt->label().plain = !isTextMesh;
  if (isLocalized)
    txt->SetKeyAndParameters(msg, parameters);
  else
    txt->label().SetText(msg);
  imgBanner->SetPicture(AssetManager::instance->LoadSpriteBackground(bannerType));
  const bool isBad = bannerType == BannerType::bad;
  txt->label().SetColor(stStatus->GetColor(!isBad));
  imgSign->Load(isBad ? "ui/lock" : "ui/check");
  constexpr float gap = 56;
  const float room = txt->object().Size().x;
  // Half the visible width of the text plus the gap, to the left. In a room of 600 a text of 400
  // gives -400 / 2 - 56 = -256; one of 800 counts as 600 and gives -356.
  imgSign->object().SetPosition({-std::min(txt->label().PreferredSize().x, room) / 2 - gap, 0});

  Tint& tint = *object().Get<Tint>();
  auto open = [this](float part) { object().SetScale({1, part}); };
  auto fade = [&tint](float alpha) { tint.color.a = alpha; };
  // A run that was cut short may have left the strip half unfolded or half faded, so both values
  // start over.
  open(0);
  fade(1);
  Tween::Sequence(running_)
      .Append(Tween::Float(
                  running_, [] { return 0.f; }, open, 1, 0.25)
                  .SetEase(Ease::outBack))
      .AppendPause(seconds)
      .Append(Tween::Float(
          running_, [] { return 1.f; }, fade, 0, 0.2))
      .OnEnd(onEventFinish);
}
