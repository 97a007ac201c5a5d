#pragma once
#include <string>
#include <vector>

/// What a store sells for the game, as `product-catalog.csv` lists it.
struct CatalogueProduct {
  std::string id;
  bool isMonthly = false;  // paid for again each month
  double won = 0, dollars = 0;
};

/// Of "KR; 1200000000; US; 990000": countries, each with its price in millionths. Of two prices the first counts;
/// throws when there is none.
double ParsePrice(const std::string& raw, const std::string& countryCode);

/// A record that can't be read is logged and left out.
std::vector<CatalogueProduct> ReadCatalogue(const std::string& text);
