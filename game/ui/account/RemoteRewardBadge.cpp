#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/shell/MenuController.h"

/// On the way to the presents, while there are some.
class RemoteRewardBadge : public Component {
  FIELDS(Component, redDotRemoteReward)
  void OnStart() override { redDotRemoteReward->Set(MenuController::IsRemoteRewardAvaiRx); }

  Ref<RedDotPresenter> redDotRemoteReward;
};
COMPONENT(RemoteRewardBadge);
