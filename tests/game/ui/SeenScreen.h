#pragma once
#include <string>
#include <vector>

/// Line by line, whatever can be seen. Clocks go on meanwhile.
std::vector<std::string> Seen();
/// The lines that only the first of them has.
std::string Difference(const std::vector<std::string>& one, const std::vector<std::string>& other);
/// German or English, whichever it isn't.
void SpeakAnotherLanguage();
