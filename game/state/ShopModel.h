#pragma once
#include "game/state/BasePlayerModel.h"

/// What the player may still buy, and when he bought.
class ShopModel : public BasePlayerModel {
 public:
  struct ShopModelItem {
    static constexpr int ModelVersion = 2;
    void ReadOrWrite(IFileStream& stream, int version);

    Rx<int> buyLeftRx;  // in this period
    Rx<DateTime> lastTimeReceiveBuyTurnRx;
    Rx<DateTime> lastTimeBuyRx;
    Rx<DateTime> resetTimeRecoveryRx;  // an entry that costs an advert waits from here on
  };

  /// Only kept in the file.
  struct ShopSubscriptionItem {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    std::string productId;
    Rx<DateTime> timeEndRx;
    DateTime timeLastPurchase;
    int buyCount = 0;
  };

  /// Something that was paid in the store and given.
  struct ShopPurchaseItem {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    std::string purchase, productId;
    bool isDone = false;  // the store has forgotten it
    bool isSeen = false;
  };

  int ModelVersion() const override { return 5; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelLoaded() override;

  /// By the number of its row; one without a record gets a full one.
  ShopModelItem& GetShopItem(int index_num);

  OrderedMap<int, ShopModelItem> dicShopItem;
  std::deque<ShopSubscriptionItem> shopSubscriptionItems;
  DateTime firstPurchase, lastPurchase;
  /// Those that aren't done or seen yet. They go with the goods: wherever he plays on, none is given once more.
  std::deque<ShopPurchaseItem> shopPurchaseItems;
  /// Codes of the presents whose goods are in this save. Another save of his gets them too.
  std::vector<std::string> presents;
};
