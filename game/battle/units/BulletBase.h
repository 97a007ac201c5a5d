#pragma once
#include <set>

#include "engine/core/Tween.h"
#include "game/battle/units/IObjectBase.h"
#include "game/data/UnitSkillConfig.h"

/// What a hit takes from whoever dealt it. Kept as it was at the last moment of his life.
struct CasterStats {
  double attack_power = 0, crit_dmg = 0, crit_rate = 0, knockback_rate = 0, freeze_rate = 0;
  ElementalType elementalType = {};
  TeamType teamType = {};

  static CasterStats Of(StatBase& stat);
  /// One blow against that element, before the share of its skill.
  double Roll(ElementalType targetType, bool& isCrit) const;
};

/// Carries one shot or blow from its caster to those it hits.
class BulletBase : public Component {
 public:
  void OnUpdate() override;
  void Init(IObjectBase& target, IObjectBase& caster, const UnitSkillConfigItem& skCfg);

 protected:
  /// Sets out. The projectile's picture already hangs on it.
  virtual void OnInit() {}
  /// A frame of its way, also the one in which its time ran out.
  virtual void OnEnemyTakingDamage() = 0;

  Vec2 Position() const { return object().Position(); }
  /// Turns toward the point, then goes there.
  void MoveTo(Vec2 position);
  /// Where the target's part is, or was when it was last seen.
  Vec2 TargetPart(CharacterPartType part);
  bool IsTargetDead() const { return !target_ || target_->GetStatBase().hp() <= 0; }
  /// Those around a point that the skill reaches, at most as many as it hits.
  std::vector<ObjectAttackData> GetEnemiesCanHit(Vec2 from) const;
  /// Hits them in their order until the hits are used up; then the answer is false.
  bool HitAll(const std::vector<ObjectAttackData>& enemies, AudioKey sound, const Vec2* at = nullptr);
  void ObjectTakeDamage(ObjectAttackData enemy, Vec2 hitPoint);
  void ShowCustomEffect(VFXCategoryType category, Vec2 position) const;
  void RemoveBullet();

  const UnitSkillConfigItem* skCfg_ = nullptr;
  ObjectRef target_, caster_;
  CasterStats stats_;
  int applyNum_ = 0;    // hits left
  float duration_ = 0;  // battle time left; at 0 it goes

 private:
  void RefreshCaster();
  void ShowHit(IObjectBase& enemy, Vec2 hitPoint, double damage, bool isCrit) const;
  Vec2 lastBody_, lastFoot_;
};

/// Strikes where its target stands once its time has run out.
class MeleeBullet : public BulletBase {
 protected:
  void OnInit() override;
  void OnEnemyTakingDamage() override;
};

/// One that flies in an arc to a place that is fixed when it sets out.
class ArcBullet : public BulletBase {
  FIELDS(BulletBase, curve)
  std::string curve = "linear";  // an ease, by name

 protected:
  void SetOut(Vec2 to);
  /// The next point of an arc that bulges by that much.
  Vec2 Fly(float height, float maximumHeight);
  Vec2 startPos_, enemyPos_;
  float progress_ = 0;
};

/// Hits whoever it passes, and sticks in the ground for a while.
class RangeArrowBullet : public ArcBullet {
 protected:
  void OnInit() override;
  void OnEnemyTakingDamage() override;

 private:
  float durationVfx_ = 0;
  bool isMoveLinear_ = false;
};

/// Bursts where its target stood.
class RangeCannonBullet : public ArcBullet {
 protected:
  void OnInit() override;
  void OnEnemyTakingDamage() override;
};

/// Follows its target.
class RangeBullet : public BulletBase {
 protected:
  void OnEnemyTakingDamage() override;
};

/// Flies level and hits everybody once.
class RangeMagicBullet : public BulletBase {
 protected:
  void OnInit() override { targetsHit_.clear(); }
  void OnEnemyTakingDamage() override;

 private:
  std::vector<ObjectAttackData> Touched() const;
  std::set<uint64_t> targetsHit_;
};
