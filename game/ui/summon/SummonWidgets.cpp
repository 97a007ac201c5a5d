/*
 * Connects the toggles, the purse and the level bar to their data. The toggles are tied both ways
 * to SummonSettings, so all views that hold the same settings agree. The purse is built anew from
 * the offer at each Setup, while the bar needs no Setup and follows the summon count from its
 * start.
 */
#include "game/ui/summon/SummonWidgets.h"

#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/state/PlayerModel.h"
#include "game/state/SummonModel.h"
#include "game/ui/widgets/CurrencyItemPresenter.h"

COMPONENT(SummonToggles);
COMPONENT(SummonPurse);
COMPONENT(ItemSummonProgresBarPresenter);

void SummonToggles::Setup(const SummonController::Offer& offer, Keep<SummonSettings> settings) {
  // The old subscriptions hold references into the old settings, so they must go before settings_
  // lets those go.
  disposable_.Clear();
  settings_ = std::move(settings);
  objAutoSummon->SetActive(offer.summon_type != SummonType::summon_select);
  auto connect = [this](Ref<Toggle> toggle, Rx<bool>& value) {
    // Set silently, so that a value coming from the settings isn't written back to them.
    value.Subscribe(disposable_, [toggle](bool isOn) { toggle->SetSilently(isOn); });
    toggle->onChange.Subscribe(disposable_, [&value](bool isOn) { value = isOn; });
  };
  connect(btnSkipAnimation, settings_->skipsOpening);
  connect(btnAutoSummon, settings_->repeats);
}

void SummonPurse::Setup(const SummonController::Offer& offer) {
  // Removes all children, so nothing but the currency cells should be put under this object.
  object().DestroyAllChild();
  std::vector<CurrencyType> shown;
  auto add = [&shown](CurrencyType type) {
    if (type != CurrencyType::undefined) AddOnce(shown, type);
  };
  add(SummonTypeExt::ToCurrencyType(offer.summon_type));
  // An offer without a ticket currency shows the currencies of its prices even when withPrices is
  // off. One that several options share appears once.
  if (withPrices || shown.empty())
    for (const std::string& item : offer.attribute.summon_item_refs) add(CurrencyTypeExtension::ToCurrencyType(item));
  for (CurrencyType type : shown)
    Instantiate<CurrencyItemPresenter>(currencyItemTemplate, object()).SetCurrencyType(type);
}

void ItemSummonProgresBarPresenter::OnStart() {
  GetPlayerModel<SummonModel>().countRx.Subscribe(subs, [this](int count) {
    const auto& levels = *GetConfig<SummonLevelConfig>().GetConfig(SummonType::summon);
    const auto& level = levels.GetAttributeLevelByCount(count);
    // With a count of 130 and 100 for the levels before, progress is 30; at a length of 50 the
    // label reads 30/50 and the slider stands at 0.6.
    const int progress = count - levels.GetCountPrevLevel(level.level);  // the highest level goes on beyond its length
    if (txtLevel) txtLevel->SetKeyAndParameters(LocalizedHelper::Summon_level, {level.level});
    txtProgressLevel->SetText(fmt::format("{}/{}", progress, level.level_upgrade_count));
    sldProgressLevel->SetValueSilently(static_cast<float>(progress) / static_cast<float>(level.level_upgrade_count));
  });
}
