/*
 * The button that hires the current mercenary and casts his skill. Setup picks his card for the
 * stage, or hides everything when there is none, and binds the display to whatever can change the
 * answer. ShowMission and ShowAmount then read the state anew from MercenaryController. Summon
 * goes through the reasons against hiring in a fixed order and ends in a refusal, a hint or the
 * mercenary himself.
 */
#include "game/battle/view/hud/ButtonMercenaryItem.h"

#include "game/app/AssetManager.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/offers/PopupMercenaryCostReward.h"
#include "game/battle/view/UIMainGameplay.h"
#include "game/data/ConfigManager.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/StageConfig.h"
#include "game/meta/MissionController.h"
#include "game/meta/SkillController.h"
#include "game/meta/StageController.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"

COMPONENT(ButtonMercenaryItem);

namespace {

using Condition = MercenaryConditionType;

// Conditions met by paying or by watching an advert. They show a reward picture and open a popup,
// where the others show progress and a banner.
bool IsBought(Condition type) {
  return type == Condition::watch_ad || type == Condition::gem || type == Condition::gold;
}

}  // namespace

void ButtonMercenaryItem::OnCreate() {
  objParent->SetActive(false);
  // The button hides itself but stays subscribed, so that Setup can bring it back when a stage is
  // loaded.
  object().SetActive(false);
  GameController::OnEventStageLoaded.Subscribe(subs, [this] { Setup(); });
  StageController::GetLocation(PartType::mode_story).OnChange(subs, [this] { Setup(); });  // won: nobody is hired here
  btnMecernaryItem->onClick.Subscribe(subs, [this] { Summon(); });
  btnSkill->onClick.Subscribe(subs, [this] {
    // Without a card there is nothing to cast. Refuse ends the click when there is a reason
    // against it, so that only a cast which may happen counts for the mission below.
    if (!card_ || Refuse(AllyController::instance->WhyNotCastSkill(*card_))) return;
    MissionController::UpdateProgress(MissionType::unit_skill_use, 1, true);
    AllyController::instance->CastSkill(card_->index_num);
  });
}

void ButtonMercenaryItem::Setup() {
  // Setup runs for each stage and again when the story moves on, so what it bound before must go
  // first or each change would be shown twice.
  stage_.Clear();
  auto mercenary = MercenaryController::instance;
  const auto* row = mercenary->GetCurrentMercenaryConfig();
  // A place before the one the story has reached is already won: at stage 4 with the story at 5
  // the button stays hidden.
  bool won = GameController::location() < StageController::GetLocationValue(PartType::mode_story);
  // From here on a null card_ means that nobody can be hired, and the skill button checks it too.
  card_ = row && !won ? GetConfig<ItemConfig>().GetConfig(row->item_unit_unitcard_ref) : nullptr;
  object().SetActive(card_);
  objParent->SetActive(card_);
  if (!card_) return;

  const auto* skills = GetConfig<ItemSkillGroupConfig>().GetConfig(card_->index_name);
  const int ownLevel = GetPlayerModel<UnitModel>().GetUnitGrowth(card_->index_num).Level();  // skills go by that
  // The order matters: the row may be missing and the name may be NONE_STR, and the unlock is
  // asked only for a real skill.
  bool hasSkill = skills && skills->GetUnitActiveSkill() != NONE_STR &&
                  SkillController::IsSkillUnitUnlocked(skills->GetUnitActiveSkill(), ownLevel);
  btnSkill->object().SetActive(hasSkill);
  if (hasSkill)
    AllyController::instance->WatchCanCastSkill(stage_, card_->index_num, [this](bool can, ICoolDown* cooldown) {
      btnSkill->object().Get<Image>()->grey = can ? 0 : 1;
      // The cover shrinks as the skill cools, so a progress of 0.25 leaves 0.75 covered. Without a
      // cooldown nothing is covered.
      imgCooldown->fill = cooldown ? 1 - cooldown->Progress() : 0;
    });
  txtLevel->SetText(fmt::format("{}", row->level_applied));
  imgIcon->SetPicture(
      AssetManager::instance->LoadSpriteUnitCard(UnitController::GetAttribute(card_->index_num).resource_icon));
  // The four values only give the signal. Progress, cards, places taken and the castle's health
  // can each change the answer, and ShowMission asks for it afresh.
  Combine(static_cast<const Observable<float>&>(mercenary->missionProgressRx), mercenary->cardUsedRx,
          AllyController::instance->unitLimitRx, GameController::instance->GetStatTowerAlly().hpRx)
      .Subscribe(stage_, [this] { ShowMission(); });
  // Another mission brings another number of cards, so the amount is written again as well.
  mercenary->notifyMissionChangedRx.Subscribe(stage_, [this] {
    ShowMission();
    ShowAmount();
  });
}

void ButtonMercenaryItem::ShowMission() {
  auto mercenary = MercenaryController::instance;
  bool can = mercenary->CanSpawnMercenary();
  objHighlighted->SetActive(can);
  look->grey = can ? 0 : 1;
  // This fill is a cover too: at a progress of 0.3 it still hides 0.7.
  imgMercenaryProgress->fill = 1 - mercenary->GetProgress();
  WriteText(*txtProgress, [mercenary] { return mercenary->GetProgressByString(); });
  imgMission->object().SetActive(!mercenary->GetProgressByString().empty());
  const auto* mission = mercenary->TryGetMercenaryAttribute();
  // The price is shown only while it is still to be paid: the condition can be bought, he can't be
  // hired yet, and progress is below the needed value.
  imgReward->object().SetActive(mission && IsBought(mission->condition_type) && !can &&
                                mercenary->missionProgressRx.Get() < mission->condition_value);
  // What stands above must run without a mission too, so that old highlights and pictures go away.
  if (!mission) return;
  if (mission->condition_type == Condition::kill_monster) imgMission->Load("ui/skull");
  if (mission->condition_type == Condition::main_base_hp_remain) imgMission->Load("ui/tower");
  if (!IsBought(mission->condition_type)) return;
  imgReward->SetPicture(mission->condition_type == Condition::watch_ad
                            ? Picture::Load("ui/advert")
                            : AssetManager::instance->LoadSpriteCurrency(
                                  mission->condition_type == Condition::gem ? CurrencyType::gem : CurrencyType::gold));
}

void ButtonMercenaryItem::ShowAmount() {
  const auto* mission = MercenaryController::instance->TryGetMercenaryAttribute();
  if (!mission) return;
  // A mission with no cards to use has no count to show.
  txtAmount->object().SetActive(mission->num_unitcard_used != 0);
  txtAmount->SetText(fmt::format("{}/{}", MercenaryController::instance->cardUsedRx.Get(), mission->num_unitcard_used));
}

void ButtonMercenaryItem::Summon() {
  auto mercenary = MercenaryController::instance;
  auto allies = AllyController::instance;
  if (GameController::instance->IsOver()) return;
  // One placement at a time: while another unit waits for its place, the click ends here.
  if (allies->IsSetPlacement() && Refuse("uitext_common_place_unit_used")) return;
  const bool can = mercenary->CanSpawnMercenary(), isLeft = mercenary->cardUsedRx.Get() > 0;
  // He may take more places than there were. While he still has to be earned, that doesn't matter.
  const bool isFull = can ? !mercenary->HasRoomForMercenary()
                          : isLeft && allies->GetCurrentUnitLimitValue() == allies->GetUnitMaxLimit();
  if (isFull && Refuse(AllyController::noRoom)) return;
  // The hint comes after the check for room, so the player isn't sent to earn or pay for someone
  // who has no place.
  if (!can) return ShowHint();
  mercenary->SpawnMercenary();
}

void ButtonMercenaryItem::ShowHint() {
  const auto* mission = MercenaryController::instance->TryGetMercenaryAttribute();
  if (!mission) return;
  // The references are good because tell runs only within this call. The banner goes on after it,
  // with a key and parameters that ShowBanner takes by value.
  auto tell = [&](const char* key) {
    UIMainGameplay::instance->ShowBanner(key, {mission->condition_value}, false).Detach();
  };
  // Battle conditions are explained with the value they need. A condition that is bought opens its
  // popup only while cards are left; without any, the click does nothing more.
  if (mission->condition_type == Condition::kill_monster)
    tell("uitext_summon_mercenary_kill_monster_notice_banner");
  else if (mission->condition_type == Condition::main_base_hp_remain)
    tell("uitext_summon_mercenary_main_base_hp_remain_notice_banner");
  else if (IsBought(mission->condition_type) && MercenaryController::instance->cardUsedRx.Get() > 0)
    PopupMercenaryCostReward::Open();
}
