#pragma once
#include <string>

/// Says which item is short and leads to where it is found. Nothing happens for an empty reference.
void ShowPopupLackingResource(const std::string& resource_lacking);
