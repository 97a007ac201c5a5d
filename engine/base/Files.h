#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

/// The two folders of the program: what it was shipped with, which it only reads, and what it keeps for its player.
namespace Files {

void SetFolders(std::filesystem::path content, std::filesystem::path data);
const std::filesystem::path& Content();
const std::filesystem::path& Data();
/// `name` below `folder`. Names also come from servers and other players: an absolute one, or one with "..", is
/// refused.
std::filesystem::path Below(const std::filesystem::path& folder, const std::string& name);

/// Nothing when there is no such file; throws when it can't be read.
std::optional<std::string> Read(const std::filesystem::path& path);
/// Throws when there is none.
std::string ReadContent(const std::string& name);
/// Through a neighbouring file that takes the place of the old one at the end: a crash or a full disk leaves the old
/// file whole. `flush` waits until the disk has it. Only what lies in the content may be read by other users.
void Write(const std::filesystem::path& path, std::string_view bytes, bool flush = false);
/// Adds to its end, and makes it when there is none.
void Append(const std::filesystem::path& path, std::string_view bytes);
/// Waits until the disk has what was written to the file before; of a folder, the names of its files.
void Flush(const std::filesystem::path& path);
/// All files below a folder of the content with that ending, as names below the folder without it, sorted.
std::vector<std::string> ContentNames(const std::string& folder, const std::string& ending);

}  // namespace Files
