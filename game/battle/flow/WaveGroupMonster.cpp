/*
 * Runs one wave from its table row. LoadWave makes a shared Load for the wave and an Entry for
 * each kind of monster, and Watch ties each entry to the frame clock or to the enemy castle's
 * health. Both ways end in Spawn, whose callback on the monster's death updates the counts. Once
 * the total has run out, the clock of a limited kind stops the group and reports the wave as
 * cleared. Load and Entry are held by the callbacks, so monsters still on the field keep counting
 * for the wave they came with.
 */
#include "game/battle/flow/WaveGroupMonster.h"

#include "engine/base/Log.h"
#include "engine/core/Clock.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/GeneralConfig.h"
#include "game/data/TutorialCustomConfig.h"
#include "game/meta/TutorialController.h"

using GroupMonster = StageMonGroupConfigItem::GroupMonster;

/// What one wave still needs.
struct WaveGroupMonster::Load : Counted {
  // Compared with loads_ to tell whether this is still the group's latest wave.
  int number;
  int wave;
  int totalMonster;  // to be killed until it is cleared
  Vec2 towerPos;
};

/// One kind of its monsters.
struct WaveGroupMonster::Entry : Counted {
  explicit Entry(const GroupMonster& row) : cfg(&row), group_mon_limit(row.mon_max_limit) {}
  /// Comes again for each that was killed, and so never ends.
  bool IsRefilled() const { return cfg->mon_condition_type == MonsterConditionType::cooldown_time; }

  const GroupMonster* cfg;
  // For a refilled kind these are the free places: a spawn takes one and a death gives it back.
  int group_mon_limit;   // how many more may come
  float time_count = 0;  // battle time since the last ones came
};

namespace {

const WaveGroupMonster::GroupDetail* DetailOf(const StageMonGroupConfigItem& row, int wave) {
  // A wave beyond the table gets the last one that there is; null is left for a table without any.
  if (const auto* detail = row.GetDetail(wave)) return detail;
  LogError("StageMonGroupConfig \"{}\" has no monsters for wave {}", row.index_name, wave);
  return row.groupDetails.empty() ? nullptr : &row.groupDetails.back();
}

void KnockBackAllies() {
  const auto& settings = GetConfig<GeneralConfig>();
  float power = TutorialController::IsTutorialContainCustomData()
                    ? static_cast<float>(TutorialController::GetCustomTutorialConfig().boss_appear_knockback_distance)
                    : settings.knockback_power();
  for (UnitBase* ally : AllyController::instance->GetAlliesAsBase()) {
    ally->hit.ccKnockback.CrowdControl(settings.knockback_duration());
    ally->hit.ccKnockback.Setup(&TowerController::instance->towerEnemy->object(), power);
  }
}

}  // namespace

void WaveGroupMonster::LoadWave(int wave, const StageMonGroupConfigItem& groupCfgItem, Vec2 towerPos) {
  monsterKilledRx = 0;
  cfgDetail = DetailOf(groupCfgItem, wave);
  if (!cfgDetail) return;
  // Raised after cfgDetail is set, so listeners can read the new wave's row from the group.
  OnEventNewWave.Raise(*this);
  Keep<Load> load(new Load);
  load->number = ++loads_;
  load->wave = wave;
  load->totalMonster = cfgDetail->TotalMonsterMaxLimit();
  load->towerPos = towerPos;
  for (const GroupMonster* row : cfgDetail->GetGroupMonsters()) {
    monsterKilledRx += row->mon_max_limit;
    Watch(load, new Entry(*row));
  }
}

void WaveGroupMonster::Watch(const Keep<Load>& load, const Keep<Entry>& entry) {
  switch (entry->cfg->mon_condition_type) {
    case MonsterConditionType::cooldown_time:
    case MonsterConditionType::cooldown_time_max_limit:
      return EveryFrame(despawn_, [this, load, entry](float) { StepClock(load, entry); });
    case MonsterConditionType::enemy_tower_below_hp_per: {
      EnemyTower& tower = *TowerController::instance->towerEnemy;
      // The current maximum counts, not the one at the start: with a value of 50 and a maximum of
      // 2000 they come at 1000 health or less.
      auto watch = Combine<double, double>(tower.stat.hpRx, tower.stat.hp_max.GetFinalValueRx())
                       .Subscribe(despawn_, [this, load, entry](double hp, double most) {
                         if (hp / most * 100 <= entry->cfg->mon_condition_value) OnTowerWeak(load, entry);
                       });
      // Bound to the castle's showing as well as to this group, so that it doesn't outlast either.
      return tower.showing.AddToo(watch);
    }
    default:
      return;
  }
}

void WaveGroupMonster::StepClock(const Keep<Load>& load, const Keep<Entry>& entry) {
  // Refilled kinds skip this check, and those that wait for the castle have no clock, so a wave
  // without a limited kind on the clock is not reported as cleared.
  if (!entry->IsRefilled() && load->totalMonster <= 0) {
    // A listener may drop the group from the controller's list, so it has to hold itself until the
    // event is through. Stop comes before the event, or it would also end the watches of a next
    // wave that a listener loads into this group.
    Keep<WaveGroupMonster> keep(this);
    Stop();
    OnEventWaveClear.Raise(*this, load->wave);
    return;
  }
  // Time stands still while no more may come, so a refilled kind whose places were all taken waits
  // its whole cooldown after a kill.
  if (entry->group_mon_limit < 1) return;
  entry->time_count += GameController::BattleDelta();
  if (entry->time_count < entry->cfg->mon_condition_value) return;
  // With a cooldown of 5, 2 at a time and a limit of 3, two come after 5 seconds, one after 10 and
  // then no more.
  for (int i = 0; i < entry->cfg->mon_occur_value && entry->group_mon_limit >= 1; ++i) Spawn(load, entry);
  entry->time_count = 0;
}

/// The castle has lost enough for them to come, also when one of them has come before.
void WaveGroupMonster::OnTowerWeak(const Keep<Load>& load, const Keep<Entry>& entry) {
  // Each further change of the castle's health below the mark leads here again. With a limit of 2
  // and one at a time, the first two changes bring one boss each, with a knockback, and the third
  // does nothing.
  if (entry->group_mon_limit < 1) return;
  KnockBackAllies();
  for (int i = 0; i < entry->cfg->mon_occur_value && load->totalMonster >= 1; ++i) {
    Enemy& boss = Spawn(load, entry);
    CombatVFXController::ShowParticle(
        {.vfxType = VFXType::vfx_boss_spawn, .pos = boss.GetPositionCharacter(CharacterPartType::foot)});
    OnEventWaveSpawnBoss.Raise(boss);
  }
}

Enemy& WaveGroupMonster::Spawn(const Keep<Load>& load, const Keep<Entry>& entry) {
  entry->group_mon_limit -= 1;
  Enemy& enemy = MonsterController::instance->SpawnMonster(
      {.item_index = entry->cfg->mon_item_ref, .posTower = load->towerPos, .groupDetail = cfgDetail});
  // The group is held here so that a kill after StopWave still finds it. A refilled kind gets its
  // place back, while others lower the total of their own load, which brings that wave nearer to
  // its end.
  enemy.isAliveRx.OnChange(enemy.showing, [group = Keep<WaveGroupMonster>(this), load, entry, &enemy] {
    if (load->number == group->loads_) group->monsterKilledRx -= 1;  // the next wave counts its own
    (entry->IsRefilled() ? entry->group_mon_limit : load->totalMonster) += entry->IsRefilled() ? 1 : -1;
    GameController::instance->OnMonsterKillReward(enemy);
  });
  return enemy;
}

int WaveGroupMonster::GetMonsterLeftByPercent() const {
  int total = cfgDetail ? cfgDetail->TotalMonsterMaxLimit() : 0;
  // Cut down to whole percents: 5 of 20 gives 25, and 1 of 200 gives 0 although one is still left.
  return total > 0 ? static_cast<int>(static_cast<float>(monsterKilledRx.Get()) / static_cast<float>(total) * 100) : 0;
}
