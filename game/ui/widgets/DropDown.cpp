#include "game/ui/widgets/DropDown.h"

COMPONENT(DropOption);
COMPONENT(DropDown);

bool IsPressedElsewhere(const Object& object) {
  if (!Input::IsDown()) return false;
  const Object* hit = Input::HitAt(Input::Position());
  return !hit || !hit->IsBelow(object);
}

void DropDown::OnUpdate() {
  if (options->IsActive() && IsPressedElsewhere(object())) Close();
}

void DropDown::OnStart() {
  btnDrop->onClick.Subscribe(subs, [this] { options->SetActive(!options->IsActive()); });
}

void DropDown::AddOption(const std::string& key, std::function<void()> choose) {
  auto& added = Instantiate<DropOption>(option, *options);
  added.txtOption->SetKey(key);
  added.btnOption->onClick.Subscribe(subs, [this, choose = std::move(choose)] {
    Close();
    choose();
  });
  options_.push_back(&added);
}
