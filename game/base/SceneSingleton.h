#pragma once
#include <string>

#include "engine/core/Component.h"

/// A manager, of which one lives at most: `PopupManager::instance->CloseAllPopup()`. It registers itself in OnCreate;
/// before that and after its end `instance` reads as null. Kinds of one manager (the battle controller of each mode)
/// register under the type that their base names. Nobody keeps one across a change of scene.
template <class T>
class SceneSingleton : public Component {
  static inline Ref<T> registered_;

 public:
  static inline const Ref<T>& instance = registered_;

  void OnCreate() override;
  /// Also runs for one that was refused: the first stays registered.
  void OnDestroy() override {
    if (registered_ == static_cast<T*>(this)) registered_ = {};
  }
};

[[noreturn]] void RefuseSecondInstance(const std::type_info& type);

template <class T>
void SceneSingleton<T>::OnCreate() {
  if (registered_) RefuseSecondInstance(typeid(T));
  registered_ = static_cast<T*>(this);
}
