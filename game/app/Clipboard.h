#pragma once
#include <string>

namespace StaticUtils {

/// The system's, for other programs.
void CopyToClipboard(const std::string& txt);

}  // namespace StaticUtils
