#pragma once
#include <string>

/// Fetches the sources of all tables from HOST/GameConfig/ into content/tables. When one can't be had, all stay as they
/// were, and the log says why.
bool DownloadSources(const std::string& host);
