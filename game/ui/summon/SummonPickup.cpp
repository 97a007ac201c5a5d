#include "game/ui/summon/SummonPickup.h"

#include "engine/core/Clock.h"
#include "game/app/LocalizationController.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/TimeText.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/state/PlayerModel.h"
#include "game/state/SummonModel.h"

COMPONENT(SummonPickup);

using SummonController::Entry;

const Entry* SpecialToday(const SummonController::Offer& offer) {
  if (offer.summon_type == SummonType::summon_grade_change) return SummonController::GetAttributeByGradeChange(offer);
  return SummonController::ContainPickupUnit(offer) ? SummonController::GetPickupUnitToday(offer) : nullptr;
}

void SummonPickup::Setup(const SummonController::Offer& detailCfg) {
  offer_ = &detailCfg;
  const bool isSpecial =
      IsOneOf(detailCfg.summon_type,
              {SummonType::summon_unit_pickup, SummonType::summon_grade_pickup, SummonType::summon_grade_change});
  for (Ref<Object> part : objMain) part->SetActive(isSpecial);
  objTime->SetActive(false);
  if (!isSpecial) return;
  GetPlayerModel<SummonModel>().GetSummon(detailCfg.index_num).pickUpStepRx.Subscribe(subs, [this] { ShowToday(); });
  ShowTime();
  Interval(subs, 1, [this] { ShowTime(); });
}

void SummonPickup::ShowToday() {
  const Entry* today = SummonController::GetPickupUnitToday(*offer_);
  if (today && today->info_text_ref != NONE_STR) localizedTextInfo->SetKey(today->info_text_ref);
  const PickupGrade grade = SummonController::GetProbabilityGradeToday(*offer_);
  if (grade.rank != RankType::none) {
    txtRate->SetText(fmt::format(
        "{} +{}%", LocalizationController::instance->GetLocalizationText(LocalizedHelper::GetKeyRank(grade.rank)),
        grade.percent));
    txtRate->SetColor(RankTypeExtensions::ToColorRank(grade.rank));
  } else if (today && SummonController::ContainPickupUnit(*offer_)) {
    txtRate->SetText(fmt::format("+{}%", today->unit_pickup_rate_per));
  }
}

void SummonPickup::ShowTime() {
  const int64_t seconds = SummonController::GetRemainingTimePickupResetTime(*offer_);
  objTime->SetActive(seconds > 0);
  localizedTime->SetKeyAndParameters("uitext_summon_pickup_time", {TimeText::Left(seconds)});
}
