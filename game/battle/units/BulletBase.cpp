#include "game/battle/units/BulletBase.h"

#include <algorithm>
#include <limits>

#include "game/app/AudioController.h"
#include "game/app/StaticUtilsMath.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/BattleField.h"
#include "game/battle/units/BulletController.h"
#include "game/battle/units/Formula.h"
#include "game/battle/units/TargetQueries.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/battle/view/DamageLineController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"

COMPONENT(BulletController);
COMPONENT(MeleeBullet);
COMPONENT(RangeArrowBullet);
COMPONENT(RangeCannonBullet);
COMPONENT(RangeBullet);
COMPONENT(RangeMagicBullet);

namespace {

void Play(AudioKey sound) {
  if (auto audio = AudioController::instance) audio->PlaySound(sound);
}

float Speed() { return GameController::instance ? GameController::instance->SpeedFactor() : 1; }

float SquaredDistance(Vec2 a, Vec2 b) { return Dot(b - a, b - a); }

}  // namespace

CasterStats CasterStats::Of(StatBase& stat) {
  using enum GroupStatType;
  return {.attack_power = stat.GetFinal(GroupStatType::attack_power),
          .crit_dmg = stat.GetFinal(GroupStatType::crit_dmg),
          .crit_rate = stat.GetFinal(GroupStatType::crit_rate),
          .knockback_rate = stat.GetFinal(GroupStatType::knockback_rate),
          .freeze_rate = stat.GetFinal(GroupStatType::freeze_rate),
          .elementalType = stat.elementalType,
          .teamType = stat.teamType};
}

double CasterStats::Roll(ElementalType targetType, bool& isCrit) const {
  double damage = Formula::GetDefenderIntakeDamage(attack_power, crit_dmg, crit_rate, isCrit);
  return Formula::GetFinalIntakeDamage(damage,
                                       GetConfig<GeneralConfig>().GetElementalMultiply(elementalType, targetType));
}

void BulletController::SpawnBullet(IObjectBase& target, IObjectBase& caster, Vec2 pos,
                                   const UnitSkillConfigItem& skCfg) {
  Object& copy = pool->Spawn(EnumName(skCfg.skill_type));
  copy.SetScale(skCfg.vfx_projectile_size / 100);
  copy.SetPosition(pos);
  copy.SetRotation(0);
  if (BulletBase* bullet = copy.Get<BulletBase>()) bullet->Init(target, caster, skCfg);
}

// ---- All of them

void BulletBase::Init(IObjectBase& target, IObjectBase& caster, const UnitSkillConfigItem& skCfg) {
  skCfg_ = &skCfg;
  target_ = &target;
  caster_ = &caster;
  stats_ = CasterStats::Of(caster.GetStatBase());
  applyNum_ = skCfg.apply_num;
  duration_ =
      skCfg.vfx_projectile_duration_time == -1 ? std::numeric_limits<float>::max() : skCfg.vfx_projectile_duration_time;
  TargetPart(CharacterPartType::body);
  if (skCfg.ContainVfx())
    CombatVFXController::ShowProjectile(object(), skCfg.resource_vfx, stats_.teamType != TeamType::team);
  OnInit();
}

void BulletBase::OnUpdate() {
  if (!skCfg_) return;
  duration_ -= GameController::BattleDelta();
  OnEnemyTakingDamage();  // also in the frame in which its time is over: a blow lands then
  if (duration_ <= 0) RemoveBullet();
}

void BulletBase::RemoveBullet() {
  skCfg_ = nullptr;
  ObjectPool::Despawn(object());
}

void BulletBase::MoveTo(Vec2 position) {
  Vec2 way = position - Position();
  if (way != Vec2{}) object().SetRotation(std::atan2(way.y, way.x) * 57.29578f);
  object().SetPosition(position);
}

Vec2 BulletBase::TargetPart(CharacterPartType part) {
  if (target_) {
    lastBody_ = target_->GetPositionCharacter(CharacterPartType::body);
    lastFoot_ = target_->GetPositionCharacter(CharacterPartType::foot);
  }
  return part == CharacterPartType::foot ? lastFoot_ : lastBody_;
}

std::vector<ObjectAttackData> BulletBase::GetEnemiesCanHit(Vec2 from) const {
  std::vector<ObjectDistanceData> near = UnitController::GetNearestEnemy(from, *skCfg_, true);
  return UnitController::GetEnemiesCanHit(*skCfg_, near, skCfg_->damage_extent);
}

bool BulletBase::HitAll(const std::vector<ObjectAttackData>& enemies, AudioKey sound, const Vec2* at) {
  for (const ObjectAttackData& enemy : enemies) {
    if (applyNum_-- == 0) return false;
    Play(sound);
    ObjectTakeDamage(enemy, at ? *at : enemy.objectBase->GetPositionCharacter(CharacterPartType::body));
  }
  return true;
}

void BulletBase::RefreshCaster() {
  if (caster_) stats_ = CasterStats::Of(caster_->GetStatBase());
}

void BulletBase::ObjectTakeDamage(ObjectAttackData data, Vec2 hitPoint) {
  RefreshCaster();
  IObjectBase& enemy = *data.objectBase;
  StatBase& stat = enemy.GetStatBase();
  HitBase& hit = enemy.GetHitBase();
  const auto& settings = GetConfig<GeneralConfig>();
  // Nobody is thrown back by the first hit of his life.
  bool thrown = Formula::Happens(Formula::GetFinalKnockbackRate(stats_.knockback_rate, stat.GetKnockbackResistValue()));
  data.HaveKnockback = thrown && enemy.beingDamaged;
  data.HaveFreezed = Formula::Happens(Formula::GetFinalFreezeRate(stats_.freeze_rate, stat.GetFreezeResistValue()));
  Ref<Object> from = caster_ ? &caster_->Obj() : nullptr;
  bool isUnit = stat.charType != CharacterType::tower;
  for (int i = 0; i < skCfg_->apply_count; ++i) {
    if (data.HaveKnockback && isUnit) {
      hit.ccKnockback.CrowdControl(settings.knockback_duration());
      hit.ccKnockback.Setup(from, settings.knockback_power());
    }
    if (data.HaveFreezed && isUnit) {
      hit.ccFreeze.CrowdControl(settings.freeze_duration());
      if (hit.ccFreeze.IsRunning())
        hit.ccFreeze.Setup(from, settings.freeze_knockback_power(), settings.freeze_knockback_time());
    }
    bool isCrit = false;
    double share = static_cast<float>(skCfg_->skill_dmg_per) / 100;
    double damage = stats_.Roll(stat.elementalType, isCrit) * share;
    stat.TakeDamage(damage);
    enemy.Tint();
    enemy.beingDamaged = true;
    ShowHit(enemy, hitPoint, damage, isCrit);
  }
}

void BulletBase::ShowHit(IObjectBase& enemy, Vec2 hitPoint, double damage, bool isCrit) const {
  StatBase& stat = enemy.GetStatBase();
  Vec2 above = enemy.GetPositionCharacter(CharacterPartType::above_head);
  DamageLineController::Show(above, DamageLineExtension::ToDamageLineType(stat.teamType), damage);
  if (isCrit) DamageLineController::Show(above, DamageLineType::crit_line, damage);
  if (!caster_) return;

  bool active = skCfg_->skill_category_type == UnitSkillCategoryType::active;
  const std::string& who = caster_->GetResourceChar();
  VFXCategoryType category = active && CombatVFXController::ContainCategoryType(who, VFXCategoryType::skill_hit_impact)
                                 ? VFXCategoryType::skill_hit_impact
                                 : VFXCategoryType::hit_impact;
  CombatVFXController::Particle impact{
      .vfxType = stat.teamType == TeamType::enemy ? VFXType::hit_impact_ally : VFXType::hit_impact,
      .pos = hitPoint,
      .size = caster_->GetVfxSize(),
      .flipValue = caster_->ObjectFlipValue(),
      .speed = Speed()};
  if (CombatVFXController::ContainCategoryType(who, category))
    CombatVFXController::ShowCustomized(who, category, impact);
  else
    CombatVFXController::ShowParticle(impact);

  auto* castle = dynamic_cast<TowerBase*>(&enemy);
  VFXType mark = !castle                           ? VFXType::vfx_skeleton_blood
                 : stat.teamType == TeamType::team ? VFXType::vfx_skeleton_hit_tower_01
                                                   : castle->GetHitVFXType();
  CombatVFXController::ShowSkeleton({.vfxType = mark,
                                     .target = &enemy.GetTransformCharacter(CharacterPartType::body),
                                     .size = caster_->GetVfxSize(),
                                     .flipValue = castle ? 1 : -enemy.ObjectFlipValue()});
}

void BulletBase::ShowCustomEffect(VFXCategoryType category, Vec2 position) const {
  if (caster_) CombatVFXController::ShowCustomized(caster_->GetResourceChar(), category, {.pos = position});
}

// ---- Melee

void MeleeBullet::OnInit() {
  if (skCfg_->skill_category_type == UnitSkillCategoryType::basic)
    return ShowCustomEffect(VFXCategoryType::explode, Position());
  ShowCustomEffect(VFXCategoryType::skill_explode, Position());
  std::vector<ObjectAttackData> enemies = GetEnemiesCanHit(TargetPart(CharacterPartType::foot));
  if (enemies.empty()) return;
  Vec2 body = enemies.front().objectBase->GetPositionCharacter(CharacterPartType::body);
  ShowCustomEffect(VFXCategoryType::skill_target_explode, body);
  if (skCfg_->skill_type == UnitSkillType::unit_active_melee)
    ShowCustomEffect(VFXCategoryType::skill_unit_enemy_active_melee, body);
}

void MeleeBullet::OnEnemyTakingDamage() {
  if (duration_ > 0) return;
  HitAll(GetEnemiesCanHit(TargetPart(CharacterPartType::foot)), AudioKey::melee_attack);
}

// ---- Arcs

void ArcBullet::SetOut(Vec2 to) {
  startPos_ = Position();
  enemyPos_ = to;
  progress_ = 0;
}

Vec2 ArcBullet::Fly(float height, float maximumHeight) {
  float speed = skCfg_->vfx_projectile_speed * Speed();
  progress_ += std::clamp(speed * GameController::BattleDelta(), 0.0f, 0.1f);
  std::vector<Vec2> arc = {startPos_, StaticUtils::GetMidPosBezier(startPos_, enemyPos_, height, maximumHeight),
                           enemyPos_};
  float length = StaticUtils::CalculateBezierCurveLength(arc, 40);
  float share = speed > 0 && length > 0 ? std::clamp(progress_ / (length / speed), 0.0f, 1.0f)
                : speed > 0             ? 1.0f
                                        : 0.0f;
  if (speed <= 0) return Position();
  return StaticUtils::BezierInterpolate(Eased(EnumFromName<Ease>(curve).value_or(Ease::linear), share), arc);
}

void RangeArrowBullet::OnInit() {
  Vec2 before{-target_->ObjectFlipValue(), 0};
  SetOut(TargetPart(CharacterPartType::foot) + before);
  isMoveLinear_ = SquaredDistance(Position(), enemyPos_) < 20;
  durationVfx_ = skCfg_->vfx_projectile_hitting_duration_time;
}

void RangeArrowBullet::OnEnemyTakingDamage() {
  Vec2 next = isMoveLinear_ ? Fly(0, 0) : Fly(0.6f, 2);
  if (Position() != enemyPos_) {
    MoveTo(next);
  } else {
    durationVfx_ -= GameController::BattleDelta();
    if (durationVfx_ <= 0) duration_ = 0;
  }
  if (!HitAll(GetEnemiesCanHit(Position()), AudioKey::range_attack)) duration_ = 0;
}

void RangeCannonBullet::OnInit() { SetOut(target_->Obj().Position()); }

void RangeCannonBullet::OnEnemyTakingDamage() {
  if (SquaredDistance(Position(), enemyPos_) > 0.25f)
    return MoveTo(Distance(startPos_, enemyPos_) > 3 ? Fly(3, 6) : Fly(0.3f, 0));
  bool active = skCfg_->skill_category_type == UnitSkillCategoryType::active;
  ShowCustomEffect(active ? VFXCategoryType::skill_explode : VFXCategoryType::explode, Position());
  Vec2 foot = TargetPart(CharacterPartType::foot);
  HitAll(GetEnemiesCanHit(Position()), AudioKey::range_attack, &foot);
  duration_ = 0;
}

// ---- Straight ones

void RangeBullet::OnEnemyTakingDamage() {
  Vec2 to = TargetPart(CharacterPartType::body), way = to - Position();
  float step = skCfg_->vfx_projectile_speed * GameController::BattleDelta(), left = Length(way);
  if (left * left > 0.25f) return MoveTo(left <= step ? to : Position() + way / left * step);
  if (!IsTargetDead()) HitAll(GetEnemiesCanHit(Position()), AudioKey::range_attack);
  duration_ = 0;
}

std::vector<ObjectAttackData> RangeMagicBullet::Touched() const {
  constexpr float DISTANCE_TO_HIT = 0.1f;  // squared
  const std::vector<CharacterType>* allowed = ApplyTargetTypeExtension::ToCharTypes(skCfg_->apply_target);
  std::vector<ObjectAttackData> touched;
  if (!allowed) return touched;
  auto take = [&](IObjectBase& one) {
    CharacterType type = one.GetStatBase().charType;
    float way = one.GetPositionCharacter(CharacterPartType::foot).x - Position().x;
    if (std::find(allowed->begin(), allowed->end(), type) != allowed->end() && way * way <= DISTANCE_TO_HIT)
      touched.push_back({&one, std::abs(way)});
  };
  TeamType enemies = TeamTypeExtension::GetEnemyTeam(stats_.teamType);
  for (auto& [x, unit] : BattleSide::Of(enemies).Units())
    if (unit->isAlive()) take(*unit);
  auto towers = TowerController::instance;
  TowerBase* castle = !towers                      ? nullptr
                      : enemies == TeamType::enemy ? static_cast<TowerBase*>(towers->towerEnemy.Get())
                                                   : towers->towerAlly.Get();
  bool harmed = castle && castle->isAlive() && !(enemies == TeamType::enemy && castle->IsImmortal());
  if (harmed) take(*castle);
  return touched;
}

void RangeMagicBullet::OnEnemyTakingDamage() {
  float way = stats_.teamType == TeamType::team ? 1.0f : -1.0f;
  object().SetPosition(Position() + Vec2{way * skCfg_->vfx_projectile_speed * GameController::BattleDelta(), 0});
  for (const ObjectAttackData& enemy : Touched()) {
    uint64_t id = enemy.objectBase->Obj().id;
    if (applyNum_ < 1 || targetsHit_.contains(id)) continue;
    --applyNum_;
    Play(AudioKey::range_attack);
    ObjectTakeDamage(enemy, enemy.objectBase->GetPositionCharacter(CharacterPartType::body));
    if (enemy.objectBase->GetStatBase().hp() > 0) targetsHit_.insert(id);
  }
  if (applyNum_ < 1) duration_ = 0;
}
