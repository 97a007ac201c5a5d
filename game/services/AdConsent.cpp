/*
 * Keeps one stored answer and derives consent from it. Asking is needed only with a backend set
 * and a listed country, and until an answer is stored that same test decides.
 */
#include "game/services/AdConsent.h"

#include <string_view>

#include "engine/base/Preferences.h"
#include "game/data/Match.h"
#include "game/services/Platform.h"
#include "game/services/ServerAPIConfig.h"

namespace {

constexpr const char* answer = "ADVERTS_MAY_BE_NOTED";
constexpr int unasked = -1;

/// The European Economic Area, Switzerland and the United Kingdom.
constexpr std::string_view countries[] = {"AT", "BE", "BG", "CH", "CY", "CZ", "DE", "DK", "EE", "ES", "FI",
                                          "FR", "GB", "GR", "HR", "HU", "IE", "IS", "IT", "LI", "LT", "LU",
                                          "LV", "MT", "NL", "NO", "PL", "PT", "RO", "SE", "SI", "SK"};

}  // namespace

bool AdConsent::IsNeeded() { return ServerAPIConfig::instance().IsSet() && Contains(countries, Platform::Country()); }

bool AdConsent::IsAsked() { return Preferences::Get(answer, unasked) != unasked; }

// Unasked in DE with a backend set gives false, unasked in US gives true; a stored 0 or 1 wins in
// either country.
bool AdConsent::IsGiven() {
  const int said = Preferences::Get(answer, unasked);
  return said == unasked ? !IsNeeded() : said == 1;
}

void AdConsent::Set(bool isGiven) { Preferences::Set(answer, isGiven ? 1 : 0); }
