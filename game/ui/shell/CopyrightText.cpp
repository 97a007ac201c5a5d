#include "engine/ui/Widgets.h"
#include "game/services/Platform.h"
#include "game/services/ServerAPIConfig.h"

/// Which game this is, for whoever asks for help, and which backend it belongs to.
class CopyrightText : public Component {
  FIELDS(Component, txtVersion, txtEnvironment)
  void OnStart() override {
    txtVersion->SetText(std::string("v") + Platform::version);
    if (txtEnvironment)
      txtEnvironment->SetText(ServerAPIConfig::instance().isDev ? "this is DEV build\nfor testing only" : "LIVE");
  }

  Ref<Label> txtVersion;
  Maybe<Label> txtEnvironment;
};
COMPONENT(CopyrightText);
