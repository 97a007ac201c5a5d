#include "game/ui/menu/stage/DeckSection.h"

#include "game/app/AssetManager.h"
#include "game/app/BannerController.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/StringHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "game/meta/DeckController.h"
#include "game/meta/UnitController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/UnitModel.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(DeckSection);
COMPONENT(DeckPresetSelectItemPresenter);
COMPONENT(ItemSlotDeckUsingPresenter);

namespace {
DeckModel& Decks() { return GetPlayerModel<DeckModel>(); }
}  // namespace

void DeckSection::OnStart() {
  const auto& settings = GetConfig<GeneralConfig>();
  for (int deck = 0; deck < settings.deck_page_max_count(); ++deck)
    Instantiate<DeckPresetSelectItemPresenter>(deckPresetTemplate, *parentPreset).Setup(deck);
  std::vector<Ref<ItemSlotDeckUsingPresenter>> slots;
  for (int slot = 0; slot < settings.default_deck_slot_count(); ++slot)
    slots.emplace_back(&Instantiate<ItemSlotDeckUsingPresenter>(itemSlotTemplate, *parentDeckUsing));

  Combine(static_cast<const Observable<int>&>(Decks().deckUseRx), Decks().deckUnlockRx)
      .Subscribe(subs, [this, slots](int deck, int open) {
        int number = 0;
        for (Ref<ItemSlotDeckUsingPresenter> slot : slots) slot->Setup(deck, number++);
        btnPreviousDeck->object().SetActive(deck > 0);
        btnNextDeck->object().SetActive(deck < open - 1);
      });
  btnPreviousDeck->onClick.Subscribe(subs, [] { Decks().deckUseRx -= 1; });
  btnNextDeck->onClick.Subscribe(subs, [] { Decks().deckUseRx += 1; });
  btnEditDeck->onClick.Subscribe(subs, [] { MenuController::instance->OnNavigate(TooltipShortcutType::upgrade); });
  btnSelectDeck->onClick.Subscribe(subs, [] {
    Decks().Save();
    BannerController::instance->ShowBanner(BannerType::good, LocalizedHelper::name_text_common_selected);
  });
}

void DeckPresetSelectItemPresenter::Setup(int deck_slot) {
  txtDeck->SetText(fmt::format("{}", deck_slot + 1));
  Decks().deckUseRx.Subscribe(subs, [this, deck_slot](int used) { imgDeckSelected->SetActive(used == deck_slot); });
  Decks().deckUnlockRx.Subscribe(subs, [this, deck_slot](int open) { objLock->SetActive(deck_slot >= open); });
  btnDeck->onClick.Subscribe(subs, [deck_slot] {
    if (deck_slot < Decks().TotalDeckUnlocked())
      Decks().deckUseRx = deck_slot;
    else
      BannerController::instance->ShowBanner(BannerType::bad, "text_deck_is_locked");
  });
}

void ItemSlotDeckUsingPresenter::Setup(int deck, int slot) {
  disposable_.Clear();
  Decks().notifyDeckRx.Subscribe(disposable_, [this, deck, slot] {
    disposableUnit_.Clear();
    const auto* unit = GetConfig<ItemConfig>().GetConfig(Decks().GetDeckItemValue(deck, slot));
    parentUnit->SetActive(unit);
    crown->SetActive(unit && DeckController::TryGetSlotRepresentativeUnit(deck) == slot);
    imgBoard->SetPicture(unit ? AssetManager::instance->LoadSpriteFrameBoardRarityUnit(unit->rank)
                              : Picture::Load("ui/card-empty"));
    if (unit) Show(*unit);
  });
}

void ItemSlotDeckUsingPresenter::Show(const ItemConfigItem& unit) {
  const auto& nature = GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref);
  const int highest =
      GetRow<UnitLevelConfig>(GetRow<ItemStatGroupConfig>(unit.index_name).unit_growth_index()).MAX_LEVEL();
  auto assets = AssetManager::instance;
  imgClass->SetPicture(assets->LoadSpriteClassIcon(nature.class_type));
  imgElement->object().SetActive(nature.elemental_type > ElementalType::none);
  if (nature.elemental_type > ElementalType::none)
    imgElement->SetPicture(assets->LoadSpriteIconElement(nature.elemental_type));

  auto& units = GetPlayerModel<UnitModel>();
  units.GetUnitGrowth(unit.index_num).levelRx.Subscribe(disposableUnit_, [this, &unit, highest](int level) {
    if (level == highest)
      localizedLevel->SetKey(LocalizedHelper::MAX);
    else
      localizedLevel->SetKeyAndParameters("uitext_common_level_short", {level});
    txtFood->SetText(
        StringHelper::FormatRoundPreciseValue(UnitController::GetFoodCost(unit.index_name), "0.0", 1, true));
    imgUnit->SetPicture(
        AssetManager::instance->LoadSpriteUnitCard(UnitController::GetAttribute(unit.index_num).resource_icon));
  });
  units.GetUnitPromotion(unit.index_num).promoLevelRx.Subscribe(disposableUnit_, [this](int level) {
    for (size_t star = 0; star < parentStar.size(); ++star) parentStar[star]->SetActive(static_cast<int>(star) < level);
  });
}
