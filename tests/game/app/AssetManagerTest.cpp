/*
 * Checks the addresses that AssetManager builds for icons, level banners and cost buttons, without
 * loading a picture. Recorder overrides LoadSprite, notes folder and name and hands back an empty
 * Picture, so the expected list follows the order of the calls.
 */
#include "engine/test/TestWorld.h"
#include "game/app/AssetManager.h"

namespace {

class Recorder : public AssetManager {
 public:
  Picture LoadSprite(const std::string& folder, const std::string& name) override {
    asked.push_back(folder + "/" + name);
    return {};
  }
  std::vector<std::string> asked;
};
COMPONENT(Recorder);

}  // namespace

TEST(AssetManager, BuildsAddressesFromNames) {
  TestWorld world;
  auto& assets = world.Add<Recorder>();
  auto icon = [&](ItemType type, SubContentType content = SubContentType::none) {
    assets.LoadSpriteResourceIcon(type, "x", RankType::rare, content);
  };
  icon(ItemType::resource);
  icon(ItemType::resource, SubContentType::pass);
  icon(ItemType::share_unitpiece);
  icon(ItemType::random_box);
  // Both sides of each border: 10 is still blue, 11 and 20 are green, 21 and 30 yellow, 31 red.
  for (int level : {10, 11, 20, 21, 30, 31}) assets.LoadSpriteBannerLevel(level);
  // The flag outweighs the level: even level 1 gets the red banner.
  assets.LoadSpriteBannerLevel(1, true);
  assets.LoadSpriteButtonCost(CurrencyType::gold, false);
  assets.LoadSpriteButtonCostFromSummon(CurrencyType::gem, false);
  assets.LoadSpriteButtonCostFromSummon(CurrencyType::food, false);
  // Food shares the gem button until this flag is set; then it gets the one for watching ads.
  assets.LoadSpriteButtonCostFromSummon(CurrencyType::food, true);
  EXPECT_EQ(
      assets.asked,
      (std::vector<std::string>{
          "sprite-ui/currency/x", "sprite-ui/battle_pass/x", "sprite-ui/share_unit_piece_icon/rare", "sprite-ui/nodata",
          "sprite-ui/banner_level/blue", "sprite-ui/banner_level/green", "sprite-ui/banner_level/green",
          "sprite-ui/banner_level/yellow", "sprite-ui/banner_level/yellow", "sprite-ui/banner_level/red",
          "sprite-ui/banner_level/red", "sprite-ui/buttons/button-gold", "sprite-ui/buttons/button-summon-gem",
          "sprite-ui/buttons/button-summon-gem", "sprite-ui/buttons/button-watch-ads"}));
}
