#pragma once
#include "game/state/BasePlayerModel.h"

/// The player's castle: its stats by the name of their growth row, and the cards and pieces that raise them by the
/// number of their item.
class TowerModel : public BasePlayerModel {
 public:
  struct StatTower {
    static constexpr int ModelVersion = 2;
    void ReadOrWrite(IFileStream& stream, int version);

    void UnlockTower() { unlockedRx = true; }

    Rx<int> levelRx;
    Rx<bool> unlockedRx;
  };

  struct TowerCard {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    Rx<int> amountRx;
  };

  struct TowerPiece {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    Rx<int> amountRx;
  };

  int ModelVersion() const override { return 2; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelInitializing() override;
  void OnModelLoaded() override;

  /// A stat that has no record gets one, locked, at its lowest level.
  StatTower& GetStat(const std::string& index_name);
  bool IsTowerCollected(const std::string& index_name) const { return stat.Contains(index_name); }
  /// Of the stats that there are now.
  Observable<bool> GetNotifyStatChanged();

  // Neither cards nor pieces have a cap or a floor: whoever spends asks first.
  Rx<int>& GetAmountTowerCardRx(int index_num) { return towerCard_V2[index_num].amountRx; }
  int GetAmountTowerCard(int index_num) { return GetAmountTowerCardRx(index_num).Get(); }
  void SetAmountTowerCard(int index_num, int val) { GetAmountTowerCardRx(index_num) = val; }
  void AddAmountTowerCard(int index_num, int val) { GetAmountTowerCardRx(index_num) += val; }
  void SubtractTowerCard(int index_num, int val) { GetAmountTowerCardRx(index_num) -= val; }

  Rx<int>& GetAmountTowerPieceRx(int index_num) { return towerPiece_V2[index_num].amountRx; }
  int GetAmountTowerPieceValue(int index_num) { return GetAmountTowerPieceRx(index_num).Get(); }
  void AddTowerPiece(int index_num, int val) { GetAmountTowerPieceRx(index_num) += val; }
  void SubtractTowerPiece(int index_num, int val) { GetAmountTowerPieceRx(index_num) -= val; }

  void AddAmount(int amount) { amountRx += amount; }

  Rx<int> index_numRx;  // the item of the castle
  Rx<int> amountRx;     // castle cards ever received
  OrderedMap<std::string, StatTower> stat;
  OrderedMap<int, TowerCard> towerCard, towerCard_V2;  // the first of each only comes from old files
  OrderedMap<int, TowerPiece> towerPiece, towerPiece_V2;
};
