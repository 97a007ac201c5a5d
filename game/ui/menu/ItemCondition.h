#pragma once
#include <vector>

#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"

struct ContentConfigItem;

/// Shows a feature's button, tab or card as hidden, locked or open, as the story goes on. Which of its objects that
/// concerns, the template says with their names; each may have several.
class ItemCondition : public Component {
  FIELDS(Component, initInspector, type, enableAnimation, objHide, objOpen, objLock, btnMain, grayscaleObjs, btnLock,
         localizedLock, parentAnimation, imgLock, imgUnlock)
  void OnStart() override;
  /// `undefined` is always open. The last call counts.
  void Setup(ContentIndex newType);

  bool isLock() const { return isLock_; }
  bool isHide() const { return isHide_; }
  /// Alternates whenever the two above were worked out anew.
  Rx<bool> notifyRx;

  bool initInspector = false;  // sets itself up with `type`
  ContentIndex type = ContentIndex::undefined;
  bool enableAnimation = false;  // a padlock opens when the story has just reached the feature

  std::vector<Ref<Object>> objHide;        // gone while it is hidden
  std::vector<Ref<Object>> objOpen;        // there while it is open
  std::vector<Ref<Object>> objLock;        // there while it is locked
  std::vector<Ref<Button>> btnMain;        // can't be pressed while it is locked
  std::vector<Ref<Object>> grayscaleObjs;  // without colour while it is locked
  std::vector<Ref<Button>> btnLock;        // says what is missing
  Maybe<LocalizedText> localizedLock;      // the same in writing
  Maybe<Object> parentAnimation;           // the padlock's place, hidden otherwise
  Maybe<Object> imgLock, imgUnlock;        // the padlock closed, then open

 private:
  void Follow(const ContentConfigItem& row);
  void Show(bool isOpen, HideType hideType);
  bool HasJustOpened(const ContentConfigItem& row) const;
  void DoUnlockAnimation();
  Task<> SpringOpen();

  bool isLock_ = false, isHide_ = false;
  Subscriptions dispose_;
};
