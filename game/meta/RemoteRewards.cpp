#include "game/meta/RemoteRewards.h"

#include <algorithm>
#include <utility>

#include "engine/base/Files.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/meta/RewardController.h"
#include "game/meta/StorePurchases.h"
#include "game/services/ServerAPIController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/ShopModel.h"

namespace {

using Status = ServerAPIResponseStatus;
using Present = ServerAPIResponseRewardData;

/// It belongs to the account, not to the save, which he may leave or replace meanwhile.
std::filesystem::path Note() { return Files::Data() / ("presents-" + ServerAPIController::instance->UID()); }

/// Claims whose answer may be lost: an older backend hands them over once more, but no longer lists them. They outlive
/// the game.
std::vector<Present> Unsure() try {
  const std::string note = Files::Read(Note()).value_or("");
  return note.empty() ? std::vector<Present>() : FromJson<ServerAPIResponseRemoteReward>(note).reward_data;
} catch (const std::exception& error) {
  LogWarning("which presents were asked for: {}", error.what());
  return {};
}
void SetUnsure(const Present& present, bool isUnsure) {
  ServerAPIResponseRemoteReward note{.reward_data = Unsure()};
  std::erase_if(note.reward_data, [&](const Present& one) { return one.reward_code == present.reward_code; });
  if (isUnsure) note.reward_data.push_back(present);
  if (note.reward_data.empty())
    std::filesystem::remove(Note());
  else
    Files::Write(Note(), JsonText(note), true);
}

/// The save has its goods, whatever the backend says.
bool IsTaken(const Present& present) { return Contains(GetPlayerModel<ShopModel>().presents, present.reward_code); }

/// Boxes would come unopened, and food is for the battle in which it was cooked.
bool CanBeGiven(const ItemConfigItem& item) {
  switch (item.item_type) {
    case ItemType::resource:
      return item.index_name != CurrencyTypeExtension::ToItemIndex(CurrencyType::food);
    case ItemType::unitcard:
      return item.content_type == ContentType::upgrade;  // the others are those of enemies
    default:
      return !IsOneOf(item.item_type, {ItemType::random_box, ItemType::tower});
  }
}

/// Nothing when this game can't give all of its items: a newer one will.
std::optional<Rewards> Contents(const Present& present) try {
  Rewards contents;
  for (const auto& item : present.reward_data) {
    const auto* row = GetConfig<ItemConfig>().GetConfig(StaticUtils::StringToInt(item.reward_code));
    if (!row || item.reward_amount < 1 || !CanBeGiven(*row)) return std::nullopt;
    RewardController::AddWorth(contents, row->index_name, item.reward_amount);
  }
  return contents;
} catch (const std::exception&) {
  return std::nullopt;
}

Task<std::vector<Present>> Waiting() {
  auto response = co_await ServerAPIController::instance->PostFetchUserRemoteReward();
  if (response.result_code != Status::success) throw ServerRefusal(response.result_code);
  std::vector<Present> presents = std::move(response.reward_data);
  for (const Present& present : Unsure())  // a claim that never arrived is still in the list
    if (std::ranges::find(presents, present.reward_code, &Present::reward_code) == presents.end())
      presents.push_back(present);
  std::erase_if(presents, IsTaken);
  co_return presents;
}

/// What came; nothing without an answer. The goods lie on the disk before the note goes.
Task<std::optional<Rewards>> Take(Present present) {
  const std::string player = ServerAPIController::instance->UID();
  try {
    SetUnsure(present, true);
    const Status status = co_await ServerAPIController::instance->PostUserClaimRemoteReward(present.reward_code);
    if (!StorePurchases::CanReceive() || ServerAPIController::instance->UID() != player)
      throw Error("another save has come");
    std::optional<Rewards> contents;
    if (status == Status::success) {
      // Meanwhile he may have called its hero, or taken a save that has it.
      contents = IsTaken(present) ? Rewards() : Contents(present).value();
      for (const auto& [item, amount] : *contents)
        LogInfo("[REMOTE REWARD] reward_code:{} reward_item: {}, {} => amount: {}", present.reward_code,
                GetRow<ItemConfig>(item).index_num, item, amount);
      RewardController::Reward(*contents);
      AddOnce(GetPlayerModel<ShopModel>().presents, present.reward_code);
      GetPlayerModel<ShopModel>().Save();
    }
    SetUnsure(present, false);
    if (contents) co_return contents;
  } catch (const std::exception& error) {
    LogWarning("{}", error.what());
  }
  LogWarning("[ERROR CLAIM REMOTE REWARD] {}", present.reward_code);
  co_return std::nullopt;
}

}  // namespace

Task<> RemoteRewards::Look() {
  if (!ServerAPIController::IsLoggedIn()) {
    isWaitingRx = false;
    co_return;
  }
  try {
    const std::vector<Present> waiting = co_await Waiting();
    isWaitingRx = std::ranges::any_of(waiting, [](const Present& one) { return Contents(one).has_value(); });
  } catch (const std::exception& error) {
    LogWarning("presents: {}", error.what());
  }
}

Task<RemoteRewards::Claimed> RemoteRewards::Claim() {
  co_await Until(StorePurchases::CanReceive);  // else they might go with the save that he doesn't choose
  Claimed all;
  for (const Present& present : co_await Waiting()) {
    if (!Contents(present)) {
      LogWarning("the present {} has something unknown in it", present.reward_code);
      all.needsNewerGame = true;
      continue;
    }
    const auto contents = co_await Take(present);
    if (!contents) {
      all.isComplete = false;
      continue;
    }
    for (const auto& [item, amount] : *contents) all.rewards[item] += amount;
  }
  if (all.isComplete) isWaitingRx = false;
  if (!all.rewards.empty()) PlayerModelManager::instance->UploadPlayerData().Detach();
  co_return all;
}
