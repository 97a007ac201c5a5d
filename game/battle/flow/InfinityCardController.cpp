/*
 * Offers pages of cards and carries out what a picked card does. InitCardSelection clears the last
 * run and offers pages of units; after that each cleared wave adds one mixed page. PickCard counts
 * the page, applies the card and offers the next page, and OnEventPickCard tells other controllers
 * how many remain. The picks and upgrades kept here decide which cards can still appear.
 * isInitialized_ separates the pages before the run from those within it, and turns true only when
 * the last opening page is done.
 */
#include "game/battle/flow/InfinityCardController.h"

#include "game/app/PopupManager.h"
#include "game/base/StaticUtilsRandom.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/flow/InfiniteModeGameController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/result/PopupCardSelection.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/DamageLineController.h"
#include "game/battle/view/UIMainGameplay.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/GeneralConfig.h"
#include "game/data/Match.h"
#include "game/data/StageUtils.h"
#include "game/data/UnitLevelConfig.h"
#include "game/meta/RewardController.h"
#include "game/meta/SkillController.h"
#include "game/meta/StageController.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"

COMPONENT(InfinityCardController);

using Card = InfinityCardController::Card;
using Page = InfinityCardController::Page;

namespace {

size_t CardsOnPage() {
  return static_cast<size_t>(GetConfig<GeneralConfig>().mode_infinity_card_select_page_card_appear_num());
}

int UnitOf(const Card& card) { return GetRow<ItemConfig>(card.infinity_card_item_ref).index_num; }

bool IsInDeck(int unit) { return Contains(DeckGameController::instance->GetDeckValue(), unit); }

/// They are offered whatever their cards ask for, which only decides how often.
bool IsGift(InfinityCardType type) { return type == InfinityCardType::reward || type == InfinityCardType::unit_limit; }

const Card* TakeAny(Page& cards) {
  // The cards must not be empty. The pointer is copied before the erase, since a reference into
  // the vector would change while elements are moved. Taking the card out keeps it from appearing
  // twice on a page.
  const Card* card = IListExtentions::RandomElement(cards);
  std::erase(cards, card);
  return card;
}

}  // namespace

void InfinityCardController::OnStart() {
  WaveGroupMonster::OnEventWaveClear.Subscribe(
      subs, [this] { Bound(GameController::instance->disposableGame, OnCardPageOpen()); });
}

int InfinityCardController::TimesPicked(const Card& card) const {
  // Looks up without adding an entry. One made here with a count of 0 would satisfy held_card,
  // which asks only whether the entry exists.
  const int* times = cacheCardUse_.Find(card.index_name);
  return times ? *times : 0;
}

// Which cards there are

bool InfinityCardController::IsPassCondition(const Card& cfg) const {
  // For a food_storage card the answer rests on the capacity alone; its pick limit and its
  // condition are not looked at.
  if (cfg.infinity_card_type == InfinityCardType::battle_skill &&
      GetRow<BattleSkillLevelConfig>(cfg.infinity_card_skill_ref).skill_type == SkillType::food_storage)
    return AbilityController::instance->CanUpgradeCapacity();
  if (cfg.isGetLimitUsable() && TimesPicked(cfg) >= cfg.max_get_limit) return false;
  switch (cfg.condition_type) {
    case InfinityConditionType::mode_story_clear:
      return StageUtils::GetLocation(cfg.ConditionValueToLocation()) <
             StageController::GetLocationValue(PartType::mode_story);
    case InfinityConditionType::appear_wave:
      return InfiniteModeGameController::GetWaveReached() >= StaticUtils::StringToInt(cfg.condition_value);
    // Here condition_value is the index_name of another card, which must have been picked in this
    // run.
    case InfinityConditionType::held_card:
      return cacheCardUse_.Contains(cfg.condition_value);
    default:
      return true;
  }
}

Page InfinityCardController::CardsToOffer(InfinityCardType type) const {
  Page cards = GetConfig<ModeInfinityConfig>().GetConfigs(type);
  // Gifts skip the condition but not BringsAnything, so a unit_limit card still disappears once
  // the limit is at its maximum.
  std::erase_if(cards,
                [&](const Card* card) { return (!IsGift(type) && !IsPassCondition(*card)) || !BringsAnything(*card); });
  return cards;
}

bool InfinityCardController::BringsAnything(const Card& card) const {
  const auto& settings = GetConfig<GeneralConfig>();
  const std::string& item = card.infinity_card_item_ref;
  auto& allies = *AllyController::instance;
  switch (card.infinity_card_type) {
    case InfinityCardType::add_install_unit:
      // Each pick installs one unit: with a limit of 3 the card is offered after 0, 1 or 2 picks,
      // but not after 3.
      return TimesPicked(card) < settings.GetLimitUnitInstall(item);
    case InfinityCardType::upgrade_install_unit: {
      auto stands = [&](const Ally* ally) { return ally->index_item() == item; };
      auto canBePlaced = [&](const Card* one) {
        return one->infinity_card_item_ref == item && IsPassCondition(*one) && BringsAnything(*one);
      };
      // Needs a level left to gain and someone to gain it: a unit that stands now, or one that an
      // install card may still bring. canBePlaced calls this method again, but only with
      // add_install_unit cards, whose case ends at once.
      return InstallLevel(item) < LevelsOf(item).MAX_LEVEL() &&
             (std::ranges::any_of(allies.GetAllies(true, CharacterType::non_ally), stands) ||
              std::ranges::any_of(GetConfig<ModeInfinityConfig>().GetConfigs(InfinityCardType::add_install_unit),
                                  canBePlaced));
    }
    case InfinityCardType::add_unit:
      return IsInDeck(0) && !IsInDeck(UnitOf(card)) && GetPlayerModel<UnitModel>().IsUnitCollected(UnitOf(card));
    case InfinityCardType::unit_limit:
      return allies.GetUnitMaxLimit() < settings.mode_infinity_setting_maximum_unit_limit();
    default:
      return true;
  }
}

Page InfinityCardController::UnitPage() const {
  Page cards = GetConfig<ModeInfinityConfig>().GetConfigs(InfinityCardType::add_unit), page;
  std::erase_if(cards, [&](const Card* card) {
    // A unit already in the deck is not filtered out here; AddUnit does nothing for it.
    return TimesPicked(*card) > 0 || !GetPlayerModel<UnitModel>().IsUnitCollected(UnitOf(*card));
  });
  while (!cards.empty() && page.size() < CardsOnPage()) page.push_back(TakeAny(cards));
  return page;
}

Page InfinityCardController::MixedPage() const {
  using enum InfinityCardType;
  std::vector<Page> kinds;
  // Holds indexes into kinds, one entry for each card that counts, so a kind with more cards is
  // drawn more often.
  std::vector<size_t> bag;
  for (InfinityCardType type : {add_install_unit, upgrade_install_unit, add_unit, battle_skill, reward, unit_limit}) {
    // This reference lasts only until the next emplace_back, so it must not be used beyond this
    // turn of the loop.
    const Page& cards = kinds.emplace_back(CardsToOffer(type));
    auto asksNothing = [](const Card* card) { return card->condition_type == InfinityConditionType::none; };
    auto entries = std::ranges::count_if(cards, [this](const Card* card) { return IsPassCondition(*card); });
    // Gifts that ask nothing get one entry together, however many there are. With 3 install cards,
    // 2 upgrades, 4 skills and 5 such rewards the bag holds 3 + 2 + 4 + 1 = 10 entries, and the
    // first card is a reward one time in ten. If gifts do have conditions, each one that passes
    // counts, though any of them may then be drawn.
    if (IsGift(type) && std::ranges::all_of(cards, asksNothing)) entries = std::min<std::ptrdiff_t>(entries, 1);
    bag.insert(bag.end(), static_cast<size_t>(entries), kinds.size() - 1);
  }
  IListExtentions::Shuffle(bag);
  Page page;
  while (page.size() < CardsOnPage() && !bag.empty()) {
    for (size_t kind : bag)
      if (page.size() < CardsOnPage() && !kinds[kind].empty()) page.push_back(TakeAny(kinds[kind]));
    // The bag is gone through again while the page has room, so one entry can supply several
    // cards. Dropping the kinds that have run out makes each new round add a card, and ends the
    // loop when nothing is left.
    std::erase_if(bag, [&](size_t kind) { return kinds[kind].empty(); });
  }
  return page;
}

// The pages

Task<> InfinityCardController::InitCardSelection() {
  pool->DespawnAll();
  cacheCardUse_.Clear();
  cacheLvInstallUnit_.Clear();
  isInitialized_ = false;
  const int owned = GetPlayerModel<UnitModel>().TotalUnitOwned();
  const int most = GetConfig<GeneralConfig>().mode_infinity_card_start_battle_select_page_num();
  // 7 owned units and 3 cards to a page give 7 / 3 = 2 pages, if the setting allows as many. There
  // is always at least one page, and the inner max keeps a page size of 0 from being a divisor.
  remainingPage = std::max(1, std::min(owned / std::max(1, static_cast<int>(CardsOnPage())), most));
  co_await Until([] { return PopupManager::instance->countListPopupOpen() == 0; });
  OfferPage();
  if (isHaveCardToPick()) co_await PopupManager::instance->OpenPopup<PopupCardSelection>();
  // The popup may never open, when no page had a card; isInitialized_ is already true then and
  // this goes straight on.
  co_await Until([this] { return isInitialized_; });
}

Task<> InfinityCardController::OnCardPageOpen() {
  // Raised before the first wait, so isHaveCardToPick() holds from the moment of the clear and not
  // only once the popup is there.
  ++remainingPage;
  auto& display = *UIMainGameplay::instance;
  display.DisplayUI(false);
  co_await display.ShowBanner("name_infinite_mode_wave_complete_notice_inform", {}, false);
  co_await CameraController::instance->MoveToTowerAlly();
  co_await Until([] { return PopupManager::instance->countListPopupOpen() == 0; });
  if (GameController::instance->IsOver()) co_return;
  OfferPage();
  if (isHaveCardToPick()) co_await PopupManager::instance->OpenPopup<PopupCardSelection>();
}

/// A page without a card counts as picked.
void InfinityCardController::OfferPage() {
  Page page;
  while (isHaveCardToPick() && page.empty()) {
    page = isInitialized_ ? MixedPage() : UnitPage();
    if (page.empty()) CountPick();
  }
  cardsPageRx = page;
  // Set after the loop and thus after the last opening page was counted, so listeners hear false
  // for all of those pages.
  isInitialized_ = isInitialized_ || !isHaveCardToPick();
}

void InfinityCardController::CountPick() {
  // Lowered before the event, so the last page is announced with 0.
  --remainingPage;
  OnEventPickCard.Raise(remainingPage, isInitialized_);
}

void InfinityCardController::PickCard(const Card& card) {
  CountPick();
  // Must come before the effect, because AddInstallUnit takes the place of the new unit from this
  // count, which is 1 for the first. The next page is offered at the very end and so already
  // reflects this pick.
  ++cacheCardUse_[card.index_name];
  switch (card.infinity_card_type) {
    case InfinityCardType::add_install_unit:
      AddInstallUnit(card);
      break;
    case InfinityCardType::upgrade_install_unit:
      UpgradeInstallUnit(card);
      break;
    case InfinityCardType::add_unit:
      AddUnit(card);
      break;
    case InfinityCardType::battle_skill:
      AddBattleSkill(card);
      break;
    case InfinityCardType::reward:
      RewardController::Reward(card.infinity_card_item_ref, card.acquired_quantity);
      RewardController::Save();
      InfiniteModeGameController::Current().SaveReward(card.infinity_card_item_ref, card.acquired_quantity);
      break;
    case InfinityCardType::unit_limit:
      AllyController::instance->AddUnitMaxLimit(card.acquired_quantity);
      break;
    default:
      break;
  }
  OfferPage();
}

// What cards do

int InfinityCardController::InstallLevel(const std::string& item_ref) const {
  const auto& levels = LevelsOf(item_ref);
  const Rx<int>* upgrades = cacheLvInstallUnit_.Find(item_ref);
  // With levels from 1 to 5, two upgrades give 3 and seven give 5; without an entry it is the
  // lowest level.
  return std::clamp(levels.MIN_LEVEL() + (upgrades ? upgrades->Get() : 0), levels.MIN_LEVEL(), levels.MAX_LEVEL());
}

void InfinityCardController::AddInstallUnit(const Card& card) {
  const std::string& item = card.infinity_card_item_ref;
  const auto& settings = GetConfig<GeneralConfig>();
  UnitBase& unit = AllyController::instance->SpawnAlly({.item_index = item,
                                                        .pos = settings.GetInstallUnitPos(item, TimesPicked(card)),
                                                        .isRandomPos = false,
                                                        .levelCustom = InstallLevel(item),
                                                        .isGateKeeper = true});
  if (item == settings.fix_install_archer_index()) {
    // The tower is set at the unit's feet before the unit is raised; the other way round it would
    // stand too high.
    pool->Spawn("tower").SetWorldPosition(unit.GetPositionCharacter(CharacterPartType::foot));
    unit.Raise(1.2f);
  }
  // Makes the entry if there is none yet, so that later upgrades reach the label. The shown level
  // goes through InstallLevel and therefore stays within the unit's levels.
  DamageLineController::ShowLevel(unit, cacheLvInstallUnit_[item].Map([this, item] { return InstallLevel(item); }));
}

void InfinityCardController::UpgradeInstallUnit(const Card& card) {
  const std::string& item = card.infinity_card_item_ref;
  // Raised before the stats are worked out, since InstallLevel reads it. It also holds for units
  // of this kind that are installed later.
  cacheLvInstallUnit_[item] += 1;
  const auto& cfg = GetRow<ItemConfig>(item);
  for (Ally* unit : AllyController::instance->GetAllies())
    if (unit->itemCfg == &cfg) unit->stat.Rise(AllyController::instance->GetAllStat(cfg, InstallLevel(item)));
}

void InfinityCardController::AddUnit(const Card& card) {
  if (!IsInDeck(UnitOf(card)))
    static_cast<InfiniteModeDeckController&>(*DeckGameController::instance).AddDeck(UnitOf(card));
}

void InfinityCardController::AddBattleSkill(const Card& card) {
  auto& skills = *AbilityController::instance;
  const std::string& skill = card.infinity_card_skill_ref;
  auto& ability = skills.AddOrUpdateAbility(skill, card.acquired_quantity);
  ability.useCountMaxRx += card.acquired_quantity;  // the battle's limit leaves room for it
  const auto& row = *ability.cfg;
  SkillController::ReceiveBattleSkill(skill, card.acquired_quantity);
  if (row.skill_type != SkillType::food_storage) return;
  skills.UsePower(TeamType::team, skill);
  // The card's use of the skill is matched with food for the level one below the current one. The
  // level is read after UsePower, so the two calls can't be swapped.
  GameController::instance->GetStatTowerAlly().AddFood(row.GetLevelCost(skills.lvCapacityRx.Get() - 1));
}
