/*
 * Makes one menu tab out of its content type. Setup looks up by that type the text key, opening
 * condition, tutorial names and red dot, then subscribes to the menu's chosen content and to its
 * own button. A press doesn't redraw the tab itself: it tells MenuController, whose selected type
 * comes back to the tabs, so that the old one rests and the new one lights up.
 */
#include "game/ui/menu/ItemMenuTabContent.h"

#include "engine/core/Tween.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/Match.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/missions/PopupMission.h"
#include "game/ui/ranking/PopupRanking.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"

COMPONENT(ItemMenuTabContent);

namespace {

/// Null for a tab that announces nothing.
const Observable<bool>* FlagOf(MenuContentType type) {
  // The pointers lead to members of the singleton, so they hold only as long as it lives.
  const RedDotController& flags = *RedDotController::instance;
  return Match<MenuContentType, const Observable<bool>*>(type,
                                                         {{MenuContentType::battle, &flags.battleState},
                                                          {MenuContentType::upgrade_and_deck, &flags.upgradeState},
                                                          {MenuContentType::collection, &flags.collectionState},
                                                          {MenuContentType::summon, &flags.summonState},
                                                          {MenuContentType::shop, &flags.shopState},
                                                          {MenuContentType::mission, &flags.missionState}},
                                                         nullptr);
}

// Types left out, such as battle, mission and ranking, get undefined and so are open from the
// start.
ContentIndex ConditionOf(MenuContentType type) {
  return Match<MenuContentType, ContentIndex>(type,
                                              {{MenuContentType::upgrade_and_deck, ContentIndex::main_upgrade_open},
                                               {MenuContentType::collection, ContentIndex::main_collection_open},
                                               {MenuContentType::summon, ContentIndex::main_summon_open},
                                               {MenuContentType::shop, ContentIndex::summon_shop_open}},
                                              ContentIndex::undefined);
}

}  // namespace

void ItemMenuTabContent::Setup(MenuContentType type) {
  object().AddName("tab_" + EnumName(type));
  for (Ref<LocalizedText> text : localizedContents) text->SetKey(LocalizedHelper::GetKeyMenuContent(type));
  tabCondition->Setup(ConditionOf(type));
  TutorialItemPresenter::Name(
      object(), Match<MenuContentType, std::vector<TutorialTargetNameType>>(
                    type,
                    {{MenuContentType::upgrade_and_deck, {TutorialTargetNameType::button_contents_upgrade}},
                     {MenuContentType::summon, {TutorialTargetNameType::button_contents_summon}}},
                    {}));
  if (type == MenuContentType::battle)
    TutorialItemPresenter::AddType(object(), TutorialScriptOpenType::home_button);  // the map is home
  // Ranking, for one, has no flag; its presenter is left as the template made it.
  if (const auto* flag = FlagOf(type)) redDotPresenter->Set(*flag);
  MenuController::instance->selectedContentTypeRx().Subscribe(
      subs, [this, type](MenuContentType selected) { ShowSelected(type, selected == type); });
  btnTab->onClick.Subscribe(subs, [type] {
    // Missions and ranking aren't passed to SelectContent, so the tab in use stays lit while they
    // open. The popup's task is detached because a press handler can't wait for it.
    if (type == MenuContentType::mission) return PopupManager::instance->OpenPopup<PopupMission>().Detach();
    if (type == MenuContentType::ranking) return PopupRanking::Open();
    MenuController::instance->SelectContent(type);
  });
}

void ItemMenuTabContent::ShowSelected(MenuContentType type, bool isSelected) {
  constexpr float restingScale = 0.95f;
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteIconMenu(type, isSelected));
  // A tab left within the 0.25 seconds still has its growing tween, which would carry on over the
  // resting scale.
  KillTweens(imgIcon->object());
  // From 0.8 the icon springs a little past 1 and settles there; an unselected one sits at 0.95
  // without a tween.
  if (isSelected)
    TweenScale(imgIcon->object(), {1, 1}, 0.25).SetEase(Ease::outBack).From(0.8f);
  else
    imgIcon->object().SetScale(restingScale);
  for (Ref<Object> one : objSelecteds) one->SetActive(isSelected);
}
