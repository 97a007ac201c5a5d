/*
 * Builds the row of unit cards and runs each card: it shows the unit in its deck slot, produces it
 * on a tap and casts its skill from a small button. The slot's stream leads to Show, which swaps
 * card_ and redraws what depends on it, while OnUpdate asks in every frame whether the unit can be
 * produced and how long it still waits. Subscriptions have three lifetimes: subs for the
 * component, stage_ for the slot watched in this battle, item_ for the unit shown. An empty slot
 * has a null card_, which the handlers of taps and frames check before they use it.
 */
#include "game/battle/view/hud/DeckSelection.h"

#include <algorithm>

#include "engine/draw/Stage.h"
#include "game/app/AssetManager.h"
#include "game/base/StringHelper.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/UnitBase.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "game/data/UnitSkillConfig.h"
#include "game/meta/MissionController.h"
#include "game/meta/SkillController.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"

COMPONENT(ButtonDeckItem);
COMPONENT(DeckSelection);

// ---- A card

int ButtonDeckItem::SelectedDeck() const { return DeckGameController::DeckInUse(); }

int ButtonDeckItem::Level(int index_num) const { return GetPlayerModel<UnitModel>().GetUnitGrowth(index_num).Level(); }

void ButtonDeckItem::OnCreate() {
  GameController::OnEventStageLoaded.Subscribe(subs, [this] { Setup(); });
  // Gives the card its empty look until a stage has loaded and Setup follows the slot.
  Show(0);
}

void ButtonDeckItem::OnStart() {
  btnSpawn->onClick.Subscribe(subs, [this] { Produce(); });
  btnSkill->onClick.Subscribe(subs, [this] { CastSkill(); });
  // The event reaches every card, so each compares its own unit with the one being placed.
  // IsRefused is called here only for what it shows; its result isn't needed.
  AllyController::OnEventPlacementRefused.Subscribe(subs, [this] {
    if (card_ && card_->index_name == AllyController::instance->index_unit_placement) IsRefused();
  });
}

void ButtonDeckItem::Setup() {
  // Drops the slot watched before, or two streams would write to the same card.
  stage_.Clear();
  DeckGameController::instance->GetDeckItem(SelectedDeck(), slotIndex).Subscribe(stage_, [this](int index_num) {
    Show(index_num);
  });
}

void ButtonDeckItem::Show(int index_num) {
  // Must go before the new unit is shown: the old skill watch writes into the same button and
  // pictures.
  item_.Clear();
  card_ = index_num ? GetConfig<ItemConfig>().GetConfig(index_num) : nullptr;
  for (Object* part : {&imgUnit->object(), &imgOutlineRarity->object(), &imgClass->object(), &imgElement->object(),
                       &*foodParent, &bgLevel->object()})
    part->SetActive(card_);
  imgPlus->SetActive(!card_);
  // From here to the countdown the card is reset before the early return below. OnUpdate skips
  // empty cards, so a highlight or a lock left over from the last unit would stay.
  btnSkill->object().SetActive(false);
  objHighlight->SetActive(false);
  imgLock->fill = 0;
  txtCd->SetText("");
  TutorialItemPresenter::NameIf(btnSpawn->object(), card_, TutorialTargetNameType::button_battle_unit_slot);
  if (!card_) return;

  ShowPortrait(*card_);
  // The cost is worked out once and captured by value, so it changes only with the next Show.
  WriteText(*txtFood,
            [cost = AllyController::instance->GetProductionCost(*card_)] { return StringHelper::ToTenth(cost); });
  const int level = Level(index_num);
  ShowLevel(level);
  ShowSkill(level);
}

void ButtonDeckItem::ShowLevel(int level) {
  bgLevel->SetPicture(AssetManager::instance->LoadSpriteBannerLevel(level));
  // The highest level shows a localized word; lower ones write the bare number into the same
  // label.
  if (level == LevelsOf(card_->index_name).MAX_LEVEL())
    localizedLevel->SetKey("text_max_common");
  else
    localizedLevel->label().SetText(fmt::format("{}", level));
}

void ButtonDeckItem::ShowSkill(int level) {
  const auto* skills = GetConfig<ItemSkillGroupConfig>().GetConfig(card_->index_name);
  // The group may be missing, so it is tested before its skill is read. The button then needs both
  // a named skill and a level that unlocks it.
  const bool hasSkill = skills && skills->GetUnitActiveSkill() != NONE_STR &&
                        SkillController::IsSkillUnitUnlocked(skills->GetUnitActiveSkill(), level);
  btnSkill->object().SetActive(hasSkill);
  if (!hasSkill) return;
  imgSkill->SetPicture(AssetManager::instance->LoadSpriteResourceIconUnitSkill(
      GetRow<UnitSkillConfig>(skills->GetUnitActiveSkill()).resource_icon));
  // The watch is kept in item_ and ends with the next Show. Its cooldown may be null, which counts
  // as nothing left to wait; a progress of 0.3 leaves 0.7 of the picture covered.
  AllyController::instance->WatchCanCastSkill(item_, card_->index_num, [this](bool can, ICoolDown* cooldown) {
    btnSkill->object().Get<Image>()->grey = imgSkill->grey = can ? 0 : 1;
    imgSkillCooldown->fill = cooldown ? 1 - cooldown->Progress() : 0;
  });
}

void ButtonDeckItem::OnUpdate() {
  if (!card_) return;
  auto allies = AllyController::instance;
  bool can = allies->CanSpawnAlly(card_);
  if (objHighlight->IsActive() != can) objHighlight->SetActive(can);
  look->grey = can ? 0 : 1;
  ICoolDown& cooldown = allies->GetCooldownProduction(card_->index_name);
  float left = cooldown.IsFinished() ? 0 : 1 - cooldown.Progress();
  imgLock->fill = left;
  // With a production time of 8 and half of it over, the lock covers 0.5 and the text says 4.
  // Fractions are cut off, so the last stretch below 1 reads 0 until the cooldown is finished.
  txtCd->SetText(left > 0 ? fmt::format("{}", static_cast<int>(allies->GetProductionTime(card_->index_name) * left))
                          : "");
}

void ButtonDeckItem::Produce() {
  if (!card_ || !Answers() || GameController::instance->IsOver()) return;
  auto allies = AllyController::instance;
  if (allies->IsSetPlacement()) {
    if (allies->index_unit_placement != card_->index_name && Refuse("uitext_common_place_unit_used")) return;
    allies->DisablePlacement();  // and it begins again, while he can still be paid for
  }
  // Comes after the placement has been given up, so a second tap on the same card passes the same
  // checks as the first.
  if (IsRefused()) return;
  const PlacementType placement = GetRow<UnitAllyConfig>(card_->ally_unit_detail_ref).install_type;
  // A unit that needs a place isn't paid for in this method; it only starts the placement. With
  // placement none it is paid and spawned at once at the allied tower's foot, and any other type
  // ends the tap without effect.
  if (placement == PlacementType::install) return allies->SetPlacement(card_->index_name);
  if (placement != PlacementType::none) return;
  allies->CostAlly(*card_);
  allies->SpawnAlly({.item_index = card_->index_name,
                     .pos = TowerController::instance->towerAlly->GetFootPosition(),
                     .levelCustom = Level(card_->index_num)});
}

bool ButtonDeckItem::IsRefused() const { return Refuse(AllyController::instance->WhyNotSpawnAlly(card_)); }

void ButtonDeckItem::CastSkill() {
  if (!card_) return;
  auto allies = AllyController::instance;
  if (Refuse(allies->WhyNotCastSkill(*card_))) return;
  // Counted only after the refusal check, so a tap that casts nothing brings the mission no
  // progress.
  MissionController::UpdateProgress(MissionType::unit_skill_use, 1, true);
  allies->CastSkill(card_->index_num);
}

// ---- The row of cards

void DeckSelection::OnCreate() {
  auto slots = static_cast<int>(GetConfig<GeneralConfig>().GetDefaultDeckItems().size());
  // One card for each item of the default deck. The slot number is assigned only after Instantiate
  // returns; the card reads it in Setup, once a stage has loaded.
  for (int slot = 0; slot < slots; ++slot) Instantiate<ButtonDeckItem>(deckTemplate, tfDeck->object()).slotIndex = slot;
}

/// The hired unit counts also while he isn't there: cards keep their width when he comes.
void DeckSelection::OnUpdate() {
  const auto& cards = tfDeck->object().Children();
  const auto count = static_cast<float>(cards.size());
  // The width left for each card after the gaps. A row 1000 wide with gaps of 10 gives 8 cards
  // (1000 - 70) / 8 = 116.25 each; 6 cards would have 158, so they keep a cardWidth of 140. The
  // height isn't touched.
  const float room = (object().Size().x - tfDeck->gap.x * (count - 1)) / count;
  for (Object* card : cards) card->SetSize({std::min(cardWidth, room), card->Size().y});
}
