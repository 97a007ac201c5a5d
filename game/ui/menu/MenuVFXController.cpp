/*
 * Emits the tap effect once where a press begins, from emitters that are made on first use.
 */
#include "game/ui/menu/MenuVFXController.h"

#include "engine/ui/Pointer.h"
#include "game/app/AssetManager.h"

COMPONENT(MenuVFXController);

void MenuVFXController::OnUpdate() {
  if (Input::IsDown()) ShowParticle(VFXType::ui_tap, Input::Position());
}

void MenuVFXController::ShowParticle(VFXType vfxType, Vec2 pos) { GetVfx(vfxType).Emit(1, pos); }

Emitter& MenuVFXController::GetVfx(VFXType type) {
  // A reference into the cache, so that filling it below also stores the new emitter.
  Ref<Emitter>& vfx = cacheVfx_[type];
  if (!vfx) {
    vfx = &Instantiate<Emitter>(templateVfx, object());
    vfx->effect = AssetManager::instance->LoadParticleObject(type);
  }
  return *vfx;
}
