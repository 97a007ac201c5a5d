#pragma once
#include <string>
#include <typeinfo>

/// As the code calls it, without its namespaces: "PopupManager".
std::string TypeName(const std::type_info& type);
