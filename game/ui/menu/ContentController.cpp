/*
 * Works out whether a feature is open, why it isn't, and whether it is still news. A question goes
 * from the feature to its config row, whose open type picks the progress to compare with: story
 * location, unit levels or summon level. GetObservableUnlocked asks IsUnlocked again when that
 * progress changes. News is what is open, can be announced and isn't yet in the saved
 * NotificationModel.
 */
#include "game/ui/menu/ContentController.h"

#include "engine/base/Log.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentConfig.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/GuideEnums.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/meta/TreasureController.h"
#include "game/meta/UnitController.h"
#include "game/state/MissionModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/SummonModel.h"
#include "game/state/UnitModel.h"

namespace {

// Throws on a feature without a row, so callers use the result unchecked. IsUnlocked and
// GetObservableUnlocked therefore answer for undefined before they come here.
const ContentConfigItem& RowOf(ContentIndex index) {
  if (const auto* row = GetConfig<ContentConfig>().GetConfig(index)) return *row;
  throw Error("ContentConfig has no \"{}\"", EnumName(index));
}

bool HasUnitOfLevel(int level) {
  return UnitController::AnyUnitEqualValue([level](const auto& unit) { return unit.Level() >= level; });
}

// Features with open type none count as unlocked from the start and would otherwise be news to a
// new player.
bool CanBeAnnounced(const ContentConfigItem& row) {
  return ContentIndexExt::ToNotificationType(row.index) != NotificationType::undefined &&
         row.open_type != OpenType::not_open && row.open_type != OpenType::none;
}

}  // namespace

bool ContentController::IsUnlocked(ContentIndex index, int targetValue) {
  if (index == ContentIndex::undefined) return true;
  const ContentConfigItem& row = RowOf(index);
  switch (row.open_type) {
    case OpenType::story_mode_stage:
      // The player must be past the stage, not at it: a condition at location 10 is still closed
      // at 10 and opens at 11.
      return row.GetLocation() < StageController::GetLocationValue(PartType::mode_story);
    case OpenType::unit_level: {
      const int level = row.open_point_int_value();
      // For level 5, a target of 4 says no and 7 says yes; -1 looks through the player's units
      // instead.
      return targetValue == -1 ? HasUnitOfLevel(level) : targetValue >= level;
    }
    case OpenType::not_open:
      return false;
    case OpenType::summon_level: {
      const auto [summon, level] = row.open_point_summon_value();
      return SummonController::GetSummonLevel(summon) >= level;
    }
    default:
      return true;
  }
}

bool ContentController::IsUnlockedFromPartContentIndex(int part) {
  return IsUnlocked(ContentIndexExt::ToContentIndexPart(part));
}

Observable<bool> ContentController::GetObservableUnlocked(ContentIndex index) {
  auto ask = [index] { return IsUnlocked(index); };
  const OpenType type = index == ContentIndex::undefined ? OpenType::none : RowOf(index).open_type;
  if (type == OpenType::story_mode_stage) return StageController::GetLocation(PartType::mode_story).Map(ask);
  if (type == OpenType::summon_level) return GetPlayerModel<SummonModel>().countRx.Map(ask);
  // What is left, not_open included, doesn't depend on progress, so the answer can't change.
  if (type != OpenType::unit_level) return Constant(IsUnlocked(index));
  std::vector<Observable<int>> levels;
  for (const auto& [card, unit] : GetPlayerModel<UnitModel>().units) levels.push_back(unit.levelRx);
  return Combine(std::move(levels)).Map(ask);
}

Refusal ContentController::GetLocalizeNotReachCondition(ContentIndex index) {
  const ContentConfigItem& row = RowOf(index);
  switch (row.open_type) {
    case OpenType::summon_level:
      return {"uitext_pickup_summon_unlock_condition", {row.open_point_summon_value().second}};
    case OpenType::not_open:
      return "uitext_common_no_longer_available";
    case OpenType::story_mode_stage: {
      const StagePoint point = row.GetFormatLocation();
      return {"uitext_common_not_unlock_yet_must_open", {point.part, point.chapter, point.stage}};
    }
    // unit_level ends here too: it has no message of its own.
    default:
      return Refusal::Silent();
  }
}

bool ContentController::RequireUnlocked(ContentIndex index) {
  // Refuse runs only when the feature is locked, since the left side ends the expression
  // otherwise.
  return IsUnlocked(index) || !Refuse(GetLocalizeNotReachCondition(index));
}

bool ContentController::IsContentHasNotified(ContentIndex index) {
  return GetPlayerModel<NotificationModel>().collectionContentNotified.Contains(EnumName(index));
}

void ContentController::SetContentNotification(ContentIndex index) { SetContentNotification(EnumName(index)); }
// Features and sets share one collection. A set goes in as its number, such as "3", which can't be
// an enumerator's name.
void ContentController::SetContentNotification(const std::string& index) {
  auto& model = GetPlayerModel<NotificationModel>();
  model.AddContentNotified(index);
  model.Save();
}

std::vector<const ContentConfigItem*> ContentController::GetNotificationAvailables() {
  std::vector<const ContentConfigItem*> rows;
  for (const ContentConfigItem& row : GetConfig<ContentConfig>())
    if (CanBeAnnounced(row) && IsUnlocked(row.index) && !IsContentHasNotified(row.index)) rows.push_back(&row);
  return rows;
}

Observable<int> ContentController::GetNotificationAvailableObservable() {
  // The told list is only a trigger here and its size goes unused: 2 untold features and 3 sets
  // make 5.
  return Combine(TreasureController::buffsCollected().Count(),
                 GetPlayerModel<NotificationModel>().collectionContentNotified.Count())
      .Map([](int sets, int) { return static_cast<int>(GetNotificationAvailables().size()) + sets; });
}

Observable<bool> ContentController::GetObservableNotification() {
  return ChangeSignal<int>({StageController::GetLocation(PartType::mode_story), GetPlayerModel<SummonModel>().countRx},
                           true);
}
