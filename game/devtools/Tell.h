#pragma once
#include <string>

// What tools say to whoever uses them: plain English, without a key.
void TellDone(const std::string& text);
void TellRefused(const std::string& text);
