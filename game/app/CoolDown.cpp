/*
 * Works out the time left only when asked, from left_ and the moment since_ at which it was true.
 * Changes settle both through Leave, so a new speed or a pause counts from that moment and not for
 * the time before.
 */
#include "game/app/CoolDown.h"

#include "engine/base/Log.h"
#include "engine/core/Clock.h"

CoolDown::CoolDown(float duration) : duration_(duration), left_(duration), since_(Clock::Now()) {}

// With 10 left at speed 2, after 3 seconds 10 - 3 * 2 = 4 are left; Remaining turns that into 4 /
// 2 = 2 seconds of the clock.
double CoolDown::Left() const { return paused_ ? left_ : left_ - (Clock::Now() - since_) * speed_; }

void CoolDown::Leave(double left) {
  left_ = left;
  since_ = Clock::Now();
}

float CoolDown::Share() const { return duration_ > 0 ? static_cast<float>(1 - Left() / duration_) : 1; }

void CoolDown::Restart(float duration) {
  duration_ = duration;
  Restart();
}

void CoolDown::PauseCooldown() {
  // remain() is virtual: in CooldownOvercap it falls below 0, so that one can still be paused
  // after its end.
  if (paused_ || remain() == 0) return;
  Leave(Left());
  paused_ = true;
}

void CoolDown::ResumeCooldown() {
  if (!paused_) return;
  // Moves since_ to now; otherwise the time spent in the pause would be taken off too.
  Leave(left_);
  paused_ = false;
}

void CoolDown::SpeedupCooldown(float speedVal) {
  Leave(Left());
  // The lower bound keeps Remaining and GetDuration from dividing by 0.
  speed_ = std::max<double>(speedVal, CAP_LOWER_SPEED);
}

void CoolDownManual::Restart(float duration) {
  duration_ = duration;
  Restart();
}

void CoolDownManual::PauseCooldown() { throw Error("a timer that is moved by hand can't be paused"); }
void CoolDownManual::ResumeCooldown() { throw Error("a timer that is moved by hand can't be resumed"); }
void CoolDownManual::SpeedupCooldown(float) { throw Error("a timer that is moved by hand has no speed"); }
