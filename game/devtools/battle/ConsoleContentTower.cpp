/*
 * Shows a row for each of the two castles that exists, and builds the rows anew whenever a stage
 * has loaded. A row's Setup remembers its castle and then binds labels and buttons to it through
 * the shared disposable. The labels follow the castle's observable values, while the buttons write
 * to the stats, whose changes come back through those same bindings.
 */
#include "game/devtools/battle/ConsoleContentTower.h"

#include "game/app/StaticUtilsView.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/devtools/TypedNumber.h"

COMPONENT(ConsoleItemTower);
COMPONENT(ConsoleContentTower);

void ConsoleContentTower::OnStart() {
  ShowCastles();
  GameController::OnEventStageLoaded.Subscribe(subs, [this] { ShowCastles(); });
}

void ConsoleContentTower::ShowCastles() {
  const TowerController& towers = *TowerController::instance;
  for (auto& [castle, parent] : {std::pair<TowerBase*, Ref<Object>>{towers.towerAlly.Get(), parentTowerAlly},
                                 {towers.towerEnemy.Get(), parentTowerMonster}}) {
    // The old row goes first. A side without a castle is left with an empty parent.
    parent->DestroyAllChild();
    if (castle) Instantiate<ConsoleItemTower>(itemTower, *parent).Setup(*castle);
  }
}

void ConsoleItemTower::Setup(TowerBase& castle) {
  // This must come before the calls below: they all subscribe into disposable, and clearing it
  // later would cut the new bindings. It also has to precede UpdateStat, which destroys labels
  // that old subscriptions still point to.
  disposable.Clear();
  tower_ = &castle;
  UpdateHP();
  ApplyBuff(castle.stat.charType);
  UpdateName();
  UpdateStat();
  BindHealth();
  BindFoodAndSkills();
}

void ConsoleItemTower::UpdateHP() {
  Combine<double, double>(tower_->stat.hpRx, tower_->stat.hp_max.GetFinalValueRx())
      .Subscribe(disposable,
                 [this](double hp, double most) { txtTowerHp->SetText(fmt::format("HP: {}/{}", hp, most)); });
}

void ConsoleItemTower::UpdateName() {
  txtTowerTeam->SetText("tower " + EnumName(tower_->stat.teamType));
  txtTowerName->SetText(tower_->index_name);
  txtTowerId->SetText(fmt::format("ID:{}", GetRow<ItemConfig>(tower_->index_name).index_num));
}

void ConsoleItemTower::UpdateStat() {
  using enum GroupStatType;
  parentStat->DestroyAllChild();
  for (GroupStatType type : {food_storage, food_production, food_unit_looting, attack_power, hp_max, atk_spd, move_spd,
                             defence, range_distance, skill_cooldown_time, production_cost, production_time,
                             knockback_rate, knockback_resist, unit_production_limit}) {
    // The subscription keeps a bare pointer to this label, so it must not outlive the label.
    auto line = &Instantiate<Label>(itemStatTower, *parentStat);
    tower_->stat.GetStatParam(type)->GetFinalValueRx().Subscribe(
        disposable, [line, type](double value) { line->SetText(EnumName(type) + ": " + StatText(type, value)); });
  }
}

void ConsoleItemTower::BindHealth() {
  btnCopyTowerId->onClick.Subscribe(disposable, [this] {
    StaticUtils::CopyToClipboard(fmt::format("{}", GetRow<ItemConfig>(tower_->index_name).index_num));
  });
  // A share is what remains of the maximum, not what is taken: at a maximum of 1000, 0.245 leaves
  // about 245 HP, and 0 leaves none.
  const std::pair<Ref<Button>, float> shares[] = {
      {btnDmgTower25P, 0.245f}, {btnDmgTower50P, 0.495f}, {btnDmgTower75P, 0.745f}, {btnKillTower, 0.0f}};
  for (auto& [button, share] : shares)
    button->onClick.Subscribe(disposable, [this, share] {
      // The maximum is read at the click, so a changed one counts.
      tower_->stat.SetHP(tower_->stat.hp_max.GetFinalValue() * static_cast<double>(share));
    });
  btnMaxHPTower->onClick.Subscribe(disposable, [this] {
    constexpr double more = 99999999;
    // The maximum rises first, to make room for the HP added next.
    tower_->stat.hp_max.AddOrUpdateStat(StatType::stat_cheat, more, true);
    tower_->stat.AddHP(more);
  });
}

void ConsoleItemTower::BindFoodAndSkills() {
  btnElixirMax->onClick.Subscribe(disposable, [] {
    AbilityController& skills = *AbilityController::instance;
    const auto* storage = skills.GetBattleSkill(SkillType::food_storage);
    // Without a storage skill in this battle there is neither a cost nor a level to go by.
    if (!storage) return;
    // The food given equals the cost of the storage's top level, and the capacity is then set to
    // that level.
    TowerController::instance->towerAlly->stat.AddFood(storage->GetLevelCost(storage->level_max));
    skills.SetCapacityLevel(storage->level_max);
  });
  // Looked up again at each click instead of being captured, so the buttons act on the castle that
  // is there by then.
  auto enemy = [] { return TowerController::instance->towerEnemy; };
  for (int i = 0; i < std::ssize(btnSkillAdd99); ++i)
    btnSkillAdd99[static_cast<size_t>(i)]->onClick.Subscribe(disposable,
                                                             [enemy, i] { enemy()->SetSkillUseCount(i, 99); });
  btnNoSkill->onClick.Subscribe(disposable, [enemy] { enemy()->SetSkillUsedAll(); });
  btnApplySkillTimes->onClick.Subscribe(disposable, [this, enemy] {
    // Whole seconds only; refused text has already been reported and leaves the cooldown as it
    // was.
    if (auto seconds = TypedNumber<int>(*inputSkillTimes)) enemy()->SetSkillCoolDown(static_cast<float>(*seconds));
  });
}
