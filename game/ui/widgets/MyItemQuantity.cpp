/*
 * Writes an amount beside an item's icon, either once or whenever an observable changes. The
 * public Setups share `disposable_` and empty it before they bind anything, directly or through
 * the overload they call, so an earlier source can't write over a later one. Their icons come
 * through ShowIcon from LoadItemIcon.
 */
#include "game/ui/widgets/MyItemQuantity.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/app/AssetManager.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(MyItemQuantity);

Picture LoadItemIcon(const std::string& item_index) {
  if (const auto* item = GetConfig<ItemConfig>().GetConfig(item_index))
    return AssetManager::instance->LoadSpriteResourceIcon(item->item_type, item->resource_icon, item->rank,
                                                          item->subcontent_type);
  LogError("ItemConfig has no \"{}\", whose icon shall be shown", item_index);
  return {};
}

std::string HeldAmountText(CurrencyType type, int64_t amount) {
  return type == CurrencyType::gold
             ? StringHelper::AlphabetTruncateCustom(static_cast<double>(amount), 1000, true, "0.0")
             : FormatNumber(amount, "N0");
}

void MyItemQuantity::Setup(const std::string& item_index, int64_t amount, const std::string& strBeforeAmount) {
  disposable_.Clear();
  // The space belongs to the prefix: "Max" with 20 gives "Max 20", an empty prefix plain "20".
  txtAmount->SetText(strBeforeAmount.empty() ? fmt::format("{}", amount)
                                             : fmt::format("{} {}", strBeforeAmount, amount));
  ShowIcon(item_index);
}

void MyItemQuantity::Setup(const std::string& item_index, const Observable<int64_t>& amountRx) {
  disposable_.Clear();
  amountRx.Subscribe(disposable_, [this](int64_t amount) { txtAmount->SetText(fmt::format("{}", amount)); });
  ShowIcon(item_index);
}

void MyItemQuantity::Setup(const std::string& item_index, const Observable<int>& amountRx) {
  // Widened to int64_t, so that both observables share one path. The clearing happens there.
  Setup(item_index, amountRx.Map([](int amount) { return int64_t{amount}; }));
}

void MyItemQuantity::Setup(CurrencyType type) {
  const std::string& item = CurrencyTypeExtension::ToItemIndex(type);
  // Null means that no amount is kept for this type. The text is emptied then, or the amount of an
  // earlier item would stay beside the new icon.
  if (const auto* held = GetPlayerModel<CurrencyModel>().GetRx(type)) return Setup(item, *held);
  disposable_.Clear();
  txtAmount->SetText("");  // nobody keeps any
  ShowIcon(item);
}

void MyItemQuantity::ShowIcon(const std::string& item_index) { icon->SetPicture(LoadItemIcon(item_index)); }
