#include "game/services/Pages.h"

/// What the store of another system wants beside a subscription. Here nobody sees it.
class PolicyEULA : public Component {
  FIELDS(Component, btnPolicy, btnTermOfUse)
  void OnStart() override {
    Pages::Bind(btnPolicy, Page::privacy);
    Pages::Bind(btnTermOfUse, Page::licence);
    object().SetActive(false);
  }

  Ref<Button> btnPolicy, btnTermOfUse;
};
COMPONENT(PolicyEULA);
