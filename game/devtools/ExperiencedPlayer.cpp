/*
 * Marks all tutorials complete and settles the terms after loading, if isWanted is set by then.
 */
#include "game/devtools/ExperiencedPlayer.h"

#include "engine/app/Program.h"
#include "engine/ui/Pointer.h"
#include "game/data/ConfigManager.h"
#include "game/data/TutorialConfig.h"
#include "game/state/PlayerModel.h"
#include "game/state/TutorialModel.h"
#include "game/ui/account/TermAndConditionManager.h"

COMPONENT(ExperiencedPlayer);

static const AfterLoading completes([] {
  // The flag is read at each load, so setting it later changes nothing until the next one.
  if (!ExperiencedPlayer::isWanted) return;
  for (const TutorialConfigItem& tutorial : GetConfig<TutorialConfig>())
    GetPlayerModel<TutorialModel>().SetTutorialComplete(tutorial.index);
  TermAndConditionManager::Settle();
});

void ExperiencedPlayer::OnUpdate() {
  // Outside a scripted run F3 does nothing here.
  if (Program::IsScripted() && Input::IsKeyDown("F3")) isWanted = true;
}
