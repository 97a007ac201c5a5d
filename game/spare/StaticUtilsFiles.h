#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Task.h"
#include "game/serialization/LineReader.h"

/// Files and folders. A path counts from the folder where saves live, unless it is said to be absolute. What the system
/// refuses throws.
namespace StaticUtils {

std::string GetDataPath();
std::string GetAbsolutePath(const std::string& path, bool isAbsolutePath);
/// In the data that the game was shipped with.
std::string GetStreamingFullPath(const std::string& path);
std::string GetProjectPath();
std::string GetFolderParent(const std::string& path);
std::string GetFolderName(const std::string& path);
std::string ToFriendlyPath(const std::string& path);

bool CheckFileExist(const std::string& path, bool isAbsolutePath = false);
bool CheckFolderExist(const std::string& path, bool isAbsolutePath = false);
void CreateFolder(const std::string& path, bool isAbsolutePath = false);
void DeleteFile(const std::string& path, bool isAbsolutePath = false);
void DeleteFolder(const std::string& path, bool isAbsolutePath = false);
/// Both replace files of the same name.
void CopyFile(const std::string& sourceFile, const std::string& targetFolder, bool isAbsolutePath = false);
void CopyFolder(const std::string& sourcePath, const std::string& targetPath, bool isAbsolutePath = false);
/// Within its folder; a file that has the name already stays, and this throws.
void RenameFile(const std::string& oldPath, const std::string& newName, bool isAbsolutePath = false);
/// The name of the first one; empty when there is none.
std::string GetSubFolder(const std::string& path, bool isAbsolutePath = false);
/// Names without their ending, of the folder alone.
std::vector<std::string> GetFilesUnderFolder(const std::string& path, const std::string& extension,
                                             bool isAbsolutePath = false);
/// Full paths, also from all folders below. `filename` may hold * and ?.
std::vector<std::string> GetFilesUnderFolderAndSub(const std::string& path, const std::string& filename,
                                                   bool isAbsolutePath = false);

/// Writes what `callback` appends. Missing folders are made; the old file stays whole until the new one is.
void WriteBinaryFile(const std::string& path, const std::function<void(std::string& writer)>& callback,
                     bool isAbsolutePath = false);
void WriteBinaryFile(const std::string& path, std::string_view bytes, bool isAbsolutePath = false);
/// UTF-8 without a byte-order mark. One that is read may have it.
void WriteTextFile(const std::string& path, const std::function<void(std::string& writer)>& callback,
                   bool isAbsolutePath = false);
void WriteTextFile(const std::string& path, std::string_view fileContent, bool isAbsolutePath = false);

std::string ReadBinaryFile(const std::string& path, bool isAbsolutePath = false);
void ReadBinaryFile(const std::string& path, const std::function<void(std::string_view reader)>& callback,
                    bool isAbsolutePath = false);
std::string ReadTextFile(const std::string& path, bool isAbsolutePath = false);
void ReadTextFile(const std::string& path, const std::function<void(LineReader& reader)>& callback,
                  bool isAbsolutePath = false);
/// Lines count from 1.
void ReadTextFileIntoLines(const std::string& path,
                           const std::function<void(std::string_view line, int number)>& callback,
                           bool isAbsolutePath = false);

void ReadFromBinaryMemory(std::string_view bytes, const std::function<void(std::string_view reader)>& callback);
void ReadFromTextMemory(std::string_view txt, const std::function<void(LineReader& reader)>& callback);

/// Shipped with the game.
Task<std::string> GetStreamingFileBinary(std::string path);
Task<std::string> GetStreamingFileText(std::string path);
std::string GetResourceFileText(const std::string& path);

}  // namespace StaticUtils
