/*
 * Resolves paths and does the disk work on them: checks, creation, deletion, copying, listing,
 * reading and writing. Functions that take `isAbsolutePath` resolve it through At, so a relative
 * path lands in the data folder. The callback overloads wrap the plain ones: a write gathers all
 * its bytes before it touches the disk, and a read holds the whole file in memory before the
 * callback sees it. Shipped content goes through Files::ReadContent instead. No state is kept
 * between calls.
 */
#include "game/spare/StaticUtilsFiles.h"

#include <fnmatch.h>

#include <algorithm>
#include <filesystem>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace fs = std::filesystem;

namespace {

fs::path At(const std::string& path, bool isAbsolutePath) { return StaticUtils::GetAbsolutePath(path, isAbsolutePath); }

// A null callback gives no bytes, so the file is still written, but empty. If the callback throws,
// the write hasn't begun.
std::string Written(const std::function<void(std::string&)>& callback) {
  std::string bytes;
  if (callback) callback(bytes);
  return bytes;
}

}  // namespace

std::string StaticUtils::GetDataPath() { return Files::Data().string(); }
// Only joins, without tidying: "a/../b" keeps its dots. An absolute path comes back unchanged.
std::string StaticUtils::GetAbsolutePath(const std::string& path, bool isAbsolutePath) {
  return isAbsolutePath ? path : GetDataPath() + "/" + path;
}
std::string StaticUtils::GetStreamingFullPath(const std::string& path) {
  return Files::Content().string() + "/" + path;
}
std::string StaticUtils::GetProjectPath() { return GetFolderParent(Files::Content().string()); }
std::string StaticUtils::GetFolderParent(const std::string& path) {
  return fs::path(ToFriendlyPath(path)).parent_path().string();
}
std::string StaticUtils::GetFolderName(const std::string& path) {
  return fs::path(ToFriendlyPath(path)).filename().string();
}
// A relative path counts from the working directory here, not from the data folder. A trailing
// slash leaves the normal form without a filename, so "/x/y/" becomes "/x/y"; without that step
// GetFolderName would return nothing for it, and GetFolderParent would give "/x/y" instead of
// "/x". Links aren't resolved.
std::string StaticUtils::ToFriendlyPath(const std::string& path) {
  fs::path normal = fs::absolute(path).lexically_normal();
  return (normal.has_filename() ? normal : normal.parent_path()).string();
}

bool StaticUtils::CheckFileExist(const std::string& path, bool isAbsolutePath) {
  return fs::is_regular_file(At(path, isAbsolutePath));
}
bool StaticUtils::CheckFolderExist(const std::string& path, bool isAbsolutePath) {
  return fs::is_directory(At(path, isAbsolutePath));
}
void StaticUtils::CreateFolder(const std::string& path, bool isAbsolutePath) {
  fs::create_directories(At(path, isAbsolutePath));
}
// A missing file is no error. The check also spares folders, since fs::remove would delete an
// empty one.
void StaticUtils::DeleteFile(const std::string& path, bool isAbsolutePath) {
  if (CheckFileExist(path, isAbsolutePath)) fs::remove(At(path, isAbsolutePath));
}
void StaticUtils::DeleteFolder(const std::string& path, bool isAbsolutePath) {
  if (CheckFolderExist(path, isAbsolutePath)) fs::remove_all(At(path, isAbsolutePath));
}

void StaticUtils::CopyFile(const std::string& sourceFile, const std::string& targetFolder, bool isAbsolutePath) {
  CreateFolder(targetFolder, isAbsolutePath);
  fs::path source = At(sourceFile, isAbsolutePath);
  fs::copy_file(source, At(targetFolder, isAbsolutePath) / source.filename(), fs::copy_options::overwrite_existing);
}
void StaticUtils::CopyFolder(const std::string& sourcePath, const std::string& targetPath, bool isAbsolutePath) {
  const fs::path source = At(sourcePath, isAbsolutePath), target = At(targetPath, isAbsolutePath);
  // Seen from the source, a target outside it starts with "..": from /a/b, /a/bc is "../bc". The
  // source itself gives "." and a folder within it gives its own name, and both throw. This has to
  // come before the target is made, or a refused copy would leave a folder behind.
  if (*fs::relative(target, source).begin() != "..") throw Error("{} can't be copied into itself", source.string());
  // fs::copy makes the last folder of the target but not its missing parents.
  fs::create_directories(target);
  fs::copy(source, target, fs::copy_options::recursive | fs::copy_options::overwrite_existing);
}
void StaticUtils::RenameFile(const std::string& oldPath, const std::string& newName, bool isAbsolutePath) {
  fs::path source = At(oldPath, isAbsolutePath), target = source.parent_path() / newName;
  // fs::rename would silently replace a file of that name.
  if (fs::exists(target)) throw Error("{} exists already", target.string());
  fs::rename(source, target);
}

// The system lists entries in no fixed order, so among several folders any may come first.
std::string StaticUtils::GetSubFolder(const std::string& path, bool isAbsolutePath) {
  for (const auto& entry : fs::directory_iterator(At(path, isAbsolutePath)))
    if (entry.is_directory()) return entry.path().filename().string();
  return {};
}
// `extension` comes without its dot: "json" finds "a.b.json" and returns "a.b". Sorting makes the
// result independent of the order in which the system lists files.
std::vector<std::string> StaticUtils::GetFilesUnderFolder(const std::string& path, const std::string& extension,
                                                          bool isAbsolutePath) {
  std::vector<std::string> names;
  for (const auto& entry : fs::directory_iterator(At(path, isAbsolutePath)))
    if (entry.is_regular_file() && entry.path().extension() == "." + extension)
      names.push_back(entry.path().stem().string());
  std::sort(names.begin(), names.end());
  return names;
}
std::vector<std::string> StaticUtils::GetFilesUnderFolderAndSub(const std::string& path, const std::string& filename,
                                                                bool isAbsolutePath) {
  std::vector<std::string> paths;
  // The pattern is matched against the file's name alone, not its folders. fnmatch returns 0 for a
  // match, and without flags * also takes a leading dot.
  for (const auto& entry : fs::recursive_directory_iterator(At(path, isAbsolutePath)))
    if (entry.is_regular_file() && fnmatch(filename.c_str(), entry.path().filename().c_str(), 0) == 0)
      paths.push_back(ToFriendlyPath(entry.path().string()));
  std::sort(paths.begin(), paths.end());
  return paths;
}

void StaticUtils::WriteBinaryFile(const std::string& path, const std::function<void(std::string&)>& callback,
                                  bool isAbsolutePath) {
  WriteBinaryFile(path, Written(callback), isAbsolutePath);
}
void StaticUtils::WriteBinaryFile(const std::string& path, std::string_view bytes, bool isAbsolutePath) {
  Files::Write(At(path, isAbsolutePath), bytes);
}
void StaticUtils::WriteTextFile(const std::string& path, const std::function<void(std::string&)>& callback,
                                bool isAbsolutePath) {
  WriteTextFile(path, Written(callback), isAbsolutePath);
}
void StaticUtils::WriteTextFile(const std::string& path, std::string_view fileContent, bool isAbsolutePath) {
  Files::Write(At(path, isAbsolutePath), fileContent);
}

std::string StaticUtils::ReadBinaryFile(const std::string& path, bool isAbsolutePath) {
  fs::path file = At(path, isAbsolutePath);
  if (auto bytes = Files::Read(file)) return *std::move(bytes);
  throw Error("there is no {}", file.string());
}
// The view points into a temporary that dies when this returns, so a callback that keeps the bytes
// must copy them.
void StaticUtils::ReadBinaryFile(const std::string& path, const std::function<void(std::string_view)>& callback,
                                 bool isAbsolutePath) {
  ReadFromBinaryMemory(ReadBinaryFile(path, isAbsolutePath), callback);
}
std::string StaticUtils::ReadTextFile(const std::string& path, bool isAbsolutePath) {
  // The copy is made while the bytes that were read are still alive.
  return std::string(WithoutMark(ReadBinaryFile(path, isAbsolutePath)));
}
void StaticUtils::ReadTextFile(const std::string& path, const std::function<void(LineReader&)>& callback,
                               bool isAbsolutePath) {
  ReadFromTextMemory(ReadBinaryFile(path, isAbsolutePath), callback);
}
void StaticUtils::ReadTextFileIntoLines(const std::string& path,
                                        const std::function<void(std::string_view, int)>& callback,
                                        bool isAbsolutePath) {
  ReadTextFile(
      path,
      [&](LineReader& reader) {
        // The number rises after each callback, so the third line arrives with 3. The loop ends
        // when the reader has no line to give.
        for (int number = 1; auto line = reader.ReadLine(); ++number) callback(*line, number);
      },
      isAbsolutePath);
}

void StaticUtils::ReadFromBinaryMemory(std::string_view bytes, const std::function<void(std::string_view)>& callback) {
  if (callback) callback(bytes);
}
void StaticUtils::ReadFromTextMemory(std::string_view txt, const std::function<void(LineReader&)>& callback) {
  LineReader reader(txt);
  if (callback) callback(reader);
}

// The path is taken by value because the coroutine outlives the call that starts it; a reference
// could dangle across the wait.
Task<std::string> StaticUtils::GetStreamingFileBinary(std::string path) {
  co_await Frames(1);  // as any load
  co_return Files::ReadContent(path);
}
Task<std::string> StaticUtils::GetStreamingFileText(std::string path) {
  co_return std::string(WithoutMark(co_await GetStreamingFileBinary(std::move(path))));
}
std::string StaticUtils::GetResourceFileText(const std::string& path) {
  return std::string(WithoutMark(Files::ReadContent(path)));
}
