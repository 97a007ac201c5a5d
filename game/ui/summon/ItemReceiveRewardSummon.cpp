/*
 * Shows one summon result as a card that turns over. Setup sorts it into three kinds: a whole
 * unit, a piece of one, or another item, which needs little more than a picture and an amount.
 * TurnOver then plays the flip and uses the shine that ShowUnit has noted, so Setup has to come
 * first.
 */
#include "game/ui/summon/ItemReceiveRewardSummon.h"

#include <algorithm>

#include "engine/core/Tween.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(ItemReceiveRewardSummon);

namespace {

/// Around its middle: who is new leans out of the frame.
void Enlarge(Object& picture) {
  constexpr float scale = 1.15f;
  // Half of what the picture gains on each axis. At 200 by 100 that is 15 and 7.5, and moving it
  // back by this much keeps its middle in place.
  const Vec2 over = (scale - 1) / 2 * picture.Size();
  picture.SetScale(scale);
  picture.SetPosition(picture.Position() + Vec2{-over.x, over.y});
}

}  // namespace

void ItemReceiveRewardSummon::Setup(const std::string& item_ref, const SummonController::SummonData& rewardValue) {
  const auto& item = GetRow<ItemConfig>(item_ref);
  // A piece is known by its attribute, not by its item type.
  const bool isOfUnit = item.item_type == ItemType::unitcard || rewardValue.attribute;
  imgPiece->SetActive(isOfUnit);
  if (isOfUnit) return ShowUnit(item_ref, rewardValue);
  for (const auto& part : {&portrait->imgElement, &portrait->imgClass}) (*part)->object().SetActive(false);
  portrait->imgUnit->SetPicture(LoadItemIcon(item_ref));
  for (Object* part : {objNew.Get(), objMax.Get(), &txtName->object(), &txtAmount->object(), objHeld.Get(),
                       &sliderLockPieceProgress->object()})
    part->SetActive(false);
  txtPiece->SetText(fmt::format("{}", rewardValue.value));
}

void ItemReceiveRewardSummon::ShowUnit(const std::string& item_ref, const SummonController::SummonData& rewardValue) {
  const auto& item = GetRow<ItemConfig>(item_ref);
  const bool isUnit = item.item_type == ItemType::unitcard;
  // A piece names its unit in the attribute. Setup lets nothing else through without one, so it
  // can be read here.
  const auto& unit = isUnit ? item : GetRow<ItemConfig>(rewardValue.attribute->item_unitcard_index_ref);
  portrait->ShowPortrait(unit);
  if (isUnit) Enlarge(portrait->imgUnit->object());
  objNew->SetActive(isUnit);
  txtName->object().SetActive(isUnit);
  txtName->SetKey(unit.name_text);
  txtAmount->object().SetActive(isUnit);
  txtAmount->SetText(fmt::format("{}", rewardValue.value));
  objPiece->SetActive(!isUnit);
  // A piece has three states: its unit can be unlocked now, which shows objMax and the number
  // held; it is unlocked already, which shows the number alone; or neither, which shows the
  // progress bar instead.
  const bool canHire = UnitController::CanUnlock(unit.index_num);
  const bool isOnItsWay = !canHire && !UnitController::IsUnitUnlock(unit.index_num);
  sliderLockPieceProgress->object().SetActive(!isUnit && isOnItsWay);
  objHeld->SetActive(!isUnit && !isOnItsWay);
  objMax->SetActive(!isUnit && canHire);
  if (!isUnit) ShowPieces(item, unit, rewardValue.value);
  // Only noted here, because TurnOver hides the shine until the front is up.
  shines_ = isUnit;
  fxRank->color = RankTypeExtensions::ToColorRank(item.rank);
}

void ItemReceiveRewardSummon::ShowPieces(const ItemConfigItem& piece, const ItemConfigItem& unit, int64_t amount) {
  txtPiece->SetText(fmt::format("{}", amount));
  const int held = GetPlayerModel<UnitModel>().GetUnitPieceValue(piece.index_num);
  // At least 1, so that the share below never divides by zero. With 30 held and 80 needed the text
  // is "30/80" and the bar stands at 0.375.
  const int needed = std::max(1, UnitController::GetTotalPieceCost(unit.index_num));
  txtHeld->SetKeyAndParameters("uitext_summon_held", {held});
  txtLockPieceProgress->SetText(fmt::format("{}/{}", held, needed));
  sliderLockPieceProgress->SetValueSilently(static_cast<float>(held) / static_cast<float>(needed));
}

// The back narrows to nothing, the sides are swapped while no width is visible, and the front
// widens. With a delay of 0.5 the back starts at 0.6, the swap comes at about 0.72 and the front
// is done at about 0.94 seconds.
void ItemReceiveRewardSummon::TurnOver(double delay) {
  front->SetActive(false);
  fxRank->object().SetActive(false);
  TweenScale(*back, {0, 1}, 0.12).SetEase(Ease::inQuad).SetDelay(delay + 0.1).OnEnd([this] {
    back->SetActive(false);
    front->SetActive(true);
    fxRank->object().SetActive(shines_);
    TweenScale(*front, {1, 1}, 0.22).From(Vec2{0, 1}).SetEase(Ease::outBack);
  });
}
