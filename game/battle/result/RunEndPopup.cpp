/*
 * The shared part of the results after a run: sound, heroes, flag and ranks. A derived popup
 * starts ShowRanking, which prints the remembered rank at once, asks for the current one, stores
 * the answer and prints both lines again.
 */
#include "game/battle/result/RunEndPopup.h"

#include <cstdlib>

#include "engine/base/Log.h"
#include "game/app/AssetManager.h"
#include "game/app/AudioController.h"
#include "game/app/RichTextHelper.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/data/AudioEnums.h"
#include "game/meta/IAPController.h"
#include "game/meta/LeaderboardController.h"

namespace {

// A smaller number is the better rank: from 8 to 5 reads 8, up, 5 and a gain of 3. A 0 means
// unknown: now it gives "--", before it gives the plain rank without a change.
std::string RankText(int now, int before) {
  if (now == 0) return "--";
  if (before == 0 || before == now) return fmt::format("{}", now);
  using namespace RichTextHelper;
  const bool better = now < before;
  return fmt::format("{} {} {} ({} {})", before, better ? RANK_UP_CHANGE_SPR : RANK_DOWN_CHANGE_SPR, now,
                     better ? RANK_UP_UP_SPR : RANK_DOWN_DOWN_SPR, std::abs(now - before));
}

// A failed request is logged and becomes an empty answer, so the popup keeps working offline.
Task<std::optional<LeaderboardPlayerData>> AskForRank(LeaderboardType type) {
  try {
    co_return co_await LeaderboardController::GetMyRanking(type);
  } catch (const std::exception& error) {
    LogWarning("the ranking after a run: {}", error.what());
  }
  co_return std::nullopt;
}

}  // namespace

void RunEndPopup::OnStart() {
  BattleEndPopup::OnStart();
  AudioController::instance->PlaySound(AudioKey::victory);
  ShowHeroes("cheer");
  const std::string& currency = IAPController::instance->CurrencyCode.Get();
  // Without a currency code the flag stays as it is.
  if (!currency.empty()) imgFlag->SetPicture(AssetManager::instance->LoadSpriteFlag(currency));
}

std::string RunEndPopup::LocalRankText(int now, int before) const { return RankText(now, before); }

Task<> RunEndPopup::ShowRanking(LeaderboardType type) {
  const auto& record = LeaderboardController::GetMyLeaderboardLocal(type);
  // The record is read anew on each call, so the second one can show what was stored in between.
  auto showLocal = [&] { txtLocalRanking->SetText(LocalRankText(record.myRankRx.Get(), record.lastRankRx.Get())); };
  txtWorldRanking->SetText(RankText(0, 0));
  showLocal();
  // Taken before the wait, so the rank is stored with the deck of this moment even if the deck
  // changes meanwhile.
  std::vector<int> deck = DeckGameController::instance->GetDeckValue();
  const auto mine = co_await AskForRank(type);
  // The world rank then stays at "--" and the remembered one stays visible.
  if (!mine) co_return;
  LeaderboardController::SetMyLeaderboardLocal(type, mine->rank, mine->score, std::move(deck));
  if (IsClosing()) co_return;  // he has gone on; his rank is known all the same
  txtWorldRanking->SetText(RankText(mine->rank, record.lastRankRx.Get()));
  showLocal();
}
