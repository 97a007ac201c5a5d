/*
 * Turns an offer and one of its options into a count, a price, a refusal and the summon itself.
 * Offers by rank are passed on with their option, the others with their count and whether it is an
 * advert. Nothing is stored between calls, so price and refusal follow the purse; offer has to be
 * set before any of this is asked.
 */
#include "game/ui/summon/SummonOrder.h"

#include "game/app/AudioController.h"
#include "game/data/AudioEnums.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/meta/ItemController.h"

using namespace SummonController;

bool SummonOrder::IsByRank() const {
  return IsOneOf(offer->summon_type, {SummonType::summon_select, SummonType::summon_grade_select});
}

int SummonOrder::Count() const {
  return IsAdvert() ? offer->summon_ad_value : offer->attribute.summon_values.at(static_cast<size_t>(option));
}

std::pair<std::string, int64_t> SummonOrder::Price() const {
  // With a count of 10 and enough tickets the price is 10 of the ticket item; otherwise it is the
  // item and amount at the option's place. Offers by rank skip the tickets.
  if (!IsByRank() && IsSummonCanCostTicket(offer->index_num, Count()))
    return {CurrencyTypeExtension::ToItemIndex(SummonTypeExt::ToCurrencyType(offer->summon_type)), Count()};
  const auto place = static_cast<size_t>(option);
  return {offer->attribute.summon_item_refs.at(place), offer->attribute.summon_item_cots.at(place)};
}

Refusal SummonOrder::WhyNot() const {
  return IsByRank() ? WhyNotSummonGrade(*offer, option) : WhyNotSummon(offer->index_num, Count(), IsAdvert());
}

Observable<bool> SummonOrder::CanPayRx() const {
  if (!IsByRank()) return CanSummonRx(offer->index_num, Count(), IsAdvert());
  // One item is enough to watch, since a price by rank never changes over to tickets. The order is
  // copied because the observable may outlive this one.
  return ItemController::GetAmountRx(Price().first).Map([order = *this] { return order.CanPay(); });
}

SummonResult SummonOrder::Summon() const {
  // The qualified name is needed: plain Summon would find this method itself.
  return IsByRank() ? SummonGrade(*offer, option) : SummonController::Summon(*offer, Count(), IsAdvert());
}

SummonResult SummonOrder::SummonByPress(const std::string& u_ad_id) const {
  SummonResult result = Summon();
  if (result.rewards.empty()) return result;
  AudioController::instance->PlaySound(AudioKey::summon_unit);
  LogGains(*offer, result, u_ad_id);
  return result;
}
