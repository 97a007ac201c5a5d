/*
 * Types sizes into the effect size tool, saves them and compares the JSON file before and after.
 * Text that is no finite number must leave the file alone, while 1.5 has to reach the file, the
 * effect on show and an ally spawned in the next battle.
 */
#include "engine/base/Files.h"
#include "engine/core/Loop.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/data/ScriptableAssets.h"
#include "game/devtools/scenes/ToolConfigureDynamicSize.h"
#include "tests/game/app/ContentFolder.h"
#include "tests/game/battle/TestBattle.h"

TEST(EffectSizesTest, WhatIsSavedStandsInTheFileAndInTheNextBattle) {
  TestBattle battle;
  LoadScene("tool-effect-sizes");
  battle.world.Play("until ItemUnitPick\ntap ItemUnitPick[3]\nwait 0.1");
  ToolConfigureDynamicSize& tool = *ToolConfigureDynamicSize::instance;
  auto save = [&](const char* size) {
    tool.fieldScale->SetText("");
    battle.world.Play(fmt::format("tap fieldScale\ntype {}\nwait 1.1", size));
    ContentFolder content({"assets", "audio"});  // the game's own file stays as it is
    const std::string before = Files::ReadContent("assets/unit-effect-sizes.json");
    tool.btnSave->Click();
    const std::string after = Files::ReadContent("assets/unit-effect-sizes.json");
    // An empty answer means that saving changed nothing, which the wrong sizes below must give;
    // otherwise the whole new file comes back, to be searched for the entry.
    return after == before ? "" : after;
  };
  for (const char* wrong : {"large", "nan", "inf"}) EXPECT_EQ(save(wrong), "") << wrong;
  EXPECT_NE(save("1.5").find(R"({"resource_char": "furry_sword", "size": 1.5})"), std::string::npos);
  EXPECT_EQ(tool.tfVfx->Scale().x, 1.5f);
  battle.world.Play("tap btnHome\nuntil btnStoryMode 10");
  battle.Enter(101001);
  EXPECT_EQ(AllyController::instance->SpawnAlly({.item_index = "item_unit_unitcard_furry_sword_01"}).GetVfxSize(),
            1.5f);
  ForgetAssets();
}
