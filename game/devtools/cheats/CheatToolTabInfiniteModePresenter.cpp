/*
 * Takes wishes for the infinite mode in the menu and carries them out in battle. The tab's inputs
 * either change the player's model or a running battle at once, or leave a first wave and chosen
 * cards in the variables below. InfiniteCheats reads those inside the battle: the wave when it is
 * created, the cards whenever a page is offered.
 */
#include "game/devtools/cheats/CheatToolTabInfiniteModePresenter.h"

#include <algorithm>
#include <limits>

#include "game/app/PopupManager.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/InfiniteModeGameController.h"
#include "game/battle/flow/InfinityCardController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/WaveController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/devtools/Tell.h"
#include "game/devtools/TypedNumber.h"
#include "game/devtools/cheats/PopupCheatToolInfiniteCardSelection.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(CheatToolTabInfiniteModePresenter);
COMPONENT(InfiniteCheats);

namespace {

constexpr int most = std::numeric_limits<int>::max();
/// The game counts on from there.
int WithRoom(int waves) { return std::min(waves, 2'000'000'000); }

int firstWave = 0;  // of the next battle; 0: its own
std::vector<CheatToolInfiniteCardInput> cards;

Task<> ChooseCard(int index, int wave) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupCheatToolInfiniteCardSelection>();
  popup->Setup(index, wave);
}

}  // namespace

void CheatToolTabInfiniteModePresenter::OnStart() {
  pointSetValue->Set("point", {{most}, 1},
                     [this] { CheatToolInfinitePointInput{pointSetValue->GetInt()}.ClaimReward(); });
  waveSetValue->Set("wave start", {{most}, 1},
                    [this] { CheatToolInfiniteWaveInput{waveSetValue->GetInt()}.ClaimReward(); });
  for (size_t i = 0; i < btnSelectCard.size(); ++i)
    btnSelectCard[i]->onClick.Subscribe(subs, [this, index = static_cast<int>(i)] {
      // Where the text yields no number from 0 up, the wave is 0. The popup task is detached
      // because a click handler can't wait for it.
      ChooseCard(index, NumberFrom(waveCardSetValue->Text(), 0, most).value_or(0)).Detach();
    });
  btnResetAll->onClick.Subscribe(subs, [] {
    // This empties the list only; a page that has already been altered isn't offered anew.
    cards.clear();
    TellDone("All cards come by chance again");
  });
}

void CheatToolInfinitePointInput::ClaimReward() const {
  auto& model = GetPlayerModel<GameModeInfinityModel>();
  // Only the cleared waves change; the highest clear stays as it was.
  model.infiniteModeWaveClearRx = WithRoom(point);
  model.Save();
  TellDone("Cheated infinite point successfully");
}

void CheatToolInfiniteWaveInput::ClaimReward() const {
  const Ref<InfinityCardController>& pages = InfinityCardController::instance;
  if (pages && pages->isHaveCardToPick())  // the wave that waits behind them would come too
    return TellRefused("Pick the cards first");
  // The controller's instance tells whether an infinite battle is running; its absence means the
  // wave has to be kept for the next one.
  if (pages) {
    // The start is set before LoadWave, and the field is emptied in between by taking all health
    // from both sides.
    BattleChoice::waveStartRx = WithRoom(wave);
    for (Ally* ally : AllyController::instance->GetAllies()) ally->stat.SetHP(0);
    for (Enemy* enemy : MonsterController::instance->GetMonsters()) enemy->stat.SetHP(0);
    WaveController::instance->LoadWave(true);
  } else {
    firstWave = WithRoom(wave);
  }
  TellDone(fmt::format("Cheat wave move to {}", wave));
}

void CheatToolInfiniteCardInput::ClaimReward() const {
  // Keeps at most one card for each pair of wave and place: a second choice for wave 5, index 0
  // replaces the first, while index 1 keeps its own.
  std::erase_if(cards, [this](const auto& other) { return other.wave == wave && other.index == index; });
  cards.push_back(*this);
  TellDone(fmt::format("Save card Wave {} -- Card Position {} -- {}", wave, index + 1, name));
}

// ---- In the battle

void InfiniteCheats::OnCreate() {
  // The exchange resets the wish to 0, so just one battle starts at that wave.
  if (firstWave != 0) BattleChoice::waveStartRx = std::exchange(firstWave, 0);
}

void InfiniteCheats::OnStart() {
  auto& offered = InfinityCardController::instance->cardsPageRx;
  // The page comes by value, so cards are swapped in a copy that is then published. A card with
  // index 2 is passed over when the page has only two places, which keeps the access in range.
  offered.Subscribe(subs, [&offered](InfinityCardController::Page page) {
    for (const CheatToolInfiniteCardInput& card : cards)
      if (card.wave == InfiniteModeGameController::GetWaveReached() && card.index < static_cast<int>(page.size()))
        page[static_cast<size_t>(card.index)] = GetConfig<ModeInfinityConfig>().GetConfig(card.name);
    offered = page;
  });
}
