/*
 * Gives cheat rows number fields that group their digits and hold to limits, and a mass row that
 * can fill all of them. Set stores the limits, binds the fields and then the button; GetValue
 * reads a field back as a number. Through FollowMassEdit a row copies the mass row's input, and is
 * closed while mass editing is on.
 */
#include "game/devtools/cheats/CheatToolSetValuePresenter.h"

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <limits>
#include <optional>

#include "engine/draw/Stage.h"
#include "game/base/StaticUtilsConvert.h"

COMPONENT(CheatToolSetValuePresenter);
COMPONENT(CheatToolSetValueCurrencyPresenter);
COMPONENT(CheatToolMassActionPresenter);

namespace {

/// Commas and the blanks around it are passed over. What 64 bits can't hold is the most that they can.
std::optional<int64_t> WholeNumber(std::string text) {
  std::erase(text, ',');
  char* end = nullptr;
  // strtoll sets errno on failure but doesn't reset it, so an old ERANGE would be taken for this
  // call's.
  errno = 0;
  const int64_t value = std::strtoll(text.c_str(), &end, 10);
  // Refuses text without leading digits, and text with more than blanks after them: "1,234 " gives
  // 1234, "12a" gives nothing.
  if (end == text.c_str() || !StaticUtils::IsBlank(end)) return std::nullopt;
  return errno == ERANGE ? std::numeric_limits<int64_t>::max() : value;
}

/// 1,234,567 in every language: it is read back.
std::string Grouped(int64_t value) {
  std::string text = std::to_string(value);
  const size_t first = value < 0 ? 1 : 0;
  // Goes from the right in steps of three: 1234567 becomes 1234,567 and then 1,234,567. Counting
  // from first keeps a comma from following the minus sign, as in -123,456.
  for (size_t at = text.size(); at > first + 3;) text.insert(at -= 3, ",");
  return text;
}

/// A row's, or those that fill all of them.
template <class Row>
void SetOpen(const Row& row, bool isOpen) {
  const auto open = [isOpen](Object& widget) {
    Tint* tint = widget.Get<Tint>();
    // A widget without a Tint gets one at its first use.
    if (!tint) tint = &widget.Add<Tint>();
    tint->touchable = isOpen;
    tint->grey = isOpen ? 0 : 1;
  };
  for (Ref<TextInput> field : row.listInputModify) open(field->object());
  for (Ref<Toggle> toggle : row.listToggleModify) open(toggle->object());
}

}  // namespace

void CheatToolSetValuePresenter::Set(const std::string& itemName, const Limits& limits, Apply apply) {
  if (!itemName.empty()) txtItemName->SetText(itemName);
  // Stored before the loop, because Hold already reads the least value. There must be a maximum
  // for each field, or at() throws.
  limits_ = limits;
  for (size_t i = 0; i < listInputModify.size(); ++i) Hold(*listInputModify[i], limits.most.at(i));
  Bind(*btnSet, std::move(apply));
}

void CheatToolSetValuePresenter::Hold(TextInput& field, int64_t limit) {
  field.onEndEdit.Subscribe(subs, [this, &field](const std::string& text) {
    // An emptied field may stay empty while it is being edited; the least value returns only at
    // the end.
    if (text.empty()) field.SetText(Grouped(limits_.least));
  });
  field.onChange.Subscribe(subs, [this, &field, limit](const std::string& text) {
    // With limits of 1 and 999, 5000 becomes 999 and 0 becomes 1. Grouped text reads back as the
    // same number, so writing it again changes nothing further.
    if (const auto typed = WholeNumber(text)) field.SetText(Grouped(std::max(limits_.least, std::min(*typed, limit))));
  });
  field.SetText(Grouped(limits_.least));
}

void CheatToolSetValuePresenter::Bind(Button& button, Apply apply) {
  button.onClick.Subscribe(subs, [this, apply = std::move(apply)] {
    apply();
    OnCompletedSet();
  });
}

int64_t CheatToolSetValuePresenter::GetValue(size_t idx) const {
  if (idx >= listInputModify.size()) return limits_.least;
  std::string text = listInputModify[idx]->Text();
  // Points are dropped as well, so 1.234 reads as 1234. Text that is no number counts as the least
  // value.
  std::erase(text, '.');
  return std::max(limits_.least, WholeNumber(text).value_or(limits_.least));
}

int64_t CheatToolSetValuePresenter::GetHeldValue(size_t idx) const {
  // Adds the upper limit that GetValue leaves out. Here idx must have a maximum, or at() throws.
  return std::min(GetValue(idx), limits_.most.at(idx));
}

void CheatToolSetValuePresenter::FollowMassEdit(const CheatToolMassActionPresenter& all) {
  all.toggleMassEdit->onChange.Subscribe(subs, [this](bool isOn) { SetOpen(*this, !isOn); });
  for (size_t i = 0; i < all.listInputModify.size(); ++i)
    all.listInputModify[i]->onChange.Subscribe(subs, [this, i](const std::string& text) {
      // Half-typed or empty text isn't passed on. The row needs at least as many fields as the
      // mass row.
      if (WholeNumber(text)) listInputModify.at(i)->SetText(text);
    });
  for (size_t i = 0; i < all.listToggleModify.size(); ++i)
    all.listToggleModify[i]->onChange.Subscribe(subs, [this, i](bool isOn) { listToggleModify.at(i)->Set(isOn); });
}

void CheatToolMassActionPresenter::Set(CheatToolSetValuePresenter::Apply apply) {
  // A repeated Set replaces the earlier action; otherwise one click would run both.
  disposables_.Clear();
  btnSetAll->onClick.Subscribe(disposables_, std::move(apply));
  if (!toggleMassEdit) return;
  toggleMassEdit->onChange.Subscribe(disposables_, [this](bool isOn) { SetOpen(*this, isOn); });
  // The subscription above reports later switches, so the present state is applied by hand.
  SetOpen(*this, toggleMassEdit->isOn);
}
