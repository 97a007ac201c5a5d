#pragma once
#include "game/data/Enums.h"
#include "game/state/BasePlayerModel.h"

/// The player's money and tickets. Food exists only in battle and has no amount here.
class CurrencyModel : public BasePlayerModel {
 public:
  int ModelVersion() const override { return 10; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelInitializing() override;
  void OnModelLoaded() override;

  /// Null for food and for numbers that are no currency.
  Rx<int64_t>* GetRx(CurrencyType type);
  /// -1 for those.
  int64_t Get(CurrencyType type);
  void Set(CurrencyType type, int64_t val);
  /// Up to what the currency's item allows.
  void Add(CurrencyType type, int64_t val);
  /// Down to 0.
  void Subtract(CurrencyType type, int64_t val);

  bool IsCollected(CurrencyType type) const { return !typeNotCollected.Contains(type); }
  void Collect(CurrencyType type) { typeNotCollected.Remove(type); }

  /// Every currency by name, food with -1: what the cloud keeps.
  OrderedMap<std::string, int64_t> GetDicCurrency();
  void SetDicCurrency(const OrderedMap<std::string, int64_t>& dic);

  Rx<int64_t> gemRx, goldRx;
  Rx<int64_t> powerstone_atk_dmgRx, powerstone_defRx, powerstone_hp_maxRx, powerstone_atk_spdRx, powerstone_mov_spdRx,
      powerstone_cri_rateRx;
  Rx<int64_t> summonTicketRx, sweepTicketRx, attendancePassTicketRx, stagePassTicketRx, summonPassTicketRx;
  Rx<int64_t> starPieceCommonRx, starPieceRareRx, starPieceLegendRx, starPieceSuperLegendRx;
  Rx<int64_t> pickupSummonTicketRx;
  Rx<int64_t> unitSelectTicketCommonRx, unitSelectTicketRareRx, unitSelectTicketLegendRx, unitSelectTicketSuperLegendRx;
  Rx<int64_t> passPartOneRx, passPartTwoRx, passPartThreeRx, passPartFourRx, passPartFiveRx, passPartSixRx,
      passPartSevenRx;
  Rx<int64_t> selectGradeTicketCommonRx, selectGradeTicketRareRx, selectGradeTicketLegendRx,
      selectGradeTicketSuperLegendRx;
  Rx<int64_t> endlessWavePointRx;

  /// Those that the player has never held any of.
  RxList<CurrencyType> typeNotCollected;
  bool isCollectedKnown = false;  // the list is right, also when nothing stands on it
};
