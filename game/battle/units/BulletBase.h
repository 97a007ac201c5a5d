#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/core/Ease.h"
#include "engine/core/Fields.h"
#include "game/battle/units/Caster.h"
#include "game/data/AudioEnums.h"
#include "game/data/EffectEnums.h"
#include "game/data/UnitSkillConfig.h"

/// Carries one shot or blow from its caster to those it hits.
class BulletBase : public Component {
 public:
  void OnUpdate() override;
  void InitBullet(IObjectBase& target, IObjectBase& caster, const UnitSkillConfigItem& skCfg);

 protected:
  /// Sets out.
  virtual void OnInit() {}
  /// A frame of its way, also the one in which its time runs out.
  virtual void OnEnemyTakingDamage() = 0;
  /// Whether its picture looks the other way; those that turn with their way don't need it.
  virtual bool IsMirrored() { return false; }

  Vec2 Position() const { return object().Position(); }
  /// Turns toward the point, then goes there.
  void MoveTo(Vec2 position);
  /// Where the target stands, or stood when it was last seen.
  struct Seen {
    Vec2 place, body, foot;
  };
  const Seen& Target();
  bool IsTargetDead() const { return !target_ || target_->GetStatBase().hp() <= 0; }
  std::vector<ObjectAttackData> GetEnemiesCanHit(Vec2 from) const;
  /// Hits them in their order until its hits are used up; then the answer is false.
  bool HitAll(const std::vector<ObjectAttackData>& enemies, AudioKey sound, const Vec2* at = nullptr);
  void ObjectTakeDamage(ObjectAttackData enemy, Vec2 hitPoint);
  void ShowCustomEffect(VFXCategoryType category, Vec2 position) const;
  /// After this frame's step.
  void RemoveBullet() { duration_ = 0; }

  const UnitSkillConfigItem* skCfg_ = nullptr;
  ObjectRef target_;
  Caster caster_;
  int applyNum_ = 0;    // hits left
  float duration_ = 0;  // battle time left

 private:
  void ShowHit(IObjectBase& enemy, Vec2 hitPoint, double damage, bool isCrit) const;
  Seen seen_;
  std::string resource_char_;  // of its caster, who may be gone when it hits
  float vfxSize_ = 1, flipValue_ = 1;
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
  Ease curve = Ease::linear;  // of its pace

 protected:
  /// See StaticUtils::GetMidPosBezier.
  void SetOut(Vec2 to, float height, float maximumHeight);
  Vec2 NextPoint();
  std::vector<Vec2> arc_;  // the first point, the one that bends it, the last
  float progress_ = 0, length_ = 0;
};

/// Hits whoever it passes, and sticks in the ground for a while.
class RangeArrowBullet : public ArcBullet {
 protected:
  void OnInit() override;
  void OnEnemyTakingDamage() override;

 private:
  float durationVfx_ = 0;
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
  bool IsMirrored() override { return caster_.Now().teamType != TeamType::team; }

 private:
  std::vector<IObjectBase*> Touched();
  std::set<uint64_t> targetsHit_;
};
