#pragma once
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/core/Fields.h"

/// One kind of object in a pool.
struct ObjectPoolTemplateCfg {
  RECORD_FIELDS(name, templateObject, preSpawnedAmount, lifeTimeInSecs)
  std::string name;
  Template templateObject;
  int preSpawnedAmount = 0;
  float lifeTimeInSecs = 0;  // frame time, after which a copy goes back by itself; 0: never
};

/// Keeps short-lived objects for their next use: `pool->Spawn<Bullet>("arrow")`. A copy is free when its own active
/// flag is off. It may be moved under other parents. What belongs to one use goes into the group `showing` of its
/// component.
class ObjectPool : public Component {
  FIELDS(Component, templateCfgs)
  void OnStart() override;

  /// The first free copy, or a new one. Throws when there is no entry of that name.
  Object& Spawn(const std::string& name);
  /// Null when the copy has no such component.
  template <class T>
  Ref<T> Spawn(const std::string& name) {
    return Spawn(name).Get<T>();
  }
  /// Harmless for one that is free already.
  static void Despawn(Object& copy);
  void DespawnAll();
  /// The first free copy, or null.
  Object* FindInactiveObject(const std::string& name) const;
  /// After so many seconds of frame time, unless it goes back before.
  static void WaitToDespawn(Object& copy, double lifetime);
  /// All of one kind, in the order in which they were made.
  std::vector<Object*> Copies(const std::string& name) const;

  std::vector<ObjectPoolTemplateCfg> templateCfgs;

 private:
  Object& Make(const ObjectPoolTemplateCfg& cfg);
  OrderedMap<std::string, std::vector<Ref<Object>>> dicPool_;
};
