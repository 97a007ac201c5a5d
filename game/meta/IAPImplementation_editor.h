/*
 * Answers the questions about prices with constants and turns a purchase straight into a reward.
 */
#pragma once
#include "game/meta/IAPController.h"

/// For developers: it takes nothing and gives at once.
class IAPImplementation_editor : public IIAPImplementation {
 public:
  void OnCreate() override { IAPController::instance->CurrencyCode = "VND"; }
  std::string GetPrice(const std::string&) override { return "0.0 USD"; }
  // Runs inside IAPController::Purchase, so an error while rewarding ends in the popup there.
  void Purchase(const std::string& productId) override { IAPController::instance->RewardPlayer(productId); }
  std::string GetCurrencyCode(const std::string&) override { return "USD"; }
  double GetLocalizedPrice(const std::string&) override { return 0; }
  void RestorePurchase() override {}
};
