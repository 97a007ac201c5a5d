/*
 * Shows short texts that pop up, rise and fade, with lines taken from a pool. Numbers of damage
 * are counted, limited by MAXIMUM_LINE and go back on their own; custom texts are not counted and
 * may stay until somebody removes them, as ShowLevel does when its unit falls. ResetData takes all
 * of them back.
 */
#include "game/battle/view/DamageLineController.h"

#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/core/Tween.h"
#include "game/app/LocalizedText.h"
#include "game/battle/units/UnitBase.h"
#include "game/data/EffectEnums.h"

COMPONENT(DamageLine);
COMPONENT(DamageLineController);

namespace {

/// From -1 to 1 in both directions, each far from those before it: of many numbers at one spot more can be read than if
/// chance had placed them.
Vec2 NextPlace() {
  static int count = 0;
  ++count;
  // Only the fraction of each product counts: the first two calls give about 0.51 and 0.02 across,
  // 0.14 and -0.72 in height.
  auto spread = [](double step) { return static_cast<float>(2 * std::fmod(count * step, 1) - 1); };
  return {spread(0.7548776662), spread(0.5698402910)};
}

}  // namespace

void DamageLine::Show(Vec2 position, const std::string& text, std::function<void()> done) {
  txtLine->SetText(text);
  txtLine->SetAlpha(1);
  object().SetPosition(position);
  // Such a line stands still at the exact place, and done is not called, so whoever showed it has
  // to remove it.
  if (seconds <= 0) return;
  position += NextPlace() * scatter;
  Vec2 way{ShownChance().NextFloat(-sway, sway), rise};
  Animate(
      showing, seconds, Ease::linear,
      [this, position, way](float share) {
        object().SetPosition(position + way * Vec2{share, Eased(Ease::outCubic, share)});
        // It grows from half size to pop at a share of 0.2, then settles to 1 at 0.35; fading
        // begins at 0.7.
        object().SetScale(share < 0.2f ? Lerp(0.5f, pop, share / 0.2f)
                                       : Lerp(pop, 1.0f, std::min(1.0f, (share - 0.2f) / 0.15f)));
        txtLine->SetAlpha(std::min(1.0f, (1 - share) / 0.3f));
      },
      std::move(done));
}

void DamageLineController::Show(Vec2 position, DamageLineType type, double damage) {
  // Numbers beyond the limit are dropped, not kept for later.
  if (!instance || instance->count_ >= MAXIMUM_LINE) return;
  Ref<DamageLine> line = instance->pool->Spawn<DamageLine>(EnumName(type));
  if (!line) return;
  ++instance->count_;
  line->Show(position, FormatNumber(damage, std::fmod(damage, 1) == 0 ? "0" : "0.0"), [line] {
    ObjectPool::Despawn(line->object());
    if (instance) --instance->count_;
  });
}

Ref<DamageLine> DamageLineController::ShowCustomize(Vec2 position, DamageLineType type, const std::string& text,
                                                    bool removedWhenExecute) {
  if (!instance) return {};
  Ref<DamageLine> line = instance->pool->Spawn<DamageLine>(EnumName(type));
  line->Show(position, text, [line, removedWhenExecute] {
    if (removedWhenExecute) DespawnLine(*line);
  });
  return line;
}

void DamageLineController::ShowLevel(UnitBase& unit, const Observable<int>& level) {
  Ref<DamageLine> line = ShowCustomize(unit.GetPositionCharacter(CharacterPartType::above_head),
                                       DamageLineType::line_install_name, "", false);
  if (!line) return;
  // Both subscriptions belong to the unit's despawn group, so a unit that is gone no longer
  // changes the line.
  level.Subscribe(unit.baseDespawnDisposable(), [line](int value) {
    line->txtLine->object().Get<LocalizedText>()->SetKeyAndParameters("uitext_common_level_short", {value});
  });
  unit.isAliveRx.Subscribe(unit.baseDespawnDisposable(), [line](bool alive) {
    if (!alive) DespawnLine(*line);
  });
}

void DamageLineController::ResetData() {
  if (!instance) return;
  instance->pool->DespawnAll();
  instance->count_ = 0;
}
