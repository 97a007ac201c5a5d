#pragma once
#include "game/data/Enums.h"
#include "game/state/BasePlayerModel.h"

/// The player's units with their levels and promotions, and the pieces that pay for them. Units and promotions are
/// found by the number of the unit's card, pieces by that of the piece.
class UnitModel : public BasePlayerModel {
 public:
  struct UnitGrowth {
    static constexpr int ModelVersion = 2;
    void ReadOrWrite(IFileStream& stream, int version);

    int Level() const { return levelRx.Get(); }
    bool IsUnlocked() const { return amountRx.Get() > 0; }
    Observable<bool> GetUnlockRx() const {
      return amountRx.Map([](int amount) { return amount > 0; });
    }
    void Unlock() { amountRx += 1; }
    bool IsLevelBreak(int level) const { return levelBroke.Contains(level); }
    void AddLevelBreak(int level) { AddOnce(levelBroke, level); }

    Rx<int> levelRx, amountRx;  // amount: of its card
    RxList<int> levelBroke;     // where the player paid to rise further
  };

  struct UnitPiece {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    Rx<int> amountRx;
  };

  struct UnitPromotionStarStat {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    Rx<int> levelRx{1};
  };

  /// The stats bought at one level of promotion. One that is asked for exists from then on.
  struct UnitPromotionStar {
    static constexpr int ModelVersion = 2;
    void ReadOrWrite(IFileStream& stream, int version);

    Rx<int>& GetLevelRx(int statIndex) { return statLevels[statIndex].levelRx; }
    int GetLevel(int statIndex) { return GetLevelRx(statIndex).Get(); }
    void SetLevel(int statIndex, int value) { GetLevelRx(statIndex) = value; }
    void AddLevel(int statIndex, int level) { GetLevelRx(statIndex) += level; }

    Rx<int> levelRx;
    OrderedMap<int, UnitPromotionStarStat> statLevels;
  };

  struct UnitPromotion {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    UnitPromotionStar& GetPromoStar(int promoLevel) { return dicPromoStarLevel[promoLevel]; }

    Rx<int> promoLevelRx;
    OrderedMap<int, UnitPromotionStar> dicPromoStarLevel;
  };

  int ModelVersion() const override { return 2; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelInitializing() override;
  void OnModelLoaded() override;

  /// A unit that has no record gets one, at the level where it is unlocked.
  UnitGrowth& GetUnitGrowth(int index_num);
  bool IsUnitCollected(int index_num) const;
  void UnlockUnit(int index_num);
  int TotalUnitOwned() const;

  UnitPiece& GetUnitPiece(int index_num) { return unitPieces[index_num]; }
  int GetUnitPieceValue(int index_num) { return GetUnitPiece(index_num).amountRx.Get(); }
  /// Up to what the item allows.
  void AddUnitPiece(int index_num, int val);
  /// No floor: whoever spends asks first.
  void SubtractUnitPiece(int index_num, int val) { GetUnitPiece(index_num).amountRx -= val; }

  /// Null for ranks without a count of their own.
  Rx<int>* GetShareUnitPiece(RankType rank);
  // These throw for such a rank.
  int GetShareUnitPieceValue(RankType rank) { return SharedPieces(rank).Get(); }
  void AddSharedUnitPiece(RankType rank, int val);
  void SubtractSharedUnitPiece(RankType rank, int val) { SharedPieces(rank) -= val; }

  /// A unit that has no record gets one, at its lowest promotion.
  UnitPromotion& GetUnitPromotion(int index_num);
  /// Of the star levels that there are now.
  Observable<bool> GetObservableNotifyUnitPromotion(int index_num);

  OrderedMap<int, UnitGrowth> units;
  OrderedMap<int, UnitPiece> unitPieces;
  Rx<int> shareUnitPieceCommonRx, shareUnitPieceRareRx, shareUnitPieceLegendRx, shareUnitPieceSuperlegendRx;
  OrderedMap<int, UnitPromotion> dicPromotion;

  // Not saved
  Rx<bool> notifyNewUnitRx, notifyNewPieceCanUnlockRx;

 private:
  void GiveStartingUnits();
  Rx<int>& SharedPieces(RankType rank);
};
