/*
 * Helpers shared by authoring tools: they tie a text field to a number, pick a skin, ask before an
 * action and report how a save went.
 */
#include "game/devtools/scenes/Authoring.h"

#include "game/app/PopupConfirm.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/devtools/Tell.h"
#include "game/devtools/TypedNumber.h"

void BindNumber(TextInput& field, Rx<float>& value) {
  // While somebody writes, the text is left alone, or each character typed would change the value
  // and the value would rewrite the text.
  const auto show = [&field, &value] {
    if (!field.IsWriting()) field.SetText(StaticUtils::FloatToString(value.Get()));
  };
  value.Subscribe(field.subs, show);
  field.onEndEdit.Subscribe(field.subs, show);  // what was no number doesn't stay for the next character
  field.onChange.Subscribe(field.subs, [&value](const std::string& text) {
    if (auto typed = NumberFrom<float>(text)) value = *typed;
  });
}

// Goes by the order of Skins(), not by number; empty if no name starts with "skin_".
std::string LastSkin(const Skeleton& skeleton) {
  std::string last;
  for (const std::string& skin : skeleton.Skins())
    if (skin.starts_with("skin_")) last = skin;
  return last;
}

Task<> AskFirst(std::string question, Action<> doIt) {
  co_await PopupConfirm::Ask("", "", std::move(doIt));
  // The question is plain text, so it goes straight into the label once the popup is there.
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
