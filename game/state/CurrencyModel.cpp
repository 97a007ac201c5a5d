/*
 * Keeps an amount for each currency and a list of those never held. One table ties a currency to
 * its field, the name given to the stream and the model version that brought it; ReadOrWrite and
 * GetRx both go by it, and the other methods reach the amounts through GetRx. Add also takes the
 * currency off the list. OnModelLoaded sets that list right once and needs the amounts in place by
 * then.
 */
#include "game/state/CurrencyModel.h"

#include <utility>

#include "game/base/StaticUtilsConvert.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"

namespace {

/// In the order of the file.
struct Amount {
  int since;
  CurrencyType type;
  const char* name;
  Rx<int64_t> CurrencyModel::* field;
};
// #field makes the field's name the text given to the stream, so renaming a field changes that
// text too.
#define AMOUNT(since, type, field) {since, CurrencyType::type, #field, &CurrencyModel::field}
// A new row needs a new, higher version, matched by ModelVersion; under an old number it would be
// looked for in files that lack it.
const Amount amounts[] = {
    AMOUNT(1, gem, gemRx),
    AMOUNT(1, gold, goldRx),
    AMOUNT(1, powerstone_atk_dmg, powerstone_atk_dmgRx),
    AMOUNT(1, powerstone_def, powerstone_defRx),
    AMOUNT(1, powerstone_hp_max, powerstone_hp_maxRx),
    AMOUNT(1, powerstone_atk_spd, powerstone_atk_spdRx),
    AMOUNT(1, powerstone_mov_spd, powerstone_mov_spdRx),
    AMOUNT(1, powerstone_cri_rate, powerstone_cri_rateRx),
    AMOUNT(1, summon_ticket, summonTicketRx),
    AMOUNT(1, sweep_ticket, sweepTicketRx),
    AMOUNT(2, attendance_pass_ticket, attendancePassTicketRx),
    AMOUNT(2, stage_pass_ticket, stagePassTicketRx),
    AMOUNT(2, summon_pass_ticket, summonPassTicketRx),
    AMOUNT(3, star_piece_common, starPieceCommonRx),
    AMOUNT(3, star_piece_rare, starPieceRareRx),
    AMOUNT(3, star_piece_legend, starPieceLegendRx),
    AMOUNT(3, star_piece_superlegend, starPieceSuperLegendRx),
    AMOUNT(4, pickup_summon_ticket, pickupSummonTicketRx),
    AMOUNT(5, unitcard_select_ticket_common, unitSelectTicketCommonRx),
    AMOUNT(5, unitcard_select_ticket_rare, unitSelectTicketRareRx),
    AMOUNT(5, unitcard_select_ticket_legend, unitSelectTicketLegendRx),
    AMOUNT(5, unitcard_select_ticket_superlegend, unitSelectTicketSuperLegendRx),
    AMOUNT(5, item_stage_part1_pass_ticket, passPartOneRx),
    AMOUNT(5, item_stage_part2_pass_ticket, passPartTwoRx),
    AMOUNT(5, item_stage_part3_pass_ticket, passPartThreeRx),
    AMOUNT(5, item_stage_part4_pass_ticket, passPartFourRx),
    AMOUNT(6, select_grade_ticket_common, selectGradeTicketCommonRx),
    AMOUNT(6, select_grade_ticket_rare, selectGradeTicketRareRx),
    AMOUNT(6, select_grade_ticket_legend, selectGradeTicketLegendRx),
    AMOUNT(6, select_grade_ticket_superlegend, selectGradeTicketSuperLegendRx),
    AMOUNT(7, item_stage_part5_pass_ticket, passPartFiveRx),
    AMOUNT(8, item_stage_part6_pass_ticket, passPartSixRx),
    AMOUNT(8, item_stage_part7_pass_ticket, passPartSevenRx),
    AMOUNT(9, endless_wave_point, endlessWavePointRx),
};

}  // namespace

void CurrencyModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model CurrencyModel has invalid version={0}");
  // Version 3 gives the amounts of 1, then typeNotCollected, then the amounts of 2 and of 3; rows
  // of 4 and later keep their present values.
  for (int since = 1; since <= version; ++since) {
    for (const Amount& amount : amounts)
      if (amount.since == since) stream.ReadOrWriteRxLong(this->*amount.field, amount.name);
    if (since == 1) stream.ReadOrWriteRxListEnum(typeNotCollected, "typeNotCollected");
  }
  if (version >= 10) stream.ReadOrWriteBool(isCollectedKnown, "isCollectedKnown");
}

void CurrencyModel::OnModelInitializing() {
  // Food is left out because it has no amount and Add would throw.
  for (const ItemConfigItem* item : GetConfig<ItemConfig>().GetConfigs(ItemType::resource))
    if (auto type = CurrencyTypeExtension::ToCurrencyType(item->index_name);
        item->start_amount != 0 && type != CurrencyType::food)
      Add(type, item->start_amount);
}

/// A new player has no list yet. Older games kept exactly those on it that the player began with, until he had earned
/// some; for their players it is made anew, as far as what they hold now can tell.
void CurrencyModel::OnModelLoaded() {
  // The flag is set even when the method goes on, so the list is examined only once.
  if (std::exchange(isCollectedKnown, true)) return;
  // An old list is kept only if it has entries and each has an item with a start amount of 0. A
  // single one that starts with, say, 100 gets the list rebuilt.
  bool isRight = !typeNotCollected.empty();
  for (CurrencyType type : typeNotCollected) {
    const ItemConfigItem* item = GetConfig<ItemConfig>().GetConfig(type);
    isRight = isRight && item && item->start_amount == 0;
  }
  if (isRight) return;
  std::vector<CurrencyType> missing;
  for (const ItemConfigItem* item : GetConfig<ItemConfig>().GetConfigs(ItemType::resource)) {
    CurrencyType type = CurrencyTypeExtension::ToCurrencyType(item->index_name);
    // Food stays off the list, since Get answers -1 for it, not 0.
    if (item->start_amount == 0 && Get(type) == 0) missing.push_back(type);
  }
  typeNotCollected.Assign(std::move(missing));
}

Rx<int64_t>* CurrencyModel::GetRx(CurrencyType type) {
  for (const Amount& amount : amounts)
    if (amount.type == type) return &(this->*amount.field);
  return nullptr;
}

int64_t CurrencyModel::Get(CurrencyType type) {
  const Rx<int64_t>* amount = GetRx(type);
  return amount ? amount->Get() : -1;
}

// Does nothing for a type without an amount, so SetDicCurrency can take back the -1 that
// GetDicCurrency gives for food. No maximum applies here.
void CurrencyModel::Set(CurrencyType type, int64_t val) {
  if (Rx<int64_t>* amount = GetRx(type)) *amount = val;
}

void CurrencyModel::Add(CurrencyType type, int64_t val) {
  const ItemConfigItem* item = GetConfig<ItemConfig>().GetConfig(type);
  // Checked before Collect, so a failed call changes nothing.
  if (!item || !GetRx(type)) throw Error("{} can't be added to what the player holds", EnumName(type));
  Collect(type);
  const int64_t held = Get(type), room = item->amount_max - held;
  // With 95 held, a maximum of 100 and val 20, room is 5 and the result 100. Taking the smaller
  // number first keeps a huge val out of the sum.
  Set(type, held + std::min(val, room));
}

// A shortage is not reported: 30 held less 50 gives 0, so whoever must know asks Get first. The
// currency still counts as collected at 0.
void CurrencyModel::Subtract(CurrencyType type, int64_t val) {
  if (!GetRx(type)) throw Error("{} can't be taken from what the player holds", EnumName(type));
  Set(type, std::max<int64_t>(0, Get(type) - val));
}

OrderedMap<std::string, int64_t> CurrencyModel::GetDicCurrency() {
  OrderedMap<std::string, int64_t> dic;
  // Relies on endless_wave_point being the highest number in the enum; a currency above it would
  // be left out.
  for (int type = 0; type <= static_cast<int>(CurrencyType::endless_wave_point); ++type)
    dic.Add(EnumName(static_cast<CurrencyType>(type)), Get(static_cast<CurrencyType>(type)));
  return dic;
}

void CurrencyModel::SetDicCurrency(const OrderedMap<std::string, int64_t>& dic) {
  for (const auto& [name, amount] : dic) Set(StaticUtils::StringToEnum<CurrencyType>(name), amount);
}
