#pragma once
#include <string>
#include <string_view>

/// How the language of the moment writes numbers and capitals, and counts things.
namespace Counting {

/// By its code: "de", "zh-Hans". From then on FormatNumber (engine/base/Format.h) writes as its readers expect.
void Use(const std::string& code);

/// "30%", "30 %" or "%30".
std::string Percent(std::string_view number);
/// With two decimals at most.
std::string Percent(double number);
/// The same for "%", any other unit stands behind the number.
std::string WithUnit(std::string_view number, std::string_view unit);

/// The form of a counted word that goes with the number: of "star|stars" the first for 1. Languages with three forms
/// name them for one, for few and for many.
std::string_view CountedForm(double number, std::string_view forms);

/// Scripts without capitals stay as they are.
std::string Capitals(const std::string& text);

}  // namespace Counting
