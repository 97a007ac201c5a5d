/*
 * Drives a VList_BasicListAdapter through its ways of adding and removing records. Changes are
 * made on the adapter, a few frames let the view follow, and Shown then reads the labels of the
 * cells back as one string.
 */
#include "engine/test/TestWorld.h"
#include "engine/text/Label.h"
#include "game/ui/widgets/VListAdapter.h"

namespace {

class NameCell : public Component {
 public:
  // The label must sit on the same object as the cell, as it does in the template below.
  void SetData(const std::string& name) { object().Get<Label>()->SetText(name); }
};
COMPONENT(NameCell);

class NameList : public VList_BasicListAdapter<NameCell, std::string> {};
COMPONENT(NameList);

std::string Shown(const NameList& list) {
  std::string all;
  // An index without a cell is left out of the string.
  for (int i = 0; i < list.View().Count(); ++i)
    if (Object* cell = list.View().CellOf(i)) all += cell->Get<Label>()->Text() + " ";
  return all;
}

}  // namespace

TEST(VListAdapter, ShowsItsRecordsAndWhatIsAdded) {
  TestWorld world;
  auto& list = world.Make<NameList>(
      "<list size='300 400'><NameList/><label name='cell' size='fill 40'><NameCell/></label></list>");
  list.AddItemAtLast("Ada");
  list.AddItemsAt(0, {"Ben", "Cleo"});
  world.RunFrames(2);
  EXPECT_EQ(Shown(list), "Ben Cleo Ada ");
  list.RemoveItem(1);
  // An index past the end changes nothing.
  list.RemoveItem(7);
  world.RunFrames(2);
  EXPECT_EQ(Shown(list), "Ben Ada ");
  // The records are now Ben, Ada, Ben, Cleo, Dan. Remove takes the first Ben alone, Eve matches
  // nothing, and RemoveItemsFrom(2, 9) stops at the end, leaving Ada and Ben.
  list.AddItems({"Ben", "Cleo", "Dan"});
  list.Remove("Ben");
  list.Remove("Eve");
  list.RemoveItemsFrom(2, 9);
  world.RunFrames(2);
  EXPECT_EQ(Shown(list), "Ada Ben ");
  list.SetItems({"Dora"});
  world.RunFrames(2);
  EXPECT_EQ(Shown(list), "Dora ");
  // Emptying and filling again without a frame between must leave no old cell behind.
  list.SetItems({});
  list.AddItems({"Emil"});
  world.RunFrames(2);
  EXPECT_EQ(Shown(list), "Emil ");
  // The two further records come with a delay: after 0.4 seconds there is still one, after 0.6
  // there are three.
  list.RetrieveDataAndUpdate(2);
  world.RunSeconds(0.4);
  EXPECT_EQ(list.View().Count(), 1);
  world.RunSeconds(0.2);
  EXPECT_EQ(list.View().Count(), 3);
}
