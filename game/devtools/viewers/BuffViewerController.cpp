/*
 * Remembers the units that came while the switch was on and spawns one pooled item for each buff
 * that targets them. When CombatBuffController notifies a change, all rows are thrown away and
 * built again, because an item keeps the level it was set up with.
 */
#include "game/devtools/viewers/BuffViewerController.h"

#include "game/app/AssetManager.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/EffectEnums.h"
#include "game/data/Match.h"
#include "game/data/StatTypeExtensions.h"

COMPONENT(BuffViewerController);
COMPONENT(ItemBuffViewer);

void BuffViewerController::OnStart() {
  BattleViewer::OnStart();
  CombatBuffController::instance->notifyBuffRx.OnChange(subs, [this] { ShowAll(); });
}

void BuffViewerController::ResetView() {
  // The list goes together with the items, or the next change of buffs could bring back rows for
  // units of the last stage.
  units_.clear();
  BattleViewer::ResetView();
}

void BuffViewerController::Watch(UnitBase& unit) {
  units_.emplace_back(&unit);
  ShowRows(unit);
}

void BuffViewerController::ShowAll() {
  pool->DespawnAll();
  // Units that are gone must be dropped first, since the loop below dereferences each reference.
  std::erase_if(units_, [](const ObjectRef& unit) { return !unit; });
  for (const ObjectRef& unit : units_) ShowRows(*unit);
}

void BuffViewerController::ShowRows(IObjectBase& unit) {
  constexpr int inLine = 3;
  int count = 0;
  auto show = [&](const ShopBuff& buff, int level, float up) {
    if (!Contains(buff.Targets(), &unit)) return;
    // Three to a line: counts 0, 1 and 2 give x -1, 0 and 1 at y -1. Count 3 starts the next line
    // at x -1, with y 0 when `up` is 1 and y -2 when it is -1.
    Vec2 place{static_cast<float>(count % inLine - 1), up * static_cast<float>(count / inLine) - 1};
    pool->Spawn<ItemBuffViewer>("buff_unit")->Setup(*buff.att, level, unit, place);
    ++count;
  };
  CombatBuffController& buffs = *CombatBuffController::instance;
  for (BuffType type : {BuffType::buy_buff_shop, BuffType::buy_buff})
    for (const CombatBuff* buff : buffs.GetBuffs(type)) show(*buff, buff->stackBuffCountRx.Get(), 1);
  // The count runs on from the combat buffs: after four of them the first booster stands at x 0, y
  // -2.
  for (const BoosterBuff* buff : buffs.GetBoosterBuffs()) show(*buff, buff->lv, -1);
}

void ItemBuffViewer::Setup(const BuffShopConfigItem::Attribute& att, int level, IObjectBase& unit, Vec2 offset) {
  // Pictures, sign and colour all go by the side the buff is aimed at, not by the sign of the
  // value.
  const bool isOurs = ApplyTargetTypeExtension::ToTeamType(att.apply_target) == TeamType::team;
  imgBg->SetPicture(isOurs ? srBgAlly : srBgEnemy);
  imgStatus->SetPicture(isOurs ? srBuffUp : srBuffDown);
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteBuffSkill(att.resource_icon));
  std::string lines;
  for (const auto& [stat, value] : att.GetStats(level))
    lines +=
        fmt::format("{}{}{}%\n", EnumName(GroupStatTypeExtension::ToGroupStatType(stat)), isOurs ? "+" : "-", value);
  txtStat->SetColor(isOurs ? good : bad);
  txtStat->SetText(lines);
  Follow(unit, CharacterPartType::body, offset);
}
