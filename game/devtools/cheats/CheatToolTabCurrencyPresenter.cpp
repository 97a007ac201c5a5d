/*
 * Builds a row for each entry of a fixed currency table and turns presses into writes to the
 * player's purse. A row's two buttons pack its type and typed amount into an input struct, one
 * that overwrites and one that adds, and the struct's ClaimReward changes the purse, saves once
 * and reports. The mass button takes the overwriting path with the maximum of the entries marked
 * for it, so its amounts and the rows' limits both come from the item config.
 */
#include "game/devtools/cheats/CheatToolTabCurrencyPresenter.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/devtools/Tell.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(CheatToolTabCurrencyPresenter);

namespace {

struct Row {
  CurrencyType type;
  // When false, the mass button leaves the balance as it is, though the currency still gets its
  // own row.
  bool isInSetAll = true;
};
constexpr Row rows[] = {{CurrencyType::gold},
                        {CurrencyType::gem},
                        {CurrencyType::summon_ticket, false},
                        {CurrencyType::pickup_summon_ticket, false},
                        {CurrencyType::sweep_ticket, false},
                        {CurrencyType::star_piece_common},
                        {CurrencyType::star_piece_rare},
                        {CurrencyType::star_piece_legend},
                        {CurrencyType::star_piece_superlegend},
                        {CurrencyType::unitcard_select_ticket_common},
                        {CurrencyType::unitcard_select_ticket_rare},
                        {CurrencyType::unitcard_select_ticket_legend},
                        {CurrencyType::unitcard_select_ticket_superlegend},
                        {CurrencyType::select_grade_ticket_common},
                        {CurrencyType::select_grade_ticket_rare},
                        {CurrencyType::select_grade_ticket_legend},
                        {CurrencyType::select_grade_ticket_superlegend}};

std::string Caption(CurrencyType type) {
  return type == CurrencyType::gold ? "Gold" : type == CurrencyType::gem ? "Gem" : EnumName(type);
}

int64_t Most(CurrencyType type) { return GetConfig<ItemConfig>().GetConfig(type)->amount_max; }

}  // namespace

void CheatToolTabCurrencyPresenter::OnStart() {
  for (const Row& each : rows) {
    auto& row = Instantiate<CheatToolSetValueCurrencyPresenter>(setValueTemplates, *parent);
    // The amount is read at the press, so the row is held by reference, while the type is copied
    // because `each` ends with its loop pass. GetValue may hand over more than the limit if the
    // number was typed with points.
    row.Set(Caption(each.type), {{Most(each.type)}},
            [&row, type = each.type] { CheatToolCurrencyInput{{{type, row.GetValue()}}}.ClaimReward(); });
    row.SetAdd([&row, type = each.type] { CheatToolCurrencyInputAdd{{{type, row.GetValue()}}}.ClaimReward(); });
    row.FollowMassEdit(*massAllValues);
  }
  massAllValues->Set([] { CheatToolCurrencyInput::CreateAllMaxCurrency().ClaimReward(); });
}

CheatToolCurrencyInput CheatToolCurrencyInput::CreateAllMaxCurrency() {
  CheatToolCurrencyInput input;
  for (const Row& row : rows)
    if (row.isInSetAll) input.dCurrency[row.type] = Most(row.type);
  return input;
}

void CheatToolCurrencyInput::ClaimReward() const {
  auto& purse = GetPlayerModel<CurrencyModel>();
  for (const auto& [type, amount] : dCurrency) purse.Set(type, amount);
  purse.Save();
  TellDone("Cheated successfully");
}

void CheatToolCurrencyInputAdd::ClaimReward() const {
  auto& purse = GetPlayerModel<CurrencyModel>();
  // Starting from 300 gold, an amount of 50 ends at 350 here, where the overwriting input would
  // leave 50.
  for (const auto& [type, amount] : dCurrency) purse.Add(type, amount);
  purse.Save();
  TellDone("Cheated add successfully");
}
