#include "game/devtools/scenes/Authoring.h"

#include "game/app/PopupConfirm.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/devtools/Tell.h"
#include "game/devtools/TypedNumber.h"

void BindNumber(TextInput& field, Rx<float>& value, float least, float most) {
  value.Subscribe(field.subs, [&field](float now) {
    if (!field.IsWriting()) field.SetText(StaticUtils::FloatToString(now));
  });
  field.onChange.Subscribe(field.subs, [&value, least, most](const std::string& text) {
    if (auto typed = NumberFrom(text, least, most)) value = *typed;
  });
  field.onEndEdit.Subscribe(field.subs, [&field, &value, least, most] {
    TypedNumber(field, least, most);
    field.SetText(StaticUtils::FloatToString(value.Get()));
  });
}

std::string LastSkin(const Skeleton& skeleton) {
  std::string last;
  for (const std::string& skin : skeleton.Skins())
    if (skin.starts_with("skin_")) last = skin;
  return last;
}

Task<> AskFirst(std::string question, Action<> doIt) {
  co_await PopupConfirm::Ask("", "", std::move(doIt));
  PopupManager::instance->GetPopup<PopupConfirm>()->localizedDesc->label().SetText(question);
}

bool SaveAloud(const std::function<void()>& save) {
  try {
    save();
    TellDone("Saved in content/assets");
    return true;
  } catch (const std::exception& error) {
    TellRefused(error.what());
    return false;
  }
}
