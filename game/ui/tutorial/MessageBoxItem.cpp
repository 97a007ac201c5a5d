/*
 * Places the tutorial's text box, frame and finger around a widget's area and keeps box and finger
 * on the screen. Show can be called every frame: texts and picture are set when the line changes,
 * places and sizes every time. The finger is placed first, because the box has to keep clear of
 * frame and finger together. Coordinates start in the middle of the canvas, with y upwards.
 */
#include "game/ui/tutorial/MessageBoxItem.h"

#include <limits>

#include "engine/core/Tween.h"
#include "engine/draw/Stage.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/GuideEnums.h"
#include "game/meta/TutorialController.h"

COMPONENT(MessageBoxItem);

namespace {

constexpr float rim = 12, gap = 24, edge = 20;

/// What may be covered, all of it on the screen.
Rect Room() {
  // A canvas of 1920 by 1080 leaves -940 to 940 across and -520 to 520 upwards.
  const Vec2 half = Stage::CanvasSize() / 2 - Vec2{edge, edge};
  return {-half, half};
}

/// There the player can leave the tutorial.
Rect SkipButton() {
  const Vec2 corner = Stage::CanvasSize() / 2;
  return {corner - Vec2{320, 130}, corner};
}

Rect Around(Vec2 middle, Vec2 size) { return {middle - size / 2, middle + size / 2}; }

Rect Grown(const Rect& area, float by) { return {area.min - Vec2{by, by}, area.max + Vec2{by, by}}; }

/// The nearest place for something of that size.
Vec2 Inside(const Rect& room, Vec2 middle, Vec2 size) {
  // In a room from -940 to 940, something 200 wide can have its middle from -840 to 840, so 900
  // becomes 840. If it is larger than the room, the outer max wins and it starts at the left or
  // lower edge.
  const Vec2 least = room.min + size / 2, most = room.max - size / 2;
  return {std::max(least.x, std::min(middle.x, most.x)), std::max(least.y, std::min(middle.y, most.y))};
}

float Covered(const Rect& a, const Rect& b) {
  const Vec2 size = Intersection(a, b).Size();
  return size.x * size.y;
}

Rect Both(const Rect& a, const Rect& b) {
  return {{std::min(a.min.x, b.min.x), std::min(a.min.y, b.min.y)},
          {std::max(a.max.x, b.max.x), std::max(a.max.y, b.max.y)}};
}

}  // namespace

void MessageBoxItem::OnStart() {
  btnHighlight->onClick.Subscribe(subs,
                                  [] { TutorialController::UpdateTutorialProgress(ScriptActionType::highlight, 1); });
  // The tween owns the position of imgFinger, so PlaceFinger moves rtMouse instead.
  TweenPosition(*imgFinger, imgFinger->Position() + Vec2{14, -14}, 0.45)
      .SetEase(Ease::inOutSine)
      .SetRepeat(-1, Repeat::backAndForth);
}

void MessageBoxItem::Show(const Rect& target, const TutorialScriptConfigItem::Attribute& line) {
  // Lines are told apart by address, and the new one is remembered in the same step.
  if (std::exchange(shown_, &line) != &line) {
    btnHighlight->object().SetActive(line.script_action_type == ScriptActionType::highlight);
    localizedTitle->SetKey(line.script_name_text);
    localizedDescription->SetKey(line.script_script_text);
    if (const auto& pointer = line.characterScripts[0]; pointer.IsStaticCharacter())
      imgFinger->Get<Image>()->SetPicture(tutorialAssetTexture->GetSpriteUse(pointer.script_fix_resource));
  }
  for (Object* over : {&btnHighlight->object(), &*tfBoxFx}) over->SetPosition(target.Center());
  btnHighlight->object().SetSize(target.Size());
  // The rim is added on both sides: a widget of 100 by 50 gets a frame of 124 by 74.
  tfBoxFx->SetSize(target.Size() + Vec2{2 * rim, 2 * rim});
  PlaceBox(Both(Grown(target, rim), PlaceFinger(target)),
           TutorialScriptTextLocationTypeExt::GetPoint(line.script_text_location_type));
}

/// On the widget's lower right corner, or the left one where it would hang out of the screen. Says what it covers.
Rect MessageBoxItem::PlaceFinger(const Rect& target) {
  constexpr float inwards = 24;
  const Vec2 size = imgFinger->Size();
  // With the widget's right edge at 900, a finger 80 wide would reach 900 - 24 + 80 = 956. That is
  // beyond 940, so it goes to the left corner, mirrored by the negative scale.
  const bool hasRoom = target.max.x - inwards + size.x <= Room().max.x;
  const float side = hasRoom ? 1.f : -1.f;
  const Vec2 tip{hasRoom ? target.max.x - inwards : target.min.x + inwards, target.min.y + inwards};
  const Vec2 toMiddle{side * size.x / 2, -size.y / 2};
  const Vec2 middle = Inside(Room(), tip + toMiddle, size);
  rtMouse->SetScale({side, 1});
  // If Inside has shifted the picture, the tip shifts by as much and the two stay together.
  rtMouse->SetPosition(middle - toMiddle);
  return Around(middle, size);
}

/// Beside the widget, on the side that the table asks for or the next one with room.
void MessageBoxItem::PlaceBox(const Rect& target, Vec2 direction) {
  const Vec2 size = rtBox->Size();
  // Distance between the middles: for widths of 100 and 300 it is 200 + 24, which leaves the gap
  // of 24 between the edges.
  const Vec2 away = (target.Size() + size) / 2 + Vec2{gap, gap};
  Vec2 best;
  float least = std::numeric_limits<float>::max();
  for (Vec2 side : {direction, Vec2{0, 1}, Vec2{0, -1}, Vec2{-1, 0}, Vec2{1, 0}}) {
    // Near the edge of the screen Inside can push the box back over the target, which is why the
    // covered area is measured for each side.
    const Vec2 middle = Inside(Room(), target.Center() + side * away, size);
    const Rect box = Around(middle, size);
    const float covered = Covered(box, target) + Covered(box, SkipButton());
    // On a tie the earlier side stays, so the table's wish wins over equally good ones. The first
    // side is below the starting value and gives best its place.
    if (covered >= least) continue;
    least = covered;
    best = middle;
  }
  rtBox->SetPosition(best);
}
