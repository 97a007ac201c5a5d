#include "game/ui/tutorial/MessageBoxItem.h"

#include "engine/core/Tween.h"
#include "engine/draw/Stage.h"
#include "game/data/GuideEnums.h"
#include "game/meta/TutorialController.h"

COMPONENT(MessageBoxItem);

namespace {

using TextPlace = TutorialScriptTextLocationType;

Vec2 DirectionOf(TextPlace place) {
  switch (place) {
    case TextPlace::north_west:
      return {-1, 1};
    case TextPlace::north:
      return {0, 1};
    case TextPlace::north_east:
      return {1, 1};
    case TextPlace::west:
      return {-1, 0};
    case TextPlace::east:
      return {1, 0};
    case TextPlace::west_south:
      return {-1, -1};
    case TextPlace::south:
      return {0, -1};
    case TextPlace::south_east:
      return {1, -1};
    default:
      return {};
  }
}

/// How far something from `min` to `max` has to move to lie between the edges.
float Inside(float min, float max, float low, float high) { return min < low ? low - min : std::min(0.f, high - max); }

void KeepOnScreen(Object& box) {
  constexpr float edge = 20;
  const Vec2 room = Stage::CanvasSize() / 2 - Vec2{edge, edge};
  const Rect area = box.ToWorld().BoundsOf(box.Area());
  box.SetWorldPosition(box.WorldPosition() + Vec2{Inside(area.min.x, area.max.x, -room.x, room.x),
                                                  Inside(area.min.y, area.max.y, -room.y, room.y)});
}

}  // namespace

void MessageBoxItem::OnStart() {
  btnHighlight->onClick.Subscribe(subs,
                                  [] { TutorialController::UpdateTutorialProgress(ScriptActionType::highlight, 1); });
  TweenPosition(*rtMouse, rtMouse->Position() + Vec2{14, -14}, 0.45)
      .SetEase(Ease::inOutSine)
      .SetRepeat(-1, Repeat::backAndForth);
}

void MessageBoxItem::Setup(Vec2 targetSize, Vec2 offset, const TutorialScriptConfigItem::Attribute& line) {
  constexpr float rim = 12, gap = 24;
  object().SetPosition({});
  btnHighlight->object().SetActive(line.script_action_type == ScriptActionType::highlight);
  btnHighlight->object().SetSize(targetSize);
  tfBoxFx->SetSize(targetSize + Vec2{2 * rim, 2 * rim});
  localizedTitle->SetKey(line.script_name_text);
  localizedDescription->SetKey(line.script_script_text);

  const auto characters = line.GetCharactersValid();
  const auto side = characters.empty() ? TutorialCharacterLocationType::none : characters.front()->script_location_type;
  const float x = side == TutorialCharacterLocationType::left    ? 1.f
                  : side == TutorialCharacterLocationType::right ? -1.f
                                                                 : 0.f;
  parentOutputIcon->SetPosition({x * targetSize.x / 2, x == 0 ? 0 : -targetSize.y / 2});
  parentOutputIcon->SetScale({x < 0 ? -1.f : 1.f, 1});

  const Vec2 direction = DirectionOf(line.script_text_location_type);
  const Vec2 away = (targetSize + rtBox->Size()) / 2 + offset + Vec2{gap, gap};
  rtBox->SetPosition({direction.x * away.x, direction.y * away.y});
  KeepOnScreen(*rtBox);
}
