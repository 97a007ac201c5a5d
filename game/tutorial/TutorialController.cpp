/*
 * Finds the custom data of a tutorial through its config row, and records a tutorial as done. The
 * two lookups go by tutorialIndexRx, the one that runs, while CompleteTutorial goes by the index
 * it is given.
 */
#include "game/tutorial/TutorialController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/TutorialConfig.h"
#include "game/data/TutorialCustomConfig.h"
#include "game/meta/DeckController.h"
#include "game/meta/StageController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/TutorialModel.h"

namespace {

// Empties the selected deck, then fills it in the order of the entries. An unknown unit still uses
// up its slot: when the second of three is unknown, slots 0 and 2 are filled.
void EquipDeckCustom(const TutorialCustomConfigItem& custom) {
  auto& model = GetPlayerModel<DeckModel>();
  int deck = model.SelectedDeck(), slot = 0;
  DeckController::UnEquipAllDeck(deck, false);
  for (const auto& entry : custom.decks) {
    const ItemConfigItem* unit = GetConfig<ItemConfig>().GetConfig(entry.deck_unit_id);
    if (unit) DeckController::EquipDeck(unit->index_num, slot, deck, false);
    ++slot;
  }
  model.Save();
}

}  // namespace

bool TutorialController::IsTutorialContainCustomData() {
  const auto* row = GetConfig<TutorialConfig>().GetConfig(tutorialIndexRx.Get());
  return row && row->ContainCustomData();
}

// Ask IsTutorialContainCustomData first: that one answers false for a missing row.
const TutorialCustomConfigItem& TutorialController::CustomBattle() {
  return GetRow<TutorialCustomConfig>(GetRow<TutorialConfig>(tutorialIndexRx.Get()).custom_ref);
}

bool TutorialController::IsPlayerPassFirstStage() {
  // Strictly greater: a player who still stands at the first location hasn't passed it.
  return StageController::GetLocationValue(PartType::mode_story) >
         StageController::GetFirstLocation(PartType::mode_story);
}

void TutorialController::CompleteTutorial(const std::string& index) {
  const auto* row = GetConfig<TutorialConfig>().GetConfig(index);
  const auto* custom =
      row && row->ContainCustomData() ? GetConfig<TutorialCustomConfig>().GetConfig(row->custom_ref) : nullptr;
  // Other kinds of custom data leave the deck alone. An index without a row skips this too, but is
  // still marked as done.
  if (custom && custom->tutorialType == TutorialType::deck_setting) EquipDeckCustom(*custom);
  auto& model = GetPlayerModel<TutorialModel>();
  model.SetTutorialComplete(index);
  model.Save();
}
