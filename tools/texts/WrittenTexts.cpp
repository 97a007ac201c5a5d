/*
 * Reads the English sheets and then each language's translation file into one WrittenTexts, and
 * checks them on the way. English rows create the texts and the index of keys, and translations
 * are looked up in that index, so English has to come first. What is wrong with a row or file is
 * collected as a fault and reading goes on, so one run can show many. Missing or outdated
 * translations are listed apart, as unfinished.
 */
#include "tools/texts/WrittenTexts.h"

#include <algorithm>
#include <set>

#include "engine/base/Files.h"
#include "game/app/LocalizationConfig.h"
#include "game/serialization/Csv.h"

namespace {

/// How many forms a counted word has: "{0:star|stars}". Languages that aren't named write just the word.
const std::map<std::string, size_t> forms = {{"en", 2}, {"fr", 2}, {"de", 2}, {"es", 2},
                                             {"pt", 2}, {"it", 2}, {"hi", 2}, {"ru", 3}};

struct Places {
  std::set<std::string> numbers;  // of "{0}", "{1:0.0}" and "{0}" again: 0 and 1
  std::set<size_t> counted;       // the numbers of forms that its counted words have

  // "{0:star|stars}" gives the place "0:star|stars": its number is "0", and its one bar means 2
  // forms. A place without a colon is a number as a whole.
  explicit Places(const std::string& text) {
    for (size_t at = text.find('{'); at != std::string::npos; at = text.find('{', at + 1)) {
      std::string place = text.substr(at + 1, text.find('}', at) - at - 1);
      numbers.insert(place.substr(0, place.find(':')));
      if (auto bars = std::count(place.begin(), place.end(), '|')) counted.insert(static_cast<size_t>(bars) + 1);
    }
  }
};

class Reader {
 public:
  WrittenTexts Read() {
    for (const std::string& name : Files::ContentNames("localization/texts", ".csv"))
      ForEachRow("localization/texts/" + name + ".csv", {"key", "en"}, [this](const auto& row) { AddEnglish(row); });
    for (const auto& language : LocalizationConfig::Languages())
      if (language.code != "en") AddTranslations(language.code);
    // The move empties the member, so a Reader serves for one Read.
    return std::move(all_);
  }

 private:
  template <class F>
  void ForEachRow(const std::string& file, const std::vector<std::string>& head, F&& add) {
    file_ = file;
    std::string text = Files::ReadContent(file);
    CsvReader reader{LineReader(text)};
    // With a wrong first line none of the file's rows are added.
    if (reader.ReadRecord() != head) return Fault("the first line must be {}", fmt::join(head, ","));
    while (auto row = reader.ReadRecord()) {
      if (row->size() == head.size())
        add(*row);
      else
        Fault("{} has {} cells, not {}", row->front(), row->size(), head.size());
    }
    // An empty line ends the loop above before the end of the file, and the rows after it stay
    // unread.
    if (!reader.IsAtEnd()) Fault("there is an empty line");
  }

  void AddEnglish(const std::vector<std::string>& row) {
    const std::string& key = row[0];
    if (row[1].empty()) Fault("{} has no text", key);
    // The index is taken before the text is appended, so it is the new text's position. Of a
    // repeated key the first text stays.
    if (!all_.places.emplace(key, all_.texts.size()).second) return Fault("{} is there twice", key);
    all_.texts.push_back({key, {{"en", row[1]}}});
    CheckPlaces(key, "en", row[1], row[1]);
  }

  void AddTranslations(const std::string& code) {
    std::string file = "localization/translations/" + code + ".csv";
    // A language without a file isn't begun: its texts aren't listed as missing.
    if (!std::filesystem::exists(Files::Content() / file)) return;
    ForEachRow(file, {"key", "en", code}, [&](const auto& row) {
      auto place = all_.places.find(row[0]);
      if (place == all_.places.end()) return Fault("{} is in no English sheet", row[0]);
      auto& in = all_.texts[place->second].in;
      if (!in.emplace(code, row[2]).second) return Fault("{} is there twice", row[0]);
      // If the row says "Coins" and English now says "Gold", the translation is kept but listed as
      // unfinished. Its places aren't compared, since it was made from other English.
      if (row[1] != in["en"])
        all_.unfinished.push_back(
            fmt::format("{}: {} is translated from \"{}\", English is now \"{}\"", file, row[0], row[1], in["en"]));
      else
        CheckPlaces(row[0], code, row[2], in["en"]);
    });
    for (const auto& text : all_.texts)
      if (auto found = text.in.find(code); found == text.in.end() || found->second.empty())
        all_.unfinished.push_back(fmt::format("{}: {} is missing: \"{}\"", file, text.key, text.in.at("en")));
  }

  void CheckPlaces(const std::string& key, const std::string& code, const std::string& text,
                   const std::string& english) {
    const Places places(text);
    if (places.numbers != Places(english).numbers) Fault("{} has other places {{}} than English", key);
    const auto wanted = forms.find(code);
    // A language that isn't in `forms` may have no counted words at all.
    for (size_t count : places.counted)
      if (wanted == forms.end() || wanted->second != count) Fault("{} has a counted word with {} forms", key, count);
  }

  template <class... T>
  void Fault(fmt::format_string<T...> what, T&&... values) {
    all_.faults.push_back(file_ + ": " + fmt::format(what, std::forward<T>(values)...));
  }

  WrittenTexts all_;
  // The file being read, which Fault puts before each message.
  std::string file_;
};

}  // namespace

// The pointer leads into `texts`, so it holds only until that vector grows or goes away.
const WrittenTexts::Text* WrittenTexts::Find(const std::string& key) const {
  auto place = places.find(key);
  return place == places.end() ? nullptr : &texts[place->second];
}

WrittenTexts ReadWrittenTexts() { return Reader().Read(); }
