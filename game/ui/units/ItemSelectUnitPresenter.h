#pragma once
#include <vector>

#include "engine/core/Observable.h"
#include "game/app/LocalizedText.h"
#include "game/data/ItemConfig.h"
#include "game/ui/units/UnitPortrait.h"

/// One of several units, of which the player chooses one.
class ItemSelectUnitPresenter : public UnitPortrait {
  FIELDS(UnitPortrait, btnSelect, localizedName, objNew, objSelecteds)
  /// A press makes `choice` the selected one; `selected` has to stay as long as the cell.
  template <class T>
  void Setup(const ItemConfigItem& unit, Rx<const T*>& selected, const T& choice) {
    ShowPortrait(unit);
    localizedName->SetKey(unit.name_text);
    btnSelect->onClick.Subscribe(subs, [&selected, &choice] { selected = &choice; });
    selected.Subscribe(subs, [this, &choice](const T* now) {
      for (Ref<Object> mark : objSelecteds) mark->SetActive(now == &choice);
    });
  }

  Ref<Button> btnSelect;
  Ref<LocalizedText> localizedName;
  Ref<Object> objNew;  // hidden, unless whoever lists them tells who would join
  std::vector<Ref<Object>> objSelecteds;
};
