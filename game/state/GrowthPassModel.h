#pragma once
#include "game/data/GrowthPassConfig.h"
#include "game/state/BasePlayerModel.h"

/// Which rewards of which growth passes the player has taken. Passes are found by the name of their row; a record that
/// is asked for exists from then on.
class GrowthPassModel : public BasePlayerModel {
 public:
  struct SlotPass {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    void ClaimFree() { isFreeClaimedRx = true; }
    void ClaimPaid() { isPaidClaimedRx = true; }
    const Rx<bool>& IsClaimedRx(PassReward which) const {
      return which == PassReward::free ? isFreeClaimedRx : isPaidClaimedRx;
    }

    Rx<bool> isFreeClaimedRx, isPaidClaimedRx;
  };

  struct Pass {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    Rx<bool> isPurchasedRx;  // only kept in the file
    OrderedMap<int, SlotPass> slots;
  };

  int ModelVersion() const override { return 1; }
  void ReadOrWrite(IFileStream& stream, int version) override;

  Pass& GetPass(const std::string& index) { return dPass[index]; }
  SlotPass& GetSlotPass(const std::string& indexPass, int slot) { return GetPass(indexPass).slots[slot]; }
  bool IsClaimed(const std::string& indexPass, int slot, PassReward which) {
    return GetSlotPass(indexPass, slot).IsClaimedRx(which).Get();
  }
  /// `saveInstantly`: tells those who listen to `notifyRx`. Whoever claims many tells them once, afterwards.
  void Claim(const std::string& indexPass, int slot, PassReward which, bool saveInstantly);

  OrderedMap<std::string, Pass> dPass;
  Rx<bool> notifyRx;  // not saved
};
