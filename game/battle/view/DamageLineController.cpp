#include "game/battle/view/DamageLineController.h"

#include <cmath>

#include "engine/base/Random.h"
#include "engine/core/Tween.h"
#include "game/app/LocalizedText.h"
#include "game/battle/units/UnitBase.h"
#include "game/data/EffectEnums.h"

COMPONENT(DamageLine);
COMPONENT(DamageLineController);

void DamageLine::Show(Vec2 position, const std::string& text, std::function<void()> done) {
  txtLine->SetText(text);
  txtLine->SetAlpha(1);
  object().SetPosition(position);
  if (seconds <= 0) return;
  Random& chance = ShownChance();
  position += {chance.Float(-scatter, scatter), chance.Float(-scatter, scatter)};
  Vec2 way{chance.Float(-sway, sway), rise};
  Animate(
      movement_, seconds, Ease::linear,
      [this, position, way](float share) {
        object().SetPosition(position + way * Vec2{share, Eased(Ease::outCubic, share)});
        object().SetScale(share < 0.2f ? Lerp(0.5f, pop, share / 0.2f)
                                       : Lerp(pop, 1.0f, std::min(1.0f, (share - 0.2f) / 0.15f)));
        txtLine->SetAlpha(std::min(1.0f, (1 - share) / 0.3f));
      },
      std::move(done));
}

void DamageLineController::Show(Vec2 position, DamageLineType type, double damage) {
  if (!instance || instance->count_ >= MAXIMUM_LINE) return;
  Ref<DamageLine> line = instance->pool->Spawn<DamageLine>(EnumName(type));
  if (!line) return;
  ++instance->count_;
  constexpr double large = 100;  // from there on a tenth only makes the crowd of numbers wider
  bool whole = damage >= large || std::fmod(damage, 1) == 0;
  line->Show(position, whole ? fmt::format("{:.0f}", damage) : fmt::format("{:.1f}", damage), [line] {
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
