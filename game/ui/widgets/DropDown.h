#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/RxList.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"

/// One choice of a DropDown.
class DropOption : public Component {
  FIELDS(Component, btnOption, txtOption, objChosen)
  Ref<Button> btnOption;
  Ref<LocalizedText> txtOption;
  Ref<Object> objChosen;
};

/// A button that says what is chosen, and opens the list of what can be. It follows the value that it sets.
class DropDown : public Component {
  FIELDS(Component, btnDrop, iconStatus, txtChosen, options, parentOption, option)
  void OnStart() override;
  void OnHide() override { Close(); }

  /// `choice` lives at least as long as this. `key` names each value's text.
  template <class E, class F>
  void Setup(Rx<E>& choice, const std::vector<E>& values, F key) {
    for (E value : values) AddOption([&choice, value] { choice = value; }).SetKey(key(value));
    choice.Subscribe(subs, [this, values, key](E chosen) {
      txtChosen->SetKey(key(chosen));
      for (size_t i = 0; i < values.size(); ++i) options_[i]->objChosen->SetActive(values[i] == chosen);
    });
  }
  /// Plain texts, for developers alone, in place of those before. `choice` is the place of the chosen one.
  void SetupTexts(Rx<int>& choice, const std::vector<std::string>& texts);
  void Close() { options->SetActive(false); }

  Ref<Button> btnDrop;
  Ref<Object> iconStatus;  // an arrow: down, and up while the list is open
  Ref<LocalizedText> txtChosen;
  Ref<Object> options;
  Maybe<Object> parentOption;  // in a list that scrolls; otherwise `options` itself
  Template option;

 private:
  LocalizedText& AddOption(std::function<void()> choose);
  std::vector<Ref<DropOption>> options_;
  Subscriptions texts_;
};
