#pragma once
#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

/// A folder of save files. A kill, a full disk or a power cut at any moment leaves each file readable: the new one, the
/// old one or, beside it, the last one that the disk surely had.
class SaveFolder {
 public:
  using Contents = std::vector<std::pair<std::string, std::string>>;  // names and bytes

  /// Finishes what a kill has interrupted.
  explicit SaveFolder(std::filesystem::path folder);

  /// Throws when it can't be written; the old file stays.
  void Write(const std::string& name, std::string_view bytes);
  /// What belongs together: a kill at any moment leaves all of it new or all of it old. Throws when it can't be
  /// written; then all of it has to come again with the next ones.
  void Write(const Contents& files);
  bool Contains(const std::string& name) const { return std::filesystem::exists(folder_ / name); }
  void Remove(const std::string& name);
  /// Waits until the disk has everything.
  void Flush();

  enum class Found { nothing, newest, older, damaged };
  /// Hands the bytes to `read`, which says whether they are whole; when they aren't, or can't be had, those of the
  /// older file. What is damaged is put aside under another name, for whoever can mend it. Throws when neither is whole
  /// and one can't be read: that may pass.
  Found Read(const std::string& name, const std::function<bool(const std::string&)>& read);

  /// Puts these files in place of all there are, or changes nothing. The old folder stays beside it.
  void ReplaceAll(const Contents& files);
  /// Takes everything away, copies too.
  void Clear();

 private:
  // Neighbours of the folder while it is replaced or cleared.
  std::filesystem::path Incoming() const { return folder_.string() + ".incoming"; }
  std::filesystem::path Replaced() const { return folder_.string() + ".replaced"; }
  std::filesystem::path Cleared() const { return folder_.string() + ".cleared"; }
  // In the folder, so that they go with it: files on their way to their places, and before all of them are complete.
  std::filesystem::path Moving() const { return folder_ / "moving"; }
  std::filesystem::path Gathering() const { return folder_ / "gathering"; }
  void FinishMoving();
  void KeepOlder(const std::string& name);
  void PutAside(const std::filesystem::path& file);

  std::filesystem::path folder_;
  std::set<std::string> unflushed_;
};
