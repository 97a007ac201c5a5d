#pragma once
#include "game/state/BasePlayerModel.h"

/// How often the player may still use the castle skills, and what more of that costs.
class BattleSkillModel : public BasePlayerModel {
 public:
  struct BattleSkillModelAttribute {
    static constexpr int ModelVersion = 3;
    void ReadOrWrite(IFileStream& stream, int version);

    int useAmount() const { return useAmountRx_V3.Get(); }
    void AddUseAmount(int amount) { useAmountRx_V3 += amount; }
    /// No floor: whoever uses one asks first.
    void SubtractUseAmount(int amount) { useAmountRx_V3 -= amount; }
    void SetPurchaseIndex(int index) { purchaseIndexRx = index; }
    void SetPurchaseMax(int amount) { purchaseMaxRx = amount; }
    void AddPurchaseMax(int amount) { purchaseMaxRx += amount; }

    std::string index_name;
    Rx<int> useAmountRx_V3;   // uses that the player has
    Rx<int> purchaseIndexRx;  // the price that holds now
    Rx<int> purchaseMaxRx;    // purchases at that price
    Rx<int> useAmountRx;      // only kept in the file
  };

  int ModelVersion() const override { return 2; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelLoaded() override;

  /// A skill without a record gets one with the uses that everybody starts with.
  BattleSkillModelAttribute& GetSkillAttribute(const std::string& indexSkill);

  std::deque<BattleSkillModelAttribute> skills;
  DateTime timeRefresh;  // of the prices
};
