/*
 * Keeps one pooled row for each unit on the field, with its health, shield, stats and buffs. Rows
 * come from the units already present and then from spawn events; a check in every frame gives
 * them back once they are over. Setup rebinds a used row from scratch. At zero HP the row drops
 * its bindings and shows its last values until the recorded fall is a second old. Loading a stage
 * returns all rows at once.
 */
#include "game/devtools/battle/ConsoleContentUnit.h"

#include "engine/core/Clock.h"
#include "game/app/AssetManager.h"
#include "game/app/StaticUtilsView.h"
#include "game/base/StringHelper.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(ConsoleItemStat);
COMPONENT(ConsoleItemUnit);
COMPONENT(ConsoleContentUnit);

// The page

void ConsoleContentUnit::OnStart() {
  // The events below tell only of later spawns, so units that came before the page was opened are
  // added by hand.
  for (UnitBase* unit : AllyController::instance->GetAlliesAsBase()) OnUnitSpawn(*unit, unit->index_item());
  for (UnitBase* unit : MonsterController::instance->GetMonstersAsBase()) OnUnitSpawn(*unit, unit->index_item());
  auto comes = [this](UnitBase& unit, const std::string& item_index) { OnUnitSpawn(unit, item_index); };
  AllyController::OnEventAllySpawn.Subscribe(subs, comes);
  MonsterController::OnEventMonsterSpawn.Subscribe(subs, comes);
  GameController::OnEventLoadStage.Subscribe(subs, [this] { ResetAll(); });
  EveryFrame(subs, [this](float) { DropThoseWhoLeft(); });
}

void ConsoleContentUnit::OnUnitSpawn(UnitBase& unit, const std::string& item_index) {
  // A unit that already has a row gets no second one.
  if (std::ranges::any_of(spawnedUnits, [&](auto& row) { return row->unit == &unit; })) return;
  Ref<ConsoleItemUnit> row = pool->Spawn<ConsoleItemUnit>("unit");
  const TeamType team = unit.stat.teamType;
  row->object().SetParent(team == TeamType::team ? *parentAlly : *parentMonster);
  // The map starts a team at 0, so its first row is number 0. ResetAll leaves the count alone, and
  // numbers go on rising over later stages.
  row->Setup(unit, item_index, dicUnitSpawned[team]++);
  spawnedUnits.push_back(row);
}

void ConsoleContentUnit::DropThoseWhoLeft() {
  std::erase_if(spawnedUnits, [](const Ref<ConsoleItemUnit>& row) {
    const bool isOver = row->IsOver();
    // The row goes back to the pool in the same step that removes it from the list, so neither
    // keeps it without the other.
    if (isOver) ObjectPool::Despawn(row->object());
    return isOver;
  });
}

void ConsoleContentUnit::ResetAll() {
  pool->DespawnAll();
  spawnedUnits.clear();
}

// A row

void ConsoleItemUnit::Setup(UnitBase& spawned, const std::string& item_index, int number) {
  // A pooled row may still carry its last unit's bindings. They have to end before unit changes,
  // because their callbacks read it.
  disposable.Clear();
  unit = &spawned;
  fallenAt_.reset();
  // Tied to the unit's showing and not to disposable, which is cleared at zero HP and could cut
  // this off before the death is reported.
  unit->isAliveRx.OnChange(unit->showing, [row = Ref<ConsoleItemUnit>(this)](bool isAlive) {
    if (row && !isAlive) row->fallenAt_ = Clock::Now();
  });
  isExpandRx = false;
  txtNumberMark->SetText(fmt::format("{}", number));
  // Hidden until HP or shield changes, which ApplyBar watches for.
  txtNumberMark->object().SetActive(false);
  txtName->SetText(fmt::format("{} -- Lv.{}", item_index, unit->lv));
  imgIcon->SetPicture(unit->stat.teamType == TeamType::team ? LoadItemIcon(item_index) : monster);
  ApplyBuff(unit->stat.charType);
  ApplyBar();
  ApplyStat();
  ApplyButtonEvent();
  // Bound last, since its HP callback may clear disposable, and with it everything that was bound
  // before.
  ApplyObservable();
}

// A unit that fell at 12.0 keeps its row until 13.0, even if the unit itself is gone sooner. With
// no fall recorded, the row is over once the reference is empty.
bool ConsoleItemUnit::IsOver() const { return fallenAt_ ? Clock::Now() >= *fallenAt_ + 1 : !unit; }

void ConsoleItemUnit::ApplyBar() {
  UnitStatBase& stat = unit->stat;
  auto number = [](double value) { return StringHelper::FormatRoundPreciseValue(value, "0.0", 1, false); };
  Combine<double, double>(stat.hpRx, stat.max_hp.GetFinalValueRx())
      .Subscribe(disposable, [this, number](double now, double most) {
        txtHP->SetText(number(now) + "/" + number(most));
        // The bar takes a fraction: 300 of 1200 HP gives 0.25.
        barHP->SetValue(static_cast<float>(now / most));
      });
  Combine(stat.shieldDetail.shieldRx(), stat.defense_shield.GetFinalValueRx())
      .Subscribe(disposable, [this, number](double now, double most) {
        // The total only triggers the update; the three sources are read one by one, to be shown
        // in blue, green and orange.
        auto pool = [&](StatSourceType type) { return number(unit->stat.shieldDetail.GetShield(type)); };
        txtShield->SetText(fmt::format(
            "<color=#0000FF>{}</color> + <color=#00FF00>{}</color> + <color=#FF4500>{}</color>",
            pool(StatSourceType::tower_skill), pool(StatSourceType::unit_skill), pool(StatSourceType::stat_add)));
        // A unit without any shield maximum gets an empty bar instead of a division by zero.
        barShield->SetValue(most > 0 ? static_cast<float>(now / most) : 0);
      });
  Combine<double, double>(stat.hpRx, stat.shieldDetail.shieldRx()).OnChange(disposable, [this] {
    txtNumberMark->object().SetActive(true);
  });
}

void ConsoleItemUnit::ApplyStat() {
  using enum GroupStatType;
  parentStat->DestroyAllChild();
  for (GroupStatType type : {attack_power, crit_rate, crit_dmg, hp_max, defence, atk_spd, move_spd}) {
    auto line = &Instantiate<ConsoleItemStat>(itemStat, *parentStat);
    const StatParam& stat = *unit->stat.GetStatParam(type);
    stat.GetFinalValueRx().Subscribe(disposable, [this, line, &stat](double total) {
      // Critical damage is a percentage on top of the attack: 200 attack with 50 critical damage
      // shows 300.
      if (stat.group() == attack_power)
        txtFinalCritDmg->SetText(
            fmt::format("ATK + CRIT DMG : {}", total + total * unit->stat.crit_dmg.GetFinalValue() / 100));
      line->UpdateStat(stat.group(), stat.GetBaseStat(), stat.GetBuffStat(), stat.GetDebuffStat(), total);
    });
  }
}

void ConsoleItemUnit::ApplyButtonEvent() {
  btnExpand->onClick.Subscribe(disposable, [this] { isExpandRx = !isExpandRx.Get(); });
  btnCopy->onClick.Subscribe(disposable, [this] { StaticUtils::CopyToClipboard(unit->index_item()); });
  btnKill->onClick.Subscribe(disposable, [this] { unit->stat.SetHP(0); });
  btnUnlimitHP->onClick.Subscribe(disposable, [this] {
    constexpr double times = 99999;
    for (StatType ownAndLevels : {StatType::stat_basic_hp_max, StatType::stat_unit_hp_max})
      unit->stat.UpdateStatMultiplier(ownAndLevels, times, times);
    // Filled up only after both multipliers are in, so that the raised maximum is the one read.
    unit->stat.SetHP(unit->stat.hpMax());
  });
}

void ConsoleItemUnit::ApplyObservable() {
  isExpandRx.Subscribe(disposable, [this](bool isExpanded) {
    parentDetail->SetActive(isExpanded);
    // Only the height changes; the width stays as laid out.
    object().SetSize({object().Size().x, isExpanded ? HEIGHT_EXPAND : HEIGHT_DEFAULT});
  });
  unit->stat.hpRx.Subscribe(disposable, [this](double hp) {
    // Ends the buttons' subscriptions too, so a fallen unit can't be killed or healed from its
    // row. The fall itself is still recorded, as that binding lies elsewhere.
    if (hp == 0) disposable.Clear();
  });
}

void ConsoleItemStat::UpdateStat(GroupStatType statType, double baseVal, double buffVal, double debuffVal,
                                 double totalVal) {
  // Speeds get a format of their own. Base, buff, debuff and total share one format, so they can
  // be compared.
  const bool isSpeed = statType == GroupStatType::atk_spd || statType == GroupStatType::move_spd;
  auto show = [&](Ref<Label> label, double value) {
    label->SetText(isSpeed ? StringHelper::FormatRoundPreciseValue(value, "0.000", 4, true)
                           : ConsoleItem::StatText(statType, value));
  };
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteStat(statType));
  txtStatName->SetText(EnumName(statType));
  show(txtBaseValue, baseVal);
  show(txtBuffValue, buffVal);
  show(txtDebuffValue, debuffVal);
  show(txtTotalValue, totalVal);
}
