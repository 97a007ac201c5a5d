#pragma once
#include <map>
#include <set>
#include <string>

/// The sheets that translators fill: for each key the codes of the languages that have a text.
std::map<std::string, std::set<std::string>> ReadTextSheets();
