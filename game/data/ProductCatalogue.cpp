#include "game/data/ProductCatalogue.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/serialization/Csv.h"

OrderedMap<std::string, double> ParsePrices(const std::string& raw) {
  const auto parts = StaticUtils::Split(raw, ';');
  OrderedMap<std::string, double> prices;
  for (size_t i = 0; i + 1 < parts.size(); i += 2) {
    std::string country = parts[i];
    std::erase(country, ' ');
    prices.Add(country, StaticUtils::StringToDouble(parts[i + 1]) / 1'000'000);
  }
  return prices;
}

std::vector<CatalogueProduct> ReadCatalogue(const std::string& text) {
  std::vector<CatalogueProduct> products;
  CsvReader reader{LineReader(text)};
  reader.ReadRecord();  // the names of the columns
  while (const auto record = reader.ReadRecord()) {
    try {
      constexpr size_t id = 0, kind = 2, prices = 6;
      if (std::ranges::find(products, record->at(id), &CatalogueProduct::id) != products.end())
        throw Error("it stands there twice");
      products.push_back({record->at(id), record->at(kind) == "monthly", ParsePrices(record->at(prices))});
    } catch (const std::exception& error) {
      LogError("the product \"{}\" can't be read: {}", record->front(), error.what());
    }
  }
  return products;
}
