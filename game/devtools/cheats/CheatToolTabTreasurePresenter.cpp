/*
 * Turns treasure choices into lists of item numbers and writes them into TreasureModel. A press on
 * an item, a group, a chapter or the mass button differs only in how the list is filled;
 * ClaimReward then collects all of it and saves. The rows watch listItemTreasure, so their found
 * marks follow any of these paths. The reset works on two models, as the story also remembers
 * which treasures its stages have given.
 */
#include "game/devtools/cheats/CheatToolTabTreasurePresenter.h"

#include <limits>

#include "game/data/ConfigReadWriteManager.h"
#include "game/devtools/Tell.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TreasureModel.h"

COMPONENT(CheatToolTreasureItemPresenter);
COMPONENT(CheatToolTreasureGroupPresenter);
COMPONENT(CheatToolTabTreasurePresenter);

// ---- What is written

CheatToolTreasureInput CheatToolTreasureInput::Create(const TreasureBuffConfigItem::BuffAttribute& group) {
  CheatToolTreasureInput input;
  // A slot without an item holds NONE_STR and is skipped before the row lookup, so the list can be
  // shorter than the group.
  for (const auto& slot : group.items)
    if (slot.item_ref != NONE_STR) input.items.push_back(GetRow<ItemConfig>(slot.item_ref).index_num);
  return input;
}

CheatToolTreasureInput CheatToolTreasureInput::Create(int part, int chapter) {
  CheatToolTreasureInput input;
  for (const auto* group : GetConfig<TreasureBuffConfig>().GetBuffAttributes(part, chapter))
    for (int item : Create(*group).items) input.items.push_back(item);
  return input;
}

CheatToolTreasureInput CheatToolTreasureInput::CreateAllMaxResource() {
  CheatToolTreasureInput input;
  for (const auto* item : GetConfig<ItemConfig>().GetConfigs(ItemType::treasure_item))
    input.items.push_back(item->index_num);
  return input;
}

void CheatToolTreasureInput::ClaimReward() const {
  auto& model = GetPlayerModel<TreasureModel>();
  // Saved once after the loop, not per item. An empty list collects nothing and still saves.
  for (int item : items) model.Collect(item);
  model.Save();
}

void CheatToolTreasureInputReset::ClaimReward() const {
  auto& story = GetPlayerModel<GameModeStoryModel>();
  for (auto& [location, claimed] : story.GetSpecialRewardsAsDictionary()) {
    const auto* stage = StageController::GetChapterAttribute(PartType::mode_story, location);
    if (!stage) continue;
    // Runs over a copy, because Remove changes the collection that is being read. Each number is a
    // place in the stage's rewards, not an item number.
    for (int place : std::vector(claimed->begin(), claimed->end())) {
      const auto* item =
          GetConfig<ItemConfig>().GetConfig(stage->rewards.at(static_cast<size_t>(place)).reward_item_ref);
      // Only treasures are taken out, so other special rewards of the same stage stay claimed.
      if (item && item->item_type == ItemType::treasure_item) claimed->Remove(place);
    }
  }
  auto& model = GetPlayerModel<TreasureModel>();
  model.listItemTreasure.Clear();
  model.listRewardClaimed.Clear();
  model.Save();
  story.Save();
}

// ---- The tab

void CheatToolTabTreasurePresenter::OnStart() {
  for (const auto& set : GetConfig<TreasureBuffConfig>())
    for (const auto& group : set.buffAttributes)
      Instantiate<CheatToolTreasureGroupPresenter>(cheatToolTreasureGroupPresenter, *parent).Setup(group);
  // The largest int is the limit of both fields, as no item amount bounds a part or a chapter.
  constexpr int64_t anything = std::numeric_limits<int>::max();
  setValueBulk->Set("", {{anything, anything}}, [this] {
    CheatToolTreasureInput::Create(setValueBulk->GetInt(0), setValueBulk->GetInt(1)).ClaimReward();
    TellDone("Cheated successfully");
  });
  massActionPresenter->Set([] {
    CheatToolTreasureInput::CreateAllMaxResource().ClaimReward();
    TellDone("Cheated successfully");
  });
  massActionResetLevelPresenter->Set([] { CheatToolTreasureInputReset{}.ClaimReward(); });
}

void CheatToolTreasureGroupPresenter::Setup(const TreasureBuffConfigItem::BuffAttribute& att) {
  txtTitleBuff->SetKey(att.name_text);
  txtTitleChapter->SetKeyAndParameters("name_text_part_chapter", {att.part, att.chapter});
  // The group is held by reference until the press, so Setup must be given the config's own entry
  // and not a temporary copy.
  btnGetAll->onClick.Subscribe(subs, [&att] {
    CheatToolTreasureInput::Create(att).ClaimReward();
    TellDone("Cheated row treasure ");
  });
  for (int item : CheatToolTreasureInput::Create(att).items)
    Instantiate<CheatToolTreasureItemPresenter>(treasureItemPresenter, *parent).Setup(GetRow<ItemConfig>(item));
}

void CheatToolTreasureItemPresenter::Setup(const ItemConfigItem& itemCfg) {
  cell->Show(itemCfg.index_name, 1);
  const int number = itemCfg.index_num;
  GetPlayerModel<TreasureModel>().listItemTreasure.Subscribe(
      subs, [this, number] { objFound->SetActive(TreasureController::IsTreasureItemCollected(number)); });
  // The fields' presenter sits on the same object as this component. The handler captures only the
  // item's number and never reads the field.
  object().Get<CheatToolSetValuePresenter>()->Set(itemCfg.index_name, {{itemCfg.amount_max}, itemCfg.start_amount},
                                                  [number] {
                                                    CheatToolTreasureInput{{number}}.ClaimReward();
                                                    TellDone("Cheated successfully");
                                                  });
}
