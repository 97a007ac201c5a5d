/*
 * Shows what an offer can give and how likely each thing is, for a summon level the player can
 * leaf through. The popup holds that level in levelRx_, and headers, ranks and icons subscribe to
 * it, so a step to another level rewrites texts and level rewards without building the lists
 * again. Those are rebuilt when the pick-up step changes, first for units and then for pieces.
 * Offers with a price for each rank take their chances from the rank's own pool, and there the
 * level plays no part.
 */
#include "game/ui/summon/PopupSummonRate.h"

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/services/Pages.h"
#include "game/state/PlayerModel.h"
#include "game/state/SummonModel.h"
#include "game/ui/widgets/ElementIcon.h"

COMPONENT(ItemRankSummonUnitIcon);
COMPONENT(ItemRankSummonRate);
COMPONENT(PopupSummonRate);

namespace {

using SummonController::Offer;
using Pool = SummonItemConfigItem;

// Also the order in which the ranks stand below each header.
constexpr RankType ranks[] = {RankType::common, RankType::rare, RankType::legend, RankType::superlegend};

/// Each rank has a price and a pool of its own.
bool IsByRank(const Offer& offer) { return offer.summon_type == SummonType::summon_grade_select; }

/// Of a group or a rank: seven digits.
std::string ShareText(double chance) {
  // Counts the digits before the point once the chance is written as a percentage; the rest of the
  // seven go behind it. A chance of 1 leaves four places, 0.25 five and 0.05 six. The # signs drop
  // zeros at the end.
  const size_t whole = chance >= 1 ? 3 : chance >= 0.1 ? 2 : 1;
  return ChanceText(chance, ("0." + std::string(7 - whole, '#')).c_str());
}

/// The chapter with which he begins to come.
std::string PlaceText(const Pool::ItemAttribute& entry) {
  const StagePoint place = entry.FormatConditionValueAsStage();
  return fmt::format("{}-{}", place.part, place.chapter);
}

}  // namespace

// ---- A rank

void ItemRankSummonUnitIcon::Setup(const std::string& item_index, int amountReceive) {
  // Comes first, so that the lines below have the last word on frame and amount.
  Show(item_index, amountReceive);
  const auto& item = GetRow<ItemConfig>(item_index);
  const bool isUnit = item.item_type == ItemType::unitcard;
  object().Get<Image>()->enabled = isUnit;  // pieces have no frame
  txtAmount->object().SetActive(!isUnit);
  txtAmount->SetText(fmt::format("X{}", amountReceive));
  imgClass->object().SetActive(isUnit);
  imgElement->object().SetActive(false);
  // Pieces are done here: class and element are looked up through the unit's own row.
  if (!isUnit) return;
  const auto& nature = GetRow<UnitAllyConfig>(item.ally_unit_detail_ref);
  imgClass->SetPicture(AssetManager::instance->LoadSpriteClassIcon(nature.class_type));
  ShowElementIcon(*imgElement, nature.elemental_type);
}

void ItemRankSummonRate::Setup(const Offer& detailCfg, RankType rankType, bool isUnit, const Observable<int>& level) {
  // From here on -1 means that all ranks share one pool and the level decides; any other value is
  // the index of the rank's own pool.
  const int option = IsByRank(detailCfg) ? SummonLevelConfigItem::AttributeLevel::GetIndexByRank(rankType) : -1;
  const auto& pool =
      GetRow<SummonItemConfig>(option == -1 ? detailCfg.summon_reward_ref
                                            : detailCfg.attribute.summon_select_refs.at(static_cast<size_t>(option)));
  localizedRank->SetKey(LocalizedHelper::GetKeyRank(rankType));
  imgBackgroundTitle->SetPicture(AssetManager::instance->LoadSpriteTitleRank(rankType));
  // Holds the offer by reference, as the icons below do, so it has to outlive the popup.
  level.Subscribe(subs, [this, &detailCfg, rankType, option](int now) {
    txtProbability->SetText(option == -1 ? ShareText(SummonController::GetProbabilityOfRank(detailCfg, rankType, now))
                                         : "");
  });
  // Where the units of a rank differ, or each rank has a price of its own, the numbers stand below one another.
  const char* format = option != -1 || SummonController::ContainPickupUnit(detailCfg) ? "0.0000" : "0.####";
  auto entries = pool.GetAttributes(rankType);
  // Whoever comes at another rank today stands behind the others of his own.
  const auto* changed = SummonController::GetAttributeByGradeChange(detailCfg);
  // Compares addresses, so the entry moves only if it is in this rank's list: A, B, C with B
  // changed becomes A, C, B. In the lists of other ranks nothing is erased and so nothing added.
  // The list is a copy, and the config keeps its order.
  if (std::erase(entries, changed) > 0) entries.push_back(changed);
  for (const auto* entry : entries) {
    const auto given = Pool::GetItemRef(*entry, isUnit ? ItemType::unitcard : ItemType::unitpiece);
    // A copy, because the subscription below uses the name long after this pass of the loop.
    const std::string item = given.first;
    // The entry has nothing to give in this form, so it gets no icon.
    if (item == NONE_STR) continue;
    auto& icon = Instantiate<ItemRankSummonUnitIcon>(templateItemRank, *parent);
    icon.Setup(item, given.second);
    const bool isThere = SummonController::IsStoryFarEnough(*entry);
    // One label serves two ends: an entry the story hasn't reached shows its place, any other what
    // is special about it today. If that text is empty, the badge is hidden.
    const std::string special = isThere ? SpecialText(detailCfg, *entry) : PlaceText(*entry);
    icon.objSpecial->SetActive(!special.empty());
    icon.txtSpecial->SetText(special);
    if (entry == changed) icon.txtProbability->SetColor({0, 1, 0, 1});
    // Hung on the icon's own subs and not on those of the rank, since the callback writes to the
    // icon and mustn't outlast it when the lists are rebuilt.
    level.Subscribe(icon.subs, [&icon, &detailCfg, item, option, format](int now) {
      // Just one of level and option is real, the other is -1: a shared pool at level 5 asks with
      // 5 and -1, the pool of the third rank option with -1 and 2.
      const int atLevel = option == -1 ? now : -1;
      icon.txtProbability->SetText(
          ChanceText(SummonController::GetProbabilityPerItem(detailCfg, item, atLevel, option), format));
    });
  }
}

// ---- The popup

void PopupSummonRate::Setup(const Offer& detailCfg) {
  const auto& levels = GetRow<SummonLevelConfig>(detailCfg.summon_level_ref);
  // Set before anything subscribes, so the popup opens at the player's present level.
  levelRx_ = SummonController::GetSummonLevel(detailCfg.index_num);
  levelRx_.Subscribe(subs, [this, &levels] { ShowLevel(levels); });
  // Nothing here checks the range; it is kept by ShowLevel, which hides each button at its end of
  // the levels.
  btnPrevLevel->onClick.Subscribe(subs, [this] { levelRx_ = levelRx_.Get() - 1; });
  btnNextLevel->onClick.Subscribe(subs, [this] { levelRx_ = levelRx_.Get() + 1; });
  Pages::Bind(btnSummonRateTable, Page::summonChances);
  // The lists are built nowhere else, so the first build comes through here too. The old ones are
  // removed first, or each change would add another set.
  GetPlayerModel<SummonModel>().GetSummon(detailCfg.index_num).pickUpStepRx.Subscribe(subs, [this, &detailCfg] {
    parentItemRank->DestroyAllChild();
    for (bool isUnit : {true, false}) AddGroup(detailCfg, isUnit);
  });
}

void PopupSummonRate::ShowLevel(const SummonLevelConfigItem& levels) {
  const int level = levelRx_.Get();
  btnPrevLevel->object().SetActive(levels.MIN_LEVEL() < level);
  btnNextLevel->object().SetActive(level < levels.MAX_LEVEL());
  localizedSummonLevel->SetKeyAndParameters(LocalizedHelper::Summon_level, {level});
  parentReward->DestroyAllChild();
  // Relies on the level lying within the table, as the result is used without a check for null.
  const auto& reward = levels.GetAttributeLevelByLevel(level)->reward;
  // Rewards and counts are parallel lists, so a count is read at the index of its reward; empty
  // places are passed over.
  for (size_t i = 0; i < reward.summon_level_rewards.size(); ++i)
    if (reward.summon_level_rewards[i] != NONE_STR)
      Instantiate<RewardCell>(itemRewardLevelSummonPresenter, *parentReward)
          .Show(reward.summon_level_rewards[i], reward.summon_level_reward_counts[i]);
}

void PopupSummonRate::AddGroup(const Offer& offer, bool isUnit) {
  auto& header = Instantiate<LocalizedText>(templateItemHeaderRankSummon, *parentItemRank);
  // Belongs to the header's subs, so it ends with the header when the groups are rebuilt.
  levelRx_.Subscribe(header.subs, [&header, &offer, isUnit](int level) {
    header.SetKeyAndParameters(isUnit ? "uitext_common_unit_rank_title" : "uitext_common_unit_piece_rank_title",
                               {ShareText(SummonController::GetProbabilityOfGroup(offer, isUnit, level))});
  });
  for (RankType rank : ranks)
    Instantiate<ItemRankSummonRate>(templateItemRankSummonRate, *parentItemRank).Setup(offer, rank, isUnit, levelRx_);
}
