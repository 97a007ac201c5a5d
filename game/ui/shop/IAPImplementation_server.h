/*
 * Declares a store that answers price questions from a downloaded product list and leaves buying,
 * cancelling and restoring to StorePurchases. OnCreate must have run before any of these, as it
 * sets purchases_.
 */
#pragma once
#include <vector>

#include "engine/base/JsonRecord.h"
#include "game/meta/IAPController.h"
#include "game/meta/StorePurchases.h"

/// The store behind the backend: what it sells, and the questions before money is taken.
class IAPImplementation_server : public IIAPImplementation {
 public:
  void OnCreate() override;
  std::string GetPrice(const std::string& productId) override;
  void Purchase(const std::string& productId) override;
  std::string GetCurrencyCode(const std::string& productId) override { return Known(productId).currency; }
  double GetLocalizedPrice(const std::string& productId) override { return Known(productId).price; }
  void RestorePurchase() override { purchases_->Restore(); }

 private:
  struct Product {
    std::string id, currency;
    double price = 0;
    JSON_FIELDS(id, currency, price)
  };
  struct ProductsResponse;

  // Throws instead of returning null, so GetPrice, GetCurrencyCode and GetLocalizedPrice throw
  // too.
  const Product& Known(const std::string& productId) const;
  Task<> LearnProducts();
  // The ids are taken by value because these coroutines go on after Purchase has returned.
  Task<> SignInAndPurchase(std::string productId);
  Task<> OpenPayment(std::string productId);
  Task<> Pay(std::string productId);
  Task<> Cancel(std::string productId);

  std::vector<Product> products_;  // empty until the store has answered
  Ref<StorePurchases> purchases_;
};
