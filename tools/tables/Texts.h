#pragma once
#include <map>
#include <set>
#include <string>

/// The sheets that translators fill: for each key the codes of the languages that have a text.
using TextSheets = std::map<std::string, std::set<std::string>>;
TextSheets ReadTextSheets();

/// "English, Korean, German": those of them in which the key has no text.
std::string LanguagesWithout(const TextSheets& sheets, const std::string& key);
