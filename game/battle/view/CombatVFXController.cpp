/*
 * Turns requests from the battle into pictures along three paths. Effects at a place go through
 * Show, which checks the cap, waits out a delay and lets a shared emitter play them; worn effects
 * get their own emitter under the wearer and go with a subscription group; projectiles carry a
 * reusable child that counts itself in and out. OnUpdate moves the clock behind the caps and
 * passes on the battle's speed. stage_ also holds the buff subscription, so LoadUnitBuffVFX has to
 * come after ResetData.
 */
#include "game/battle/view/CombatVFXController.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/Template.h"
#include "engine/core/Tween.h"
#include "engine/draw/Stage.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/view/Ranks.h"
#include "game/data/CastleSkillKind.h"
#include "game/data/ConfigManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/GeneralConfig.h"

COMPONENT(CombatVFXController);
COMPONENT(VFXProjectile);

namespace {

/// An effect that somebody wears: its object goes when the group ends.
class Worn : public GroupItem {
 public:
  explicit Worn(Object& object) : object_(&object) {}

 private:
  void OnEnd() override {
    if (object_) object_->Destroy();
  }
  Ref<Object> object_;
};

/// Those of blows and shots hurry with a fast battle.
float Speed(bool hurries = true) {
  // At an effect speed of 2, hurrying effects get 2 and the others 1; at 0.5 both get 0.5. Without
  // a GameController it is 1.
  const float speed = GameController::instance ? GameController::instance->EffectSpeed() : 1;
  return hurries ? speed : std::min(speed, 1.0f);
}

// Both arguments are taken by value, since they must outlive the call that started the wait. Speed
// is asked again each frame: 0.8 seconds take 0.4 at double speed.
Task<> Run(float seconds, std::function<void()> f) {
  co_await Until([seconds]() mutable { return (seconds -= Clock::Delta() * Speed()) <= 0; });
  f();
}

/// Once, that much battle time later.
void Later(Subscriptions& group, float seconds, std::function<void()> f) { Bound(group, Run(seconds, std::move(f))); }

}  // namespace

// ---- At a place

void CombatVFXController::OnUpdate() {
  // Runs at the capped speed and drives ends_: an effect counted for 2 seconds gives its place
  // back once now_ has grown by 2.
  now_ += Clock::Delta() * Speed(false);
  for (auto& [key, sender] : senders_) sender->speed = Speed(key.hurries);
  std::erase_if(worn_, [](const Ref<Emitter>& effect) { return !effect; });
  for (Ref<Emitter> effect : worn_) effect->speed = Speed(false);
}

// The place under the cap is taken when the effect is asked for, even if it comes later. A look of
// 1 second played at speed 2 holds it for 0.5, so the speed must not be 0.
void CombatVFXController::Show(const Particle& particle, float delay) {
  if (!instance) return;
  const Look* look = instance->looks->Find(EnumName(particle.vfxType));
  if (!look || instance->IsOvercappedVfx(particle.vfxType)) return;
  instance->AddIfOvercapVFX(particle.vfxType, look->effect.Length() / particle.speed);
  if (delay <= 0) return instance->Emit(*look, particle);
  Later(particle.disposable ? *particle.disposable : instance->stage_, delay / particle.speed, [look, particle] {
    if (instance) instance->Emit(*look, particle);
  });
}

// Effects that are over are removed first. With a limit of 3 and ends at 1, 2 and 2.5, at now_ 1
// the first goes, two remain and one more may come.
bool CombatVFXController::IsOvercappedVfx(VFXType type) {
  std::vector<double>& ends = ends_[type];
  std::erase_if(ends, [this](double end) { return end <= now_; });
  return std::ssize(ends) >= dataOvercapVFX->Limit(type);
}

void CombatVFXController::AddIfOvercapVFX(VFXType type, float seconds) {
  if (dataOvercapVFX->Limit(type) < INT_MAX) ends_[type].push_back(now_ + seconds);
}

void CombatVFXController::Emit(const Look& look, const Particle& particle) {
  Vec2 offset{particle.offset.x * particle.flipValue, particle.offset.y};
  Sender(look, particle).Emit(1, particle.pos + offset, particle.size * look.size, particle.speed);
}

// Senders are made at the first need and kept for later stages. The key holds what a sender fixes
// for everything it plays: order, look, mirroring and speed.
Emitter& CombatVFXController::Sender(const Look& look, const Particle& particle) {
  const SenderKey wanted{particle.z, &look, particle.flipValue < 0, particle.hurries};
  Ref<Emitter>& sender = senders_[wanted];
  if (!sender) {
    sender = &Instantiate<Emitter>(wornEffect, object());
    // The new sender moves before each higher one that stands earlier, and so ends before all with
    // a greater z. With z 0, 2 and 5 at places 0 to 2, a new z of 1 goes from 3 to 1.
    for (const auto& [key, other] : senders_)
      if (key.z > wanted.z && other->object().SiblingIndex() < sender->object().SiblingIndex())
        sender->object().SetSiblingIndex(other->object().SiblingIndex());
    sender->effect = look.effect;
    sender->color = look.tint;
    if (wanted.mirrored) sender->object().SetScale(sender->object().Scale() * Vec2{-1, 1});
  }
  return *sender;
}

// ---- Of a character's own

const ScriptableVFXType* CombatVFXController::GetCustomizeVFX(const std::string& resource_char,
                                                              VFXCategoryType category) {
  return instance ? instance->dataCustomizeVFX->Find(resource_char, category) : nullptr;
}

void CombatVFXController::ShowCustomized(const std::string& resource_char, VFXCategoryType category,
                                         const Particle& particle) {
  const auto* own = GetCustomizeVFX(resource_char, category);
  if (!own) return;
  // The character's offset and z are added to the request's, while sizes multiply: 2 with 1.5
  // gives 3. The summed offset is mirrored in Emit, his own part of it included.
  Particle customized = particle;
  customized.vfxType = own->vfxType;
  customized.offset += own->offset;
  customized.z += own->z;
  customized.size *= own->size;
  Show(customized, own->delay);
}

void CombatVFXController::ShowSkeleton(const Skeleton& skeleton) {
  if (!instance || !skeleton.target) return;
  if (!skeleton.follows)
    return ShowParticle({.vfxType = skeleton.vfxType,
                         .pos = skeleton.target->WorldPosition() + RankShift(*skeleton.target),
                         .size = skeleton.size,
                         .flipValue = skeleton.flipValue,
                         .hurries = true});
  instance->Wear(skeleton.vfxType, skeleton.target.Get(), Vec2{skeleton.flipValue, 1} * skeleton.size,
                 skeleton.disposable ? *skeleton.disposable : instance->stage_);
}

// ---- Worn

Keep<GroupItem> CombatVFXController::Wear(const std::string& name, Object* part, Vec2 scale, Subscriptions& group) {
  const Look* look = looks->Find(name);
  if (!look || !part) return {};
  auto& emitter = Instantiate<Emitter>(wornEffect, *part);
  emitter.effect = look->effect;
  emitter.color = look->tint;
  emitter.playsWhenShown = true;  // again, once its wearer has been hidden in a crowd
  emitter.object().SetScale(emitter.object().Scale() * scale * look->size);
  emitter.object().SetPosition(RankShift(*part));  // from then on it is moved with who wears it
  emitter.Play();
  worn_.emplace_back(&emitter);
  Keep<GroupItem> worn(new Worn(emitter.object()));
  group.Add(*worn);
  return worn;
}

void CombatVFXController::ShowAura(const std::string& resource_char, VFXCategoryType category, Ref<Object> part,
                                   Subscriptions& group, float size) {
  if (!instance || !part) return;
  const auto* own = GetCustomizeVFX(resource_char, category);
  const std::string name = own ? EnumName(own->vfxType) : EnumName(category);
  // The child's name is the sign that this kind is already worn, so it is set below once Wear has
  // succeeded. Wear adds the emitter as the last child; nothing may be attached in between.
  if (part->FindBelow(name)) return;
  if (own) size *= own->size;
  if (instance->Wear(name, part.Get(), {size, size}, group)) part->Children().back()->SetName(name);
}

Keep<GroupItem> CombatVFXController::WearAlive(VFXType type, UnitBase& unit, float size) {
  Keep<GroupItem> aura = Wear(type, &unit.GetTransformCharacter(CharacterPartType::foot), {size, size}, unit.showing);
  unit.isAliveRx.Subscribe(unit.showing, [aura](bool alive) {
    if (!alive && aura) aura->End();
  });
  return aura;
}

void CombatVFXController::ShowBossAura(UnitBase& boss) {
  if (instance) instance->WearAlive(VFXType::vfx_aura_boss, boss, boss.GetVfxSize());
}

void CombatVFXController::LoadUnitBuffVFX() {
  if (!instance || !CombatBuffController::instance) return;
  // Held by stage_, so each ResetData removes it and a new stage has to ask again. Without a
  // CombatBuffController at that time nothing is followed.
  CombatBuffController::instance->notifyBuffRx.Subscribe(instance->stage_, [] { instance->FollowBuffs(); });
}

void CombatVFXController::FollowBuffs() {
  using Target = ApplyTargetType;
  auto buffs = CombatBuffController::instance;
  auto any = [&](const std::vector<Target>& targets) {
    return buffs->AnyBuffBoosterRunning(targets) || buffs->AnyBuffCombatRunning(targets);
  };
  Glowing(buffed_, buffs->GetUnitsHaveBuff(), any({Target::all_ally, Target::all_ally_unit}), VFXType::vfx_buff_ally);
  Glowing(weakened_, buffs->GetUnitsHaveDebuff(),
          any({Target::all_enemy_unit, Target::all_enemy_boss_unit, Target::all_enemy}), VFXType::vfx_debuff_monster);
}

void CombatVFXController::Glowing(std::vector<Glow>& glows, const std::vector<IObjectBase*>& units, bool any,
                                  VFXType type) {
  // With nothing running all glows end and the list empties. Otherwise only those already over go,
  // so that a unit whose glow ended with its showing group can get one again.
  std::erase_if(glows, [&](const Glow& glow) {
    if (!any && glow.effect) glow.effect->End();
    return !any || !glow.effect || glow.effect->IsEnded();
  });
  if (!any) return;
  for (IObjectBase* unit : units) {
    if (std::any_of(glows.begin(), glows.end(), [&](const Glow& glow) { return glow.unit == &unit->Obj(); })) continue;
    glows.push_back({&unit->Obj(), WearAlive(type, *unit->unitSk()->caster)});
  }
}

// ---- What flies

void CombatVFXController::ShowProjectile(Object& bullet, const std::string& resource_vfx,
                                         const std::string& resource_char, bool flipped) {
  const auto* look = instance ? instance->looks->FindProjectile(resource_vfx + "_" + resource_char) : nullptr;
  if (!look || instance->flying_[resource_vfx] >= instance->dataOvercapVFX->Limit(resource_vfx)) return;
  // A bullet used again may still have its VFXProjectile as first child; that one is set up anew
  // instead of hanging on a second.
  auto* shown = bullet.Children().empty() ? nullptr : bullet.Children().front()->Get<VFXProjectile>();
  if (!shown) shown = &Instantiate<VFXProjectile>(instance->projectile, bullet);
  shown->Setup(resource_vfx, *look, flipped);
}

void VFXProjectile::Setup(const std::string& resource_vfx, const ScriptableEffectLooks::Projectile& look,
                          bool flipped) {
  counted_ = resource_vfx;
  // Taken back in OnHide under the same name, so Setup may run only once for each flight.
  // ShowProjectile has already checked the instance.
  ++CombatVFXController::instance->flying_[counted_];
  spin_ = look.spin;
  // The angle is in degrees: 30 gives 0.5, half a unit aside for each unit flown. At 0 the smaller
  // pictures are not shown.
  drift_ = std::sin(look.angle * 0.0174533f);
  from_ = object().WorldPosition();
  ShowPicture(*image, look, look.size, flipped);
  constexpr float smaller = 0.6f;
  if (drift_ != 0)
    for (Ref<Image> angler : anglerObjects) ShowPicture(*angler, look, look.size * smaller, flipped);
  DoMoveAngler();
  trail->effect = look.trail;
  trail->color = look.tint;
  trail->Play();
}

void VFXProjectile::ShowPicture(Image& shown, const ScriptableEffectLooks::Projectile& look, float size, bool flipped) {
  shown.SetPicture(look.picture);
  shown.SetNativeSize();
  shown.object().SetActive(true);
  shown.object().SetRotation(0);
  shown.object().SetScale({size, flipped ? -size : size});
}

/// They fan out as it flies.
void VFXProjectile::DoMoveAngler() {
  const Vec2 place = object().WorldPosition();
  // The sign changes from one to the next: with a drift of 0.5 after 4 units the first is at +2,
  // the second at -2.
  float aside = drift_ * Distance(from_, place);
  for (Ref<Image> angler : anglerObjects) {
    angler->object().SetWorldPosition(place + Vec2{0, aside});
    angler->object().SetRotation(image->object().Rotation());
    aside = -aside;
  }
}

void VFXProjectile::OnHide() {
  image->object().SetActive(false);
  for (Ref<Image> angler : anglerObjects) angler->object().SetActive(false);
  // An empty name means that nothing is counted, so hiding twice or before a Setup takes nothing
  // off.
  if (auto effects = CombatVFXController::instance; effects && !counted_.empty()) --effects->flying_[counted_];
  counted_.clear();
}

void VFXProjectile::OnUpdate() {
  if (spin_ != 0) image->object().SetRotation(image->object().Rotation() - spin_ * GameController::BattleDelta());
  if (drift_ != 0) DoMoveAngler();
  trail->speed = Speed();
}

// ---- Castle skills

void CombatVFXController::ShowArrows(TeamType caster, float from, float to) {
  if (!instance) return;
  const auto& general = GetConfig<GeneralConfig>();
  constexpr float fromEdge = 0.5f, pause = 1.2f, arrowsPerUnit = 6;
  bool ours = caster == TeamType::team;
  float left = std::min(from, to), right = std::max(from, to), x = left;
  instance->Mark(ours ? VFXType::tower_range_arrow_attack_range : VFXType::tower_range_arrow_attack_range_enemy,
                 {(left + right) / 2, (general.limit_combat_y_min() + general.limit_combat_y_max()) / 2}, right - left,
                 2.5f);
  Random& chance = ShownChance();
  for (int arrow = 0; arrow < static_cast<int>(arrowsPerUnit * (right - left)); ++arrow) {
    // x walks to the right in steps of 1 to 3, then starts over at the left edge, which spreads
    // the arrows along the stretch. From 0 to 4, steps of 2.5 and 1 bring it to 3.5; being past 3,
    // the next arrow sets it back to 0.
    float step = chance.NextFloat(1, 3);
    Vec2 place{x + step,
               chance.NextFloat(general.limit_combat_y_min() + fromEdge, general.limit_combat_y_max() - fromEdge)};
    x = x > right - 1 ? left : x + step;
    Particle shown{.vfxType = KindOf(SkillType::basic_range_attack).LookOf(caster),
                   .pos = place,
                   .flipValue = ours ? 1.0f : -1.0f,
                   .hurries = true};
    // Each arrow is due within 1.2 seconds, well inside the 2.5 for which the mark lies there.
    Later(instance->stage_, chance.NextFloat(0, pause), [shown] { ShowParticle(shown); });
  }
}

void CombatVFXController::ShowSword(TeamType caster, Vec2 pos, float range) {
  if (!instance) return;
  bool ours = caster == TeamType::team;
  instance->Mark(ours ? VFXType::tower_range_sword_attack_range : VFXType::tower_range_sword_attack_range_enemy, pos,
                 range, 0.8f);
  ShowParticle({.vfxType = KindOf(SkillType::super_range_attack).LookOf(caster),
                .pos = pos,
                .flipValue = ours ? 1.0f : -1.0f,
                .hurries = true});
}

void CombatVFXController::ShowPlacement(const Rect& area, Subscriptions& group) {
  constexpr Vec2 drawn{5.76f, 0.896f};  // at size 1
  if (!instance || !instance->Wear(VFXType::tower_range_spawn_cannon, &instance->object(), area.Size() / drawn, group))
    return;
  // Wear has just added the mark, so it is the last child; the place it got there is replaced
  // below.
  Object& mark = *instance->object().Children().back();
  mark.SetWorldPosition(area.Center());
  mark.Add<Sorting>().layer = Layer::background;  // below whoever stands there
  TweenScale(mark, mark.Scale(), 0.3).From(mark.Scale() * 1.08f).SetEase(Ease::outBack);
}

void CombatVFXController::Mark(VFXType type, Vec2 center, float width, float seconds) {
  constexpr float drawnWidth = 1.28f;  // of the mark at size 1
  // A width of 2.56 gives a scale of 2; the height is not stretched.
  Keep<GroupItem> mark = Wear(type, &object(), {width / drawnWidth, 1}, stage_);
  if (!mark) return;
  object().Children().back()->SetWorldPosition(center);
  Later(stage_, seconds, [mark] { mark->End(); });
}

void CombatVFXController::ResetData() {
  if (!instance) return;
  // This drops waiting effects and marks as well. flying_ is left as it is: bullets still in the
  // air take themselves off in OnHide, and a count set to 0 here would then fall below it.
  instance->stage_.Clear();
  for (auto& [key, sender] : instance->senders_) sender->Clear();
  instance->ends_.clear();
  instance->buffed_.clear();
  instance->weakened_.clear();
}
