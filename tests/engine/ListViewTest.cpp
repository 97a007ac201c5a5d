/*
 * Checks a list that shows many records with a few cells, which it hands from one record to
 * another as it scrolls. The list calls back to fill a cell, and TestList notes which record each
 * cell got last. Seen then runs frames and collects the records of the cells that lie in the view,
 * so the tests compare plain record numbers. A change of records or position shows only after
 * frames have run.
 */
#include <numeric>

#include "engine/core/Clock.h"
#include "engine/test/TestWorld.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ListView.h"

namespace {

/// A list of rows 20 high in a view of 100, which remembers what each cell was told to show.
struct TestList {
  explicit TestList(const std::string& attributes = "gap='0'", const std::string& cell = "size='fill 20'")
      : list(world.Make<ListView>("<list name='list' size='120 100' padding='0' " + attributes + "><node name='cell' " +
                                  cell + "><LayoutHint/></node></list>")) {}

  // The list keeps this function and calls it whenever a cell gets another record, so count is
  // copied. A cell that is used again overwrites its former entry.
  void Set(int count) {
    list.SetCount(count, [this, count](Object& cell, int index) {
      EXPECT_LT(index, count) << "asked for a record that is gone";
      shows[&cell] = index;
    });
  }
  /// The records that a player sees now.
  std::vector<int> Seen() {
    world.RunFrames(2);
    std::vector<int> seen;
    for (Object* cell : list.scroll->content->Children()) {
      // Cells move with the content, so their areas are brought into the list's units. Spare cells
      // beyond the edge don't count, and neither does one that only touches it.
      Transform toList = list.object().ToWorld().Inverse() * cell->ToWorld();
      Rect area{toList * cell->Area().min, toList * cell->Area().max};
      if (cell->IsActive() && area.Overlaps(list.object().Area())) seen.push_back(shows[cell]);
    }
    // Cells are used again in any order, so their order in the content says nothing about their
    // records.
    std::sort(seen.begin(), seen.end());
    return seen;
  }

  // Stands before the list, because members are initialised in this order and the list is made in
  // the world.
  TestWorld world;
  ListView& list;
  std::map<const Object*, int> shows;
};

// Both ends are included, so 0 to 4 gives five numbers.
std::vector<int> FromTo(int first, int last) {
  std::vector<int> all(static_cast<size_t>(last - first + 1));
  std::iota(all.begin(), all.end(), first);
  return all;
}

}  // namespace

TEST(ListView, JumpsOverManyRowsWithAFewCells) {
  TestList test;
  test.Set(1000);
  EXPECT_EQ(test.Seen(), FromTo(0, 4));
  // Position 0 is the lower end of the list, not its start.
  test.list.scroll->SetPosition({0, 0});
  EXPECT_EQ(test.Seen(), FromTo(995, 999));
  // The view reaches from 410 to 510. It begins in the middle of row 20 and ends in the middle of
  // row 25, so six rows are seen.
  test.list.scroll->ScrollTo(Vec2{0, 410});
  EXPECT_EQ(test.Seen(), FromTo(20, 25));
  EXPECT_LE(test.list.scroll->content->Children().size(), 8u);
  EXPECT_EQ(test.shows[test.list.CellOf(22)], 22);
  EXPECT_EQ(test.list.CellOf(0), nullptr);
}

TEST(ListView, TakesOtherRecordsAtAnyTime) {
  TestList test;
  EXPECT_EQ(test.Seen(), std::vector<int>{}) << "before any were set";
  test.Set(0);
  EXPECT_EQ(test.Seen(), std::vector<int>{});
  test.Set(3);
  EXPECT_EQ(test.Seen(), FromTo(0, 2));
  test.Set(50);
  test.list.scroll->SetPosition({0, 0});
  EXPECT_EQ(test.Seen(), FromTo(45, 49));
  test.Set(3);
  EXPECT_EQ(test.Seen(), FromTo(0, 2));
  test.Set(50);
  test.list.scroll->SetPosition({0, 0});
  // Unlike new records, a changed count keeps the place as far as it can. 20 rows are 400 high, so
  // the view is moved back to 300, where row 15 begins.
  test.list.Changed(20);
  EXPECT_EQ(test.Seen(), FromTo(15, 19)) << "the view stays inside";
  test.Set(30);
  EXPECT_EQ(test.Seen(), FromTo(0, 4)) << "new records are seen from the first on";
  test.list.Changed(0);
  EXPECT_EQ(test.Seen(), std::vector<int>{});
}

TEST(ListView, ShowsRecordsThatWereSetInAHiddenTabAtItsFirstShowing) {
  TestList test("gap='0' active='false'");
  test.Set(50);
  test.list.scroll->SetPosition({0, 0});
  test.world.RunFrames(1);
  // Records and position were given before the list was ever set up, so it has to keep both until
  // it is first shown.
  EXPECT_FALSE(test.list.IsInitialized());
  test.list.object().SetActive(true);
  EXPECT_EQ(test.Seen().size(), 5u);
  test.list.object().SetActive(false);
  test.Set(2);
  test.list.object().SetActive(true);
  EXPECT_EQ(test.Seen(), FromTo(0, 1));
}

TEST(ListView, RowsMayDifferInHeight) {
  TestList test;
  // The first row of each ten is 50 high, the others 10. From row 0 the view holds 50 + 5 * 10,
  // which is rows 0 to 5.
  test.list.SetHeights([](int index) { return index % 10 == 0 ? 50.f : 10.f; });
  test.Set(100);
  EXPECT_EQ(test.Seen(), FromTo(0, 5));
  test.list.ScrollTo(30);
  EXPECT_EQ(test.Seen(), FromTo(30, 35));
  // Takes half a second and puts row 30 at the lower edge. Its 50 leave room for the five rows of
  // 10 above it.
  test.list.ScrollTo(30, 0.5, 0, 1);
  test.world.RunSeconds(0.6);
  EXPECT_EQ(test.Seen(), FromTo(25, 30));
  // Rows are 20 high again. The view began at 420 + 50 - 100 = 370, in the middle of such a row,
  // so it touches six.
  test.list.SetHeights(nullptr);
  EXPECT_EQ(test.Seen().size(), 6u);
}

TEST(ListView, AGridFitsItsCellsAndFollowsItsWidth) {
  TestList test("columns='0' gap='10'", "size='30 40'");
  test.Set(20);
  // Three cells need 3 * 30 + 2 * 10 = 110 of 120, and a fourth would need 150. At a width of 160
  // it fits, and two lines then show eight cells.
  EXPECT_EQ(test.list.CellsPerLine(), 3);
  EXPECT_EQ(test.Seen(), FromTo(0, 5));
  test.list.object().SetSize({160, 100});
  EXPECT_EQ(test.Seen(), FromTo(0, 7));
}

TEST(ListView, ARunningScrollOutlivesAChange) {
  TestList test;
  test.Set(100);
  test.world.Play("drag 0 -40 0 40 0.1");
  float before = test.list.scroll->Offset().y;
  // The drag has ended, but the list still glides, and a new count must not stop that.
  test.list.Changed(200);
  test.world.RunSeconds(0.2);
  EXPECT_GT(test.list.scroll->Offset().y, before + 20);
}

TEST(ListView, WhatACellKeptForItsRecordEndsWithIt) {
  TestList test;
  int late = 0;
  test.list.SetCount(100, [&](Object& cell, int index) {
    test.shows[&cell] = index;
    // The wait belongs to what the cell shows now. When the cell goes to another record, the wait
    // has to end, or it would come back to a cell that shows something else.
    After(cell.Get<LayoutHint>()->showing, 0.5, [&, index] {
      EXPECT_EQ(test.shows[&cell], index) << "a late picture of a former record";
      ++late;
    });
  });
  // Shorter than the wait of 0.5, so the first waits are still open when the jump gives their
  // cells away.
  test.world.RunSeconds(0.2);
  test.list.scroll->SetPosition({0, 0});
  test.world.RunSeconds(1);
  EXPECT_GE(late, 5);
}

TEST(ListView, AShorterListAsksForItsOwnRecordsOnly) {
  TestList test;
  test.Set(20);
  test.Seen();
  test.list.scroll->SetPosition({0, 0});
  test.Seen();
  int highest = 0;
  // The cells still hold records 15 to 19 at this moment. None of them may be filled again with
  // its old number.
  test.list.SetCount(5, [&](Object&, int index) { highest = std::max(highest, index); });
  test.world.RunFrames(2);
  EXPECT_EQ(highest, 4);
}
