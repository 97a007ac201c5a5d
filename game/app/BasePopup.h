#pragma once
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

/// Every dialog of the game. Its template is called after its class and lies in the folder of PopupManager, which opens
/// it: `auto popup = co_await PopupManager::instance->OpenPopup<PopupPause>();`. What the opener sets next is there
/// when its OnStart runs.
class BasePopup : public Component {
  FIELDS(Component, lCloseBtn, animType, content, canCloseByBackKey)
  /// Those who override it call the base first.
  void OnStart() override;
  void OnDestroy() override;

  /// After the opening animation.
  virtual void AfterRunAnim() {}
  /// After the closing animation.
  virtual void AfterRunAnimClose() { object().Destroy(); }
  /// What closing does; runs once. Those who override it call the base first; a popup without closing animation is gone
  /// by then, but its members can still be read.
  virtual void OnClosePopup(bool isRunAnim);

  /// Whether it takes the back key, wherever it lies among the others.
  virtual bool TakesBack() { return false; }

  /// For one that comes by itself: its first moment takes no touch, since that was meant for what lay there before.
  void HoldTouches();

  void ClosePopup();
  /// From the request on. The popup takes no more input; an answer that still arrives must do nothing.
  bool IsClosing() const { return closing_; }
  bool IsTopmost() const;

  /// True in popups that outlive the scene they were opened in: notices about the account, the cover over a change of
  /// scene.
  static constexpr bool staysOverScenes = false;

  std::vector<Ref<Button>> lCloseBtn;
  AnimType animType = AnimType::scale;
  Maybe<Object> content;  // what grows and shrinks
  bool canCloseByBackKey = true;
  bool allowClose = true;  // by its close buttons and the back key

 private:
  friend class PopupManager;
  bool BeginClosing();
  void SetTouchable(bool can);
  bool IsTouchable() const;
  bool closing_ = false;
};
