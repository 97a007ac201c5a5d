/*
 * Changes one entry in an asset's source file and writes the whole file again in a fixed layout.
 * ChangeEntry parses the file, lets the caller's function edit the entry whose first element is
 * the name, and hands the result to AssetText. The file is written last, so an exception before
 * that leaves it as it was.
 */
#include "game/data/AssetJson.h"

#include <algorithm>

#include "engine/base/Files.h"
#include "engine/base/Format.h"

namespace {

/// `text` of each element, with commas between them.
template <class Text>
std::string Joined(const Json& json, const char* comma, Text text) {
  std::string joined;
  for (auto& [name, value] : json.items()) joined += (joined.empty() ? "" : comma) + text(name, value);
  return joined;
}

std::string Line(const Json& json) {
  if (json.is_object())
    return "{" + Joined(json, ", ", [](auto& name, auto& value) { return Json(name).dump() + ": " + Line(value); }) +
           "}";
  if (json.is_array()) return "[" + Joined(json, ", ", [](auto&, auto& value) { return Line(value); }) + "]";
  // A float 0.1 is held in JSON as a double and would dump as 0.10000000149011612, so it is
  // narrowed again before it becomes text.
  return json.is_number_float() ? NumberText(json.get<float>()) : json.dump();
}

/// One entry a line, so that a change shows.
std::string AssetText(const Json& asset) {
  return "{ " +
         Joined(asset, ",\n  ",
                [](auto& list, auto& entries) {
                  // Each top-level value has to be a list, as brackets are put around it whatever
                  // it is.
                  return Json(list).dump() + ": [\n  " +
                         Joined(entries, ",\n  ", [](auto&, auto& entry) { return Line(entry); }) + "\n]";
                }) +
         " }\n";
}

}  // namespace

void detail::ChangeEntry(const std::string& address, const std::string& list, const std::string& name,
                         const std::function<void(Json&)>& change) {
  const std::string file = "assets/" + address + ".json";
  Json asset = ReadJsonContent(file);
  Json& entries = asset.at(list);
  auto named = std::find_if(entries.begin(), entries.end(), [&](const Json& entry) { return entry.front() == name; });
  if (named != entries.end())
    change(*named);
  else if (Json line; change(line), line.size() > 1)  // a name alone says nothing
    entries.push_back(line);
  Files::Write(Files::Below(Files::Content(), file), AssetText(asset));
}
