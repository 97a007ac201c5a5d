/*
 * Keeps what ICU knows of one language and writes percentages, counted words and capitals by it.
 * Use replaces the whole set at once and hands the number marks on to the formatter. Before its
 * first call, the percent sign stands behind the number and only 1 takes the first form.
 */
#include "engine/text/Counting.h"

#include <unicode/decimfmt.h>
#include <unicode/plurrule.h>

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace {

struct Rules {
  std::unique_ptr<icu::PluralRules> plural;
  std::string beforePercent, afterPercent = "%";
  icu::Locale locale;
};
Rules& Current() {
  static Rules rules;
  return rules;
}

std::string Utf8(const icu::UnicodeString& text) {
  std::string bytes;
  return text.toUTF8String(bytes);
}

}  // namespace

void Counting::Use(const std::string& code) {
  UErrorCode error = U_ZERO_ERROR;
  icu::Locale locale = icu::Locale::forLanguageTag(code, error);
  std::unique_ptr<icu::NumberFormat> numbers(icu::NumberFormat::createInstance(locale, error));
  std::unique_ptr<icu::NumberFormat> shares(icu::NumberFormat::createPercentInstance(locale, error));
  // ICU calls do nothing once `error` holds a failure, so one check after all of them is enough.
  // It comes before anything is exchanged: a language that fails leaves the former one in use.
  std::unique_ptr<icu::PluralRules> plural(icu::PluralRules::forLocale(locale, error));
  auto* decimal = dynamic_cast<icu::DecimalFormat*>(numbers.get());
  auto* percent = dynamic_cast<icu::DecimalFormat*>(shares.get());
  if (U_FAILURE(error) || !decimal || !percent) throw Error("nothing is known of the numbers of \"{}\"", code);

  const icu::DecimalFormatSymbols& symbols = *decimal->getDecimalFormatSymbols();
  // The size of the groups above the first: 2 in Hindi, as in 12,34,567. ICU gives 0 where they
  // don't differ, which becomes 3.
  int higher = decimal->getSecondaryGroupingSize();
  UseNumberMarks({Utf8(symbols.getConstSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol)),
                  Utf8(symbols.getConstSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol)),
                  higher > 0 ? higher : 3});
  icu::UnicodeString before, after;
  percent->getPositivePrefix(before);
  percent->getPositiveSuffix(after);
  Current() = {std::move(plural), Utf8(before), Utf8(after), locale};
}

std::string Counting::Percent(std::string_view number) {
  const size_t signs = number.starts_with('-') || number.starts_with('+');  // "-%30"
  return fmt::format("{}{}{}{}", number.substr(0, signs), Current().beforePercent, number.substr(signs),
                     Current().afterPercent);
}

// Takes the percentage itself, not a share of one: 30 gives "30%", 0.3 gives "0.3%".
std::string Counting::Percent(double number) { return Percent(FormatNumber(number, "0.##")); }

std::string Counting::WithUnit(std::string_view number, std::string_view unit) {
  return unit == "%" ? Percent(number) : fmt::format("{}{}", number, unit);
}

// Of "a|b|c", "one" takes a, "few" takes b and any other category c. With two forms "few" takes
// the last, and a text without a bar comes back whole. The result points into `forms` and lives no
// longer than it.
std::string_view Counting::CountedForm(double number, std::string_view forms) {
  const auto& plural = Current().plural;
  std::string category = plural ? Utf8(plural->select(std::abs(number))) : number == 1 ? "one" : "other";
  size_t first = forms.find('|');
  if (category == "one") return forms.substr(0, first);
  size_t last = forms.rfind('|');
  if (category == "few" && last != first) return forms.substr(first + 1, last - first - 1);
  return forms.substr(last + 1);
}

std::string Counting::Capitals(const std::string& text) {
  // The language matters: a Turkish i keeps its dot. The text may grow, as ß becomes SS.
  return Utf8(icu::UnicodeString::fromUTF8(text).toUpper(Current().locale));
}
