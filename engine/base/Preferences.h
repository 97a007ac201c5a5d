#pragma once
#include <string>

/// Small numbers that stay on this computer, whoever plays: what was asked once and isn't asked again.
namespace Preferences {

int Get(const std::string& name, int otherwise);
void Set(const std::string& name, int value);

}  // namespace Preferences
