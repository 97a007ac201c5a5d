/*
 * Draws one entry of the collection book and lets a press claim its reward; a line sets out ten
 * such cells with group titles. SetData first draws what stays the same for the entry, such as its
 * picture and reward, then subscribes to the entry's badge so that ShowState redraws whatever
 * depends on its state. Claim takes the reward, starts an upload and opens the reward popup
 * without touching the widgets itself.
 */
#include "game/ui/collection/CollectionCell.h"

#include "game/app/AssetManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageUtils.h"
#include "game/data/UnitAllyConfig.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/widgets/ElementIcon.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(CollectionCell);
COMPONENT(CollectionLine);

void CollectionCell::SetData(const CollectionEntry& entry) {
  ShowWhat(entry);
  const auto [item, amount] = entry.GetReward();
  imgIconReward->SetPicture(LoadItemIcon(item));
  txtAmount->SetText(fmt::format("{}", amount));
  // An entry is found, then claimed: its badge changes both times.
  redDotPresenter->Set(entry.GetBadge());
  // Both callbacks keep their own copy of the entry, because the reference may be gone by the time
  // the badge changes or the button is pressed.
  entry.GetBadge().Subscribe(showing, [this, entry] { ShowState(entry); });
  btnClaim->onClick.Subscribe(showing, [this, entry] { Claim(entry).Detach(); });
}

void CollectionCell::ShowWhat(const CollectionEntry& entry) {
  object().Get<Image>()->Load("ui/cell");
  // Hidden first, after which each kind turns on what it uses. Otherwise a cell that last showed a
  // monster could keep its boss sign on a resource.
  for (Ref<Image> image : {imgIcon, imgIconFull, imgClass, imgSign}) image->object().SetActive(false);
  objFXSuperLegend->SetActive(false);
  const bool isStage = entry.tab == CollectionTab::stages;
  // The first stage of a chapter has no stage before it to be joined to, so the line starts with
  // stage 2.
  imgLine->SetActive(isStage && StageUtils::GetStage(entry.number) > 1);
  txtChapterStage->object().SetActive(isStage);
  // Stages must leave here: their number is a location and not an item's index, so the row lookup
  // below would be wrong for them.
  if (isStage)
    return txtChapterStage->SetKeyAndParameters(
        "name_text_chapter_stage_collection",
        {StageUtils::GetChapter(entry.number), StageUtils::GetStage(entry.number)});
  const auto& item = GetRow<ItemConfig>(entry.number);
  txtName->SetKey(item.name_text);
  if (entry.tab == CollectionTab::monsters) return ShowMonster(item);
  ShowIcon(item.index_name);
  if (entry.tab == CollectionTab::units) ShowUnit(item);
}

void CollectionCell::ShowUnit(const ItemConfigItem& card) {
  objFXSuperLegend->SetActive(card.rank == RankType::superlegend);
  const auto& nature = GetRow<UnitAllyConfig>(card.ally_unit_detail_ref);
  imgClass->SetPicture(AssetManager::instance->LoadSpriteClassIcon(nature.class_type));
  imgClass->object().SetActive(true);
  ShowElementIcon(*imgSign, nature.elemental_type);
}

void CollectionCell::ShowMonster(const ItemConfigItem& monster) {
  const auto& nature = GetRow<UnitEnemyConfig>(monster.enemy_unit_detail_ref);
  imgIconFull->SetPicture(AssetManager::instance->LoadSpriteMonster(monster.resource_icon));
  imgIconFull->object().SetActive(true);
  imgClass->SetPicture(AssetManager::instance->LoadSpriteClassIcon(nature.class_type));
  imgClass->object().SetActive(nature.class_type != ClassType::none);
  // Whatever isn't medium gets the large icon here, small monsters included; the next line hides
  // the sign for those.
  imgSign->SetPicture(nature.unit_type == UnitType::unit_medium ? mediumBossIconSpr : largeBossIconSpr);
  imgSign->object().SetActive(nature.unit_type != UnitType::unit_small);
}

void CollectionCell::ShowState(const CollectionEntry& entry) {
  using State = FilterButtonCollectionType;
  const State state = entry.GetState();
  // `all` stands for an entry not found yet. Any other state counts as found, whether its reward
  // is waiting or already taken.
  const bool canClaim = state == State::can_receive, isFound = state != State::all;
  const bool isStage = entry.tab == CollectionTab::stages;
  // What a stage will give can be seen before the player is there.
  objCurrency->SetActive(canClaim || (isStage && !isFound));
  const bool hasFace = entry.tab != CollectionTab::treasures && entry.tab != CollectionTab::resources;
  txtName->object().SetActive(!hasFace && !canClaim);
  objCanClaim->SetActive(canClaim);
  objCanClaimFX->SetActive(canClaim && (entry.tab == CollectionTab::monsters || entry.tab == CollectionTab::resources));
  objLock->SetActive(!isFound && !isStage);
  // Stages show no lock; they are dimmed to 0.6 and greyed instead, both before they are reached
  // and after their reward is taken. Colour and grey are set in either case, so a stage that
  // becomes claimable lights up again.
  const bool isGrey = isStage && !canClaim;
  const float light = isGrey ? 0.6f : 1;
  object().Get<Image>()->grey = isGrey ? 1.f : 0.f;
  object().Get<Image>()->color = {light, light, light, 1};
  objClaimed->SetActive(state == State::complete);
  btnClaim->SetInteractable(canClaim);
}

// The entry is taken by value, since a coroutine that suspends may outlive what a reference
// parameter points to.
Task<> CollectionCell::Claim(CollectionEntry entry) {
  // A refused claim stops before the upload and the popup, so no reward is shown for it.
  if (!entry.Claim(false)) co_return;
  // Not awaited, so the popup doesn't wait for the upload to end.
  PlayerModelManager::instance->UploadPlayerData().Detach();
  const auto [item, amount] = entry.GetReward();
  co_await PopupReceiveReward::Open(item, static_cast<double>(amount));
}

void CollectionLine::SetData(const std::vector<CollectionPlace>& line) {
  for (size_t i = 0; i < places; ++i) {
    // A short line is filled up with empty places: with 7 given, cells 7 to 9 are hidden and their
    // titles cleared. Places beyond the tenth are ignored.
    const CollectionPlace place = i < line.size() ? line[i] : CollectionPlace{};
    cells.at(i)->object().SetActive(place.entry.has_value());
    if (place.entry) cells[i]->SetData(*place.entry);
    // Title and entry are independent: a place without an entry can still carry a title.
    titles.at(i)->object().SetActive(!place.title.key.empty());
    titles[i]->SetKeyAndParameters(place.title.key, place.title.parameters);
  }
}
