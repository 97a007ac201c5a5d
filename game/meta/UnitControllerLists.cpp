/*
 * Lists the player's unit cards, fills in the texts of skills and works out what units cost in
 * food. Cards lead through their ally row to attack type, element and food cost; the filters and
 * the food functions share that path. Skill texts take their numbers from the skill and from the
 * status effects it refers to, in an order set by a table for each skill. Deck costs are base
 * costs, and the castle's saving enters only in GetFoodCost.
 */
#include "engine/text/Counting.h"
#include "game/app/LocalizedText.h"
#include "game/app/RichTextHelper.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Formula.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/StatEnums.h"
#include "game/data/UnitAllyConfig.h"
#include "game/data/UnitSkillStatusEffectConfig.h"
#include "game/meta/StatController.h"
#include "game/meta/UnitController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"

namespace {

using Cards = std::vector<const ItemConfigItem*>;

const UnitAllyConfigItem& AllyRow(const ItemConfigItem& card) {
  return GetRow<UnitAllyConfig>(card.ally_unit_detail_ref);
}

void SortByLevel(Cards& cards) {
  auto order = [](const ItemConfigItem* card) {
    // The negated level puts high levels first, and the card's number settles ties: levels 7, 3
    // and 7 for cards 12, 5 and 4 give the order 4, 12, 5.
    return std::pair(-GetPlayerModel<UnitModel>().GetUnitGrowth(card->index_num).Level(), card->index_num);
  };
  std::ranges::sort(cards, {}, order);
}

std::vector<double> SlotCosts(int deck) {
  std::vector<double> costs;
  for (int unit : GetPlayerModel<DeckModel>().GetDeck(deck).GetDecksValue())
    costs.push_back(unit == 0 ? 0 : UnitController::GetBaseFoodCost(unit));
  return costs;
}

}  // namespace

std::vector<const ItemConfigItem*> UnitController::GetSortUnit(FilterType filterType) {
  Cards cards = GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard);
  auto keep = [&](auto test) { std::erase_if(cards, [&](const ItemConfigItem* card) { return !test(*card); }); };
  switch (filterType) {
    case FilterType::all_unit:
      break;
    case FilterType::unit_level:
      SortByLevel(cards);
      break;
    case FilterType::unit_melee:
    case FilterType::unit_range:
      keep([&](const ItemConfigItem& card) {
        // One attack type may belong to several filters, hence a search in a list rather than a
        // comparison.
        return Contains(BulletTypeExt::ToFilterType(AllyRow(card).attack_type), filterType);
      });
      break;
    case FilterType::elemental:
      keep([](const ItemConfigItem& card) { return AllyRow(card).elemental_type != ElementalType::none; });
      break;
    case FilterType::available:
      keep([](const ItemConfigItem& card) { return IsUnitUnlock(card.index_num); });
      break;
    default:
      // An unknown filter is logged and leaves the list whole, so the caller still has cards to
      // show.
      LogError("This filter type does not support {} for sorting Unit", EnumName(filterType));
  }
  return cards;
}

std::vector<const ItemConfigItem*> UnitController::GetSortUnit(
    FilterType filterType, const std::function<bool(const ItemConfigItem&)>& onCompareProperty) {
  Cards cards = GetSortUnit(filterType);
  // Erasing keeps the order of the rest, so a list sorted by level stays sorted.
  std::erase_if(cards, [&](const ItemConfigItem* card) { return !onCompareProperty(*card); });
  return cards;
}

namespace {

/// What fills one place of a skill's description. The effects are those that the skill leaves, counted from 1.
enum class Argument { damage, duration1, duration2, value1, damageOverTime1, growth1, growth2 };

/// The places of each hero's text.
const std::vector<Argument>& ArgumentsOf(const std::string& skill) {
  using enum Argument;
  // The order within a line is the order of the places in the text, which is why one of them has
  // growth2 before growth1. An empty line is a text without places; a skill without a line throws
  // below, so a new skill needs one here.
  static const std::map<std::string, std::vector<Argument>> arguments = {
      {"skill_level_unit_active_caesar_shield_01", {duration1, growth1}},
      {"skill_level_unit_active_leonidas_spear_01", {damage}},
      {"skill_level_unit_active_tristan_archer_01", {damage, duration1}},
      {"skill_level_unit_active_ziravarad_uverezu_dezid_01", {damage}},
      {"skill_level_unit_active_joan_paladin_01", {duration1, growth1, growth2}},
      {"skill_level_unit_active_saintgermain_wizard_01", {damage, growth1, growth2}},
      {"skill_level_unit_active_knut_warrior_01", {damage}},
      {"skill_level_unit_active_hashashin_assassin_01", {}},
      {"skill_level_unit_active_marksman_gunner_01", {damage}},
      {"skill_level_unit_active_valkyrie_sword_01", {damage, duration1, growth1}},
      {"skill_level_unit_active_daroza_vuzavu_01", {damage, value1, duration1, damageOverTime1}},
      {"skill_level_unit_active_minerva_spear_01", {damage}},
      {"skill_level_unit_active_artemis_archer_01", {damage, duration1, growth2, growth1}},
      {"skill_level_unit_active_odin_cavalry_melee_01", {damage, value1, duration1}},
      {"skill_level_unit_active_venus_fairy_01", {growth1, duration2, growth2}},
      {"skill_level_unit_active_hecate_wizard_01", {damage, value1, duration1, damageOverTime1}},
      {"skill_level_unit_active_hercules_warrior_01", {damage, value1, duration1}},
  };
  if (auto found = arguments.find(skill); found != arguments.end()) return found->second;
  throw Error("ArgumentsOf (game/meta/UnitControllerLists.cpp) has no line for \"{}\"", skill);
}

// Turns an Argument into the text or number for its place. It keeps a reference to the skill and a
// pointer into the effect table, owning neither, so it is meant to be used at once and dropped.
class SkillText {
 public:
  SkillText(const UnitSkillConfigItem& skill, int maxLevel, int level)
      : skill_(skill), maxLevel_(maxLevel), level_(level) {
    // Without a status effect `effects_` stays null, and At() then answers null for every place.
    if (skill.ContainStatusEffect())
      effects_ = &GetRow<UnitSkillStatusEffectConfig>(skill.status_effect_ref).attributes;
  }

  TextParameter operator()(Argument argument) const {
    using enum Argument;
    switch (argument) {
      case damage:
        return skill_.skill_dmg_per;
      case duration1:
      case duration2:
        if (const Effect* effect = At(argument == duration1 ? 0 : 1)) return effect->duration_time;
        // A missing effect still gives an empty parameter, so that those after it keep their
        // places in the text.
        return "";
      case value1:
        // An effect that is asked for a value or a growth must have at least one stat, as the
        // first is read unchecked.
        if (const Effect* effect = At(0)) return effect->stats[0].GetStatValue(level_);
        return "";
      case damageOverTime1:
        if (const Effect* effect = At(0)) return effect->dot_damage_skill;
        return "";
      // Takes growth1 and growth2. A new Argument without a case of its own would land here too
      // and be read as the growth of the second effect.
      default:
        return Growth(At(argument == growth1 ? 0 : 1));
    }
  }

 private:
  using Effect = UnitSkillStatusEffectConfigItem::Attribute;

  /// The skill may leave fewer.
  const Effect* At(size_t place) const { return effects_ && place < effects_->size() ? &(*effects_)[place] : nullptr; }

  /// The value now and, unless the unit can't rise, after the next level.
  std::string Growth(const Effect* effect) const {
    auto value = [&](int level) {
      return Counting::Percent(effect ? TextParameter(effect->stats[0].GetStatValue(level)).Text() : "");
    };
    // With a highest level of 20, a unit at 19 shows the values of 19 and 20, while at 20 only its
    // own is shown, since there is nothing to read for 21.
    if (level_ + 1 > maxLevel_) return value(level_);
    return fmt::format("{} {} <color=#00FFFF>{}</color>", value(level_),
                       RichTextHelper::GetSpriteName(RichTextHelper::STAT_ARROW_RICH_TAG), value(level_ + 1));
  }

  const UnitSkillConfigItem& skill_;
  int maxLevel_, level_;
  const std::vector<Effect>* effects_ = nullptr;
};

}  // namespace

LocalizedParameter UnitController::GetKeySkillDescription(const UnitSkillConfigItem& skCfg, int max_level, int lv) {
  LocalizedParameter text{.key = skCfg.tooltip_text};
  SkillText fill(skCfg, max_level, lv);
  // Parameters are matched by position, so they are added strictly in the table's order.
  for (Argument argument : ArgumentsOf(skCfg.index_name)) text.parameters.push_back(fill(argument));
  return text;
}

double UnitController::GetBaseFoodCost(const std::string& index_name) {
  return AllyRow(GetRow<ItemConfig>(index_name)).production_food_cost;
}
double UnitController::GetBaseFoodCost(int index_num) {
  return AllyRow(GetRow<ItemConfig>(index_num)).production_food_cost;
}

std::vector<double> UnitController::GetDescendingCost(int deck) {
  std::vector<double> costs = SlotCosts(deck);
  // GetHigherCost relies on this falling order: after the first cost within the limit, all the
  // others are within it too.
  std::ranges::sort(costs, std::greater());
  return costs;
}

double UnitController::GetHigherCost(int deck, double maximumFood, int rank) {
  std::vector<double> costs = GetDescendingCost(deck);
  auto first = std::ranges::find_if(costs, [&](double cost) { return cost <= maximumFood; });
  // For costs 9, 6, 4, 0 with a maximum of 6, the first within it is at 1; rank 2 adds one and
  // gives 4. If none is within it, counting starts at the dearest. `rank` has to be at least 1.
  auto index = static_cast<size_t>(first == costs.end() ? 0 : first - costs.begin()) + static_cast<size_t>(rank - 1);
  // A rank beyond the list is held at the cheapest: rank 5 in that example would be place 5 and
  // becomes 3, which costs 0. A deck without any slots makes at() throw.
  return costs.at(std::min(index, costs.size() - 1));  // only the last one may be within it
}

double UnitController::GetFoodTowerBuff() {
  return StatController::GetParamTower(GroupStatType::production_cost).GetFinalValue();
}
double UnitController::GetFoodCost(const std::string& index_name, double towerBuff) {
  // The saving is applied to the base cost at the time of the call, so a price that was kept
  // doesn't follow later changes of the tower.
  return Formula::GetFinalProductionCost(GetBaseFoodCost(index_name), towerBuff);
}
