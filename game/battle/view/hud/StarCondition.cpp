/*
 * Fills the panel behind the star button with a row for each condition of the stage and keeps
 * those rows current during the battle. LoadAchievement runs at each stage load: it clears the old
 * rows, builds new ones and sets the bar to the stars already earned. From then on each row
 * follows the battle by itself, redrawing when its kind of condition is reported; a time limit is
 * also redrawn in every frame.
 */
#include "game/battle/view/hud/StarCondition.h"

#include "engine/core/Clock.h"
#include "game/battle/flow/GameController.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"

COMPONENT(ItemStarCondition);
COMPONENT(ButtonStarAchievement);

void ButtonStarAchievement::OnCreate() {
  achieveDetailObject->SetActive(false);
  GameController::OnEventStageLoaded.Subscribe(subs, [this] { LoadAchievement(); });
  btnStar->onClick.Subscribe(subs, [this] {
    if (!TutorialController::IsHolding()) achieveDetailObject->SetActive(!achieveDetailObject->IsActive());
  });
}

void ButtonStarAchievement::LoadAchievement() {
  // Done before the stage is looked up, so a stage without an entry shows an empty panel and not
  // the rows of the last one.
  parentConditionStar->DestroyAllChild();
  PartType mode = GameController::partType();
  int location = GameController::location();
  const auto* stage = StageController::GetChapterAttribute(mode, location);
  if (!stage) return;
  const auto stars = static_cast<int>(stage->stageAchieves.size());
  for (int star = 0; const auto& condition : stage->stageAchieves) {
    if (condition.stage_achieve_condition > StageAchieveConditionType::none)
      Instantiate<ItemStarCondition>(itemStar, *parentConditionStar).Setup(star, condition, stars);
    // Counts skipped conditions too, because a row asks the game for its star by the place in the
    // full list. If the second of three is none, the rows carry 0 and 2.
    ++star;
  }
  const auto* earned = StageController::GetStageAchievementObject(mode, location);
  sProgress->SetRange(0, static_cast<float>(stars));
  // The bar shows the stars earned according to StageController, not those that the running battle
  // passes; no record counts as 0.
  sProgress->SetValueSilently(earned ? static_cast<float>(earned->size()) : 0);
}

void ItemStarCondition::Setup(int indexStar, const Condition& att, int length) {
  // Only the address is kept, so the stage's condition list has to outlive the row.
  condition_ = &att;
  star_ = indexStar;
  const bool isLast = indexStar == length - 1;
  // Of three conditions, 0 gets the first background, 1 the middle and 2 the last, which is also
  // turned upside down. The length counts skipped conditions as well.
  imgBackground->SetPicture(indexStar == 0 ? srBackgroundFirst : isLast ? srBackgroundLast : srBackgroundMiddle);
  imgBackground->object().SetScale({1, isLast ? -1.0f : 1.0f});
  localizedCondition->SetKeyAndParameters("name_text_stage_achieve_condition_" + EnumName(att.stage_achieve_condition),
                                          {att.stage_achieve_condition_value});
  // Drawn once before the check below, so a row made after the end still shows its state though it
  // no longer follows the game.
  UpdateProgress();
  if (GameController::instance->IsOver()) return;  // the next battle counts anew while its result still closes
  GameController::instance->notifyAchievementUpdateRx.OnChange(subs, [this](StageAchieveConditionType type) {
    if (type == condition_->stage_achieve_condition) UpdateProgress();
  });
  if (att.stage_achieve_condition == StageAchieveConditionType::stage_time_limit)
    EveryFrame(subs, [this](float) { UpdateProgress(); });
}

void ItemStarCondition::UpdateProgress() {
  auto game = GameController::instance;
  bool passed = game->IsAchievementPass(star_);
  starSelected->SetActive(passed);
  // The slider knows only full or empty; what lies between is told by the text.
  sliderProgress->SetValueSilently(passed ? 1 : 0);
  // Not every condition has an amount; without one the text stays as it is. Fractions are cut off,
  // so 42.9 of 60 reads 42/60.
  if (std::optional<double> amount = game->GetAchieveProgress(star_))
    txtAmount->SetText(fmt::format("<color=#FFAC4F>{}</color>/{}", static_cast<int64_t>(*amount),
                                   condition_->stage_achieve_condition_value));
}
