#include "game/ui/ranking/RankingPresenter.h"

#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/core/Clock.h"
#include "game/app/RichTextHelper.h"
#include "game/app/ToastManager.h"
#include "game/meta/EndlessController.h"
#include "game/meta/LeaderboardController.h"
#include "game/services/ServerAPIController.h"
#include "game/state/PlayerModel.h"
#include "game/ui/account/AccountFlow.h"

COMPONENT(RankingPresenter);

namespace {

float HeightOf(bool isLarge) { return isLarge ? 94 : 84; }

}  // namespace

void RankingPresenter::OnStart() {
  myRankPresenter_ = &Instantiate<ItemRankStage>(itemPlayer, *parentMine);
  btnLogin->onClick.Subscribe(subs, [this] { Login().Detach(); });
  list->View().SetHeights([this](int row) { return HeightOf(list->Items()[static_cast<size_t>(row)].isLarge); });
  ShowNotice("");
  auto load = [this] {
    if (type_ != LeaderboardType::undefined) loading_.Start([this] { return LoadLeaderboard(); });
  };
  ServerAPIController::instance->LoggedInRx().Subscribe(subs, load);
  // The boards need a moment to take a new name in.
  LeaderboardController::notifyChangeNameServer().OnChange(subs, [this, load] { After(subs, 1, load); });
  EndlessController::OnNextRound(subs, load);
}

void RankingPresenter::Setup(LeaderboardType type) {
  type_ = type;
  if (HasStarted()) loading_.Start([this] { return LoadLeaderboard(); });
}

Task<> RankingPresenter::Login() {
  const BusyGuard busy(btnLogin);
  co_await (isOfMode ? AccountFlow::SignIn() : AccountFlow::SignInFromRanking());
}

Task<> RankingPresenter::LoadLeaderboard() {
  ShowNotice("");
  if (!ServerAPIController::IsLoggedIn()) {
    ShowNotice("uitext_leaderboard_no_internet");
    btnLogin->object().SetActive(true);
    co_return;
  }
  txtNoti->object().SetActive(isOfMode);
  txtNoti->label().SetText("…");  // the answer may take a while
  std::optional<LeaderboardRangeData> board;
  try {
    if (LeaderboardController::GetMyLeaderboardLocal(type_).isPostDue)
      co_await EndlessController::FollowBoardRound(type_);
    board = co_await LeaderboardController::GetLeaderboardFromServer(type_);
  } catch (const std::exception& error) {
    LogWarning("a leaderboard: {}", error.what());
  }
  if (!board || board->rank_list.empty()) {
    ShowNotice("uitext_leaderboard_no_available_rank");
    co_return;
  }
  ShowNotice("");
  ShowMine(board->rank_info ? &*board->rank_info : nullptr);
  list->object().SetActive(true);
  std::vector<VListStageRankingData> rows;
  for (LeaderboardPlayerData& player : board->rank_list) {
    const bool isLarge = IsLarge(player);
    rows.push_back({std::move(player), type_, isLarge});
  }
  list->SetItems(std::move(rows));
  if (isOfMode && board->rank_info) TellOfChangedRank(board->rank_info->rank);
}

void RankingPresenter::ShowMine(const LeaderboardPlayerData* mine) {
  const bool isLarge = mine && IsLarge(*mine);
  Object& row = myRankPresenter_->object();
  Place place = row.GetPlace();
  place.size.y = HeightOf(isLarge);
  row.SetPlace(place);
  myRankPresenter_->Setup(mine, type_, isLarge);
  row.SetActive(true);
}

/// Nothing else is there then; without a key nothing at all.
void RankingPresenter::ShowNotice(const std::string& key) {
  txtNoti->object().SetActive(!key.empty());
  txtNoti->SetKey(key);
  btnLogin->object().SetActive(false);
  list->object().SetActive(false);
  myRankPresenter_->object().SetActive(false);
}

void RankingPresenter::TellOfChangedRank(int rank) {
  auto& mine = LeaderboardController::GetMyLeaderboardLocal(type_);
  const int before = mine.lastRankRx.Get();
  if (mine.isShowRankChanged || before == 0 || before == rank) return;
  using namespace RichTextHelper;
  const bool isWorse = rank > before;
  ToastManager::instance->DisplayToast(
      isWorse ? "uitext_toast_rank_down" : "uitext_toast_rank_up",
      {fmt::format("{} {} {} ({} {})", before, isWorse ? RANK_DOWN_CHANGE_SPR : RANK_UP_CHANGE_SPR, rank,
                   isWorse ? RANK_DOWN_DOWN_SPR : RANK_UP_UP_SPR, std::abs(rank - before))},
      true, !isWorse);
  mine.isShowRankChanged = true;
  GetPlayerModel<LeaderboardModel>().Save();
}
