/*
 * Moves figures and draws them. StepAll brings the time of each view forward and marks its pose as
 * stale; the bones wait until Bone, Play or OnDraw asks Pose::Move for them. Play keeps the pose
 * of the moment as the start of a short fade, while SetSkeleton begins with a new Pose and so
 * without one. Drawings are looked up in OnDraw alone, which lets the rest run without a renderer.
 */
#include "engine/skeleton/SkeletonView.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/Template.h"
#include "engine/skeleton/SkeletonArt.h"

COMPONENT(SkeletonView);
ELEMENT(skeleton, SkeletonView);

namespace {

constexpr float fadeSeconds = 0.12f;

// Not deleted, so a view that goes late in the program's end still finds it. StepAll walks through
// it: nothing called there may make or destroy a view.
std::vector<SkeletonView*>& Views() {
  static auto* views = new std::vector<SkeletonView*>;
  return *views;
}

const Loop::Movement moving([] { SkeletonView::StepAll(Clock::Delta()); });

/// The shorter way round.
float LerpAngle(float from, float to, float t) { return from + std::remainder(to - from, 360.f) * t; }

}  // namespace

/// What the bones do. Worked out when somebody looks.
struct SkeletonView::Pose {
  const Rig::Animation* animation = nullptr;
  std::vector<Rig::Local> locals, from;  // `from`: where the last movement was left
  std::vector<Transform> bones;          // from the drawing at rest to the drawing as it stands
  float fadeLeft = 0;
  bool hasStood = false;  // for a moment at least: the first pose doesn't fade in
  bool stale = true;
  SkeletonArt* art = nullptr;

  void Move(const Rig& rig, float time);
};

// Works out `bones` at most once for each change: whoever alters time or movement must set
// `stale`, or the old pose stays. With 0.03 s of 0.12 left, the fade is 0.75 of the way, before
// smoothing.
void SkeletonView::Pose::Move(const Rig& rig, float time) {
  if (!std::exchange(stale, false)) return;
  locals.assign(rig.bones.size(), {});
  if (animation) animation->Pose(time, locals.data());
  if (fadeLeft > 0) {
    float t = Along(Way::smooth, 1 - fadeLeft / fadeSeconds);
    for (size_t i = 0; i < locals.size(); ++i) {
      locals[i].angle = LerpAngle(from[i].angle, locals[i].angle, t);
      locals[i].move = Lerp(from[i].move, locals[i].move, t);
      locals[i].scale = Lerp(from[i].scale, locals[i].scale, t);
    }
  }
  rig.Place(locals.data(), bones);
}

void SkeletonView::OnCreate() {
  Views().push_back(this);
  if (skeleton) SetSkeleton(skeleton, skin);
}

void SkeletonView::OnDestroy() { std::erase(Views(), this); }

void SkeletonView::SetSkeleton(Skeleton newSkeleton, const std::string& newSkin) {
  skeleton = std::move(newSkeleton);
  skin = newSkin;
  speed_ = 1;
  pose_ = skeleton ? std::make_shared<Pose>() : nullptr;
  Begin(skeleton.Has(animation) ? animation : "idle", true);
  // Only now is the movement known, so its own `loop` replaces the true given above.
  if (pose_ && pose_->animation) loop_ = pose_->animation->loop;
}

void SkeletonView::SetSkin(const std::string& newSkin) {
  skin = newSkin;
  if (pose_) pose_->art = nullptr;
}

void SkeletonView::Begin(const std::string& name, bool loop) {
  animation = name;
  time_ = 0;
  loop_ = loop;
  if (!pose_) return;
  pose_->animation = skeleton.GetData()->Find(name);
  pose_->stale = true;
}

void SkeletonView::Play(const std::string& name, bool loop, float speed) {
  speed_ = speed;
  if (pose_ && pose_->hasStood) {
    // Must come before Begin, which overwrites movement and time. A fade still under way is part
    // of this pose, so breaking it off makes no jump.
    pose_->Move(*skeleton.GetData()->rig, time_);
    pose_->from = pose_->locals;
    pose_->fadeLeft = fadeSeconds;
  }
  Begin(name, loop);
}

void SkeletonView::Clear() { Play({}, false); }

// In a loop of 1 s, 2.5 becomes 0.5 and -0.25 becomes 0.75, as floor rounds down. Otherwise the
// time stops at either end, and stays 0 without a movement.
void SkeletonView::SetTime(float seconds) {
  float length = pose_ && pose_->animation ? pose_->animation->length : 0;
  if (loop_ && length > 0)
    time_ = seconds - std::floor(seconds / length) * length;
  else
    time_ = std::clamp(seconds, 0.f, length);
  if (pose_) pose_->stale = true;
}

void SkeletonView::StepAll(float seconds) {
  for (SkeletonView* view : Views()) {
    if (!view->pose_) continue;
    float step = seconds * view->timeScale, before = view->time_;
    view->SetTime(before + step * view->speed_);
    view->blow_ = view->pose_->animation ? view->pose_->animation->BlowBetween(before, view->time_) : 0;
    // Takes `step` without `speed_`: a faster movement fades no faster, but a `timeScale` of 0
    // halts both.
    view->pose_->fadeLeft = std::max(0.f, view->pose_->fadeLeft - step);
    view->pose_->hasStood = true;
  }
}

// Turns y over. With a scale of 1, (3, 4) becomes (3, -4), and mirrored (-3, -4).
Transform SkeletonView::FromDrawing() const {
  float scale = unitScale * (skeleton ? skeleton.GetData()->size : 1);
  return {{mirrored ? -scale : scale, 0}, {0, -scale}, {}};
}

Vec2 SkeletonView::Bone(const std::string& name) const {
  if (!pose_) return {};
  const Rig& rig = *skeleton.GetData()->rig;
  int bone = rig.FindBone(name);
  if (bone < 0) return {};
  pose_->Move(rig, time_);
  return FromDrawing() * (pose_->bones[bone] * rig.bones[bone].pivot);
}

Vec2 SkeletonView::BoneInWorld(const std::string& name) const { return object().ToWorld() * Bone(name); }

/// It stays as it is when the figure hops, leans, flashes or is coloured.
void SkeletonView::DrawShadow(Painter& painter) const {
  static const Picture picture = Picture::Load("pictures/scenery/shadow.svg");
  const float width = unitScale * skeleton.ShadowWidth();
  if (!hasShadow || width == 0) return;
  const Vec2 scale = Vec2{width, width * 0.2f} / picture.Size();
  painter.Draw(picture, Transform::Of({}, -object().Rotation(), scale), {.color = {1, 1, 1, color.a}});
}

void SkeletonView::OnDraw(Painter& painter) {
  if (!pose_) return;
  const Skeleton::Data& data = *skeleton.GetData();
  if (!pose_->art) pose_->art = &SkeletonArt::Of(data, skin);
  Transform fromDrawing = FromDrawing();
  Rect frame = pose_->art->Frame();
  Vec2 reach = frame.Size() / 2;  // movements leave the frame
  // Comes before Move, so that a figure out of sight needs no bones. A frame of 100 by 200 is
  // tested as 200 by 400.
  if (!painter.IsVisible(fromDrawing.BoundsOf({frame.min - reach, frame.max + reach}))) return;
  DrawShadow(painter);
  pose_->Move(*data.rig, time_);
  pose_->art->Draw(painter, pose_->animation, time_, pose_->bones, fromDrawing, {color, added, grey}, apart);
}
