/*
 * Offers the infinite mode's cards by type and writes the chosen one to the place and wave given
 * to Setup. LoadCardType rebuilds the cards whenever the dropdown changes. All of them share
 * selectedRx_: a press sets it, each card's mark follows it, and the popup's own handler applies
 * it.
 */
#include "game/devtools/cheats/PopupCheatToolInfiniteCardSelection.h"

#include "game/app/AssetManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/devtools/cheats/CheatToolTabInfiniteModePresenter.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(ItemCheatToolCardSelection);
COMPONENT(PopupCheatToolInfiniteCardSelection);

void PopupCheatToolInfiniteCardSelection::Setup(int indexCard, int wave) {
  static constexpr InfinityCardType types[] = {InfinityCardType::add_unit, InfinityCardType::battle_skill,
                                               InfinityCardType::reward, InfinityCardType::unit_limit};
  std::vector<std::string> names;
  for (InfinityCardType type : types) names.emplace_back(EnumName(type));
  DDCardtype->SetupTexts(typeRx_, names);
  typeRx_.Subscribe(subs, [this](int place) { LoadCardType(types[place]); });
  // The choice is applied as soon as it changes, with no confirming press.
  selectedRx_.OnChange(subs, [indexCard, wave](const std::string& name) {
    CheatToolInfiniteCardInput{indexCard, wave, name}.ClaimReward();
  });
}

void PopupCheatToolInfiniteCardSelection::LoadCardType(InfinityCardType type) {
  // Only the cards go; selectedRx_ keeps its name, so the mark can return with the type.
  parentCard->DestroyAllChild();
  for (const auto* card : GetConfig<ModeInfinityConfig>().GetConfigs(type))
    Instantiate<ItemCheatToolCardSelection>(itemCheat, *parentCard).Setup(*card, selectedRx_);
}

void ItemCheatToolCardSelection::Setup(const ModeInfinityConfigItem& cfg, Rx<std::string>& selected) {
  txtName->SetKey(cfg.name_text);
  txtQuantity->object().SetActive(cfg.infinity_card_type == InfinityCardType::reward);
  txtQuantity->SetText(fmt::format("{}", cfg.acquired_quantity));
  // A card that refers to an item borrows that item's icon; the others are found by their own
  // name.
  const bool isItem = cfg.infinity_card_item_ref != NONE_STR;
  imgIcon->SetPicture(isItem ? LoadItemIcon(cfg.infinity_card_item_ref)
                             : AssetManager::instance->LoadSpriteInfiniteIcon(cfg.index_name));
  selected.Subscribe(subs, [this, &cfg](const std::string& name) { objsSelected->SetActive(name == cfg.index_name); });
  btnSelect->onClick.Subscribe(subs, [&selected, &cfg] { selected = cfg.index_name; });
}
