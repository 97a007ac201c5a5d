/*
 * Keeps one record per leaderboard type in a list, streams it field by field as the version of the
 * data allows, and makes a record when a type is first asked for.
 */
#include "game/state/LeaderboardModel.h"

#include "game/services/LeaderboardData.h"

void LeaderboardModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model LeaderboardModel has invalid version={0}");
  stream.ReadOrWriteListObj(lbRank, "lbRank");
}

void LeaderboardModel::LeaderboardModelItem::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model LeaderboardModelItem has invalid version={0}");
  stream.ReadOrWriteEnum(type, "type");
  stream.ReadOrWriteRxInt(myRankRx, "myRankRx");
  stream.ReadOrWriteRxInt(myPointRx, "myPointRx");
  // A field is streamed only from the version that brought it, in this fixed order, and otherwise
  // keeps its default. Data of version 5 ends with `isShowRankChanged`, so `roundRewardId` stays
  // -1 and `isPostDue` false.
  if (version < 2) return;
  stream.ReadOrWriteListInt(decks, "decks");
  stream.ReadOrWriteRxInt(targetLeaderboardIdRx, "targetLeaderboardIdRx");
  if (version >= 3) stream.ReadOrWriteRxInt(lastRankRx, "lastRankRx");
  if (version >= 4) stream.ReadOrWriteRxLong(myPointRxV2, "myPointRxV2");
  if (version >= 5) stream.ReadOrWriteBool(isShowRankChanged, "isShowRankChanged");
  if (version >= 6) stream.ReadOrWriteInt(roundRewardId, "roundRewardId");
  if (version >= 7) stream.ReadOrWriteBool(isPostDue, "isPostDue");
}

// Leaves `lastRankRx`, `roundRewardId` and `targetLeaderboardIdRx` as they are.
void LeaderboardModel::LeaderboardModelItem::ResetProgress() {
  myRankRx = 0;
  myPointRxV2 = 0;
  decks = EMPTY_DECK;
  isPostDue = false;
}

LeaderboardModel::LeaderboardModelItem& LeaderboardModel::GetItem(LeaderboardType leaderboardType) {
  for (LeaderboardModelItem& item : lbRank)
    if (item.type == leaderboardType) return item;
  // Appending to a deque keeps references that were handed out earlier valid.
  LeaderboardModelItem& item = lbRank.emplace_back();
  item.type = leaderboardType;
  return item;
}
