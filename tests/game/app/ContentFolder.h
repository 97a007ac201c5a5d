#pragma once
#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/core/Template.h"

/// A content folder of a test's own, and a data folder beside it. Begins empty but for copies of what is named.
class ContentFolder {
 public:
  explicit ContentFolder(const std::vector<std::string>& copied = {}) {
    namespace fs = std::filesystem;
    fs::remove_all(folder_);
    for (const std::string& name : copied) {
      fs::create_directories((folder_ / "content" / name).parent_path());
      fs::copy(content_ / name, folder_ / "content" / name, fs::copy_options::recursive);
    }
    Files::SetFolders(folder_ / "content", folder_ / "data");
    ForgetTemplates();
  }
  ~ContentFolder() {
    Files::SetFolders(content_, data_);
    ForgetTemplates();
    std::filesystem::remove_all(folder_);
  }
  void Write(const std::string& name, const std::string& text) { Files::Write(Files::Content() / name, text); }

 private:
  std::filesystem::path content_ = Files::Content(), data_ = Files::Data();
  std::filesystem::path folder_ = std::filesystem::path(testing::TempDir()) / fmt::format("keepwarden-{}", getpid());
};
