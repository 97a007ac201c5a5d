/*
 * Keeps a label's text in step with the current language. The setters store either a key with
 * parameters or a writer function, and Refresh turns that into text, at once and again after each
 * load of the controller. Parameters are turned into text by Writer, which picks an overload by
 * the type that the parameter holds.
 */
#include "game/app/LocalizedText.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/text/Counting.h"
#include "game/app/LocalizationController.h"
#include "game/app/TimeText.h"

COMPONENT(LocalizedText);
ELEMENT(label, LocalizedText);

namespace {

/// Writes a parameter by the pattern of its place. A pattern like "star|stars" is a word that is counted, and "time"
/// tells seconds as "57 min 30 s".
struct Writer {
  std::string_view pattern;

  // A text brings no number to count by, so a counted pattern is given 2. With any other pattern
  // the text goes in unchanged.
  std::string operator()(const std::string& text) const { return IsCounted() ? Counted(2) : text; }
  std::string operator()(const LocalizedParameter& text) const {
    return LocalizationController::instance->GetLocalizationText(text.key, text.parameters, "localize parameter");
  }
  std::string operator()(int64_t number) const { return Number(number, "0"); }
  std::string operator()(DateTime date) const { return FormatDate(date, pattern.empty() ? "yyyy-MM-dd" : pattern); }
  template <std::floating_point T>
  std::string operator()(T number) const {
    return Number(number, "0.######");
  }

 private:
  template <class T>
  std::string Number(T number, std::string_view usual) const {
    // The order matters: a pattern with a bar is a list of word forms and must not reach
    // FormatNumber. For "time" the fraction of a second is dropped first, so 3450.9 is told as
    // 3450 seconds, 57 min 30 s.
    if (IsCounted()) return Counted(static_cast<double>(number));
    if (pattern == "time") return (*this)(TimeText::Span(static_cast<int64_t>(number)));
    return FormatNumber(number, pattern.empty() ? usual : pattern);
  }
  bool IsCounted() const { return pattern.find('|') != std::string_view::npos; }
  std::string Counted(double number) const { return std::string(Counting::CountedForm(number, pattern)); }
};

}  // namespace

void LocalizedText::OnCreate() {
  if (!key.empty()) Refresh();
}

// The parameters are moved out and handed back in, so they survive a change of key.
void LocalizedText::SetKey(std::string newKey) { SetKeyAndParameters(std::move(newKey), std::move(parameters_)); }

void LocalizedText::SetParameters(TextParameters newParameters) {
  SetKeyAndParameters(std::move(key), std::move(newParameters));
}

// A key and a writer exclude each other: this drops the writer, and SetWriter clears the key.
void LocalizedText::SetKeyAndParameters(std::string newKey, TextParameters newParameters) {
  key = std::move(newKey);
  parameters_ = std::move(newParameters);
  write_ = nullptr;
  Refresh();
}

void LocalizedText::SetWriter(std::function<std::string()> write) {
  key.clear();
  write_ = std::move(write);
  Refresh();
}

Label& LocalizedText::label() const {
  if (auto* label = object().Get<Label>()) return *label;
  throw Error("{} has no label", object().Path());
}

void LocalizedText::Refresh() {
  if (key.empty() && !write_) return;
  auto texts = LocalizationController::instance;
  // Without a controller the flag is not touched, so a later Refresh can still subscribe; once
  // set, it prevents a second subscription.
  if (texts && !std::exchange(listening_, true))
    texts->onLoaded.Subscribe(subs, [this] {
      if (label().Text() == written_) Refresh();
    });
  Guarded(this, "a text", [&] {
    if (write_)
      label().SetText(write_());
    else if (texts && texts->IsLoaded())
      label().SetText(texts->GetLocalizationText(key, parameters_));
    // Read back even when nothing was written. While the texts are still missing it records what
    // the label shows now, so the comparison in the listener holds and the load fills the label
    // in.
    written_ = label().Text();
  });
}

// The writer is kept and runs again after each load, so whatever it captures must live as long as
// the label.
void WriteText(Label& label, std::function<std::string()> write) {
  auto* text = label.object().Get<LocalizedText>();
  (text ? *text : label.object().Add<LocalizedText>()).SetWriter(std::move(write));
}

std::string TextParameter::Text(std::string_view pattern) const { return std::visit(Writer{pattern}, value); }
