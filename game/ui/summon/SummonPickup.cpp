/*
 * Finds the entry that is special in an offer today, words its badge, and fills the panel that
 * presents it with a countdown. SpecialToday decides for both badge and panel. Setup checks once
 * whether there is such an entry; if so, ShowToday runs again whenever the pickup step changes or
 * a language is loaded. ShowTime runs every second, for offers with nothing special too.
 */
#include "game/ui/summon/SummonPickup.h"

#include "engine/base/Format.h"
#include "engine/core/Clock.h"
#include "engine/text/Counting.h"
#include "game/app/LocalizationController.h"
#include "game/app/LocalizedHelper.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/state/PlayerModel.h"
#include "game/state/SummonModel.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(SummonPickup);

using SummonController::Entry;

namespace {

std::string NameOf(RankType rank) {
  return LocalizationController::instance->GetLocalizationText(LocalizedHelper::GetKeyRank(rank));
}
/// Its name in its colour.
std::string RankText(RankType rank) {
  return fmt::format("<color={}>{}</color>", RankTypeExtensions::ToHexColor(rank), Counting::Capitals(NameOf(rank)));
}
RankType ChangedRank(const Entry& entry) {
  return UnitForceChanceRateTypeExt::ToRankType(entry.unit_pickup_change_grade);
}

}  // namespace

const Entry* SpecialToday(const SummonController::Offer& offer) {
  if (offer.summon_type == SummonType::summon_grade_change) return SummonController::GetAttributeByGradeChange(offer);
  return SummonController::ContainPickupUnit(offer) ? SummonController::GetPickupUnitToday(offer) : nullptr;
}

// The rank that is likelier today comes first and fits every entry of that rank, special or not.
// After that only the special entry gets a text: its added rate in a pickup offer, else the name
// of the rank it comes at.
std::string SpecialText(const SummonController::Offer& offer, const Entry& entry) {
  const PickupGrade grade = SummonController::GetProbabilityGradeToday(offer);
  if (grade.rank != RankType::none && grade.rank == entry.Rank()) return "+" + Counting::Percent(grade.percent);
  // Compares addresses, so the entry has to be the one from the config, not a copy.
  if (&entry != SpecialToday(offer)) return "";
  if (SummonController::ContainPickupUnit(offer)) return "+" + Counting::Percent(entry.unit_pickup_rate_per);
  return NameOf(ChangedRank(entry));
}

// The chance is a fraction of one: 0.0125 becomes 1.25 before it is formatted.
std::string ChanceText(double chance, const char* format) {
  return Counting::Percent(FormatNumber(100 * chance, format));
}

void SummonPickup::Setup(const SummonController::Offer& detailCfg) {
  // Kept as a pointer and read by the timer and the subscriptions, so the offer has to outlive
  // this component.
  offer_ = &detailCfg;
  const bool isSpecial = SpecialToday(detailCfg) != nullptr;
  for (Ref<Object> part : objMain) part->SetActive(isSpecial);
  objBest->SetActive(false);
  // Called directly as well, so that the time doesn't depend on when the first tick comes.
  ShowTime();
  Interval(subs, 1, [this] { ShowTime(); });
  if (!isSpecial) return;
  GetPlayerModel<SummonModel>().GetSummon(detailCfg.index_num).pickUpStepRx.Subscribe(subs, [this] { ShowToday(); });
  // The rate and the coloured ranks can hold names that are already translated, so a new language
  // means composing them again.
  LocalizationController::instance->onLoaded.Subscribe(subs, [this] { ShowToday(); });
}

void SummonPickup::ShowToday() {
  const Entry* unit = SpecialToday(*offer_);
  if (!unit) return;
  if (unit->info_text_ref != NONE_STR) localizedTextInfo->SetKey(unit->info_text_ref);
  const std::string& item = unit->unit_pickup_event_item_ref;
  objBest->SetActive(item != NONE_STR);
  if (item != NONE_STR) iconBestSummon->SetPicture(LoadItemIcon(item));
  txtRate->SetText(SpecialText(*offer_, *unit));
  // An entry without a pickup unit can only come from the other branch of SpecialToday, the change
  // of rank. The text then names the rank it comes at first and its own second.
  const bool changesRank = !SummonController::ContainPickupUnit(*offer_);
  localizedTextGradeChangeInfo->object().SetActive(changesRank);
  if (changesRank)
    localizedTextGradeChangeInfo->SetKeyAndParameters("uitext_summon_grade_change_info",
                                                      {RankText(ChangedRank(*unit)), RankText(unit->Rank())});
}

void SummonPickup::ShowTime() {
  const int64_t seconds = SummonController::GetRemainingTimePickupResetTime(*offer_);
  objTime->SetActive(seconds > 0);
  localizedTime->SetKeyAndParameters("uitext_summon_pickup_time", {StringHelper::TimeSpanToString(seconds)});
}
