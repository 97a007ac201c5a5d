#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "engine/ui/Widgets.h"

/// Tabs and what each of them shows. The lists go together by their places: button, what marks the chosen one, panel.
class MultiTabPresenter : public Component {
  FIELDS(Component, btnSelect, objSelect, objPanels)
  void OnStart() override;

  Rx<int> indexRx;
  Event<int> onCloseTabsInfo;  // a press has chosen the tab; not told when it was set from code

  std::vector<Ref<Button>> btnSelect;
  std::vector<Ref<Object>> objSelect, objPanels;

 private:
  void Select(int index);
};
