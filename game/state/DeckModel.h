#pragma once
#include "game/state/BasePlayerModel.h"

/// The player's decks. A slot holds the number of a unit's card, or 0. Decks and slots count from 0.
class DeckModel : public BasePlayerModel {
 public:
  /// One deck. Its slots must exist: `DeckModel::GetDeckItem` makes those that are missing.
  struct DeckModelItem {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    Rx<int>& GetSlot(int slot) { return deckItems.at(static_cast<size_t>(slot)); }
    int GetSlotValue(int slot) { return GetSlot(slot).Get(); }
    bool IsEmpty(int slot) { return GetSlotValue(slot) == 0; }
    void Set(int slot, int index) { GetSlot(slot) = index; }
    bool IsContain(int unit_index) const;
    /// The first slot that holds it; throws when none does.
    int GetIndexSlot(int indexNum) const;
    std::vector<int> GetDecksValue() const;
    /// Also true without slots.
    bool IsEquippedAll() const { return !IsContain(0); }

    std::deque<Rx<int>> deckItems;
  };

  int ModelVersion() const override { return 2; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelInitializing() override;
  void OnModelLoaded() override;

  int TotalDeckUnlocked() const { return deckUnlockRx.Get(); }
  int SelectedDeck() const { return deckUseRx.Get(); }
  void UnlockDeck();

  // Decks and slots up to the one that is asked for exist from then on.
  DeckModelItem& GetDeck(int deck);
  Rx<int>& GetDeckItem(int deck, int slot);
  int GetDeckItemValue(int deck, int slot) { return GetDeckItem(deck, slot).Get(); }

  int GetTotalUnitUsed(int deck);
  bool ContainUnit(int deck, int index_num) { return GetDeck(deck).IsContain(index_num); }
  /// From now on `notifyDeckRx` tells of a change of the slot.
  void Watch(const Rx<int>& slot);

  Rx<int> deckUnlockRx;  // how many
  std::deque<DeckModelItem> decks;
  Rx<int> deckUseRx;  // the one that goes to battle; the first one after each start

  Rx<bool> notifyDeckRx;  // flips with every change; not saved

 private:
  Subscriptions watched_;
};
