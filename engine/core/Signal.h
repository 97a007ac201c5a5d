#pragma once
#include "engine/core/Subscriptions.h"

class Signal;

/// One subscriber of a signal.
class Handler : public GroupItem {
 public:
  ~Handler() override;
  virtual void Call(const void* arguments) = 0;

 private:
  friend class Signal;
  void OnEnd() override;
  Keep<Signal> signal_;
  Handler *before_ = nullptr, *after_ = nullptr;
  uint64_t serial_ = 0;
};

/// The list of subscribers below observables and events. Handlers run at once, in order of attaching; any of them may
/// attach, end, raise again or destroy whoever owns the signal.
class Signal : public Counted {
 public:
  /// False when the group has ended for good.
  bool Attach(Handler& handler, Subscriptions& group);
  bool HasHandlers() const { return first_; }

  /// Only the newest value counts: when a handler raises again, the rest hear that one alone.
  void RaiseValue();
  /// Every raise reaches every handler.
  void RaiseEvent(const void* arguments);
  /// Reaches every handler that there was at the start, also those that an earlier one ended.
  void RaiseToAll(const void* arguments);

  /// Runs one handler; an error in it is logged with its owner and goes no further.
  static void Run(Handler& handler, const void* arguments);

 protected:
  /// The first handler came, or the last one went.
  virtual void OnListened(bool) {}

 private:
  friend class Handler;
  struct Cursor;
  void Detach(Handler& handler);
  void Walk(const void* arguments, bool newestOnly);

  Handler *first_ = nullptr, *last_ = nullptr;
  Cursor* cursors_ = nullptr;
  uint64_t serials_ = 0, raises_ = 0;
};
