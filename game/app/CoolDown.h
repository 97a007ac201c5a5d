#pragma once
#include <algorithm>

/// A waiting period of the game. All times are seconds.
class ICoolDown {
 public:
  virtual ~ICoolDown() = default;
  virtual bool IsCooling() const = 0;
  virtual bool IsFinished() const = 0;
  /// The share that is over, 0 to 1; 1 when there is nothing to wait for.
  virtual float Progress() const = 0;
  virtual float remain() const = 0;
  virtual void Restart() = 0;
  virtual void End() = 0;
  virtual void Restart(float duration) = 0;
  virtual void SetRemainDuration(float newRemain) = 0;
  virtual void ReduceCooldown(float reduceValue) = 0;
  /// By that share of the whole period, 0 to 1.
  virtual void ReduceCooldownByPercent(float ratio) = 0;
  virtual void PauseCooldown() = 0;
  virtual void ResumeCooldown() = 0;
  /// Times as fast as the clock from now on; the share that is over stays.
  virtual void SpeedupCooldown(float speedVal) = 0;
  /// As fast as a battle: 0 holds it.
  void Follow(float speed) {
    if (speed == 0) return PauseCooldown();
    ResumeCooldown();
    SpeedupCooldown(speed);
  }
  /// Of a whole period at the speed of the moment.
  virtual float GetDuration() const = 0;

  explicit operator bool() const { return IsCooling(); }
};

/// Runs on frame time and costs nothing while nobody asks. It keeps what is left since the last change, not when the
/// period began, so neither a long session nor a speed of 0 blurs it.
class CoolDown : public ICoolDown {
 public:
  static constexpr double CAP_LOWER_SPEED = 1e-10;

  /// Begins at once.
  explicit CoolDown(float duration);

  bool IsCooling() const override { return remain() > 0; }
  bool IsFinished() const override { return !IsCooling(); }
  float Progress() const override { return std::clamp(Share(), 0.0f, 1.0f); }
  float remain() const override { return std::max(Remaining(), 0.0f); }
  void Restart() override { Leave(duration_); }
  void End() override { Leave(0); }
  void Restart(float duration) override;
  void SetRemainDuration(float newRemain) override { Leave(newRemain * speed_); }
  void ReduceCooldown(float reduceValue) override { Leave(Left() - reduceValue * speed_); }
  void ReduceCooldownByPercent(float ratio) override { Leave(Left() - duration_ * ratio); }
  /// One that is over already stays over and isn't paused.
  void PauseCooldown() override;
  void ResumeCooldown() override;
  void SpeedupCooldown(float speedVal) override;
  float GetDuration() const override { return static_cast<float>(duration_ / speed_); }
  void AddCooldown(float addSeconds) { ReduceCooldown(-addSeconds); }

 protected:
  float Share() const;
  float Remaining() const { return static_cast<float>(Left() / speed_); }
  bool IsPaused() const { return paused_; }

 private:
  double Left() const;
  void Leave(double left);

  double duration_;
  double speed_ = 1;
  double left_, since_;  // at normal speed; frame time
  bool paused_ = false;
};

/// Counts on after its end: what remains falls below 0 and the share passes 1. Paused after its end it counts as
/// cooling.
class CooldownOvercap : public CoolDown {
 public:
  using CoolDown::CoolDown;
  bool IsCooling() const override { return remain() > 0 || IsPaused(); }
  float Progress() const override { return Share(); }
  float remain() const override { return Remaining(); }
};

/// Moved on by hand, with ReduceCooldown.
class CoolDownManual : public ICoolDown {
 public:
  explicit CoolDownManual(float duration) : duration_(duration) {}

  bool IsCooling() const override { return remain() > 0; }
  bool IsFinished() const override { return !IsCooling(); }
  float Progress() const override { return duration_ > 0 ? std::clamp(elapse_ / duration_, 0.0f, 1.0f) : 1; }
  float remain() const override { return std::max(duration_ - elapse_, 0.0f); }
  void Restart() override { elapse_ = 0; }
  void End() override { elapse_ = duration_; }
  void Restart(float duration) override;
  void SetRemainDuration(float newRemain) override { elapse_ = duration_ - newRemain; }
  void ReduceCooldown(float reduceValue) override { elapse_ += reduceValue; }
  /// Leaves that share of the period.
  void ReduceCooldownByPercent(float ratio) override { elapse_ = duration_ - duration_ * ratio; }
  // These three throw: whoever moves it decides.
  void PauseCooldown() override;
  void ResumeCooldown() override;
  void SpeedupCooldown(float speedVal) override;
  float GetDuration() const override { return duration_; }
  void AddCooldown(float addSeconds) { elapse_ -= addSeconds; }

 private:
  float duration_, elapse_ = 0;
};

/// Counts hits in place of time; its progress is the share that is left.
class CoolDownByHit : public ICoolDown {
 public:
  explicit CoolDownByHit(float hit) : durationByHit_(hit), remain_(hit) {}

  bool IsCooling() const override { return remain_ > 0; }
  bool IsFinished() const override { return !IsCooling(); }
  float Progress() const override { return durationByHit_ > 0 ? std::clamp(remain_ / durationByHit_, 0.0f, 1.0f) : 0; }
  float remain() const override { return remain_; }
  void Restart() override { remain_ = durationByHit_; }
  void End() override { remain_ = 0; }
  void Restart(float duration) override { remain_ = durationByHit_ = duration; }
  void SetRemainDuration(float newRemain) override { remain_ = newRemain; }
  void ReduceCooldown(float reduceValue) override { remain_ = std::max(remain_ - reduceValue, 0.0f); }
  void ReduceCooldownByPercent(float) override {}
  void PauseCooldown() override {}
  void ResumeCooldown() override {}
  void SpeedupCooldown(float) override {}
  float GetDuration() const override { return durationByHit_; }

 private:
  float durationByHit_, remain_;
};
