#pragma once
#include "game/app/Refusal.h"
#include "game/ui/offers/ItemBuffBase.h"

/// A buff for this battle alone.
class ItemBuffInBattle : public ItemBuffBase {
 public:
  void Setup(const BuffShopConfigItem& cfg) override;

  Event<> OnEventUseCard;  // before it works, so that whoever shows the card can make way

 protected:
  void Take() override;
  LocalizedParameter AdvertPrice(int left, int all) const override;
  /// Of the stats that the next purchase brings; once all are taken, of those that work.
  int StatLevel() const;

 private:
  int Bought() const;
  Refusal WhyNot() const;
  void Use();
};

/// What of a kind is on offer under one of those conditions; without any, all of it.
std::vector<const BuffShopConfigItem*> BuffsOnOffer(BuffType buffType,
                                                    const std::vector<ConditionType>& conditionTypes);

/// Helps while the battle goes on.
class ItemBuffShop : public ItemBuffInBattle {
  FIELDS(ItemBuffInBattle, localizedApplyTarget, parentStat)
  void Setup(const BuffShopConfigItem& cfg) override;

  Ref<LocalizedText> localizedApplyTarget;
  Ref<BuffStatList> parentStat;
};

/// Lets the castle stand up again after a defeat.
class ItemBuffRetry : public ItemBuffInBattle {
  FIELDS(ItemBuffInBattle, localizedRecoryDesc, localizedReduceDesc)
  void Setup(const BuffShopConfigItem& cfg) override;

  Ref<LocalizedText> localizedRecoryDesc, localizedReduceDesc;
};
