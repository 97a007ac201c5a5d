/*
 * Keeps instantiated objects for the next map, found by index or by key.
 */
#include "game/ui/menu/ReusedCopies.h"

#include "game/data/Match.h"

Object& CopiesByNumber::Take(const Template& pattern, Object& parent, int number) {
  // `number` counts from 0 and mustn't be negative. Asking for 4 with two copies there makes 2, 3
  // and 4.
  const auto place = static_cast<size_t>(number);
  while (copies_.size() <= place) copies_.push_back(&Instantiate(pattern, parent));
  Object& copy = *copies_[place];
  if (copy.Parent() != &parent) copy.SetParent(parent);
  return copy;
}

void CopiesByNumber::HideAll() {
  for (Ref<Object> copy : copies_) copy->SetActive(false);
}

Object& CopiesByKey::Take(const Template& pattern, Object& parent, const std::string& key) {
  std::vector<Ref<Object>>& copies = copies_[key];
  const Ref<Object>* hidden = FirstWhere(copies, [](Ref<Object> copy) { return !copy->IsActive(); });
  if (!hidden) return *copies.emplace_back(&Instantiate(pattern, parent));
  Object& copy = **hidden;
  copy.SetParent(parent);
  // A reused copy may still have the position it was given under its last parent.
  copy.SetPosition({});
  copy.SetActive(true);
  return copy;
}

void CopiesByKey::HideAll() {
  for (auto& [key, copies] : copies_)
    for (Ref<Object> copy : copies) copy->SetActive(false);
}
