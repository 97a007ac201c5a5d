/*
 * Streams the player's growth pass claims, from the dictionary of passes down to the two flags of
 * a slot, and marks single rewards as claimed.
 */
#include "game/state/GrowthPassModel.h"

#include "game/state/RaiseFlag.h"

void GrowthPassModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model GrowthPassModel has invalid version={0}");
  stream.ReadOrWriteDicStringObj(dPass, "dPass");
}

void GrowthPassModel::Pass::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model GrowthPassModel Pass has invalid version={0}");
  stream.ReadOrWriteRxBool(isPurchasedRx, "isPurchasedRx");
  stream.ReadOrWriteDicIntObj(slots, "slots");
}

void GrowthPassModel::SlotPass::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model GrowthPassModel SlotPass has invalid version={0}");
  stream.ReadOrWriteRxBool(isFreeClaimedRx, "free");
  stream.ReadOrWriteRxBool(isPaidClaimedRx, "paid");
}

// Only sets the flag of the chosen reward and writes no file. A second claim changes nothing more,
// so whoever hands out the reward asks `IsClaimed` first.
void GrowthPassModel::Claim(const std::string& indexPass, int slot, PassReward which, bool saveInstantly) {
  SlotPass& pass = GetSlotPass(indexPass, slot);
  which == PassReward::free ? pass.ClaimFree() : pass.ClaimPaid();
  if (saveInstantly) RaiseFlag(notifyRx);
}
