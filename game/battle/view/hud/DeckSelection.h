#pragma once
#include "engine/ui/Layout.h"
#include "game/app/LocalizedText.h"
#include "game/data/ItemConfig.h"
#include "game/ui/units/UnitPortrait.h"

/// A card of the deck: a tap produces its unit, or asks for a place on the field; a small button casts its skill.
class ButtonDeckItem : public UnitPortrait {
  FIELDS(UnitPortrait, btnSpawn, btnSkill, imgSkill, imgSkillCooldown, imgLock, txtCd, objHighlight, look, imgPlus,
         foodParent, txtFood, bgLevel, localizedLevel)
  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  int slotIndex = 0;

  Ref<Button> btnSpawn, btnSkill;
  Ref<Image> imgSkill;
  Ref<Image> imgSkillCooldown, imgLock;  // what is left of a waiting time
  Ref<Label> txtCd;
  Ref<Object> objHighlight;
  Ref<class Tint> look;  // grey while it can't be produced
  Ref<Object> imgPlus;   // in an empty slot
  Ref<Object> foodParent;
  Ref<Label> txtFood;
  Ref<Image> bgLevel;
  Ref<LocalizedText> localizedLevel;

 protected:
  virtual int SelectedDeck() const;
  virtual int Level(int index_num) const;
  virtual bool Answers() const { return true; }  // to a tap
  virtual void CastSkill();
  const ItemConfigItem* card() const { return card_; }

 private:
  void Produce();
  void Setup();
  void Show(int index_num);
  void ShowLevel(int level);
  void ShowSkill(int level);
  bool IsRefused() const;  // a banner says why

  const ItemConfigItem* card_ = nullptr;
  Subscriptions stage_, item_;
};

/// The cards along the lower edge, as wide as there is room.
class DeckSelection : public Component {
  FIELDS(Component, tfDeck, deckTemplate)
  void OnCreate() override;
  void OnUpdate() override;

  Ref<Row> tfDeck;
  Template deckTemplate;
  float cardWidth = 140;  // where there is room for it
};
