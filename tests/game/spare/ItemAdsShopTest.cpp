/*
 * Makes a shop cell from a small node tree, hands it one config row and checks that the row's name
 * and mileage reach its two labels.
 */
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ShopConfig.h"
#include "game/spare/ItemAdsShop.h"
#include "tests/game/meta/RulesTest.h"

TEST_F(RulesTest, ACellOfTheShopNamesItsRowAndItsMileage) {
  auto& cell =
      player.world.Make<ItemAdsShop>("<node><ItemAdsShop/><label name='txtName'/><label name='txtAmount'/></node>");
  ShopConfigItem row = GetRow<ShopConfig>(1);
  row.mileage = 1500;
  cell.Setup(row);
  EXPECT_EQ(cell.txtName->Text() + " " + cell.txtAmount->Text(), row.name_text + " 1500");
}
