/*
 * Draws a chest in its closed, opening and opened states, and the cells that list what the chests
 * may hold. The owner decides which chest is next; the presenters only show it. ShowOpening ends
 * in ShowOpened after the rattle, and a reward cell hides its chance once it is claimed.
 */
#include "game/ui/rewards/ItemBoxPresenter.h"

#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "engine/text/Counting.h"
#include "game/app/LocalizedHelper.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"

COMPONENT(ItemBoxPresenter);
COMPONENT(ItemTitleRewardPresenter);

void ItemBoxPresenter::ShowClosed(bool isNext, bool isFree, bool hasBadge) {
  content->object().SetActive(false);
  btnOpen->object().SetActive(isNext && isFree);
  btnOpenChest->object().SetActive(isNext && !isFree);
  redDotPresenter->Show(isNext && hasBadge);
  // Chests further to the right are greyed until their turn comes; the next one pulses without
  // end.
  imgChest->grey = isNext ? 0.f : 0.8f;
  if (isNext)
    TweenScale(imgChest->object(), {1.07f, 1.07f}, 0.5).SetEase(Ease::inOutSine).SetRepeat(-1, Repeat::backAndForth);
}

void ItemBoxPresenter::ShowOpened(const Item& item) {
  KillTweens(imgChest->object());
  // The pulse may be stopped at any size between 1 and 1.07, so the scale is put back.
  imgChest->object().SetScale(1.f);
  imgChest->grey = 0;
  imgChest->Load("ui/chest-open");
  btnOpen->object().SetActive(false);
  btnOpenChest->object().SetActive(false);
  redDotPresenter->Show(false);
  content->object().SetActive(true);
  content->Show(item.item, item.value);
}

void ItemBoxPresenter::ShowOpening(const Item& item) {
  constexpr double rattle = 1;
  KillTweens(imgChest->object());
  btnOpen->object().SetActive(false);
  btnOpenChest->object().SetActive(false);
  redDotPresenter->Show(false);
  ShakeRotation(imgChest->object(), rattle, 14, 14, 90, false);
  // The item is captured by value, since the caller's reference may be gone when the second is
  // over.
  After(waiting_, rattle, [this, item] {
    ShowOpened(item);
    fxOpen->Play();
    PopIn(content->object(), 0);
  });
}

void ItemTitleRewardPresenter::Setup(const RandomBoxController::Item& item, bool isTaken) {
  index_ = item.index;
  Show(item.item, item.value);
  const auto& row = GetRow<ItemConfig>(item.item);
  // The rank is named just for pieces that are shared between units.
  const bool fitsRank = row.item_type == ItemType::share_unitpiece;
  txtRank->object().SetActive(fitsRank);
  if (fitsRank) txtRank->SetKey(LocalizedHelper::GetKeyRank(row.rank));
  ShowClaimed(isTaken);
}

void ItemTitleRewardPresenter::ShowChance(double chance) {
  // Reads the claimed mark, so ShowClaimed has to run first.
  const bool isSaid = chance > 0 && !objsClaimed->IsActive();
  txtRate->object().SetActive(isSaid);
  // A chance of 0.125 is formatted as 12.5.
  if (isSaid)
    txtRate->SetText(Counting::Percent(StringHelper::FormatRoundPreciseValue(chance * 100, "0.00", 2, false)));
}

void ItemTitleRewardPresenter::ShowTaken() {
  ShowClaimed(true);
  PopIn(*objsClaimed, 0);
}

void ItemTitleRewardPresenter::ShowClaimed(bool isClaimed) {
  // Unclaimed icons are dimmed to 60% of their colour but stay opaque.
  const float light = isClaimed ? 1 : 0.6f;
  for (Ref<Image> icon : {imgIcon, imgIconFull}) icon->color = {light, light, light, 1};
  objsClaimed->SetActive(isClaimed);
}
