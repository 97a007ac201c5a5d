/*
 * Explains the elements in a popup, with the damage multipliers filled in from GeneralConfig.
 */
#include "game/ui/guide/PopupElemental.h"

#include "game/app/PopupManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"

COMPONENT(PopupElemental);

// Does not wait for the popup, so a plain button handler can call it.
void PopupElemental::Open() { PopupManager::instance->OpenPopup<PopupElemental>().Detach(); }

void PopupElemental::OnStart() {
  BasePopup::OnStart();
  const auto& settings = GetConfig<GeneralConfig>();
  // The number is a parameter of the text, so a change in the config needs no new translation.
  txtAdvantage->SetKeyAndParameters("uitext_desc_elemental_advantage",
                                    {settings.elemental_advantage_damage_multiply()});
  txtDisadvantage->SetKeyAndParameters("uitext_desc_elemental_disadvantage",
                                       {settings.elemental_disadvantage_damage_multiply()});
}
