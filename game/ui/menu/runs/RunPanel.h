#pragma once
#include <vector>

#include "engine/ui/Button.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"
#include "game/app/BaseContentPresenter.h"

/// Runs of the infinite and the endless mode: each costs an entry, and every day brings new ones.
namespace Runs {

/// A limit of -1 is none.
bool HasEntry(PartType mode);
/// A banner says so when there is no entry.
bool RequireEntry(PartType mode);
/// Takes an entry and leads into the battle, which begins at that wave. False when there is no entry.
bool Begin(PartType mode, int location, int firstWave);

}  // namespace Runs

/// What the entry panels of both modes share: the entries that are left, and the button that uses one.
class RunPanel : public BaseContentPresenter {
  FIELDS(BaseContentPresenter, btnCloses, btnBattle, localizedDailiyLimit)
  void OnStart() override;

  std::vector<Ref<Button>> btnCloses;
  Ref<Button> btnBattle;
  Ref<LocalizedText> localizedDailiyLimit;

 protected:
  explicit RunPanel(PartType mode) : mode_(mode) {}

 private:
  PartType mode_;
};
