/*
 * Reads a store's product list from CSV text and takes the prices in won and dollars out of each
 * record. ReadCatalogue catches errors record by record, so a missing price costs that product and
 * not the list.
 */
#include "game/data/ProductCatalogue.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/serialization/Csv.h"

double ParsePrice(const std::string& raw, const std::string& countryCode) {
  const auto parts = StaticUtils::Split(raw, ';');
  // Country and price come in pairs; a last part without a partner is passed over.
  for (size_t i = 0; i + 1 < parts.size(); i += 2) {
    std::string country = parts[i];
    // The blank after a semicolon would otherwise keep " US" from matching "US".
    std::erase(country, ' ');
    // The text holds millionths: 990000 gives 0.99.
    if (country == countryCode) return StaticUtils::StringToDouble(parts[i + 1]) / 1'000'000;
  }
  throw Error("there is no price for {} in \"{}\"", countryCode, raw);
}

std::vector<CatalogueProduct> ReadCatalogue(const std::string& text) {
  std::vector<CatalogueProduct> products;
  CsvReader reader{LineReader(text)};
  reader.ReadRecord();  // the names of the columns
  while (const auto record = reader.ReadRecord()) {
    try {
      // Positions of the columns, counted from 0.
      constexpr size_t id = 0, kind = 2, prices = 6;
      // The first record with an id stays; a later one ends in the catch below.
      if (std::ranges::find(products, record->at(id), &CatalogueProduct::id) != products.end())
        throw Error("it stands there twice");
      // The prices are parsed before anything is added, so a failure leaves no half-filled
      // product.
      products.push_back({.id = record->at(id),
                          .isMonthly = record->at(kind) == "monthly",
                          .won = ParsePrice(record->at(prices), "KR"),
                          .dollars = ParsePrice(record->at(prices), "US")});
    } catch (const std::exception& error) {
      LogError("the product \"{}\" can't be read: {}", record->front(), error.what());
    }
  }
  return products;
}
