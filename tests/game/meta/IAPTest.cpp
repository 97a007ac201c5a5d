/*
 * Checks how a price list of country and amount pairs is read: amounts are in millionths, the
 * first match counts, and a country listed without an amount makes it throw.
 */
#include <gtest/gtest.h>

#include "game/meta/IAPController.h"

TEST(IAPController, ACountryHasTheFirstPriceThatItsListNames) {
  const struct {
    const char *list, *country;
    float price;
  } cases[] = {
      {"KR; 1200000000; US; 990000", "KR", 1200},
      {"KR; 1200000000; US; 990000", "US", 0.99f},
      {"KR;1000000;KR;2000000;US;1000000", "KR", 1},
      {"KR;1000000;US", "KR", 1},
  };
  for (const auto& [list, country, price] : cases)
    EXPECT_FLOAT_EQ(IAPController::ParsePrice(list, country), price) << list;
  EXPECT_THROW(IAPController::ParsePrice("KR;1000000;US", "US"), std::exception);
}
