#pragma once
#include "engine/core/Object.h"

/// All scene objects, below one root for each lifetime, and the steps of a frame that concern them.
struct World {
  static Object& Root(Lifetime lifetime);
  /// The canvas: what anchors at the roots hold on to. 1920 x 1080 until the window says otherwise.
  static void SetRootSize(Vec2 size);
  /// Ends everything that lives no longer than that: every OnHide comes before the first OnDestroy. The roots are made
  /// anew when they are next asked for.
  static void End(Lifetime lifetime);

  /// Until nothing new is left: what a start step makes is itself started before it is drawn.
  static void RunStartSteps();
  static void RunUpdates();
  /// Sizes and places that are stale.
  static void LayOut();
  static void FreeDestroyed();
  static void TellBackground(bool hidden);
  /// What was told last: who begins meanwhile hasn't heard it.
  static bool IsInBackground();
  static void TellQuit();

  /// `object` ends with the scene, wherever it hangs.
  static void EndWithScene(Object& object);

  static int LiveObjects();

  /// For the template loader: first all objects and components, whose fields it then binds, then their first steps.
  static Component& AddUnbound(Object& object, const ComponentClass& type);
  static void Begin(Object& branch);

 private:
  friend class Object;
  static void Show(Object& branch);
  static void Hide(Object& branch);
  static void Create(Component& component);
  static void ShowOne(Component& component);
  static void DestroyTogether(const std::vector<Object*>& branches);
  static void EndAll(const std::vector<Component*>& components, const std::vector<Object*>& objects);
  static void Free(Object& object);
};
