/*
 * Builds random ids and random bytes. Ids draw from Chance through RandomElement, once per
 * character, while bytes draw from ShownChance instead.
 */
#include "game/base/StaticUtilsRandom.h"

#include "engine/base/Log.h"

std::string StaticUtils::RandomAnUID(int length, bool hasNumber, bool hasLowercase, bool hasUppercase) {
  std::string alphabet;
  auto add = [&](bool wanted, char first, char last) {
    for (char c = first; wanted && c <= last; ++c) alphabet += c;
  };
  add(hasNumber, '0', '9');
  add(hasLowercase, 'a', 'z');
  add(hasUppercase, 'A', 'Z');
  // RandomElement would give zero characters for an empty alphabet. A length of 0 needs none and
  // gives an empty id.
  if (alphabet.empty() && length > 0) throw Error("an id of {} characters needs a kind of character", length);
  std::string id;
  for (int i = 0; i < length; ++i) id += IListExtentions::RandomElement(alphabet);
  return id;
}

std::string StaticUtils::RandomAByteArray(int length) {
  std::string bytes(static_cast<size_t>(length), '\0');
  for (char& byte : bytes) byte = static_cast<char>(ShownChance().NextInt(0, 256));
  return bytes;
}
