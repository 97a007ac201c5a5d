/*
 * Reports two kinds of events through LogEvent. Tutorial steps go through LogStep, which sends
 * each step name once per player and stores it in TutorialModel. Battle ends are gathered from the
 * play log and the models into one event and sent each time, with no memory of earlier ones.
 */
#include "engine/base/Json.h"
#include "game/data/GuideEnums.h"
#include "game/data/Match.h"
#include "game/meta/LogReason.h"
#include "game/meta/StageController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/TutorialModel.h"

// How players come through their first minutes, and how battles end.

namespace {

/// It counts as told only when somebody took it.
void LogStep(const std::string& step) {
  auto& tutorials = GetPlayerModel<TutorialModel>();
  // An empty name stands for "nothing to tell", which lets the mappings below answer with one for
  // targets that aren't tracked.
  if (step.empty() || tutorials.IsLogged(step)) return;
  if (!CloudServicesController::LogEvent("funnel", {{"funnel_step", step}})) return;
  // Stored after the event was taken and saved at once. The stored text is the step's name itself,
  // so renaming a step makes it new for players who have already passed it.
  tutorials.tutorialLogged.push_back(step);
  tutorials.Save();
}

// The best result is measured differently by mode: highest clear for infinite, highest points for
// endless, stages cleared for the two events. Other modes give 0. The element matters only for
// endless, which keeps a separate progression for each.
int BestStage(PartType mode, ElementalType element) {
  if (mode == PartType::mode_infinite) return GetPlayerModel<GameModeInfinityModel>().infiniteModeHighestClearRx.Get();
  if (mode == PartType::mode_endless)
    return GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(element).highestPointRx.Get();
  if (mode == PartType::event_normal || mode == PartType::event_frozen)
    return StageController::GetTotalStageCleared(mode, StageController::GetLocationValue(mode));
  return 0;
}

}  // namespace

void CloudServicesController::LogEventFirstTitle() { LogStep("FirstTitle"); }
void CloudServicesController::LogEventTutorialIntroStage() { LogStep("IntroStage"); }
void CloudServicesController::LogEventTutorialEntryChapter1Stage1() { LogStep("FirstStageEnter"); }
void CloudServicesController::LogEventTutorialSkip() { LogStep("SkipButton"); }

void CloudServicesController::LogEventTutorialProgress(TutorialTargetNameType targetNameType,
                                                       const std::string& script_text) {
  using T = TutorialTargetNameType;
  // A full-screen target doesn't tell which step it belongs to, so the script's text decides.
  // Other scripts give an empty name, which LogStep ignores.
  if (targetNameType == T::all_screen)
    return LogStep(script_text == "name_text_tutorial_demon"        ? "Demon"
                   : script_text == "name_text_tutorial_final_boss" ? "Boss"
                                                                    : "");
  // The script's text plays no part here. A target missing from the table falls back to an empty
  // name and sends nothing.
  LogStep(Match<T, const char*>(targetNameType,
                                {{T::button_battle_skill_elixir, "TutoSelectElixir"},
                                 {T::button_battle_unit_slot, "SafeSelectUnit"},
                                 {T::button_battle_skill_cannon, "TutoFire"},
                                 {T::button_battle_skill_tornado, "TutoSkill"},
                                 {T::button_battle_unit_active_skill, "TutoUnitSkill"},
                                 {T::button_stage_chap1_stage1, "TutoStageEnter"},
                                 {T::button_stage_popup_enter, "TutoBattleEnter"}},
                                ""));
}

void CloudServicesController::LogEventPlayEnd(const PlayEndLog& log) {
  // The stage is sent as a total, converted from the mode and location, not as the raw location.
  Json event{{"tag", "Playend"},
             {"u_play_id", IdOr(log.u_play_id)},
             {"play_category", LogReasonOf(log.mode)},
             {"play_result", EnumName(log.result)},
             {"stage", StageController::GetTotalStageCleared(log.mode, log.location)}};
  // The round exists only in infinite mode's events; in others the field is absent, not 0.
  if (log.mode == PartType::mode_infinite) event["round"] = log.wavesCleared;
  event["ranking"] = log.ranking;
  // Story events go without this field. Their best stage is already in the properties that
  // LogEvent adds to each event.
  if (log.mode != PartType::mode_story) event["category_best_stage"] = BestStage(log.mode, log.element);
  // Merges the remaining fields into the ones above. The sweep count comes from the player's
  // statistics, not from this battle's log.
  event.update({{"replay", log.isFirstPlay ? "Y" : "N"},
                {"sweep", GetPlayerModel<StatisticModel>().sweepUsedCountRx.Get()},
                {"mode", log.difficulty},
                {"score", log.score},
                {"elixir", log.capacityLevel},
                {"attack", log.arrowsUsed},
                {"buff", log.buffs},
                {"booster", log.boosters},
                {"skill", log.skills},
                {"get_gold", log.goldEarned},
                {"get_gem", log.gemEarned},
                {"playtime", log.playSeconds}});
  // The answer is ignored: a battle end that isn't taken is not offered again.
  LogEvent("playend", event);
}
