#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <optional>
#include <tuple>
#include <type_traits>
#include <vector>

#include "engine/core/Subscriptions.h"

class Component;
class Object;

namespace detail {

/// What every running task has, whatever it yields.
class TaskFrame {
 public:
  TaskFrame();
  ~TaskFrame();
  TaskFrame(const TaskFrame&) = delete;

  /// Its component's object keeps its memory until the task has ended.
  void Pin(Component& component);

  /// Ends it at its wait; a running one goes at its next wait.
  void Cancel();
  /// Whether it or a task that awaits it was told to end.
  bool IsCancelled() const;
  /// Takes the whole chain of waiting tasks away.
  void Discard();
  /// The same for one that nobody told to end. Somebody may still hold its first task: then it waits on, for nothing.
  void EndWhole();

  std::coroutine_handle<> handle;
  std::exception_ptr error;
  TaskFrame* awaitedBy = nullptr;
  TaskFrame* awaits = nullptr;
  bool running = true;
  bool done = false;
  bool detached = false;  // nobody awaits it: it cleans up behind itself and logs its error
  bool cancelled = false;
  Keep<GroupItem> bound;

 private:
  friend struct TaskList;
  Component* component_ = nullptr;
  Object* pinned_ = nullptr;
  TaskFrame *previous_ = nullptr, *next_ = nullptr;
};

/// Stands around everything that a task awaits, so that a task told to end doesn't wait again.
template <class Awaiter>
struct Wait {
  TaskFrame& frame;
  Awaiter inner;

  bool await_ready() { return inner.await_ready(); }
  std::coroutine_handle<> await_suspend(std::coroutine_handle<> handle) {
    if (frame.IsCancelled()) {
      frame.running = false;
      frame.Discard();
      return std::noop_coroutine();
    }
    frame.running = false;
    using Result = decltype(inner.await_suspend(handle));
    if constexpr (std::is_void_v<Result>) {
      inner.await_suspend(handle);
      return std::noop_coroutine();
    } else {
      return inner.await_suspend(handle);
    }
  }
  decltype(auto) await_resume() {
    frame.running = true;
    return inner.await_resume();
  }
};

struct TaskEnd {
  bool await_ready() noexcept { return false; }
  template <class Promise>
  std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> handle) noexcept {
    return Finish(handle.promise());
  }
  void await_resume() noexcept {}
  static std::coroutine_handle<> Finish(TaskFrame& frame) noexcept;
};

template <class T>
struct TaskResult {
  std::optional<T> value;
  template <class U>
  void return_value(U&& result) {
    value.emplace(std::forward<U>(result));
  }
  T Take() { return std::move(*value); }
};
template <>
struct TaskResult<void> {
  void return_void() {}
  void Take() {}
};

/// A lambda that captures; one that doesn't is harmless.
template <class C>
concept IsClosure =
    requires { &std::remove_cvref_t<C>::operator(); } && !std::is_copy_assignable_v<std::remove_cvref_t<C>>;

}  // namespace detail

/// A coroutine on the main loop. It runs at once up to its first real wait; whoever awaits it goes on the moment it
/// ends. Not awaited it runs on by itself and logs its error.
template <class T = void>
class [[nodiscard]] Task {
 public:
  using value_type = T;

  struct promise_type : detail::TaskFrame, detail::TaskResult<T> {
    promise_type() = default;
    template <class First, class... Rest>
    explicit promise_type(First& first, Rest&...) {
      static_assert(!detail::IsClosure<First>,
                    "a lambda must not be a task: what it captures is gone at its first wait");
      if constexpr (std::is_base_of_v<Component, std::remove_cv_t<First>>)
        Pin(const_cast<std::remove_cv_t<First>&>(first));
    }
    Task get_return_object() {
      handle = std::coroutine_handle<promise_type>::from_promise(*this);
      return Task(this);
    }
    std::suspend_never initial_suspend() noexcept { return {}; }
    detail::TaskEnd final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }

    template <class A>
    auto await_transform(A&& awaited) {
      if constexpr (requires { std::forward<A>(awaited).Await(*this); })
        return MakeWait(std::forward<A>(awaited).Await(*this));
      else
        return MakeWait(std::forward<A>(awaited));
    }

   private:
    template <class Awaiter>
    detail::Wait<Awaiter> MakeWait(Awaiter awaiter) {
      return {*this, std::move(awaiter)};
    }
  };

  Task(Task&& other) noexcept : frame_(std::exchange(other.frame_, nullptr)) {}
  Task& operator=(Task&& other) noexcept {
    std::swap(frame_, other.frame_);
    return *this;
  }
  ~Task() { Detach(); }

  bool IsDone() const { return !frame_ || frame_->done; }
  /// Lets it run on by itself.
  void Detach();

  /// Awaits a task of another one: it ends with the one that waits.
  class Awaiter {
   public:
    Awaiter(promise_type* frame, detail::TaskFrame& by) : frame_(frame), by_(&by) {}
    Awaiter(Awaiter&& other) noexcept : frame_(std::exchange(other.frame_, nullptr)), by_(other.by_) {}
    ~Awaiter() {
      if (!frame_) return;
      by_->awaits = nullptr;
      frame_->awaitedBy = nullptr;
      frame_->handle.destroy();
    }
    bool await_ready() const { return frame_->done; }
    void await_suspend(std::coroutine_handle<>) {
      frame_->awaitedBy = by_;
      by_->awaits = frame_;
    }
    T await_resume() {
      if (frame_->error) std::rethrow_exception(frame_->error);
      return frame_->Take();
    }

   private:
    promise_type* frame_;
    detail::TaskFrame* by_;
  };
  Awaiter Await(detail::TaskFrame& by) && { return Awaiter(std::exchange(frame_, nullptr), by); }
  Awaiter Await(detail::TaskFrame& by) & { return std::move(*this).Await(by); }

 private:
  friend struct TaskAccess;
  explicit Task(promise_type* frame) : frame_(frame) {}
  promise_type* frame_;
};

namespace detail {
void DetachTask(TaskFrame& frame);
}

template <class T>
void Task<T>::Detach() {
  if (frame_) detail::DetachTask(*std::exchange(frame_, nullptr));
}

/// For the parts of the task machinery that handle frames.
struct TaskAccess {
  template <class T>
  static typename Task<T>::promise_type* Take(Task<T>& task) {
    return std::exchange(task.frame_, nullptr);
  }
};

namespace detail {
void BindTask(Subscriptions& group, TaskFrame* frame);
}

/// The task ends with the group, at once while it waits. It can't be awaited.
template <class T>
void Bound(Subscriptions& group, Task<T> task) {
  if (auto* frame = TaskAccess::Take(task)) detail::BindTask(group, frame);
}

/// Of several runs of the same work the last one started wins: `offers.Start([this] { return Fill(); });`
class Latest {
 public:
  template <class F>
  void Start(F run) {
    runs_.Clear();
    Bound(runs_, run());
  }
  void Stop() { runs_.Clear(); }

 private:
  Subscriptions runs_;
};

namespace detail {

/// A place among the tasks that wait for a later frame. A task that ends takes its place back.
class LoopWait {
 public:
  LoopWait() = default;
  LoopWait(const LoopWait&) = delete;
  virtual ~LoopWait();
  virtual bool IsDue() = 0;
  void await_suspend(std::coroutine_handle<> handle);

 private:
  friend struct WaitingTasks;
  std::coroutine_handle<> handle_;
  size_t place_ = SIZE_MAX;
};

class FrameWait : public LoopWait {
 public:
  explicit FrameWait(int frames);
  FrameWait(FrameWait&& other) noexcept : due_(other.due_) {}
  bool await_ready() { return IsDue(); }
  void await_resume() {}

 private:
  bool IsDue() override;
  int64_t due_;
};

class SecondsWait : public LoopWait {
 public:
  explicit SecondsWait(double seconds);
  SecondsWait(SecondsWait&& other) noexcept : due_(other.due_) {}
  bool await_ready() { return IsDue(); }
  void await_resume() {}

 private:
  bool IsDue() override;
  double due_;
};

class TestWait : public LoopWait {
 public:
  explicit TestWait(std::function<bool()> test) : test_(std::move(test)) {}
  TestWait(TestWait&& other) noexcept : test_(std::move(other.test_)) {}
  bool await_ready() { return test_(); }
  void await_resume() {
    if (error_) std::rethrow_exception(error_);
  }

 private:
  bool IsDue() override;
  std::function<bool()> test_;
  std::exception_ptr error_;
};

}  // namespace detail

/// Goes on n frames later, after that frame's input and before its start steps.
inline detail::FrameWait Frames(int count) { return detail::FrameWait(count); }
/// Frame time: it runs on while a battle is paused. 0 or less is over at once.
inline detail::SecondsWait Seconds(double seconds) { return detail::SecondsWait(seconds); }
/// Tests at the call, then once a frame.
inline detail::TestWait Until(std::function<bool()> test) { return detail::TestWait(std::move(test)); }

/// `co_await Never{}` ends the task here, quietly, with all that await it: what they work for is gone.
struct Never {
  detail::TaskFrame* frame = nullptr;
  Never Await(detail::TaskFrame& waiting) const { return {&waiting}; }
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<>) const { frame->EndWhole(); }
  void await_resume() const {}
};

/// Something that a callback ends once: `co_await answer` yields what End was given, and whoever awaits it goes on
/// inside that call. Later calls are ignored. It can be copied; all copies are the same one.
template <class T>
class Completion {
  struct State;

 public:
  Completion() : state_(new State) {}
  void End(T value) const {
    if (state_->value) return;
    Keep<State> keep = state_;
    keep->value.emplace(std::move(value));
    while (!keep->waiting.empty()) {
      Awaiter* first = keep->waiting.front();
      keep->waiting.erase(keep->waiting.begin());
      first->handle_.resume();
    }
  }
  bool IsDone() const { return state_->value.has_value(); }

  class Awaiter {
   public:
    explicit Awaiter(Keep<State> state) : state_(std::move(state)) {}
    Awaiter(Awaiter&&) = default;
    ~Awaiter() {
      if (state_) std::erase(state_->waiting, this);
    }
    bool await_ready() const { return state_->value.has_value(); }
    void await_suspend(std::coroutine_handle<> handle) {
      handle_ = handle;
      state_->waiting.push_back(this);
    }
    T await_resume() { return *state_->value; }

   private:
    friend class Completion;
    Keep<State> state_;
    std::coroutine_handle<> handle_;
  };
  Awaiter Await(detail::TaskFrame&) const { return Awaiter(state_); }

 private:
  struct State : Counted {
    std::optional<T> value;
    std::vector<Awaiter*> waiting;
  };
  Keep<State> state_;
};

/// Waits for all of them, however many, and gives their results in order. The first error ends the wait; the others
/// go on.
template <class T>
Task<std::vector<T>> All(std::vector<Task<T>> tasks) {
  std::vector<T> results;
  for (Task<T>& task : tasks) results.push_back(co_await std::move(task));
  co_return results;
}
inline Task<> All(std::vector<Task<>> tasks) {
  for (Task<>& task : tasks) co_await std::move(task);
}
template <class... T>
  requires(sizeof...(T) > 1)
Task<std::tuple<T...>> All(Task<T>... tasks) {
  co_return std::tuple<T...>{co_await std::move(tasks)...};
}

/// For tests and the program's end.
int LiveTasks();
/// Ends every task at its wait, except, when asked, those of the application's own components.
void EndTasks(bool keepApplication);
