/*
 * Records which rewards were claimed and which monsters were met, one list for each kind. The
 * claim methods share the private Claim, which puts an item on its list once and raises the flag
 * of that kind, unless the call is one of many. The lists pass through ReadOrWrite; the flags do
 * not.
 */
#pragma once
#include "game/data/Enums.h"
#include "game/state/BasePlayerModel.h"
#include "game/state/RaiseFlag.h"

/// The collection book: whose rewards the player has taken, and which monsters he has met.
class CollectionModel : public BasePlayerModel {
 public:
  int ModelVersion() const override { return 2; }
  void ReadOrWrite(IFileStream& stream, int version) override;

  // `isClaimAll`: nobody is told; whoever claims many does it himself, afterwards.
  void ClaimStageCollection(int location, bool isClaimAll) {
    Claim(storyModeClaimed, notifyStoryModeRx, location, isClaimAll);
  }
  void ClaimUnitCardCollection(int unit_index, bool isClaimAll) {
    Claim(unitCardClaimed, notifyUnitCardRx, unit_index, isClaimAll);
  }
  void ClaimCurrencyCollection(CurrencyType type, bool isClaimAll) {
    Claim(currencyClaimed, notifyCurrencyRx, type, isClaimAll);
  }
  void ClaimTreasureItem(int item_index_numb, bool isClaimAll) {
    Claim(treasureBuffClaimed, notifyTreasureRx, item_index_numb, isClaimAll);
  }
  // Claiming does not consult monsterFound; a caller that needs both asks IsMonsterFound first.
  void ClaimMonsterCollection(int item_index_numb, bool isClaimAll) {
    Claim(monsterClaimed, notifyMonsterRx, item_index_numb, isClaimAll);
  }

  bool IsStageClaimed(int location) const { return storyModeClaimed.Contains(location); }
  bool IsUnitCardClaimed(int unit_index) const { return unitCardClaimed.Contains(unit_index); }
  bool IsCurrencyClaimed(CurrencyType type) const { return currencyClaimed.Contains(type); }
  bool IsTreasureItemClaimed(int item_index_numb) const { return treasureBuffClaimed.Contains(item_index_numb); }
  bool IsMonsterClaimed(int item_index_numb) const { return monsterClaimed.Contains(item_index_numb); }

  // Meeting the same monster again adds nothing, and no flag is raised.
  void AddMonsterFound(int item_index_numb) { AddOnce(monsterFound, item_index_numb); }
  bool IsMonsterFound(int item_index_numb) const { return Contains(monsterFound, item_index_numb); }

  RxList<int> storyModeClaimed;  // locations; the others hold the numbers of items
  RxList<int> unitCardClaimed;
  RxList<CurrencyType> currencyClaimed;
  RxList<int> treasureBuffClaimed;
  RxList<int> monsterClaimed;
  std::vector<int> monsterFound;

  // Not saved
  Rx<bool> notifyStoryModeRx, notifyUnitCardRx, notifyCurrencyRx, notifyTreasureRx, notifyMonsterRx;

 private:
  template <class T>
  static void Claim(RxList<T>& claimed, Rx<bool>& notify, T item, bool isClaimAll) {
    // AddOnce stands first so that the item is recorded even when isClaimAll is true; with the
    // operands swapped, claiming many would record nothing. A repeated claim raises no flag.
    if (AddOnce(claimed, item) && !isClaimAll) RaiseFlag(notify);
  }
};
