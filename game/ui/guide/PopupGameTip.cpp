/*
 * Shows game tips by tab and page. Both choices are static reactive values: the page buttons write
 * the page, the popup writes the tab, and a change of page starts LoadContent, which reads the
 * two. ShowTab must therefore set the tab before it touches the page.
 */
#include "game/ui/guide/PopupGameTip.h"

#include <algorithm>

#include "engine/draw/Stage.h"
#include "engine/ui/Layout.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/GuideEnums.h"

COMPONENT(ItemSubTabGameTipPresenter);
COMPONENT(PopupGameTip);

namespace {

/// The last page of each tab; the next tab goes on behind it.
constexpr GameTipSubTabType lastPages[] = {
    GameTipSubTabType::deck_add_more_deck,   GameTipSubTabType::unit_attribute,      GameTipSubTabType::class_cannon,
    GameTipSubTabType::tower_upgrade,        GameTipSubTabType::battle_booster,      GameTipSubTabType::reward_treasure,
    GameTipSubTabType::summon_normal_summon, GameTipSubTabType::endless_monster_boss};

}  // namespace

void ItemSubTabGameTipPresenter::Setup(GameTipSubTabType type) {
  for (Ref<LocalizedText> text : txtContents) text->SetKey(LocalizedHelper::GetKeySubTabGameTip(type));
  auto& chosen = PopupGameTip::gameTipSubTabTypeRx;
  chosen.Subscribe(subs, [this, type](GameTipSubTabType now) { objSelected->SetActive(now == type); });
  // A second tap on the chosen page returns to `main`.
  btnSelect->onClick.Subscribe(subs, [type] { chosen = chosen.Get() == type ? GameTipSubTabType::main : type; });
}

void PopupGameTip::OnStart() {
  BasePopup::OnStart();
  // The value is static and outlives the popup, so a page left from last time is cleared before
  // anyone subscribes.
  gameTipSubTabTypeRx = GameTipSubTabType::main;
  tabPresenter->indexRx.Subscribe(subs, [this](int index) { ShowTab(static_cast<GameTipTabType>(index)); });
  gameTipSubTabTypeRx.Subscribe(subs, [this] { loading_.Start([this] { return LoadContent(); }); });
}

void PopupGameTip::ShowTab(GameTipTabType type) {
  gameTipTabTypeRx = type;
  parentSubTab->DestroyAllChild();
  const auto tab = static_cast<size_t>(type);
  // Pages are consecutive enum values: if a tab ends at 5, the next starts at 6. New pages must
  // keep to that order.
  const int first = tab == 0 ? 1 : static_cast<int>(lastPages[tab - 1]) + 1;
  const int last = static_cast<int>(lastPages[tab]);
  ShareOut(last - first + 1);
  for (int page = first; page <= last; ++page)
    Instantiate<ItemSubTabGameTipPresenter>(itemSubTabTemplate, *parentSubTab)
        .Setup(static_cast<GameTipSubTabType>(page));
  // With `main` already chosen, setting it again would be no change to react to, so loading is
  // started by hand; otherwise the assignment below starts it.
  if (gameTipSubTabTypeRx.Get() == GameTipSubTabType::main) return loading_.Start([this] { return LoadContent(); });
  gameTipSubTabTypeRx = GameTipSubTabType::main;
}

void PopupGameTip::ShareOut(int pages) {
  auto& buttons = *parentSubTab->Get<Grid>();
  const int lines = pages > 7 ? 2 : 1;
  // Rounds up: nine pages make two lines of five columns, seven stay on one line.
  buttons.columns = (pages + lines - 1) / lines;
  // One gap is added because n columns have n - 1 gaps. A width of 1000 with gaps of 10 and five
  // columns gives 1010 / 5 - 10 = 192.
  const float room = parentSubTab->Size().x + buttons.gap.x;
  buttons.SetCell({std::min(room / static_cast<float>(buttons.columns) - buttons.gap.x, 320.f), buttons.cell.y});
}

Task<> PopupGameTip::LoadContent() {
  // Both are read before the first wait, so that a later tap cannot mix two choices.
  const GameTipTabType tab = gameTipTabTypeRx.Get();
  const GameTipSubTabType page = gameTipSubTabTypeRx.Get();
  auto assets = AssetManager::instance;
  const Template content = page == GameTipSubTabType::main ? co_await assets->LoadMainContentGameTip(tab)
                                                           : co_await assets->LoadSubContentGameTip(page);
  if (!content) co_return parentMainTab->DestroyAllChild();
  Object& next = Instantiate(content, *parentMainTab);
  next.SetActive(false);
  // The last page stays until the country of this one is drawn.
  constexpr float scale = 0.8f;
  // The content needs a child "land" with an Image.
  const Picture land = next.FindBelow("land")->Get<Image>()->picture;
  co_await Until([=] { return Stage::Expect(land, scale); });
  while (parentMainTab->Children().front() != &next) parentMainTab->Children().front()->Destroy();
  next.SetActive(true);
}
