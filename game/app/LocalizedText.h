#pragma once
#include <functional>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/text/Label.h"

class TextParameter;
using TextParameters = std::vector<TextParameter>;

/// A text by its key, in the language of the moment. As a parameter it stands inside another text.
struct LocalizedParameter {
  std::string key;
  TextParameters parameters;
};

/// What fills a place of a text: {0}, {1:0.0}.
class TextParameter {
 public:
  template <std::integral T>
  TextParameter(T number) : value(static_cast<int64_t>(number)) {}
  TextParameter(float number) : value(number) {}
  TextParameter(double number) : value(number) {}
  TextParameter(std::string text) : value(std::move(text)) {}
  TextParameter(const char* text) : value(std::string(text)) {}
  TextParameter(DateTime date) : value(date) {}
  TextParameter(LocalizedParameter text) : value(std::move(text)) {}

  /// In the current language; numbers and dates by a pattern (see engine/base/Format.h).
  std::string Text(std::string_view pattern = {}) const;

  std::variant<int64_t, float, double, std::string, DateTime, LocalizedParameter> value;
};

/// Stands beside every <label> and writes it from a key, again whenever the language changes. A text that is written to
/// the label directly stays until the next key is set.
class LocalizedText : public Component {
  FIELDS(Component, key)
  void OnCreate() override;

  /// An empty key leaves the label as it is, and so does one that has no text, which is logged.
  void SetKey(std::string newKey);
  void SetParameters(TextParameters newParameters);
  void SetKeyAndParameters(std::string newKey, TextParameters newParameters);
  const TextParameters& Parameters() const { return parameters_; }
  /// For what code puts together: numbers, times, several texts.
  void SetWriter(std::function<std::string()> write);

  Label& label() const;

  std::string key;

 private:
  void Refresh();
  TextParameters parameters_;
  std::function<std::string()> write_;
  std::string written_;
  bool listening_ = false;
};

/// Writes a text that code puts together, again whenever the language changes.
void WriteText(Label& label, std::function<std::string()> write);
