/*
 * Describes two saves side by side and returns which one the player picks. IsOtherWanted() waits
 * for the menu, opens the popup, hands it the other save and waits for the answer, which either
 * button gives before it closes the popup. Both texts come from the same Describe(), once with the
 * live models and once with models read from the cloud data, so they match line by line.
 */
#include "game/ui/account/PopupChooseSave.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "game/app/LocalizationController.h"
#include "game/app/PopupManager.h"
#include "game/app/RichTextHelper.h"
#include "game/data/StageUtils.h"
#include "game/meta/TimeController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/TimeModel.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(PopupChooseSave);

namespace {

std::string Amount(CurrencyModel& purse, const char* sprite, CurrencyType type) {
  return RichTextHelper::GetSpriteName(sprite) + " " + HeldAmountText(type, purse.Get(type));
}

/// A line each.
std::string Describe(const GameModeStoryModel& story, CurrencyModel& purse, DateTime played) {
  const StagePoint next = StageUtils::GetLocation(story.storyModeLocationRx.Get());
  return fmt::format("{}\n{}  {}\n{}",
                     LocalizationController::instance->GetLocalizationText("name_text_part_chapter_stage",
                                                                           {next.part, next.chapter, next.stage}),
                     Amount(purse, "gem", CurrencyType::gem), Amount(purse, "coin", CurrencyType::gold),
                     FormatDate(played.UtcToLocal(), "yyyy-MM-dd HH:mm"));
}

template <class T>
void Read(T& model, const CloudData& save) {
  // A model that the save lacks keeps its initial values, so the rest can still be described.
  if (const std::string* text = save.dicModel.Find(model.name)) PlayerModelManager::ReadModelFromString(model, *text);
}

// Reads into models of its own, so the player's live ones stay untouched. The try covers the whole
// body: a save that can't be read gives a text that says so, and the player can still choose.
std::string Describe(const CloudData& save) try {
  GameModeStoryModel story;
  CurrencyModel purse;
  TimeModel time;
  // Read() finds each text by the model's name, so the names must be set first and equal the keys
  // in dicModel.
  story.name = "GameModeStoryModel", purse.name = "CurrencyModel", time.name = "TimeModel";
  Read(story, save), Read(purse, save), Read(time, save);
  // The next minute's reset serves as the time of the last play. It may lie a little ahead, so the
  // present caps it: with 10:01 stored and 10:00 now, 10:00 is shown.
  return Describe(story, purse, std::min(time.nextMinuteReset, TimeController::UtcNow()));
} catch (const std::exception& error) {
  LogWarning("the other save: {}", error.what());
  return LocalizationController::instance->GetLocalizationText("uitext_account_save_unreadable");
}

}  // namespace

void PopupChooseSave::OnStart() {
  BasePopup::OnStart();
  txtHere->SetWriter([] {
    return Describe(GetPlayerModel<GameModeStoryModel>(), GetPlayerModel<CurrencyModel>(),
                    TimeController::LastPlayed());
  });
  txtOther->SetWriter([this] { return Describe(other); });
  // The flag is what IsOtherWanted() returns: false keeps the save here, true takes the other.
  for (const auto& [button, isOther] : {std::pair(btnHere, false), {btnOther, true}})
    button->onClick.Subscribe(subs, [this, isOther] {
      // The first press counts. Another one while the popup closes must not answer again.
      if (IsClosing()) return;
      answer.End(isOther);
      ClosePopup();
    });
}

Task<bool> PopupChooseSave::IsOtherWanted(CloudData other, std::string nameOfOther) {
  co_await MenuController::InMenu();
  auto popup = co_await PopupManager::instance->OpenPopup<PopupChooseSave>();
  popup->txtNameOfOther->SetKey(std::move(nameOfOther));
  popup->other = std::move(other);
  co_return co_await popup->answer;
}
