/*
 * Lends out copies of templates and takes them back instead of destroying them. Spawn reuses an
 * inactive copy or has Make build one, and Despawn makes it inactive again, by hand or by a timer.
 * The active flag alone tells free from used; there is no separate list of free copies.
 */
#include "game/app/ObjectPool.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/core/Clock.h"
#include "engine/core/Template.h"
#include "engine/core/Tween.h"

namespace {

/// On every copy: its group `showing` holds the timer of the use that is going on.
class PooledObject : public Component {};
COMPONENT(PooledObject);

}  // namespace

COMPONENT(ObjectPool);

void ObjectPool::OnStart() {
  // Copies that exist already count: with three made and a preSpawnedAmount of 5, two more follow.
  for (const ObjectPoolTemplateCfg& cfg : templateCfgs)
    while (static_cast<int>(Copies(cfg.name).size()) < cfg.preSpawnedAmount) Despawn(Make(cfg));
}

Object& ObjectPool::Spawn(const std::string& name) {
  auto cfg = std::find_if(templateCfgs.begin(), templateCfgs.end(), [&](auto& one) { return one.name == name; });
  if (cfg == templateCfgs.end()) throw Error("the pool {} has no entry \"{}\"", object().Path(), name);

  Object* free = FindInactiveObject(name);
  Object& copy = free ? *free : Make(*cfg);
  // Ends what the previous use left in `showing`; its timer could otherwise cut the new use short.
  if (free) copy.EndShowing();  // it may have been hidden without the pool
  copy.BeginShowing();
  copy.SetActive(true);
  if (cfg->lifeTimeInSecs > 0) WaitToDespawn(copy, cfg->lifeTimeInSecs);
  return copy;
}

Object* ObjectPool::FindInactiveObject(const std::string& name) const {
  for (Object* copy : Copies(name))
    if (!copy->IsActive()) return copy;
  return nullptr;
}

// The copy must come from Make, which adds the PooledObject that is used here without a test.
void ObjectPool::WaitToDespawn(Object& copy, double lifetime) {
  After(copy.Get<PooledObject>()->showing, lifetime, [&copy] { Despawn(copy); });
}

Object& ObjectPool::Make(const ObjectPoolTemplateCfg& cfg) {
  Object& copy = Instantiate(cfg.templateObject, object());
  copy.Add<PooledObject>();
  dicPool_[cfg.name].emplace_back(&copy);
  return copy;
}

void ObjectPool::Despawn(Object& copy) {
  copy.SetActive(false);
  copy.EndShowing();
  // Tweens would otherwise go on changing the hidden copy and carry over into its next use.
  KillTweensBelow(copy);
}

void ObjectPool::DespawnAll() {
  for (auto& [name, copies] : dicPool_)
    for (Object* copy : Copies(name)) Despawn(*copy);
}

// A destroyed copy stays in dicPool_ as an empty Ref and is left out here, so callers get living
// objects only. An unknown name gives an empty list.
std::vector<Object*> ObjectPool::Copies(const std::string& name) const {
  std::vector<Object*> alive;
  if (const auto* copies = dicPool_.Find(name))
    for (Ref<Object> copy : *copies)
      if (copy) alive.push_back(copy.Get());
  return alive;
}
