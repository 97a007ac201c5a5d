/*
 * Gives labels of the same name one common factor of shrinking, and measures again only when the
 * labels, their texts or their rooms have changed.
 */
#include "engine/ui/EvenLabels.h"

#include <algorithm>

COMPONENT(EvenLabels);

void EvenLabels::OnUpdate() {
  const std::vector<Label*> labels = object().GetBelow<Label>();
  auto isKnown = [this](const Label* label) {
    auto found = known_.find(label->object().id);
    return found != known_.end() && found->second.text == label->text && found->second.room == label->object().Size();
  };
  if (labels.size() == known_.size() && std::all_of(labels.begin(), labels.end(), isKnown)) return;

  std::map<uint64_t, Known> now;
  std::map<std::string, float> shares;  // by name
  for (Label* label : labels) {
    auto before = known_.find(label->object().id);
    // Measuring must start from the label's own size, or letters would shrink further with each
    // pass.
    if (before != known_.end()) label->style.size = before->second.size;
    now[label->object().id] = {label->style.size, label->text, label->object().Size()};
    float& share = shares.try_emplace(label->object().Name(), 1.f).first->second;
    // Size 30 shown at 24 gives 0.8, so a namesake of size 20 gets 16.
    if (!label->text.empty()) share = std::min(share, label->ShownSize() / label->style.size);
  }
  for (Label* label : labels) label->style.size *= shares[label->object().Name()];
  known_ = std::move(now);
}
