/*
 * Runs what the fighters of both sides share from set-up to death: the look, the body anchors, the
 * health bar and the fall. Each frame steps the state machine first, then hits, healing and the
 * timed effects. Health isn't polled: a change of health or shield reaches OnHealth, which sets
 * `isAliveRx`, and its turn to false leads to OnDeath. InitVisual has to come before
 * SetSkeletonAsset, since the shadow and the anchors are measured with the scale and the offset
 * that it sets.
 */
#include "game/battle/units/UnitBase.h"

#include <array>

#include "engine/core/Clock.h"
#include "game/app/AudioController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/battle/view/HealthBarController.h"
#include "game/battle/view/Ranks.h"
#include "game/data/AudioEnums.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/EffectEnums.h"

namespace {

// Ties an anchor to the bone it is placed on, as a pointer to member, so that one table serves all
// units.
struct AnchorPart {
  Maybe<Object> UnitBase::* anchor;
  CharacterPartType part;
};
// The health bar and the foot share a bone. Front is the right hand and back the left one, and
// Anchor() has to agree with that.
constexpr std::array<AnchorPart, 7> anchorParts = {{
    {&UnitBase::aboveHPTransform, CharacterPartType::above_head},
    {&UnitBase::hpBarTransform, CharacterPartType::foot},
    {&UnitBase::headTransform, CharacterPartType::head},
    {&UnitBase::footTransform, CharacterPartType::foot},
    {&UnitBase::bodyTransform, CharacterPartType::body},
    {&UnitBase::frontTransform, CharacterPartType::right_hand},
    {&UnitBase::backTransform, CharacterPartType::left_hand},
}};

}  // namespace

void UnitBase::OnCreate() {
  FSM::OnCreate();
  sorting_ = object().Get<Sorting>();
}

// The order matters: the time scale goes back to 1 before the state runs, so a state that wants
// another speed sets it anew each frame. Hits take battle time and frame time, healing takes
// battle time, and flash and fade run on frame time.
void UnitBase::OnUpdate() {
  skeleton->timeScale = 1;  // who fights or walks says otherwise
  FSM::OnUpdate();
  float seconds = GameController::BattleDelta();
  hit.Step(seconds, Clock::Delta());
  stat.RecoverHP(seconds);
  timeAliveSinceSpawn += seconds;
  CameraController::Feel(skeleton->Blow(), GetCharPosition());
  if (flashTime_ != none) Flash(Clock::Delta());
  if (fadeTime_ != none) Fade(Clock::Delta());
}

// The plan is stored before the change, so that it is there when the state is entered.
void UnitBase::Attack(AttackState::Plan plan) {
  states.attack.next = plan;
  ChangeState(states.attack);
}

void UnitBase::Initialize(bool costLimit) {
  hit.Reset();
  beingDamaged = false;
  isCostLimit = costLimit;
}

// Reads `resource_char` and the unit's position, so both must already belong to the new life.
// Flash, fade, colours and offsets are put back here because the last user of the object may have
// left them half done.
void UnitBase::InitVisual(const ItemConfigItem& cfg, Vec2 baseCollision) {
  flashTime_ = fadeTime_ = none;
  skeleton->color = {};
  skeleton->added = {0, 0, 0, 0};
  skeleton->object().SetPosition({});  // in the first rank
  skeleton->object().SetScale({1, 1});
  skeleton->mirrored = scriptableSkeletonUnitFlip->IsUnitFlip(resource_char);
  stateType = MachineStateType::idle;
  flipXRx = stat.teamType == TeamType::enemy;
  timeAliveSinceSpawn = 0;
  file = -1;

  // The size is a percentage: 150 gives 1.5, for the picture and the collision alike.
  float size = static_cast<float>(cfg.unit_img_size) / 100;
  flipXRx.Subscribe(showing, [this, scale = dataPart->GetDrawnScale(resource_char, cfg.index_name) * size](bool left) {
    scaleSkeleton->SetScale({left ? -scale : scale, scale});
  });
  // They walk close together, and are drawn all over the road.
  constexpr float middle = -0.05f, reach = 0.1f, spread = 3.5f, towardsViewer = 0.25f;
  // Worked out once, from the place at set-up. At y = 0 it is 0.05 * 3.5 - 0.25 = -0.075; the
  // clamp keeps the result between -0.6 and 0.1, however far off the unit stands.
  drawnHigher_ = {0, std::clamp(GetCharPosition().y - middle, -reach, reach) * spread - towardsViewer};
  scaleSkeleton->SetPosition(drawnHigher_);
  if (shadowPlayer) shadowPlayer->object().SetPosition(drawnHigher_);
  collisionSize = baseCollision * size;

  // Has to be true before OnHealth is hooked up: that method never revives, so a false left from
  // the last life would keep the unit down.
  isAliveRx = true;
  Combine(stat.hpRx, stat.shieldDetail.shieldRx()).Subscribe(showing, [this] { OnHealth(); });
  isAliveRx.OnChange(showing, [this](bool alive) {
    if (!alive) OnDeath();
  });
}

void UnitBase::SetSkeletonAsset(const std::string& newResourceChar, const std::string& newSkin) {
  resource_char = newResourceChar;
  skin_name = newSkin;
  skeleton->SetSkeleton(Skeleton::Load(resource_char), skin_name);
  ShowSkeleton(true);
  if (shadowPlayer) {
    // Taken from the y scale, because x is negative while the unit looks left.
    float width = skeleton->skeleton.ShadowWidth() * scaleSkeleton->Scale().y;
    shadowPlayer->object().SetSize({width, width * 0.2f});
    shadowPlayer->SetAlpha(1);
  }
  // Comes after the new skeleton is set, whose bones it reads.
  PlaceAnchors();
  UpdateLayer();
}

// Several calls add up, and InitVisual starts the offset afresh, so call this after it. The
// object's own position doesn't change, so the layer still follows the ground.
void UnitBase::Raise(float height) {
  drawnHigher_.y += height;
  scaleSkeleton->SetPosition(drawnHigher_);
  PlaceAnchors();
}

// Fliers use the separate shadow image, the others the shadow of the skeleton itself, so just one
// of the two is on.
void UnitBase::ShowSkeleton(bool isShown) {
  isSkeletonActive = isShown;
  skeleton->object().SetActive(isShown);
  const bool flies = MoveTypeExtension::IsFlyingType(moveType);
  skeleton->hasShadow = !flies;
  if (shadowPlayer) shadowPlayer->object().SetActive(isShown && flies);
  for (const Maybe<Object>& part : WornOn())
    if (part) part->SetActive(isShown);
}

void UnitBase::PlaceAnchors() {
  Vec2 scale = scaleSkeleton->Scale();
  for (const AnchorPart& place : anchorParts)
    if (const Maybe<Object>& anchor = this->*place.anchor)
      anchor->SetPosition(drawnHigher_ + GetBonePosition(place.part) * Vec2{std::abs(scale.x), scale.y});
}

// ---- Health and death

void UnitBase::OnHealth() {
  bool alive = isAlive() && stat.hp() > 0;  // who has fallen once stays down until its next life
  isAliveRx = alive;
  double shield = stat.shieldDetail.shield();
  // An untouched unit shows no bar: both health and shield must be at their full value. A shield
  // that is partly used brings up the bar even at full health.
  if (stat.hp() == stat.hpMax() && shield == stat.defense_shield.GetFinalValue()) return;
  HealthBarController::ShowBar({.type = HealthBarType::unit,
                                .target = hpBarTransform ? hpBarTransform.Get() : &object(),
                                .hpRx = stat.hpRx,
                                .hpMaxRx = stat.max_hp.GetFinalValueRx(),
                                .shieldRx = stat.shieldDetail.shieldRx(),
                                .max_shieldRx = stat.defense_shield.GetFinalValueRx(),
                                .duration_display = alive ? HealthBarController::FIXED_DURATION_DISPLAY : 0,
                                .elementalType = stat.elementalType,
                                .teamType = stat.teamType});
}

void UnitBase::OnDeath() {
  AudioController::instance->PlaySound(AudioKey::kill_enemy);
  bool ours = stat.teamType == TeamType::team;
  CombatVFXController::ShowParticle(
      {.vfxType = ours ? VFXType::vfx_skeleton_ally_soul : VFXType::vfx_skeleton_enemy_soul,
       .pos = GetPositionCharacter(CharacterPartType::body) + RankShift(*this)});
  // The call is virtual, so the version of the unit's kind runs. The second leaves time for the
  // effect.
  Bound(showing, DestroyCharacter(1000));
}

// Even 0 lets one frame pass, so what an override does after waiting for this never happens inside
// the call that reported the death. Dividing by 1000.0 keeps fractions: 250 gives 0.25.
Task<> UnitBase::DestroyCharacter(int milliseconds) {
  co_await Frames(1);
  co_await Seconds(milliseconds / 1000.0);
}

// ---- Look

void UnitBase::SetAnimation(AnimationType type, bool loop, float timeScale) {
  skeleton->timeScale = 1;
  skeleton->Play(EnumName(type), loop, timeScale);
}

// Speed 0 and a set time hold one still pose. The time comes after Play, as it belongs to the
// animation just started.
void UnitBase::SetHitAnimation() {
  const auto& pose = dataHitAnimationFrame->GetAttribute(resource_char);
  skeleton->Play(EnumName(pose.type), false, 0);
  skeleton->SetTime(pose.time);
}

// The bones are looked up under one fixed skin, whichever the unit wears.
Vec2 UnitBase::GetBonePosition(CharacterPartType part) const {
  return skeleton->Bone(dataPart->GetCharacter(resource_char, "skin_1").BoneOf(part));
}

// Keeps the sign of the scale, so unlike the anchors the result changes sides with the look.
Vec2 UnitBase::GetBonePositionWorldSpace(CharacterPartType part) const {
  return GetCharPosition() + scaleSkeleton->Position() + GetBonePosition(part) * scaleSkeleton->Scale();
}

// A y of -0.12 adds about 12 and 0.1 takes off about 10. Differences below 0.01 can vanish in the
// cast.
void UnitBase::UpdateLayer() {
  if (sorting_)
    sorting_->order = static_cast<int>(static_cast<float>(TeamTypeExtension::GetLayerInit(stat.teamType)) +
                                       GetCharPosition().y * -100);
}

/// Up to white, then it is over. One that begins while it lasts goes on with it.
void UnitBase::Flash(float seconds) {
  constexpr float length = 0.2f;
  flashTime_ += seconds;
  if (flashTime_ >= length) flashTime_ = none;
  // Half way, at 0.1 seconds, the strength is 0.5. At the end `none` makes the quotient -5, and
  // the max turns that into 0, which wipes the white off.
  skeleton->added = {1, 1, 1, std::max(0.0f, flashTime_ / length)};
}

void UnitBase::Fade(float seconds) {
  constexpr float wait = 0.5f;
  fadeTime_ += seconds;
  // Full for half a second, then down within one: 0.8 seconds give 0.7, and 1.5 or more give 0. It
  // stays at 0 until InitVisual ends the fade.
  skeleton->color.a = 1 - std::clamp(fadeTime_ - wait, 0.0f, 1.0f);
  if (shadowPlayer) shadowPlayer->SetAlpha(skeleton->color.a);
}

// ---- Body parts

Maybe<Object> UnitBase::Anchor(CharacterPartType type) const {
  switch (type) {
    case CharacterPartType::above_head:
      return aboveHPTransform;
    case CharacterPartType::head:
      return headTransform;
    case CharacterPartType::left_hand:
      return backTransform;
    case CharacterPartType::right_hand:
      return frontTransform;
    case CharacterPartType::foot:
      return footTransform;
    default:
      return bodyTransform;
  }
}

Object& UnitBase::GetTransformCharacter(CharacterPartType type) const {
  Maybe<Object> anchor = Anchor(type);
  // A unit without that anchor offers itself, so callers get an object to hang things on.
  return anchor ? *anchor : object();
}

// Anchor positions are relative to the unit, hence the sum. Without an anchor it is the unit's own
// place.
Vec2 UnitBase::GetPositionCharacter(CharacterPartType type) const {
  Maybe<Object> anchor = Anchor(type);
  return anchor ? GetCharPosition() + anchor->Position() : GetCharPosition();
}
