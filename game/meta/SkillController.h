#pragma once
#include <string>
#include <utility>

#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "game/app/Refusal.h"
#include "game/data/BattleSkillLevelConfig.h"

/// The castle's skills that are sold by their uses, and when units know theirs. A skill sells on better and better or
/// worse and worse terms, one option after the other, until its offers start over.
namespace SkillController {

using PurchaseAttribute = BattleSkillLevelConfigItem::PurchaseAttribute;

/// The option that holds now.
const PurchaseAttribute& GetPurchaseAttribute(const std::string& indexSkill);
const PurchaseAttribute& GetPurchaseAttribute(const BattleSkillLevelConfigItem& cfg);
/// What the next purchase costs.
int64_t GetPurchaseCost(const std::string& indexSkill);
Refusal WhyNotBuyBattleSkill(const std::string& indexSkill);
inline bool CanBuyBattleSkill(const std::string& indexSkill) { return !WhyNotBuyBattleSkill(indexSkill); }
/// The same, live, for one option.
Observable<bool> GetObservableCanBuyBattleSkill(const std::string& indexSkill, int currentIndex);
bool IsSoldOut(const std::string& indexSkill);
Observable<bool> GetObservableSoldOut(const std::string& indexSkill);
/// False when it can't be bought. `detail` goes into the log.
bool BuyBattleSkill(const std::string& indexSkill, const std::string& detail = "", const std::string& adLogId = "");
inline Event<std::string, int> onBought;  // the skill and its uses: the battle that runs adds them
/// Uses as a reward. Saves.
void ReceiveBattleSkill(const std::string& indexSkill, int value);

Refusal WhyNotRefresh();
inline bool CanBuyRefreshBattleSkill() { return !WhyNotRefresh(); }
Observable<bool> GetObservableCanBuyRefreshBattleSkill();
bool BuyRefreshBattleSkill();
/// Every skill sells as at first. What the player has stays.
void RefreshBattleSkill();

/// All that an item's skill group gives a castle.
std::vector<const BattleSkillLevelConfigItem*> SkillsOf(const std::string& item_ref);
/// What it does and how strongly, in the language of the moment.
std::string TooltipText(const BattleSkillLevelConfigItem& row);
Refusal WhyLocked(const BattleSkillLevelConfigItem& row);
inline bool IsAbilityUnlock(const BattleSkillLevelConfigItem& row) { return !WhyLocked(row); }

/// Whether a unit of that level knows the skill.
bool IsSkillUnitUnlocked(const std::string& index_sk, int val);

}  // namespace SkillController
