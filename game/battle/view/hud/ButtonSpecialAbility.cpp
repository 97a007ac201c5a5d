/*
 * Drives two battle buttons: one fires a castle skill, the other raises the food storage. Both
 * keep subscriptions of two lifetimes: subs holds those made once for the component, stage_ those
 * tied to the current battle's data, which Bind clears before it subscribes again. The uses and
 * the add button are redrawn when their streams fire, while the cooldown is read anew in every
 * frame. A tap on a skill has to pass the tutorial's hold, the lock and the refusals of
 * AbilityController before the skill is used and counted.
 */
#include "game/battle/view/hud/ButtonSpecialAbility.h"

#include <algorithm>

#include "engine/core/Tween.h"
#include "game/app/AssetManager.h"
#include "game/app/AudioController.h"
#include "game/base/StringHelper.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/offers/PopupBuyBattleSkill.h"
#include "game/data/AudioEnums.h"
#include "game/data/CastleSkillKind.h"
#include "game/data/ConfigManager.h"
#include "game/meta/SkillController.h"
#include "game/meta/TutorialController.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"

COMPONENT(ButtonSpecialAbility);
COMPONENT(ButtonUpgradeCapacity);

// ---- Skills

void ButtonSpecialAbility::OnCreate() {
  GameController::OnEventStageLoaded.Subscribe(subs, [this] { Bind(); });
  // Either event may lead to Bind, even twice for one battle. It clears stage_ first, so a
  // repeated run leaves no doubled subscriptions.
  AbilityController::OnEventLoadSpecialAbility.Subscribe(subs, [this] { Bind(); });
}

void ButtonSpecialAbility::OnStart() {
  btnAbility->onClick.Subscribe(subs, [this] { Use(); });
  if (btnAdd) btnAdd->onClick.Subscribe(subs, PopupBuyBattleSkill::Open);
  // Works both ways: an end switches the buttons off, and a return to none switches them on again.
  GameController::instance->endRx.Subscribe(subs, [this](BattleEnd end) {
    btnAbility->SetInteractable(end == BattleEnd::none);
    if (btnAdd) btnAdd->SetInteractable(end == BattleEnd::none);
  });
}

bool ButtonSpecialAbility::CountsUses() const { return KindOf(skillType).IsSold(); }

// Finds the skill for skillType and follows it. While there is none, skill_ stays null and both
// OnUpdate and Use return at once, until a later Bind finds it.
void ButtonSpecialAbility::Bind() {
  stage_.Clear();
  auto abilities = AbilityController::instance;
  skill_ = abilities ? abilities->GetSkill(skillType) : nullptr;
  if (!skill_) return;
  // Set before the subscriptions below, because ShowUses reads the lock to decide whether a count
  // is shown.
  objLock->SetActive(!abilities->IsAbilityUnlock(*skill_->cfg));
  if (imgIcon)
    imgIcon->SetPicture(AssetManager::instance->LoadSpriteResourceBattleSkillIcon(skill_->cfg->resource_icon));
  Combine(skill_->useCountRx, skill_->useCountMaxRx).Subscribe(stage_, [this] { ShowUses(); });
  abilities->notifyAbilityChangeRx.Subscribe(stage_, [this] { ShowAddButton(); });
}

void ButtonSpecialAbility::ShowUses() {
  if (!txtSkillAmount) return;
  // An unsold or locked skill gets an empty label. Otherwise 2 uses with a maximum of 5 read
  // "2/5", each number in its own colour.
  bool shown = CountsUses() && !objLock->IsActive();
  txtSkillAmount->SetText(shown ? fmt::format("<color=#05eded>{}</color>/<color=#fb97fb>{}</color>",
                                              skill_->useCountRx.Get(), skill_->useCountMaxRx.Get())
                                : "");
}

void ButtonSpecialAbility::ShowAddButton() {
  if (!btnAdd) return;
  auto sold = GetConfig<BattleSkillLevelConfig>().GetConfigs(ContentType::battle_skill_sale);
  // One sale row of this skill type that is already unlocked is enough to offer the button; the
  // tutorial battle hides it all the same.
  const bool isSold = std::any_of(sold.begin(), sold.end(), [this](const SkillRow* row) {
    return row->skill_type == skillType && AbilityController::instance->IsAbilityUnlock(*row);
  });
  btnAdd->object().SetActive(isSold && GameController::partType() != PartType::tutorial_mode);
}

void ButtonSpecialAbility::OnUpdate() {
  if (!skill_) return;
  bool ready = skill_->cooldown.IsFinished(), locked = objLock->IsActive();
  // The arrow belongs to this one skill type and follows the cooldown alone, not the lock.
  if (skillType == SkillType::basic_range_attack) TowerController::instance->towerAlly->DisplayVisualRangeArrow(ready);
  // The share still to wait: with a duration of 10 and a progress of 0.75 it is 0.25, so a quarter
  // of the picture is covered and the text says 2, cut down from 2.5. A lock covers the whole
  // picture and leaves the text empty.
  float left = ready ? 0 : 1 - skill_->cooldown.Progress();
  imgCooldown->fill = locked ? 1 : left;
  txtCdSkill->SetText(ready || locked ? ""
                                      : fmt::format("{}", static_cast<int>(skill_->cooldown.GetDuration() * left)));
  // Compared before it is set, so that the tween starts once when the state changes and not again
  // in every frame.
  if (imgSkCanUse && imgSkCanUse->IsActive() != (ready && !locked)) {
    imgSkCanUse->SetActive(ready && !locked);
    if (ready) TweenScale(btnAbility->object(), {1, 1}, 0.3).From(Vec2{1.15f, 1.15f}).SetEase(Ease::outBack);
  }
}

/// The first battle sells nothing, and its buttons are silent.
void ButtonSpecialAbility::Use() {
  if (!skill_ || TutorialController::IsHolding()) return;
  const SkillRow& row = *skill_->cfg;
  if (objLock->IsActive() && Refuse(SkillController::WhyLocked(row))) return;
  const Refusal why = AbilityController::instance->WhyNotUseSkill(row.index_name);
  const bool isFirstBattle = GameController::partType() == PartType::tutorial_mode;
  // Asked before the general refusal, because something lacking leads to the purchase popup
  // instead. In the tutorial battle the tap just ends here.
  if (!why.lacking.empty()) {
    if (!isFirstBattle) PopupBuyBattleSkill::Open();
    return;
  }
  if (Refuse(why)) return;
  if (const AudioKey sound = KindOf(row.skill_type).buttonSound; sound != AudioKey::none && !isFirstBattle)
    AudioController::instance->PlaySound(sound);
  // Reached only when nothing refused, so the count below holds real uses. It is kept by skill
  // type, not by index_name.
  AbilityController::instance->UsePower(TeamType::team, row.index_name);
  ++GameController::instance->dicSkillUsed[row.skill_type];
}

// ---- Food storage

void ButtonUpgradeCapacity::OnCreate() {
  GameController::OnEventStageLoaded.Subscribe(subs, [this] { Bind(); });
  btnUpgrade->onClick.Subscribe(subs, [this] {
    // With isFree on, neither the level nor the tutorial's hold is asked here; Upgrade still makes
    // its own checks.
    const bool answers = AbilityController::instance->IsCapacityLevelMax() && !TutorialController::IsHolding();
    if (isFree || answers) Upgrade();
  });
  if (!isFree)
    TutorialItemPresenter::OnEventTutorialClicked.Subscribe(subs, [this](TutorialTargetNameType target) {
      // Goes straight to Upgrade without asking for the hold, since this tap is the one that the
      // tutorial itself reports.
      if (target == TutorialTargetNameType::button_battle_skill_elixir) Upgrade();
    });
}

void ButtonUpgradeCapacity::Bind() {
  stage_.Clear();
  auto abilities = AbilityController::instance;
  auto towers = TowerController::instance;
  // By now stage_ is already cleared, so even when this returns early the button no longer follows
  // the previous battle.
  if (!abilities || !towers || !towers->towerAlly) return;
  abilities->lvCapacityRx.Subscribe(stage_, [this](int level) {
    auto all = AbilityController::instance;
    bool most = all->IsCapacityLevelMax();
    txtLevel->SetText(fmt::format("{}", level));
    txtLevel->object().SetActive(!most);
    objMax->SetActive(most);
    // The price is looked up for the level just reached; without a row for the storage the text
    // stays empty.
    const auto* row = all->GetBattleSkill(SkillType::food_storage);
    txtCost->SetText(row ? StringHelper::ToTenth(row->GetLevelCost(level)) : "");
    objCost->SetActive(!most);
  });
  // Follows food and level together, because a change of either can alter whether the upgrade is
  // possible. After the battle's end the marks keep their last state.
  Combine(towers->towerAlly->stat.foodCapacityRx, abilities->lvCapacityRx).Subscribe(stage_, [this] {
    if (GameController::instance->IsOver()) return;  // the pot goes on filling
    const bool can = AbilityController::instance->CanUpgradeCapacity();
    if (objBlack) objBlack->SetActive(!can);
    if (objCanUse) objCanUse->SetActive(can);
  });
}

void ButtonUpgradeCapacity::Upgrade() {
  auto abilities = AbilityController::instance;
  // Asked before the refusal, so that a tap after the end gets no answer at all.
  if (GameController::instance->IsOver()) return;
  if (!Refuse(abilities->WhyNotUpgradeCapacity())) abilities->UpgradeCapacity();
}
