/*
 * Keeps handlers in a linked list and calls them in order, while any of them may attach, end or
 * raise again. Attach puts a handler into its group, then into the list; ending it leads back
 * through OnEnd to Detach. Walks under way are chained as cursors, so that Detach can correct each
 * one.
 */
#include "engine/core/Signal.h"

#include <vector>

#include "engine/core/Component.h"

/// A walk over the handlers that is under way. Detaching moves it off the handler that goes.
struct Signal::Cursor {
  explicit Cursor(Signal& signal) : signal(signal), next(signal.first_), outer(signal.cursors_) {
    signal.cursors_ = this;
  }
  ~Cursor() { signal.cursors_ = outer; }
  Signal& signal;
  Handler* next;
  Cursor* outer;
};

Handler::~Handler() { OnEnd(); }

void Handler::OnEnd() {
  // Emptying signal_ first makes a second call, such as the destructor's after End, do nothing.
  if (Keep<Signal> signal = std::exchange(signal_, {})) signal->Detach(*this);
}

bool Signal::Attach(Handler& handler, Subscriptions& group) {
  Keep<Handler> keep(&handler);
  if (!group.Add(handler)) return false;
  // Set only once the group has taken the handler: in an ended group OnEnd finds no signal and
  // detaches nothing.
  handler.signal_ = this;
  handler.serial_ = ++serials_;
  handler.before_ = last_;
  (last_ ? last_->after_ : first_) = &handler;
  last_ = &handler;
  if (first_ == last_) OnListened(true);
  return true;
}

void Signal::Detach(Handler& handler) {
  for (Cursor* cursor = cursors_; cursor; cursor = cursor->outer)
    if (cursor->next == &handler) cursor->next = handler.after_;
  (handler.before_ ? handler.before_->after_ : first_) = handler.after_;
  (handler.after_ ? handler.after_->before_ : last_) = handler.before_;
  handler.before_ = handler.after_ = nullptr;
  if (!first_) OnListened(false);
}

void Signal::Run(Handler& handler, const void* arguments) {
  Guarded(handler.Owner(), "a handler", [&] { handler.Call(arguments); });
}

void Signal::Walk(const void* arguments, bool newestOnly) {
  Keep<Signal> keep(this);
  // If the newest handler has serial 3, one attached during this walk gets 4 and isn't called by
  // it.
  uint64_t raise = ++raises_, lastSerial = serials_;
  Cursor cursor(*this);
  while (cursor.next && cursor.next->serial_ <= lastSerial) {
    Keep<Handler> handler(cursor.next);
    cursor.next = handler->after_;
    Run(*handler, arguments);
    // A handler raised again, and that inner walk has already told the newer value.
    if (newestOnly && raises_ != raise) return;
  }
}

void Signal::RaiseValue() { Walk(nullptr, true); }

void Signal::RaiseEvent(const void* arguments) { Walk(arguments, false); }

void Signal::RaiseToAll(const void* arguments) {
  Keep<Signal> keep(this);
  std::vector<Keep<Handler>> handlers;
  for (Handler* handler = first_; handler; handler = handler->after_) handlers.emplace_back(handler);
  for (const Keep<Handler>& handler : handlers) Run(*handler, arguments);
}
