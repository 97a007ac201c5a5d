#pragma once
#include <map>
#include <string>
#include <vector>

/// The texts as people write them: English in the sheets of content/localization/texts, one for each place where texts
/// are seen, and a file for each other language in content/localization/translations.
struct WrittenTexts {
  struct Text {
    std::string key;
    std::map<std::string, std::string> in;  // by the language's code
  };
  std::vector<Text> texts;              // in the order of files and lines
  std::vector<std::string> faults;      // nothing can be made of the texts before these are mended
  std::vector<std::string> unfinished;  // translations that are missing, or made from older English

  const Text* Find(const std::string& key) const;
  std::map<std::string, size_t> places;  // of the keys in `texts`
};

WrittenTexts ReadWrittenTexts();
