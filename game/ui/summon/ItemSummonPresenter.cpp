/*
 * Fills the card of one offer and keeps it up to date while it is on screen. Setup makes one
 * settings object and gives it to the toggles and to each button, so a choice made in one place
 * counts in the others. After that the card lives by subscriptions: the poster follows the pick-up
 * step, the lock follows the summon count and the feature's condition, and the advert countdown is
 * written anew each second.
 */
#include "game/ui/summon/ItemSummonPresenter.h"

#include "engine/core/Clock.h"
#include "game/app/AssetManager.h"
#include "game/app/PopupManager.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentConfig.h"
#include "game/data/GuideEnums.h"
#include "game/data/Match.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/state/PlayerModel.h"
#include "game/state/SummonModel.h"
#include "game/ui/summon/ItemSummonButtonPresenter.h"
#include "game/ui/summon/PopupSummonRate.h"

COMPONENT(ItemSummonPresenter);

void ItemSummonPresenter::Setup(const SummonController::Offer& offer) {
  // Only the address is kept, here and in the orders of the buttons, so the offer has to outlive
  // the card.
  offer_ = &offer;
  settings_ = new SummonSettings;
  localizedTitle->SetKey(offer.name_text);
  ColorTitle();
  imgBG->SetPicture(AssetManager::instance->LoadBannerSummon(offer.index_name));
  // ShowPoster is called from nowhere else, so the first poster comes through this subscription as
  // well.
  GetPlayerModel<SummonModel>().GetSummon(offer.index_num).pickUpStepRx.Subscribe(subs, [this] { ShowPoster(); });
  pickup->Setup(offer);
  purse->Setup(offer);
  toggles->Setup(offer, settings_);
  MakeButtons();
  ShowTimeReset();
  Interval(subs, 1, [this] { ShowTimeReset(); });
  FollowLevelLock();
  itemCondition->Setup(SummonTypeExt::ToContentIndex(offer.summon_type));
  btnSummonRate->object().SetActive(offer.summon_type != SummonType::summon_select);
  btnSummonRate->onClick.Subscribe(subs, [this] { ShowRates().Detach(); });
}

void ItemSummonPresenter::ColorTitle() {
  const int index =
      Match<SummonType, int>(offer_->summon_type, {{SummonType::summon_gem, 2}, {SummonType::summon_gold, 3}}, 1);
  localizedTitle->label().SetGradient({}, NameSummonColor->GetColor(index)->color);
  localizedTitle->label().SetUnderlayColor(OutLineSummonColor->GetColor(index)->color);
}

void ItemSummonPresenter::ShowPoster() {
  const auto* poster = FirstWhere(contentAtts, [this](const auto& each) { return each.type == offer_->summon_type; });
  if (!poster) return;
  constexpr size_t middle = 2;
  const auto* special = SpecialToday(*offer_);
  imgBG->color = poster->color;
  // Stops at the shorter of the two lists; views without a character in the poster keep what they
  // had.
  for (size_t i = 0; i < imgCharacter.size() && i < poster->units.size(); ++i) {
    // Only the third place can change hands, and only if the special entry names a picture. With
    // units A, B, C and a special X the poster shows A, B, X; if X has no picture, C stays.
    const bool isSpecial = i == middle && special && special->unit_pickup_resource != NONE_STR;
    const std::string& character = isSpecial ? special->unit_pickup_resource : poster->units[i];
    imgCharacter[i]->SetSkeleton(AssetManager::instance->LoadSkeletonUnit(character), "");
    // Looked up for the character really shown, so a special one gets its own scale and not that
    // of the one it replaces.
    imgCharacter[i]->object().SetScale(scriptableSizeUnitCharacter->GetScale(character));
  }
}

void ItemSummonPresenter::MakeButtons() {
  auto make = [this](const Template& button, int option) {
    Instantiate<ItemSummonButtonPresenter>(button, *parentSummonButton).Setup({offer_, option}, settings_);
  };
  // A count of 100 gets no button on this card, though the result popup does offer it.
  constexpr int onlyInResult = 100;
  const auto& counts = offer_->attribute.summon_values;
  const bool isByRank = SummonOrder{offer_}.IsByRank();
  if (offer_->summon_ad_value > 0) make(itemAdvertButton, SummonOrder::advert);
  // The button gets the index and not the count, so entries left out don't shift the others:
  // counts of 0, 10, 100, 30 make buttons with options 1 and 3.
  for (size_t i = 0; i < counts.size(); ++i)
    if (counts[i] > 0 && counts[i] != onlyInResult)
      make(isByRank ? itemRankButton : itemSummonButtonPresenter, static_cast<int>(i));
}

void ItemSummonPresenter::FollowLevelLock() {
  const auto* content = GetConfig<ContentConfig>().GetConfig(SummonTypeExt::ToContentIndex(offer_->summon_type));
  const bool hasLevel = content && content->open_type == OpenType::summon_level;
  // Without a summon level in the content's condition 0 is required, and the level test below then
  // holds for any level from 0 up.
  const int required = hasLevel ? content->open_point_summon_value().second : 0;
  txtDescrptionUnlock->SetKeyAndParameters("uitext_summon_level_require_unlock_common", {required});
  // The cover of a feature that the story opens has words of its own.
  Combine(GetPlayerModel<SummonModel>().countRx, itemCondition->notifyRx).Subscribe(subs, [this, required] {
    // The level is read afresh on either signal. If 3 is required, level 2 shows the text and
    // hides the parts; at level 3 the text goes, but the parts still wait until itemCondition is
    // unlocked too.
    const bool isReached = SummonController::GetSummonLevel(offer_->index_num) >= required;
    for (Ref<Object> part : objHideWhenLock) part->SetActive(isReached && !itemCondition->isLock());
    txtDescrptionUnlock->object().SetActive(!isReached);
  });
}

void ItemSummonPresenter::ShowTimeReset() {
  using namespace SummonController;
  // The waiting period runs and no advert can be watched in it. Together with the plain wait
  // below, this is when the countdown is shown, provided the offer has adverts at all.
  const bool isEmpty = IsSummonInWaitingPeriodAdvertisement(*offer_) && !CanWatchAdvertisement(*offer_);
  objTimeReset->SetActive(offer_->summon_ad_value > 0 && (IsSummonInWaitingAdvertisement(*offer_) || isEmpty));
  const int64_t seconds = GetRemaniningTimeResetAdvertisement(*offer_);
  txtTimeReset->SetKeyAndParameters("uitext_summon_free_again", {StringHelper::FormatTime(seconds)});
}

Task<> ItemSummonPresenter::ShowRates() {
  // Lives until the coroutine ends, so it also spans the wait for the popup to open.
  const BusyGuard busy{btnSummonRate};
  auto popup = co_await PopupManager::instance->OpenPopup<PopupSummonRate>();
  popup->Setup(*offer_);
}
