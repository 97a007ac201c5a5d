/*
 * Five displays that turn battle events into bars, texts and dots, without changing the battle.
 * Subscriptions to battle-wide events go into subs. What belongs to one boss, stage or wave goes
 * into a group of its own, which is cleared before the next is bound, so an earlier source can't
 * write into the display any more. The alarm keeps its timer in the same way.
 */
#include "game/battle/view/hud/BattleIndicators.h"

#include "engine/core/Clock.h"
#include "engine/core/Template.h"
#include "engine/core/Tween.h"
#include "game/app/AudioController.h"
#include "game/app/LocalizationController.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveGroupMonster.h"
#include "game/battle/units/UnitBase.h"
#include "game/data/AudioEnums.h"
#include "game/data/ConfigManager.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/data/UnitEnemyConfig.h"

COMPONENT(BossHP);
COMPONENT(BannerWarningBoss);
COMPONENT(TextFoodCapacity);
COMPONENT(TextUnitCapacity);
COMPONENT(InfiniteWaveProgress);

void BossHP::OnStart() {
  DisableBar();
  GameController::OnEventLoadStage.Subscribe(subs, [this] { DisableBar(); });
  MonsterController::OnEventMonsterSpawn.Subscribe(subs, [this](UnitBase& enemy, const std::string&) {
    if (enemy.stat.charType != CharacterType::boss) return;
    // A later boss takes the bar over. Without this the death of the earlier one would hide the
    // bar of the one that still fights.
    boss_.Clear();
    visual->SetActive(true);
    // The maximum is read once, when the boss comes; after that only the health moves the slider.
    slider->SetRange(0, static_cast<float>(enemy.stat.hpMax()));
    enemy.stat.hpRx.Subscribe(boss_, [this](double hp) { slider->SetValue(static_cast<float>(hp)); });
    enemy.isAliveRx.OnChange(boss_, [this] { DisableBar(); });
    // The row may be missing. The name then stays as it was, but the bar works.
    const auto* row = GetConfig<UnitEnemyConfig>().GetConfig(enemy.itemCfg->enemy_unit_detail_ref);
    if (txtName && row) txtName->SetKey(row->name_text);
  });
}

void BossHP::DisableBar() {
  visual->SetActive(false);
  boss_.Clear();
}

void BannerWarningBoss::OnStart() {
  visual->SetActive(false);
  MonsterController::OnEventMonsterSpawn.Subscribe(subs, [this](UnitBase& enemy, const std::string&) {
    CharacterType type = enemy.stat.charType;
    if (type == CharacterType::boss || type == CharacterType::event_frozen_boss) Warn();
  });
}

void BannerWarningBoss::Warn() {
  // A second boss starts the three seconds again. If he comes after two, the banner goes at five,
  // where the old timer would have hidden it at three.
  timer_.Clear();
  if (auto audio = AudioController::instance) {
    audio->PlaySound(AudioKey::boss_alarm);
    audio->PlaySound(AudioKey::boss_appear);
  }
  visual->SetActive(true);
  // It begins flat, so that the tween below can unfold it from its middle line to full height.
  visual->SetScale({1, 0});
  TweenScale(*visual, {1, 1}, 0.25).SetEase(Ease::outBack);
  After(timer_, 3, [this] { visual->SetActive(false); });
}

void TextFoodCapacity::OnCreate() {
  GameController::OnEventStageLoaded.Subscribe(subs, [this] { OnInit(); });
}

void TextFoodCapacity::OnInit() {
  stage_.Clear();
  auto towers = TowerController::instance;
  if (!towers || !towers->towerAlly) return;
  TowerStatBase& stat = towers->towerAlly->stat;
  // Food and storage are heard together, since a change of either alters both the text and the
  // range of the slider.
  Combine(stat.foodCapacityRx, stat.food_storage.GetFinalValueRx()).Subscribe(stage_, [this](double food, double most) {
    WriteText(*txtCapacity, [food, most] {
      // Food is cut to whole units, so 12.9 shows as 12 and never promises more than there is.
      return fmt::format("{}/{}", static_cast<int64_t>(food),
                         GroupStatTypeExtension::FormatStringStat(GroupStatType::food_storage, most));
    });
    if (!slider) return;
    slider->SetRange(0, static_cast<float>(most));
    slider->SetValueSilently(static_cast<float>(food));
  });
  if (txtProduction)
    stat.food_production.GetFinalValueRx().Subscribe(stage_, [this](double gain) {
      txtProduction->SetWriter([gain] {
        return LocalizationController::instance->GetLocalizationText(
            "uitext_battle_food_per_second",
            {GroupStatTypeExtension::FormatStringStat(GroupStatType::food_production, gain)});
      });
    });
}

void TextUnitCapacity::OnCreate() {
  GameController::OnEventStageLoaded.Subscribe(subs, [this] {
    stage_.Clear();
    auto allies = AllyController::instance;
    if (!allies) return;
    // The units on the field and the limit can each change during a stage, and either one rewrites
    // the text.
    Combine(allies->unitLimitRx, allies->GetUnitMaxLimitRx()).Subscribe(stage_, [this](int taken, int most) {
      txtCapacity->SetText(fmt::format("{}/{}", taken, most));
    });
  });
}

void InfiniteWaveProgress::OnStart() {
  // The dots are made once and serve for all waves. Only the lit part of each is kept, as that is
  // what gets switched.
  for (int dot = 0; dot < 10; ++dot) lit_.emplace_back(Instantiate(templateDotProgress, *waveParent).FindBelow("on"));
  WaveGroupMonster::OnEventNewWave.Subscribe(subs, [this](WaveGroupMonster& group) {
    wave_.Clear();
    // The callback runs long after this call, so it carries the group in a Keep instead of holding
    // on to the reference.
    Keep<WaveGroupMonster> kept(&group);
    group.monsterKilledRx.Subscribe(wave_, [this, kept] {
      int left = kept->GetMonsterLeftByPercent();
      // A dot is lit while its lower bound is below what is left: 35 percent lights the four dots
      // from 0 to 30, 30 percent lights three, and anything above zero at least one.
      for (size_t i = 0; i < lit_.size(); ++i) lit_[i]->SetActive(static_cast<int>(i) * 10 < left);
    });
  });
}
