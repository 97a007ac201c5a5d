/*
 * Moves bullets from their caster to those they hit and deals the damage there. SpawnBullet takes
 * a copy from the pool and InitBullet fills it; from then on OnUpdate counts its time down and
 * calls OnEnemyTakingDamage, where each kind moves, looks for enemies and decides when to end.
 * Target and caster may vanish on the way, so Target() and Caster keep what was last seen of them.
 * RemoveBullet only sets the time to 0; OnUpdate then gives the bullet back to the pool.
 */
#include "game/battle/units/BulletBase.h"

#include <algorithm>
#include <limits>

#include "game/app/AudioController.h"
#include "game/base/StaticUtilsMath.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/BattleField.h"
#include "game/battle/units/BulletController.h"
#include "game/battle/units/TargetQueries.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/battle/view/DamageLineController.h"
#include "game/battle/view/Ranks.h"
#include "game/data/AudioEnums.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/Formula.h"
#include "game/data/GeneralConfig.h"
#include "game/data/Match.h"

COMPONENT(BulletController);
COMPONENT(MeleeBullet);
COMPONENT(RangeArrowBullet);
COMPONENT(RangeCannonBullet);
COMPONENT(RangeBullet);
COMPONENT(RangeMagicBullet);

namespace {

void Play(AudioKey sound) { AudioController::instance->PlaySound(sound); }

float Speed() { return GameController::instance->SpeedFactor(); }

float SquaredDistance(Vec2 a, Vec2 b) { return Dot(b - a, b - a); }

}  // namespace

void BulletController::SpawnBullet(IObjectBase& target, IObjectBase& caster, Vec2 pos,
                                   const UnitSkillConfigItem& skCfg) {
  Object& copy = pool->Spawn(EnumName(skCfg.skill_type));
  copy.SetScale(skCfg.vfx_projectile_size / 100);
  copy.SetPosition(pos);
  // Copies are used again, and MoveTo may have left this one turned. The place must be set before
  // InitBullet, since OnInit reads it.
  copy.SetRotation(0);
  if (BulletBase* bullet = copy.Get<BulletBase>()) bullet->InitBullet(target, caster, skCfg);
}

// ---- All of them

void BulletBase::InitBullet(IObjectBase& target, IObjectBase& caster, const UnitSkillConfigItem& skCfg) {
  skCfg_ = &skCfg;
  target_ = &target;
  caster_ = Caster(&caster);
  resource_char_ = caster.GetResourceChar();
  vfxSize_ = caster.GetVfxSize();
  flipValue_ = caster.ObjectFlipValue();
  applyNum_ = skCfg.apply_num;
  // -1 stands for no time limit; such a bullet has to end through RemoveBullet.
  duration_ =
      skCfg.vfx_projectile_duration_time == -1 ? std::numeric_limits<float>::max() : skCfg.vfx_projectile_duration_time;
  if (skCfg.ContainVfx())
    CombatVFXController::ShowProjectile(object(), skCfg.resource_vfx, resource_char_, IsMirrored());
  OnInit();
}

void BulletBase::OnUpdate() {
  float seconds = GameController::BattleDelta();
  if (seconds == 0) return;  // nobody is hit while the battle is held
  duration_ -= seconds;
  // Called before the check of the time, so that a RemoveBullet in it takes effect in this frame,
  // and a melee blow still gets its call when the time is up.
  OnEnemyTakingDamage();
  if (duration_ <= 0) ObjectPool::Despawn(object());
}

void BulletBase::MoveTo(Vec2 position) {
  Vec2 way = position - Position();
  // Without a way there is no direction, so the old turn stays. The factor turns radians into
  // degrees: a way of (1, 1) gives 45.
  if (way != Vec2{}) object().SetRotation(std::atan2(way.y, way.x) * 57.29578f);
  object().SetPosition(position);
}

const BulletBase::Seen& BulletBase::Target() {
  if (target_)
    seen_ = {.place = target_->Obj().Position(),
             .body = target_->GetPositionCharacter(CharacterPartType::body),
             .foot = target_->GetPositionCharacter(CharacterPartType::foot)};
  return seen_;
}

std::vector<ObjectAttackData> BulletBase::GetEnemiesCanHit(Vec2 from) const {
  return TargetQueries::GetEnemiesCanHit(from, *skCfg_, true, skCfg_->damage_extent);
}

bool BulletBase::HitAll(const std::vector<ObjectAttackData>& enemies, AudioKey sound, const Vec2* at) {
  for (const ObjectAttackData& enemy : enemies) {
    // With 2 hits left and 3 enemies, two are struck and the third finds 0, which gives false. The
    // counter then stands at -1 and no longer stops anything, so the caller must end the bullet.
    if (applyNum_-- == 0) return false;
    Play(sound);
    ObjectTakeDamage(enemy, at ? *at : enemy.objectBase->GetPositionCharacter(CharacterPartType::body));
  }
  return true;
}

void BulletBase::ObjectTakeDamage(ObjectAttackData data, Vec2 hitPoint) {
  const Caster::Strength& strength = caster_.Now();
  IObjectBase& enemy = *data.objectBase;
  StatBase& stat = enemy.GetStatBase();
  HitBase& hit = enemy.GetHitBase();
  const auto& settings = GetConfig<GeneralConfig>();
  // Nobody is thrown back by the first hit of his life.
  bool isThrown =
      Formula::Happens(Formula::GetFinalKnockbackRate(strength.knockback_rate, stat.GetKnockbackResistValue()));
  data.HaveKnockback = isThrown && enemy.beingDamaged;
  data.HaveFreezed = Formula::Happens(Formula::GetFinalFreezeRate(strength.freeze_rate, stat.GetFreezeResistValue()));
  bool isUnit = stat.charType != CharacterType::tower;
  // Throwing back and freezing were rolled once for all blows; the crit is asked for anew with
  // each.
  for (int i = 0; i < skCfg_->apply_count; ++i) {
    if (data.HaveKnockback && isUnit) {
      hit.ccKnockback.CrowdControl(settings.knockback_duration());
      hit.ccKnockback.Setup(caster_.Obj(), settings.knockback_power(), strength.place);
    }
    if (data.HaveFreezed && isUnit) {
      hit.ccFreeze.CrowdControl(settings.freeze_duration());
      if (hit.ccFreeze.IsRunning())
        hit.ccFreeze.Setup(caster_.Obj(), settings.freeze_knockback_power(), settings.freeze_knockback_time(),
                           strength.place);
    }
    bool isCrit = false;
    // A percentage: 150 makes 1.5 times the caster's blow.
    double share = static_cast<float>(skCfg_->skill_dmg_per) / 100;
    double damage = caster_.GetFinalDamage(stat.elementalType, isCrit) * share;
    stat.TakeDamage(damage);
    enemy.Tint();
    enemy.beingDamaged = true;
    ShowHit(enemy, hitPoint, damage, isCrit);
  }
}

void BulletBase::ShowHit(IObjectBase& enemy, Vec2 hitPoint, double damage, bool isCrit) const {
  StatBase& stat = enemy.GetStatBase();
  Vec2 shift = RankShift(enemy), above = enemy.GetPositionCharacter(CharacterPartType::above_head) + shift;
  hitPoint += shift;
  DamageLineController::Show(above, DamageLineExtension::ToDamageLineType(stat.teamType), damage);
  if (isCrit) DamageLineController::Show(above, DamageLineType::crit_line, damage);

  bool active = skCfg_->skill_category_type == UnitSkillCategoryType::active;
  // A skill's own impact is shown only if the caster's resource has one; otherwise it looks like a
  // basic hit.
  VFXCategoryType category =
      active && CombatVFXController::ContainCategoryType(resource_char_, VFXCategoryType::skill_hit_impact)
          ? VFXCategoryType::skill_hit_impact
          : VFXCategoryType::hit_impact;
  CombatVFXController::Particle impact{
      .vfxType = stat.teamType == TeamType::enemy ? VFXType::hit_impact_ally : VFXType::hit_impact,
      .pos = hitPoint,
      .size = vfxSize_,
      .flipValue = flipValue_,
      .hurries = true};
  if (CombatVFXController::ContainCategoryType(resource_char_, category))
    CombatVFXController::ShowCustomized(resource_char_, category, impact);
  else
    CombatVFXController::ShowParticle(impact);

  auto* castle = dynamic_cast<TowerBase*>(&enemy);
  VFXType mark = !castle                           ? VFXType::vfx_skeleton_blood
                 : stat.teamType == TeamType::team ? VFXType::vfx_skeleton_hit_tower_01
                                                   : castle->GetHitVFXType();
  CombatVFXController::ShowSkeleton({.vfxType = mark,
                                     .target = &enemy.GetTransformCharacter(CharacterPartType::body),
                                     .size = vfxSize_,
                                     .flipValue = castle ? 1 : -enemy.ObjectFlipValue()});
}

void BulletBase::ShowCustomEffect(VFXCategoryType category, Vec2 position) const {
  CombatVFXController::ShowCustomized(resource_char_, category, {.pos = position});
}

// ---- Melee

void MeleeBullet::OnInit() {
  // A basic blow shows only one effect; a skill also marks the first enemy in reach now. Who is
  // hit is settled later, when the time is up.
  if (skCfg_->skill_category_type == UnitSkillCategoryType::basic)
    return ShowCustomEffect(VFXCategoryType::explode, Position());
  ShowCustomEffect(VFXCategoryType::skill_explode, Position());
  std::vector<ObjectAttackData> enemies = GetEnemiesCanHit(Target().place);
  if (enemies.empty()) return;
  Vec2 body = enemies.front().objectBase->GetPositionCharacter(CharacterPartType::body);
  ShowCustomEffect(VFXCategoryType::skill_target_explode, body);
  if (skCfg_->skill_type == UnitSkillType::unit_active_melee)
    ShowCustomEffect(VFXCategoryType::skill_unit_enemy_active_melee, body);
}

void MeleeBullet::OnEnemyTakingDamage() {
  // OnUpdate calls this each frame, but only the call in which the time has run out strikes. Reach
  // is measured from where the target stands by then.
  if (duration_ > 0) return;
  HitAll(GetEnemiesCanHit(Target().place), AudioKey::melee_attack);
}

// ---- Arcs

void ArcBullet::SetOut(Vec2 to, float height, float maximumHeight) {
  arc_ = {Position(), StaticUtils::GetMidPosBezier(Position(), to, height, maximumHeight), to};
  length_ = StaticUtils::CalculateBezierCurveLength(arc_, 40);
  progress_ = 0;
}

Vec2 ArcBullet::NextPoint() {
  float speed = skCfg_->vfx_projectile_speed * Speed();  // counts twice: in the step and in how long the way takes
  // At speed 5 and length 10 the way needs 10 / 5 = 2 of progress; steps of 0.01 seconds add 0.05
  // each, so it is over after 40 of them. The cap of 0.1 keeps a long frame from skipping much of
  // the arc.
  progress_ += std::min(speed * GameController::BattleDelta(), 0.1f);
  // A way without length counts as finished, since dividing by its 0 would give no usable share.
  float share = length_ > 0 ? std::min(progress_ / (length_ / speed), 1.0f) : 1;
  return StaticUtils::BezierInterpolate(Eased(curve, share), arc_);
}

void RangeArrowBullet::OnInit() {
  Vec2 to = Target().foot - Vec2{target_->ObjectFlipValue(), 0};
  // The distance is squared, so near means less than about 4.5. Such shots get no height.
  bool isNear = SquaredDistance(Position(), to) < 20;
  isNear ? SetOut(to, 0, 0) : SetOut(to, 0.6f, 2);
  durationVfx_ = skCfg_->vfx_projectile_hitting_duration_time;
}

void RangeArrowBullet::OnEnemyTakingDamage() {
  if (Position() != arc_.back()) {
    MoveTo(NextPoint());
  } else {
    durationVfx_ -= GameController::BattleDelta();
    if (durationVfx_ <= 0) RemoveBullet();
  }
  // Asked in flight and while stuck alike. Nobody is remembered as hit, so one enemy may be struck
  // in several frames until the hits are used up.
  if (!HitAll(GetEnemiesCanHit(Position()), AudioKey::range_attack)) RemoveBullet();
}

void RangeCannonBullet::OnInit() {
  Vec2 to = Target().place;
  Distance(Position(), to) > 3 ? SetOut(to, 3, 6) : SetOut(to, 0.3f, 0);
}

void RangeCannonBullet::OnEnemyTakingDamage() {
  // Squared again: it bursts once it is within 0.5 of the end, in a frame in which it no longer
  // moves.
  if (SquaredDistance(Position(), arc_.back()) > 0.25f) return MoveTo(NextPoint());
  bool active = skCfg_->skill_category_type == UnitSkillCategoryType::active;
  ShowCustomEffect(active ? VFXCategoryType::skill_explode : VFXCategoryType::explode, Position());
  // Each hit is shown at the target's feet, not at the body of the enemy struck.
  HitAll(GetEnemiesCanHit(Position()), AudioKey::range_attack, &Target().foot);
  RemoveBullet();
}

// ---- Straight ones

void RangeBullet::OnEnemyTakingDamage() {
  Vec2 to = Target().body, way = to - Position();
  float step = skCfg_->vfx_projectile_speed * GameController::BattleDelta(), left = Length(way);
  // The step never goes past the target: with 2 left and a step of 3 it lands right on it. The hit
  // comes in a later frame that finds it within 0.5.
  if (left * left > 0.25f) return MoveTo(left <= step ? to : Position() + way / left * step);
  // If the target died on the way, the bullet still flies to its last place but hits nobody there.
  if (!IsTargetDead()) HitAll(GetEnemiesCanHit(Position()), AudioKey::range_attack);
  RemoveBullet();
}

/// Its target decides which kinds it meets; the others let it through.
std::vector<IObjectBase*> RangeMagicBullet::Touched() {
  constexpr float DISTANCE_TO_HIT = 0.1f;  // squared
  constexpr float around = 1;              // from where a unit stands to where its feet are drawn, and more
  const std::vector<CharacterType>* kinds = ApplyTargetTypeExtension::ToCharTypes(skCfg_->apply_target);
  std::vector<IObjectBase*> touched;
  if (!kinds) return touched;
  auto take = [&](IObjectBase& one) {
    float way = one.GetPositionCharacter(CharacterPartType::foot).x - Position().x;
    bool isMeant = Contains(*kinds, one.GetStatBase().charType);
    if (isMeant && way * way <= DISTANCE_TO_HIT) touched.push_back(&one);
  };
  TeamType enemies = TeamTypeExtension::GetEnemyTeam(caster_.Now().teamType);
  // Collects only; the damage comes after the visit, as it may change the side being walked
  // through. Answering false goes on to the next unit.
  BattleSide::Of(enemies).Visit(Position().x, around, [&](UnitBase& unit, float) {
    if (unit.isAlive()) take(unit);
    return false;
  });
  TowerBase* castle = TowerController::instance->TowerOf(enemies);
  // BattleSide holds units only. The castle joins last, so units in reach use up the hits before
  // it does.
  if (castle && castle->isAlive() && !castle->IsImmortal()) take(*castle);
  return touched;
}

void RangeMagicBullet::OnEnemyTakingDamage() {
  float way = caster_.Now().teamType == TeamType::team ? 1.0f : -1.0f;
  object().SetPosition(Position() + Vec2{way * skCfg_->vfx_projectile_speed * GameController::BattleDelta(), 0});
  for (IObjectBase* enemy : Touched()) {
    // A slow bullet touches the same enemy for several frames; targetsHit_ keeps each survivor to
    // one hit. With 1 hit left and two touched, the first is struck and the other passed over.
    if (applyNum_ < 1 || targetsHit_.contains(enemy->Obj().id)) continue;
    --applyNum_;
    Play(AudioKey::range_attack);
    ObjectTakeDamage({.objectBase = enemy}, enemy->GetPositionCharacter(CharacterPartType::body));
    if (enemy->GetStatBase().hp() > 0) targetsHit_.insert(enemy->Obj().id);
  }
  if (applyNum_ < 1) RemoveBullet();
}
