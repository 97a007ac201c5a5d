#pragma once
#include <deque>
#include <vector>

#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"

/// The units that the player can produce in this battle: slots with the numbers of their items, 0 for an empty one.
/// Each mode fills them in its own way.
class DeckGameController : public SceneSingleton<DeckGameController> {
 public:
  using Deck = std::deque<Rx<int>>;

  virtual void LoadDeck() = 0;

  // Decks and slots that are asked for exist from then on.
  Deck& GetDeck(int deck);
  Rx<int>& GetDeckItem(int deck, int slot);
  int GetDeckItemValue(int deck, int slot) { return GetDeckItem(deck, slot).Get(); }
  std::vector<int> GetDeckValue(int deck = DeckInUse());
  /// Without the empty slots.
  std::vector<int> GetUnitCanSpawn(int deck = DeckInUse());
  /// Its number among the player's decks.
  static int DeckInUse();

  std::deque<Deck> decks;
};

/// Takes the deck that the player has chosen, in the modes with stages and the endless one.
class SavedDeckController : public DeckGameController {
 public:
  void LoadDeck() override;
};

/// Starts empty; cards fill it.
class InfiniteModeDeckController : public DeckGameController {
 public:
  void LoadDeck() override;
  /// Into the first empty slot of the deck in use.
  void AddDeck(int index_num);
  int GetTotalSlotEmpty(int deck);
};

/// The units that the running tutorial hands out.
class TutorialDeckController : public DeckGameController {
 public:
  void LoadDeck() override;
  int GetLevel(int index_num);
};
