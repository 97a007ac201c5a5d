/*
 * Checks how a price list is searched by country and how a catalogue in CSV form becomes products,
 * with bad records reported and left out.
 */
#include "engine/test/TestWorld.h"
#include "game/data/ProductCatalogue.h"

TEST(ProductCatalogue, ACountryHasTheFirstPriceThatItsListNames) {
  // Amounts are in millionths: 990000 reads as 0.99.
  const struct {
    const char *list, *country;
    double price;
  } cases[] = {
      {"KR; 1200000000; US; 990000", "KR", 1200},
      {"KR; 1200000000; US; 990000", "US", 0.99},
      {"KR;1000000;KR;2000000;US;1000000", "KR", 1},
      {"KR;1000000;US", "KR", 1},
  };
  for (const auto& [list, country, price] : cases) EXPECT_DOUBLE_EQ(ParsePrice(list, country), price) << list;
  EXPECT_THROW(ParsePrice("KR;1000000;US", "US"), std::exception);
}

TEST(ProductCatalogue, ABadRecordCostsOnlyItself) {
  TestWorld world;
  // "good" is among the errors because its id comes twice; the first record stays.
  for (const char* product : {"without a price", "short", "good"}) world.ExpectError(product);
  const auto products = ReadCatalogue(
      "id,,,,,,prices\n"
      "without a price,,,,,,KR;1000000\n"
      "short,,\n"
      "good,,monthly,,,,KR;1000000;US;1000000\n"
      "good,,,,,,KR;2000000;US;2000000\n");
  ASSERT_EQ(products.size(), 1u);
  EXPECT_TRUE(products[0].isMonthly);
  EXPECT_EQ(products[0].won, 1);
}
