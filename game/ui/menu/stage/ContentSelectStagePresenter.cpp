/*
 * Shows one stage with its stars, rewards, bonus, monsters and deck, and leads on to a sweep, a
 * neighbouring stage or the battle. OnStart wires the buttons that serve whichever stage is set,
 * while Setup fills in a location and can run again on the same panel. The Show methods read
 * location_ and type_, so Setup stores these first; what they subscribe goes into stage_, which
 * the next Setup clears. The cells at the end draw single rewards and star conditions.
 */
#include "game/ui/menu/stage/ContentSelectStagePresenter.h"

#include <algorithm>
#include <cmath>

#include "engine/text/Counting.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/meta/BattleChoice.h"
#include "game/meta/DeckController.h"
#include "game/meta/ModeOpening.h"
#include "game/meta/StageController.h"
#include "game/meta/SweepController.h"
#include "game/meta/UnitController.h"
#include "game/meta/UserController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TreasureModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/stage/PopupSweep.h"
#include "game/ui/menu/stage/PopupTransition.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(ContentSelectStagePresenter);
COMPONENT(ItemStageSelectReward);
COMPONENT(ItemRequireStarRewardPresenter);

void ContentSelectStagePresenter::OnStart() {
  for (Ref<Button> button : btnCloses) button->onClick.Subscribe(subs, [this] { CloseContent(); });
  tooltipTicketCost->Setup(CurrencyTypeExtension::ToItemIndex(CurrencyType::sweep_ticket));
  btnStage->onClick.Subscribe(subs, [this] { ShowDeck(false); });
  btnDeck->onClick.Subscribe(subs, [this] {
    // When the upgrade menu is still locked, the stage tab stays in view.
    if (ContentController::RequireUnlocked(ContentIndex::main_upgrade_open)) ShowDeck(true);
  });
  btnSweep->onClick.Subscribe(subs, [this] { Sweep().Detach(); });
  btnStart->onClick.Subscribe(subs, [this] { Start().Detach(); });
}

void ContentSelectStagePresenter::Setup(int location, PartType part_type) {
  // Drops what the former stage subscribed. Without this, a neighbour button would keep its old
  // target beside the new one, and one tap would set up two stages.
  stage_.Clear();
  location_ = location;
  type_ = part_type;
  ShowDeck(false);
  const StageEntry& stage = *StageController::GetChapterAttribute(part_type, location);
  const bool isStory = part_type == PartType::mode_story;
  // The number shown is the remainder by 1000, so 2005 appears as 5. Parts other than the two
  // events use the common Stage key.
  localizedStage->SetKeyAndParameters(
      Match<PartType, const char*>(part_type,
                                   {{PartType::event_normal, "name_text_event_normal_chapter_stage"},
                                    {PartType::event_frozen, "name_text_event_frozen_chapter_stage"}},
                                   LocalizedHelper::Stage.c_str()),
      {location % 1000});
  monsterInfoPresenter->Setup(location, part_type);
  ShowStars(stage);
  ShowRewards();
  // ShowRewards empties its parents first, so it can run again at each change without doubling the
  // cells.
  UserController::OnStageRewardsChange(stage_, [this] { ShowRewards(); });
  ShowBonus(stage);
  ShowUnits();
  btnSweep->object().SetActive(isStory);

  auto next = StageController::TryGetNextStageInChapter(part_type, location);
  // A locked next stage counts as none, which hides both the button and objNextWaits.
  if (next && !StageController::IsUnlockedLocation(part_type, *next)) next.reset();
  ShowNeighbour(*btnNextStage, isStory ? next : std::nullopt);
  objNextWaits->SetActive(next && !StageController::IsStageClear(part_type, *next));
  ShowNeighbour(*btnPreviousStage,
                isStory ? StageController::TryGetPreviousStageInChapter(part_type, location) : std::nullopt);
}

// One flag drives both lists, so exactly one tab's parts are switched on.
void ContentSelectStagePresenter::ShowDeck(bool isShowDeck) {
  for (Ref<Object> part : contentStage) part->SetActive(!isShowDeck);
  for (Ref<Object> part : contentDeck) part->SetActive(isShowDeck);
}

// The target is copied into the handler, as `location` ends with this call. Setup clears stage_,
// which holds this very handler, so the target has to reach it by value.
void ContentSelectStagePresenter::ShowNeighbour(Button& button, std::optional<int> location) {
  button.object().SetActive(location.has_value());
  if (location) button.onClick.Subscribe(stage_, [this, to = *location] { Setup(to, type_); });
}

void ContentSelectStagePresenter::ShowStars(const StageEntry& stage) {
  const int stars = StageController::GetTotalStarCollectedInStage(type_, location_);
  int number = 0;
  // The counter rises with each picture: with 2 stars, 0 and 1 pass the test and light up, while 2
  // stays off.
  for (Ref<Image> star : starCollected) star->SetPicture(Picture::Load(number++ < stars ? "ui/star" : "ui/star-off"));
  parentRequireStar->DestroyAllChild();
  for (int star = 0; star < std::ssize(stage.stageAchieves); ++star)
    Instantiate<ItemRequireStarRewardPresenter>(itemRequireTemplate, *parentRequireStar).Setup(location_, type_, star);
  // The text turns bad by the star rule alone. The button's grey below reflects whatever
  // WhyNotSweep refuses, and is asked for again whenever the tickets change.
  txtStarRequire->SetStyle(TextStyle::Named(CanSweep(location_, type_) ? "label" : "label bad"));
  txtStarRequire->SetText(fmt::format("{}/{}", stars, stage.sweep_star_count));
  GetPlayerModel<CurrencyModel>().GetRx(CurrencyType::sweep_ticket)->Subscribe(stage_, [this](int64_t tickets) {
    btnSweep->object().Get<Image>()->grey = SweepController::WhyNotSweep(type_, location_) ? 1 : 0;
    txtTicketCost->SetText(fmt::format("{}/1", tickets));
  });
}

void ContentSelectStagePresenter::ShowRewards() {
  using namespace CurrencyTypeExtension;
  for (Ref<Object> parent : {parentItem, parentItemPiece, parentSpecialItem}) parent->DestroyAllChild();
  // A reward whose condition is neither special nor normal gets no cell. Among the normal ones,
  // star pieces are told by their item's currency type and go to a parent of their own.
  for (const auto& reward : StageController::GetBattleRewards(type_, location_)) {
    const RewardConditionType condition = reward.rewardAtt->reward_condition_type;
    if (RewardConditionTypeExt::IsSpecialReward(condition))
      Instantiate<ItemStageSelectReward>(templateSpecial, *parentSpecialItem).Setup(location_, type_, reward);
    else if (RewardConditionTypeExt::IsNormalReward(condition))
      Instantiate<ItemStageSelectReward>(templateReward, IsStarPiece(ToCurrencyType(reward.rewardAtt->reward_item_ref))
                                                             ? *parentItemPiece
                                                             : *parentItem)
          .Setup(location_, type_, reward);
  }
  // Judged after the loop, so a stage without special rewards hides the whole section.
  objSpecial->SetActive(!parentSpecialItem->Children().empty());
}

void ContentSelectStagePresenter::ShowBonus(const StageEntry& stage) {
  using Payment = AchieveAdditionalRewardPaymentType;
  const auto& bonus = stage.stageAchievesBonus;
  // The payment type picks the chest or the single item, never both. A select_box outside the
  // story shows neither.
  const bool isChest =
      bonus.achieve_additional_reward_payment_type == Payment::select_box && type_ == PartType::mode_story;
  const bool isItem = bonus.achieve_additional_reward_payment_type == Payment::item_reward;
  itemStageRandomBox->object().SetActive(isChest);
  objReward->SetActive(isItem);
  if (isChest) itemStageRandomBox->Setup(type_, location_);
  for (Ref<LocalizedText> text : {localizedTextReceivedBonusReward, localizedText})
    text->SetKeyAndParameters("text_star_to_receive", {bonus.achieve_additional_reward_star_count});
  // The star text goes away once the bonus is claimed, also while the panel is open.
  StageController::GetStageBonusReward(type_, location_).Subscribe(stage_, [this] {
    const bool isTaken = StageController::IsStageBonusAchievementClaimed(type_, location_);
    localizedTextReceivedBonusReward->object().SetActive(!isTaken);
  });
  // Only the single item has a picture and an amount to fill in here; the chest draws itself in
  // its own Setup.
  if (!isItem) return;
  imgReward->SetPicture(LoadItemIcon(bonus.achieve_additional_reward_item_ref));
  txtAmount->SetText(fmt::format("{}", bonus.achieve_additional_reward_item_count));
}

void ContentSelectStagePresenter::ShowUnits() {
  const auto& decks = GetPlayerModel<DeckModel>();
  // The selected deck is looked up at each notice, so one that follows a switch draws the new
  // deck.
  decks.notifyDeckRx.Subscribe(stage_, [this, &decks] {
    size_t units = 0;
    // The walk ends at the first slot that yields no value, while a 0 is an empty slot and is
    // skipped. Filled slots close up: units 7, 0, 9 take the first two pictures. `units` goes on
    // counting beyond the last picture.
    for (int slot = 0; auto unit = DeckController::TryGetIndexUnitBySlot(decks.SelectedDeck(), slot); ++slot)
      if (*unit && units++ < imgDeckUnits.size())
        imgDeckUnits[units - 1]->SetPicture(
            AssetManager::instance->LoadSpriteUnitCard(UnitController::GetAttribute(*unit).resource_icon));
    for (size_t i = 0; i < imgDeckUnits.size(); ++i)
      imgDeckUnits[i]->object().Parent()->SetActive(i < units);  // with its tile
    // Taking the smaller number keeps this unsigned subtraction from wrapping. With 4 pictures, 6
    // units give 6 - 4 = 2 and the text "+2", while 3 units give 3 - 3 = 0 and hide it.
    const size_t more = units - std::min(units, imgDeckUnits.size());
    txtMoreUnits->object().SetActive(more > 0);
    txtMoreUnits->SetText(fmt::format("+{}", more));
  });
}

// Ways on

bool ContentSelectStagePresenter::CanSweep(int location, PartType part_type) {
  return SweepController::CanSweep(part_type, location);
}

// Asks for the full refusal, not just the star rule of CanSweep, before the popup opens. The guard
// then keeps the button busy until the coroutine ends.
Task<> ContentSelectStagePresenter::Sweep() {
  if (Refuse(SweepController::WhyNotSweep(type_, location_))) co_return;
  BusyGuard busy(btnSweep);
  auto popup = co_await PopupManager::instance->OpenPopup<PopupSweep>();
  popup->Setup(type_, location_);
}

Task<> ContentSelectStagePresenter::Start() {
  // Has to come before the button is switched off: nothing here switches it on again, so a refused
  // start would leave it dead.
  if (Refuse(ModeOpening::WhyClosed(type_))) co_return;
  btnStart->SetInteractable(false);  // for good: the battle takes the menu's place
  PopupManager::instance->CloseAllPopup();
  co_await PopupTransition::LeadIntoBattle(type_, location_);
}

// ---- Cells

int64_t ItemStageSelectReward::Amount(const StageChapterConfigItem::RewardAttribute& row) {
  // Normal rewards pass through the player's final value, rounded to the nearest whole with halves
  // away from zero, so 12.5 becomes 13. Other rows keep their configured amount.
  return RewardConditionTypeExt::IsNormalReward(row.reward_condition_type)
             ? std::llround(UserController::GetFinalStageRewardValue(row.reward_item_value))
             : row.reward_item_value;
}

void ItemStageSelectReward::Setup(int location, PartType part_type,
                                  const StageChapterConfigItem::Attribute::RewardValid& reward) {
  // `row` is what rewardAtt points at and no part of the argument, so the lambda for the rate
  // below does not refer to `reward`.
  const auto& row = *reward.rewardAtt;
  ShowIcon(row.reward_item_ref);
  const auto& item = GetRow<ItemConfig>(row.reward_item_ref);
  // Unit cards and treasure items leave the amount empty, even if the row holds one.
  const bool isCounted = !IsOneOf(item.item_type, {ItemType::unitcard, ItemType::treasure_item});
  txtAmount->SetText(isCounted ? fmt::format("{}", Amount(row)) : "");

  // A star-stack row with the value 2 shows the first two of starObjs. For other conditions the
  // count is 0, which hides them all.
  const int stars =
      row.reward_condition_type == RewardConditionType::stage_star_collected_stack ? row.reward_condition_value : 0;
  for (int i = 0; i < std::ssize(starObjs); ++i) starObjs[static_cast<size_t>(i)]->SetActive(i < stars);
  if (txtRate) WriteText(*txtRate, [&row] { return Counting::Percent(row.reward_rate); });
  // The mark is optional, and a template without it is finished here.
  if (!objCollected) return;
  // A reward_num row follows its own claim, found by reward.index, and can change while the cell
  // is on view. Other rows are judged once, by whether the unit or treasure is owned, so a
  // currency stays unmarked.
  if (row.reward_condition_type == RewardConditionType::reward_num)
    StageController::GetObservableStageSpecialRewardClaimed(part_type, location, reward.index)
        .Subscribe(subs, [this](bool claimed) { objCollected->SetActive(claimed); });
  else
    objCollected->SetActive(
        (item.item_type == ItemType::unitcard && GetPlayerModel<UnitModel>().IsUnitCollected(item.index_num)) ||
        (item.item_type == ItemType::treasure_item && GetPlayerModel<TreasureModel>().IsCollected(item.index_num)));
}

void ItemRequireStarRewardPresenter::Setup(int location, PartType partType, int star_num) {
  const auto& condition = StageController::GetStageAchievementReward(partType, location, star_num);
  // Read once: ShowStars builds these cells anew instead of updating them.
  const bool collected = StageController::IsStarCollected(partType, location, star_num);
  // The key ends in the enum's name, so each condition needs a text under that same name.
  txtDescription->SetKeyAndParameters(
      "name_text_stage_achieve_condition_" + EnumName(condition.stage_achieve_condition),
      {condition.stage_achieve_condition_value});
  txtDescription->label().SetAlpha(collected ? 0.47f : 1);
  imgBG->SetPicture(collected ? bgActiveSpr : bgInactiveSpr);
  imgStar->SetPicture(collected ? starActiveSpr : starInactiveSpr);
}
