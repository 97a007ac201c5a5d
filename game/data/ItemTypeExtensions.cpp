/*
 * Translates currencies, item types and ranks into the item references, resource categories and
 * colours that go with them. currencyItems serves both directions between a currency and its item:
 * ToItemIndex reads it by position, ToCurrencyType through a map built from it. The other
 * translations are fixed pairs or built from names, with a fallback for values that don't fit.
 */
#include "game/data/ItemTypeExtensions.h"

#include <array>
#include <unordered_map>

#include "game/data/LogEnums.h"
#include "game/data/Match.h"

namespace {

/// In the order of CurrencyType.
const std::array<std::string, static_cast<size_t>(CurrencyType::count)> currencyItems = {
    "item_resource_gem",
    "item_resource_gold",
    "item_resource_powerstone_atk_dmg",
    "item_resource_powerstone_def",
    "item_resource_powerstone_hp_max",
    "item_resource_powerstone_atk_spd",
    "item_resource_powerstone_mov_spd",
    "item_resource_powerstone_cri_rate",
    "item_resource_food",
    "item_resource_summon_ticket",
    "item_resource_stage_story_sweep_ticket",
    "item_attendance_pass_ticket",
    "item_stage_pass_ticket",
    "item_summon_pass_ticket",
    "item_resource_star_promotion_01",
    "item_resource_star_promotion_02",
    "item_resource_star_promotion_03",
    "item_resource_star_promotion_04",
    "item_resource_pickup_summon_ticket",
    "item_resource_unitcard_select_ticket_common",
    "item_resource_unitcard_select_ticket_rare",
    "item_resource_unitcard_select_ticket_legend",
    "item_resource_unitcard_select_ticket_superlegend",
    "item_stage_part1_pass_ticket",
    "item_stage_part2_pass_ticket",
    "item_stage_part3_pass_ticket",
    "item_stage_part4_pass_ticket",
    "item_resource_common_summon_ticket",
    "item_resource_rare_summon_ticket",
    "item_resource_legend_summon_ticket",
    "item_resource_superlegend_summon_ticket",
    "item_stage_part5_pass_ticket",
    "item_stage_part6_pass_ticket",
    "item_stage_part7_pass_ticket",
    "item_resource_endless_wave_point",
};
// ToItemIndex returns a reference, so its answer for a number outside the table has to live on
// after the call.
const std::string noItem;

}  // namespace

const std::string& CurrencyTypeExtension::ToItemIndex(CurrencyType type) {
  // A negative number such as -1 turns into a huge size_t, so the one comparison below rejects it
  // as well as numbers past the end.
  auto number = static_cast<size_t>(type);
  return number < currencyItems.size() ? currencyItems[number] : noItem;
}

CurrencyType CurrencyTypeExtension::ToCurrencyType(const std::string& index) {
  // Built on the first call and kept; C++ runs the initialiser once even if several threads arrive
  // together. The keys are views of the strings in currencyItems, which is const and outlives the
  // calls.
  static const auto types = [] {
    std::unordered_map<std::string_view, CurrencyType> all;
    // The position is the number of the currency: "item_resource_gold" stands at place 1 and so
    // gives the CurrencyType of value 1. A string put in the wrong place would shift both
    // directions.
    for (size_t i = 0; i < currencyItems.size(); ++i) all[currencyItems[i]] = static_cast<CurrencyType>(i);
    return all;
  }();
  auto found = types.find(index);
  return found == types.end() ? CurrencyType::undefined : found->second;
}

ResourceCategoryType CurrencyTypeExtension::ToMoneyResource(CurrencyType type, bool isPaid) {
  using C = CurrencyType;
  using R = ResourceCategoryType;
  // isPaid matters only for gems and gold; the two tickets have one category whether paid for or
  // not.
  return Match<C, R>(type,
                     {{C::gem, isPaid ? R::PaidGem : R::FreeGem},
                      {C::gold, isPaid ? R::PaidGold : R::FreeGold},
                      {C::summon_ticket, R::SummonTicket},
                      {C::sweep_ticket, R::SweepTicket}},
                     R::none);
}

ResourceCategoryType ItemTypeExtension::ToResourceCategory(ItemType type) {
  using I = ItemType;
  using R = ResourceCategoryType;
  // All three kinds of pieces fall into one category, so the item type can't be told from the
  // result.
  return Match<I, R>(type,
                     {{I::unitcard, R::Unit},
                      {I::treasure_item, R::Treasure},
                      {I::unitpiece, R::Piece},
                      {I::share_unitpiece, R::Piece},
                      {I::towerpiece, R::Piece}},
                     R::none);
}

namespace {

// The colour as 0xRRGGBB, white for ranks that units don't have.
uint32_t RgbOfRank(RankType type) {
  return Match<RankType, uint32_t>(type,
                                   {{RankType::common, 0x81C2FF},
                                    {RankType::rare, 0x7CD47E},
                                    {RankType::legend, 0xFF8181},
                                    {RankType::superlegend, 0xCA77FE}},
                                   0xFFFFFF);
}

}  // namespace

std::string RankTypeExtensions::ToHexColor(RankType type) {
  // Padded to six capital digits, so common gives "#81C2FF". Other ranks get the short form and
  // never reach the table.
  return IsUnitRank(type) ? fmt::format("#{:06X}", RgbOfRank(type)) : "#fff";
}
// Needs no check of the rank, since RgbOfRank already falls back to white.
Color RankTypeExtensions::ToColorRank(RankType type) { return Color::Hex(RgbOfRank(type)); }
std::string RankTypeExtensions::ToSharedUnitPieceItemIndex(RankType type) {
  // The reference is put together from the name of the rank, so renaming a rank also changes which
  // item is looked for.
  return IsUnitRank(type) ? "item_share_unitpiece_" + EnumName(type) : "";
}
