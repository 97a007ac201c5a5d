/*
 * Opens and closes the list, and fills it with options that write into the caller's value. A press
 * never marks an option itself: it sets the value, and the subscription to that value updates the
 * label and the marks.
 */
#include "game/ui/widgets/DropDown.h"

#include "game/app/HangingList.h"

COMPONENT(DropOption);
COMPONENT(DropDown);

void DropDown::OnStart() {
  btnDrop->onClick.Subscribe(subs, [this] { options->SetActive(!options->IsActive()); });
  options->Get<HangingList>()->isOpenRx.Subscribe(
      subs, [this](bool isOpen) { iconStatus->SetRotation(isOpen ? 90.f : -90.f); });
}

void DropDown::SetupTexts(Rx<int>& choice, const std::vector<std::string>& texts) {
  // The subscription ends before the options go, since its handler reaches into options_ by place.
  texts_.Clear();
  for (Ref<DropOption> old : options_) old->object().Destroy();
  options_.clear();
  for (size_t i = 0; i < texts.size(); ++i)
    AddOption([&choice, i] { choice = static_cast<int>(i); }).label().SetText(texts[i]);
  choice.Subscribe(texts_, [this, texts](int chosen) {
    // A place past the end shows no text and marks no option.
    txtChosen->label().SetText(chosen < std::ssize(texts) ? texts[chosen] : "");
    for (size_t i = 0; i < texts.size(); ++i) options_[i]->objChosen->SetActive(static_cast<int>(i) == chosen);
  });
}

LocalizedText& DropDown::AddOption(std::function<void()> choose) {
  auto& added = Instantiate<DropOption>(option, parentOption ? *parentOption : *options);
  added.btnOption->onClick.Subscribe(subs, [this, choose = std::move(choose)] {
    // Closed first, so whatever reacts to the new value finds the list already shut.
    Close();
    choose();
  });
  options_.push_back(&added);
  return *added.txtOption;
}
