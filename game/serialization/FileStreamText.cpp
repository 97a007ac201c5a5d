/*
 * Writes and reads an indented text in which a field is a line of the form name=value. Both sides
 * keep next_, which says whether the coming value is a field, an item of a one-line list or the
 * key of a dictionary; BeginGroup and NextItem set it, and taking a key or ending a list returns
 * it to field. The reader goes by order alone and doesn't compare names, so fields must be read in
 * the order in which they were written.
 */
#include "game/serialization/FileStreamText.h"

#include "game/base/StaticUtilsConvert.h"
#include "game/base/StaticUtilsTime.h"

void FileStream_textWriter::Line(std::string_view name, std::string_view rest) {
  writer_.append(level_, '\t').append(name).append(rest) += '\n';
}

void FileStream_textWriter::Put(std::string_view text, Name name) {
  if (next_ == item) {
    writer_ += text;
  } else if (next_ == key) {
    // A key has a line to itself, and what belongs to it follows one level deeper.
    Line(text);
    ++level_;
    next_ = field;
  } else {
    if (name.empty()) throw Error("can't text serialize because name of variable is null");
    writer_.append(level_, '\t').append(name).append("=").append(text) += '\n';
  }
}

void FileStream_textWriter::Value(float& value, Name name) { Put(StaticUtils::FloatToString(value), name); }
void FileStream_textWriter::Value(double& value, Name name) { Put(StaticUtils::DoubleToString(value), name); }
void FileStream_textWriter::Value(DateTime& value, Name name) { Put(StaticUtils::DateTimeToString(value), name); }
void FileStream_textWriter::Value(std::string& value, Name name) {
  std::string line = value;  // a second line would shift every field behind it
  for (char& c : line)
    if (c == '\n' || c == '\r') c = ' ';
  Put(line, name);
}
void FileStream_textWriter::EnumValue(int32_t& number, const EnumType& type, Name name) {
  Put(EnumName(type, number), name);
}

// A list of two records opens with levels[2], a dictionary of two with levels{2}, and both indent
// what follows. A plain list stays on its line, so level_ doesn't change for it.
void FileStream_textWriter::BeginGroup(Group& group, Name name) {
  switch (group.kind) {
    case GroupKind::values:
      if (name.empty()) throw Error("can't text serialize because name of variable is null");
      writer_.append(level_, '\t').append(name).append("=[");
      next_ = item;
      return;
    case GroupKind::record:
      Line(name);
      break;
    case GroupKind::records:
      Line(name, fmt::format("[{}]", group.count));
      break;
    case GroupKind::dictionary:
      Line(name, fmt::format("{{{}}}", group.count));
      break;
  }
  ++level_;
  // An empty list or dictionary has no version line, and the reader's BeginGroup returns at a
  // count of 0 to match.
  if (group.kind == GroupKind::record || group.count > 0) Value(group.version, "version");
}

void FileStream_textWriter::NextItem(const Group& group) {
  if (group.kind == GroupKind::values) {
    if (group.index > 0) writer_ += ',';
    return;
  }
  if (group.index > 0) --level_;  // out of the record before
  if (group.kind == GroupKind::dictionary) {
    next_ = key;
  } else {
    Line(fmt::format("arrayElement_{}", group.index));
    ++level_;
  }
}

void FileStream_textWriter::EndGroup(const Group& group) {
  if (group.kind == GroupKind::values) {
    writer_ += "]\n";
    next_ = field;
  } else {
    // After a list with items two levels are open, its own and that of the last item, which no
    // further NextItem closes. A record or an empty list has opened one.
    level_ -= group.kind != GroupKind::record && group.count > 0 ? 2 : 1;
  }
}

std::string_view FileStream_textReader::Line() {
  if (auto line = reader_.ReadLine()) return *line;
  throw Error("the text ends early");
}

std::string_view FileStream_textReader::Take() {
  if (next_ == item) {
    // From "1,2,3" this takes "1" and leaves "2,3". The last item has no comma behind it, so all
    // the rest is taken, and min keeps the cut within the text.
    std::string_view text = items_.substr(0, items_.find(','));
    items_.remove_prefix(std::min(text.size() + 1, items_.size()));
    return text;
  }
  std::string_view line = Line();
  if (next_ == key) {
    next_ = field;
    // For a line without anything but tabs the search gives npos, which min turns into the line's
    // length and so into an empty key.
    return line.substr(std::min(line.find_first_not_of('\t'), line.size()));
  }
  // The cut is at the first "=", so name=a=b gives a=b.
  return line.substr(line.find('=') + 1);  // all of it when there is no "="
}

void FileStream_textReader::Value(bool& value, Name) { value = StaticUtils::StringToBool(Take()); }
void FileStream_textReader::Value(int32_t& value, Name) { value = StaticUtils::StringToInt(Take()); }
void FileStream_textReader::Value(int64_t& value, Name) { value = StaticUtils::StringToLong(Take()); }
void FileStream_textReader::Value(float& value, Name) { value = StaticUtils::StringToFloat(Take()); }
void FileStream_textReader::Value(double& value, Name) { value = StaticUtils::StringToDouble(Take()); }
void FileStream_textReader::Value(DateTime& value, Name) { value = StaticUtils::StringToDateTime(Take()); }
void FileStream_textReader::EnumValue(int32_t& number, const EnumType& type, Name) {
  number = StaticUtils::StringToEnumNumber(type, Take());
}

void FileStream_textReader::BeginGroup(Group& group, Name) {
  std::string_view line = Line();
  if (group.kind == GroupKind::values) {
    size_t start = line.find('=') + 2;  // behind "=["
    if (line.size() <= start) throw Error("\"{}\" is no list", line);
    // From costs=[10,20] this keeps 10,20, without the closing bracket. One comma then means two
    // items, and empty brackets mean none.
    items_ = line.substr(start, line.size() - start - 1);
    group.count = items_.empty() ? 0 : 1 + static_cast<int>(std::count(items_.begin(), items_.end(), ','));
    next_ = item;
    return;
  }
  if (group.kind != GroupKind::record) {
    const char* brackets = group.kind == GroupKind::records ? "[]" : "{}";
    size_t open = line.find(brackets[0]), close = line.find(brackets[1]);
    if (open == line.npos || close == line.npos || close < open) throw Error("\"{}\" lacks its count", line);
    // In levels[2] the brackets are at 6 and 8, which leaves the one character between them.
    group.count = StaticUtils::StringToInt(line.substr(open + 1, close - open - 1));
    if (group.count <= 0) return;
  }
  Value(group.version, "version");
}

void FileStream_textReader::NextItem(const Group& group) {
  // Passes over the arrayElement line, whose number isn't needed.
  if (group.kind == GroupKind::records) Line();
  if (group.kind == GroupKind::dictionary) next_ = key;
}

// Needed after a plain list: with next_ still at item, the next field would be taken from items_
// instead of from its own line.
void FileStream_textReader::EndGroup(const Group&) { next_ = field; }
