#pragma once
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"

/// What a store sells for the game, as `product-catalog.csv` lists it.
struct CatalogueProduct {
  std::string id;
  bool isMonthly = false;                  // paid for again each month
  OrderedMap<std::string, double> prices;  // by country, in its currency
};

/// "KR; 1200000000; US; 990000": countries, each with its price in millionths. Of two prices the first counts.
OrderedMap<std::string, double> ParsePrices(const std::string& raw);

/// A record that can't be read is logged and left out.
std::vector<CatalogueProduct> ReadCatalogue(const std::string& text);
