#pragma once
#include <string>
#include <vector>

/// Something that doesn't fit on the screen.
struct LookFault {
  std::string what;  // with the text in question
  std::string path;  // of the widget
};

/// Looks at what is in front on the screen, as it stands now: texts that are cut, broken within a word, tiny, outside
/// of their panel or on other texts; buttons outside of the screen, below something else or without any effect. Needs
/// no renderer. What is meant to overlap has <Overlaps/> in its template.
std::vector<LookFault> FindLookFaults();

struct ReadText {
  std::string path, text;
};
/// Every text that is drawn where the language can be changed: on no popup but those that offer it or lead there.
std::vector<ReadText> ReadTexts();
