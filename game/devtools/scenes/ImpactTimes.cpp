/*
 * Edits a list of moments, each a share of an animation's length. The dropdown chooses one,
 * ShowChosen brings slider and label in line with it, and the slider writes back into times_.
 * Edits by hand raise onEdit, SetTimes doesn't. Attack plays the animation on the stage of
 * SkeletonBoneSystem.
 */
#include "game/devtools/scenes/ImpactTimes.h"

#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/devtools/scenes/SkeletonBoneSystem.h"

COMPONENT(ImpactTimes);

void ImpactTimes::OnStart() {
  chosenRx_.Subscribe(subs, [this] { ShowChosen(); });
  sldRatioImpacTime->onChange.Subscribe(subs, [this](float share) {
    // Cut down to thousandths, not rounded to the nearest: 0.4567 becomes 0.456.
    const float rounded = std::floor(share * 1000) / 1000;
    txtRatioValue->SetText(StaticUtils::FloatToString(rounded));
    if (times_.empty()) return;
    times_[chosenRx_.Get()] = rounded;
    onEdit.Raise();
  });
  btnAddImpact->onClick.Subscribe(subs, [this] {
    times_.push_back(0);
    UpdateImpactOptions();
    onEdit.Raise();
  });
  btnRemoveImpact->onClick.Subscribe(subs, [this] {
    if (times_.empty()) return;
    times_.erase(times_.begin() + chosenRx_.Get());
    UpdateImpactOptions();
    onEdit.Raise();
  });
  btnAttack->onClick.Subscribe(subs, [this] { Bound(subs, Attack()); });
}

void ImpactTimes::SetTimes(std::vector<float> times) {
  times_ = std::move(times);
  UpdateImpactOptions();
}

/// The last one is chosen.
void ImpactTimes::UpdateImpactOptions() {
  std::vector<std::string> names;
  for (size_t i = 0; i < times_.size(); ++i) names.push_back(fmt::format("impact index {}", i));
  // Three times give index 2; none give 0 instead of -1, and whoever reads times_ by this index
  // tests for empty first.
  chosenRx_ = std::max(0, static_cast<int>(times_.size()) - 1);
  DDTimeImpact->SetupTexts(chosenRx_, names);
  // The index may be the same as before while the times are new, so this doesn't rely on a change
  // of chosenRx_.
  ShowChosen();
}

void ImpactTimes::ShowChosen() {
  const float share = times_.empty() ? 0 : times_[chosenRx_.Get()];
  // Silently, or merely choosing a time would write it back and raise onEdit.
  sldRatioImpacTime->SetValueSilently(share);
  txtRatioValue->SetText(times_.empty() ? "" : StaticUtils::FloatToString(share));
}

Task<> ImpactTimes::Attack() {
  SkeletonBoneSystem& stage = *SkeletonBoneSystem::instance;
  SkeletonView& fighter = *stage.skeletonAnim;
  if (!fighter.skeleton.Has(animation)) co_return;
  BusyGuard busy{btnAttack};
  stage.objBoxTest->SetActive(false);
  fighter.Play(animation, false);
  const float length = fighter.skeleton.Length(animation);
  // A share of 0.25 in a movement of 2 seconds shows the box after 0.5 seconds. It then stays,
  // jumping to a new place at each further blow, until the movement ends.
  for (float share : times_)
    After(subs, share * length, [&box = *stage.objBoxTest] {
      Random& chance = ShownChance();
      box.SetPosition({chance.NextFloat(-0.3f, 0.3f), chance.NextFloat(-0.3f, 0.3f)});
      box.SetActive(true);
    });
  co_await Seconds(length);
  stage.objBoxTest->SetActive(false);
}
