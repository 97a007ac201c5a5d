/*
 * Lists the running buffs that reach a unit or a castle. ApplyBuff listens for buff notifications
 * and only ever adds lines; each line rewrites its own text as the duration runs and destroys its
 * object when the buff expires. The listener lives in disposable, so a row must clear that before
 * it is bound to another character type.
 */
#include "game/devtools/battle/ConsoleItem.h"

#include "game/battle/units/CombatBuffController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StatTypeExtensions.h"

COMPONENT(ConsoleItemTextBuff);

void ConsoleItem::ApplyBuff(CharacterType type) {
  parentTextBuff->DestroyAllChild();
  CombatBuffController::instance->notifyBuffRx.Subscribe(disposable, [this, type] {
    for (auto& [indexNum, buff] : CombatBuffController::instance->GetRunningBuffs()) {
      auto lines = parentTextBuff->GetBelow<ConsoleItemTextBuff>();
      // Every notification walks through all running buffs, so those already listed are skipped by
      // identity.
      if (buff->Covers(type) && std::ranges::none_of(lines, [&](auto* line) { return line->Shows(*buff); }))
        Instantiate<ConsoleItemTextBuff>(itemTextBuff, *parentTextBuff).Setup(indexNum, *buff);
    }
  });
}

std::string ConsoleItem::StatText(GroupStatType type, double value) {
  return GroupStatTypeExtension::FormatStringStat(type, value,
                                                  {.checkPercentGroup = true, .forceDecimalIfStatTwoDecimal = true});
}

void ConsoleItemTextBuff::Setup(int indexNum, ShopBuff& running) {
  // Set before the subscription below, whose callback reads it through Text.
  buff_ = &running;
  const std::string& name = GetConfig<BuffShopConfig>().GetConfig(indexNum)->index_name;
  running.cmdBuffExpired.Subscribe(subs, [this] { object().Destroy(); });
  Combine(CombatBuffController::instance->notifyBuffRx, running.durationRx).Subscribe(subs, [this, name] {
    txt->SetText(Text(name));
  });
}

std::string ConsoleItemTextBuff::Text(const std::string& name) const {
  const bool isForStage = buff_->att->duration_type == DurationType::stage;
  // A buff for the stage has no seconds to count down, so fixed words stand in their place.
  const std::string left = isForStage ? "During stage" : fmt::format("{}s", buff_->duration());
  const bool isBooster = dynamic_cast<const BoosterBuff*>(buff_.Get());
  std::string text;
  for (const auto& [type, value] : buff_->att->GetStats(buff_->StatLevel())) {
    const std::string stat = fmt::format("[{}] \n [{}:{}] \n [{}]", name, EnumName(type), value, left);
    text = isBooster ? stat : text + stat + " \n";  // of a booster's stats the last one
  }
  return text;
}
