#pragma once
#include <vector>

#include "engine/base/JsonRecord.h"
#include "game/meta/IAPController.h"

/// The store behind the backend. What was paid is given when the backend has checked the receipt, and the store forgets
/// it only when the player surely has it: whatever dies on the way, it comes again.
class IAPImplementation_server : public IIAPImplementation {
 public:
  void OnCreate() override;
  std::string GetPrice(const std::string& productId) override;
  void Purchase(const std::string& productId) override;
  std::string GetCurrencyCode(const std::string& productId) override { return Known(productId).currency; }
  double GetLocalizedPrice(const std::string& productId) override { return Known(productId).price; }
  void RestorePurchase() override;

 private:
  struct Product {
    std::string id, currency;
    double price = 0;
    JSON_FIELDS(id, currency, price)
  };
  struct ProductsResponse;
  struct Paid {
    std::string purchase, product, signature;
    JSON_FIELDS(purchase, product, signature)
  };
  struct OpenResponse;
  /// A purchase that the player has: it is remembered until the store has forgotten it and he has seen it.
  struct Given {
    std::string purchase, product;
    bool isDone = false, isSeen = false;
    JSON_FIELDS(purchase, product, isDone, isSeen)
  };

  const Product& Known(const std::string& productId) const;
  Task<> LearnProducts();
  Task<> SignInAndPurchase(std::string productId);
  Task<> OpenPayment(std::string productId);
  Task<> Pay(std::string productId);
  Task<> Cancel(std::string productId);
  Task<> Watch();
  Task<> GiveAll();
  Task<> Give(Paid paid);
  Task<> ConfirmAll();
  std::vector<Given>& AllGiven();
  Given* FindGiven(const std::string& purchase);
  void KeepGiven();

  std::vector<Product> products_;  // empty until the store has answered
  std::optional<std::vector<Given>> given_;
  std::vector<std::string> failed_;  // purchases that this game can't give; perhaps the next start can
  bool isGiving_ = false;
  bool isAsked_ = true;  // something may be paid that hasn't come
};
