#include "engine/core/Fields.h"
#include "engine/core/Loop.h"

/// The first thing that the game shows: nothing, but the scene that loads the rest.
class EntrySceneController : public Component {
  FIELDS(Component, nextSceneName)
  void OnStart() override { LoadScene(nextSceneName); }
  std::string nextSceneName;
};
COMPONENT(EntrySceneController);
