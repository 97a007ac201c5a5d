/*
 * Runs coroutine tasks from the loop and decides when their frames are destroyed. A waiting task
 * leaves a LoopWait in one list, and Loop::RunTasks resumes those that are due. A finished task
 * hands control to the one that awaits it or, when detached, is destroyed. A frame that can't go
 * yet because something of it runs is marked cancelled or put on the discarded list, which
 * RunTasks and EndTasks empty.
 */
#include "engine/core/Task.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Object.h"

namespace detail {

/// Every frame that lives, and those that end as soon as nothing of them runs.
struct TaskList {
  TaskFrame* first = nullptr;
  std::vector<TaskFrame*> discarded;

  static TaskList& All() {
    static auto* all = new TaskList;
    return *all;
  }
  void Enter(TaskFrame& frame) {
    frame.next_ = first;
    if (first) first->previous_ = &frame;
    first = &frame;
  }
  void Leave(TaskFrame& frame) {
    (frame.previous_ ? frame.previous_->next_ : first) = frame.next_;
    if (frame.next_) frame.next_->previous_ = frame.previous_;
  }
  void DestroyDiscarded() {
    while (!discarded.empty()) {
      TaskFrame* frame = discarded.back();
      // Taken off before it is destroyed, since the destructors that run then may discard further
      // frames.
      discarded.pop_back();
      frame->handle.destroy();
    }
  }
  static TaskFrame* Next(const TaskFrame& frame) { return frame.next_; }
  static Component* ComponentOf(const TaskFrame& frame) { return frame.component_; }
};

struct WaitingTasks {
  std::vector<LoopWait*> waits;

  static WaitingTasks& All() {
    static auto* all = new WaitingTasks;
    return *all;
  }
  void Enter(LoopWait& wait, std::coroutine_handle<> handle) {
    wait.handle_ = handle;
    wait.place_ = waits.size();
    waits.push_back(&wait);
  }
  void Leave(LoopWait& wait) {
    // Only blanks the entry, because Run may be walking by index. If B of A, B, C is resumed and
    // waits again, the list is A, null, C, B; Run then closes the gap and renumbers B from 3 to 2.
    if (wait.place_ != SIZE_MAX) waits[std::exchange(wait.place_, SIZE_MAX)] = nullptr;
  }
  /// In order of waiting. What begins to wait meanwhile is looked at in the next frame.
  void Run() {
    for (size_t i = 0, count = waits.size(); i < count; ++i) {
      LoopWait* wait = waits[i];
      if (!wait || !wait->IsDue()) continue;
      // Must come before resume, which may destroy the wait together with its coroutine frame.
      Leave(*wait);
      wait->handle_.resume();
    }
    std::erase(waits, nullptr);
    for (size_t i = 0; i < waits.size(); ++i) waits[i]->place_ = i;
  }
};

namespace {

/// Stands in a group for a task that ends with it.
class BoundTask : public GroupItem {
 public:
  explicit BoundTask(TaskFrame* frame) : frame_(frame) {}
  // The task ended first: it leaves the group without OnEnd, so nothing cancels a frame that is
  // already going.
  void Finished() {
    frame_ = nullptr;
    Leave();
  }

 private:
  void OnEnd() override {
    if (TaskFrame* frame = std::exchange(frame_, nullptr)) {
      // The group ended first: with the link cut, the frame's destructor doesn't call Finished on
      // this item.
      frame->bound = {};
      frame->Cancel();
    }
  }
  TaskFrame* frame_;
};

void LogUnawaited(const TaskFrame& frame) {
  if (frame.error) Guarded(TaskList::ComponentOf(frame), "a task", [&] { std::rethrow_exception(frame.error); });
}

}  // namespace

TaskFrame::TaskFrame() { TaskList::All().Enter(*this); }

TaskFrame::~TaskFrame() {
  TaskList::All().Leave(*this);
  if (bound) static_cast<BoundTask&>(*bound).Finished();
  if (pinned_) pinned_->Unpin();
}

void TaskFrame::Pin(Component& component) {
  component_ = &component;
  pinned_ = &component.object();
  pinned_->Pin();
}

// Looks down the chain of awaited frames. If one is running, destroying the chain would pull the
// frame from under its own code, so it is only marked; otherwise it goes at once.
void TaskFrame::Cancel() {
  if (cancelled) return;
  for (TaskFrame* frame = this; frame; frame = frame->awaits)
    if (frame->running) {
      cancelled = true;
      return;
    }
  handle.destroy();
}

// Looks up the chain, since Cancel marks only the frame it was called on and an inner one must
// notice that too.
bool TaskFrame::IsCancelled() const {
  for (const TaskFrame* frame = this; frame; frame = frame->awaitedBy)
    if (frame->cancelled) return true;
  return false;
}

void TaskFrame::Discard() {
  TaskFrame* whole = this;
  while (whole->awaitedBy) whole = whole->awaitedBy;
  TaskList::All().discarded.push_back(whole);
}

void TaskFrame::EndWhole() {
  TaskFrame* whole = this;
  while (whole->awaitedBy) whole = whole->awaitedBy;
  if (!whole->detached || whole->cancelled) return;
  // Marked before it is listed, so that a second call returns above and doesn't list it twice.
  whole->cancelled = true;
  TaskList::All().discarded.push_back(whole);
}

std::coroutine_handle<> TaskEnd::Finish(TaskFrame& frame) noexcept {
  frame.running = false;
  frame.done = true;
  if (frame.awaitedBy) {
    if (!frame.IsCancelled()) return frame.awaitedBy->handle;
    frame.Discard();
  } else if (frame.detached) {
    LogUnawaited(frame);
    frame.handle.destroy();
  }
  // A task that is neither awaited nor detached stays here, done, until DetachTask or BindTask
  // picks it up.
  return std::noop_coroutine();
}

void DetachTask(TaskFrame& frame) {
  frame.detached = true;
  if (!frame.done) return;
  LogUnawaited(frame);
  frame.handle.destroy();
}

void BindTask(Subscriptions& group, TaskFrame* frame) {
  if (frame->done) return DetachTask(*frame);
  frame->detached = true;
  frame->bound = new BoundTask(frame);
  // In a group that has ended, Add runs OnEnd at once, which may destroy the frame; it must not be
  // touched after this line.
  group.Add(*Keep<GroupItem>(frame->bound));
}

LoopWait::~LoopWait() { WaitingTasks::All().Leave(*this); }
void LoopWait::await_suspend(std::coroutine_handle<> handle) { WaitingTasks::All().Enter(*this, handle); }

FrameWait::FrameWait(int frames) : due_(Clock::Frame() + frames) {}
bool FrameWait::IsDue() { return Clock::Frame() >= due_; }

SecondsWait::SecondsWait(double seconds) : due_(Clock::Now() + seconds) {}
bool SecondsWait::IsDue() { return Clock::Now() >= due_; }

// A test that throws counts as due and its error is stored. Let out, it would break off Run before
// the other waits had their turn.
bool TestWait::IsDue() try { return test_(); } catch (...) {
  error_ = std::current_exception();
  return true;
}

}  // namespace detail

void Loop::RunTasks() {
  detail::WaitingTasks::All().Run();
  detail::TaskList::All().DestroyDiscarded();
}

int LiveTasks() {
  int count = 0;
  for (auto* frame = detail::TaskList::All().first; frame; frame = detail::TaskList::Next(*frame)) ++count;
  return count;
}

void EndTasks(bool keepApplication) {
  auto& list = detail::TaskList::All();
  list.DestroyDiscarded();
  // Ending one may end others, so the search begins anew after each.
  auto next = [&]() -> detail::TaskFrame* {
    for (auto* frame = list.first; frame; frame = detail::TaskList::Next(*frame)) {
      Component* component = detail::TaskList::ComponentOf(*frame);
      bool stays = keepApplication && component && component->object().IsApplications();
      // Skipping cancelled frames lets the loop below finish: Cancel may only mark a frame, which
      // would otherwise be found again forever. Tasks without a component end even with
      // keepApplication.
      if (frame->detached && !frame->running && !frame->cancelled && !stays) return frame;
    }
    return nullptr;
  };
  while (auto* frame = next()) frame->Cancel();
}
