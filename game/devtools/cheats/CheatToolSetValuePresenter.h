#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Action.h"
#include "engine/ui/Widgets.h"

class CheatToolMassActionPresenter;

/// A row of a cheat tab: numbers that one types, and the button that applies them. Numbers are held within their limits
/// as they are typed. A text that is none counts as the least, one with points as if they grouped its digits.
class CheatToolSetValuePresenter : public Component {
  FIELDS(Component, txtItemName, listInputModify, listToggleModify, btnSet)
  using Apply = std::function<void()>;
  struct Limits {
    std::vector<int64_t> most;  // of each field, in their order
    int64_t least = 0;
  };

  /// Once for each row. Without a name the template's stays.
  virtual void Set(const std::string& itemName, const Limits& limits, Apply apply);
  /// With points in it a number may be above the limit.
  int64_t GetValue(size_t idx = 0) const;
  /// Never: for what the game must find in its tables.
  int64_t GetHeldValue(size_t idx = 0) const;
  int GetInt(size_t idx = 0) const { return static_cast<int>(GetHeldValue(idx)); }
  /// While somebody fills all rows at once, this one's own fields and toggles are closed.
  void FollowMassEdit(const CheatToolMassActionPresenter& all);
  Action<> OnCompletedSet;  // whatever was pressed, when it went well

  Ref<Label> txtItemName;
  std::vector<Ref<TextInput>> listInputModify;
  std::vector<Ref<Toggle>> listToggleModify;
  Ref<Button> btnSet;

 protected:
  void Bind(Button& button, Apply apply);

 private:
  void Hold(TextInput& field, int64_t limit);
  Limits limits_;
};

/// Has a second button, which adds the number to what is there.
class CheatToolSetValueCurrencyPresenter : public CheatToolSetValuePresenter {
  FIELDS(CheatToolSetValuePresenter, btnAdd)
  void SetAdd(Apply apply) { Bind(*btnAdd, std::move(apply)); }
  Ref<Button> btnAdd;
};

/// One button for everything that a tab lists. Where it has a toggle, what is set here goes into all rows.
class CheatToolMassActionPresenter : public Component {
  FIELDS(Component, btnSetAll, toggleMassEdit, listInputModify, listToggleModify)
  /// In place of what the button did before.
  void Set(CheatToolSetValuePresenter::Apply apply);

  Ref<Button> btnSetAll;
  Maybe<Toggle> toggleMassEdit;
  std::vector<Ref<TextInput>> listInputModify;
  std::vector<Ref<Toggle>> listToggleModify;

 private:
  Subscriptions disposables_;
};
