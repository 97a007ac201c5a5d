#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/Shade.h"
#include "game/base/SceneSingleton.h"

/// Opens popups, knows which are open, and hands the back key to the topmost taker.
class PopupManager : public SceneSingleton<PopupManager> {
  FIELDS(SceneSingleton, parentPopup, shade, pathPopupFolder)
  void OnUpdate() override;

  /// When the scene changes before the template has arrived, nothing opens and the task that waits ends quietly.
  template <class T>
  Task<Ref<T>> OpenPopup();
  /// The first that was opened of exactly this type, or null.
  template <class T>
  Ref<T> GetPopup() const;
  void ClosePopup(Ref<BasePopup> popup);
  /// At once, without animation.
  void CloseAllPopup();
  int countListPopupOpen() const { return static_cast<int>(lPopups.size()); }

  /// The back key when no popup is open, and when none is open but a panel of the menu is.
  Event<> onClickBtnBack, onClickBtnBackContent;

  Ref<Object> parentPopup;
  Ref<Shade> shade;  // below the topmost popup
  std::string pathPopupFolder;
  std::vector<Ref<BasePopup>> lPopups;  // the last is the topmost

 private:
  friend class BasePopup;
  Task<Template> LoadPopup(std::string name, bool staysOverScenes);
  void Add(BasePopup& popup, bool staysOverScenes);
  void Remove(BasePopup& popup);
  void PlaceShade();
};

template <class T>
Task<Ref<T>> PopupManager::OpenPopup() {
  static_assert(std::is_base_of_v<BasePopup, T>);
  Template pattern = co_await LoadPopup(ComponentClass::Of(typeid(T)).name, T::staysOverScenes);
  T& popup = Instantiate<T>(pattern, *parentPopup);
  Add(popup, T::staysOverScenes);
  co_return Ref<T>(&popup);
}

template <class T>
Ref<T> PopupManager::GetPopup() const {
  for (Ref<BasePopup> popup : lPopups)
    if (const BasePopup* one = popup.Get(); one && typeid(*one) == typeid(T)) return static_cast<T*>(popup.Get());
  return nullptr;
}
