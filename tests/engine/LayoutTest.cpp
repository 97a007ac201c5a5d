/*
 * Checks where rows, columns and grids put their children and when they work it out again. The
 * table of cases builds each piece of markup and compares the areas of the children with expected
 * ones, while the tests after it change a tree and read it again. Asking for a size settles a
 * layout that is due, so no frames have to run in between. Places count from the parent's pivot,
 * with y upwards.
 */
#include "engine/core/Loop.h"
#include "engine/test/TestWorld.h"
#include "engine/ui/Layout.h"

namespace {

/// The areas of all shown children in their parent's units: left, bottom, width and height.
std::vector<std::array<float, 4>> Areas(const Object& parent) {
  std::vector<std::array<float, 4>> areas;
  for (Object* child : parent.Children()) {
    if (!child->IsActive()) continue;
    // The corner is taken into the parent's units but the size is not, which is right as long as
    // the child is neither scaled nor turned.
    Vec2 size = child->Size(), corner = child->ToParent() * child->Area().min;
    areas.push_back({corner.x, corner.y, size.x, size.y});
  }
  return areas;
}

struct Case {
  // Becomes part of the test's name, so it may hold only letters, digits and underscores.
  const char* name;
  const char* xml;
  std::vector<std::array<float, 4>> areas;
};

class LayoutPlaces : public testing::TestWithParam<Case> {};

class MeasuresItself : public Component {
 public:
  // Keeps the width as it is at creation, to show that the layout is settled before components are
  // created.
  void OnCreate() override { width = object().Size().x; }
  float width = 0;
};
COMPONENT(MeasuresItself);

}  // namespace

TEST_P(LayoutPlaces, AsExpected) {
  TestWorld world;
  // Floats are compared exactly, so a case needs numbers that come out without rounding, such as
  // halves.
  EXPECT_EQ(Areas(world.Make(GetParam().xml)), GetParam().areas);
}

// In the row with a filler, the padding leaves -40 to 45, which is 85. The fixed children take 20
// and 10 and the two gaps 5 each, so 45 are left to fill. The column that grows is 5 + 20 + 5 + 30
// + 5 = 65 high, as the inactive child takes neither room nor a gap. In the first grid three
// columns would need 40 of 35, so there are two; the narrow one still gets one column.
INSTANTIATE_TEST_SUITE_P(
    Layout, LayoutPlaces,
    testing::Values(
        Case{"row_in_the_middle",
             "<row size='100 20' gap='10'><node size='20 10'/><node size='30 20' at='left top'/></row>",
             {{-30, -5, 20, 10}, {0, -10, 30, 20}}},
        Case{"row_with_a_filler",
             "<row size='100 20' gap='5' padding='10 0 5 0'><node size='20'/><node size='fill 10'/><node "
             "size='10'/></row>",
             {{-40, -10, 20, 20}, {-15, -5, 45, 10}, {35, -5, 10, 10}}},
        Case{
            "column_from_the_top_left",
            "<column size='50 100' align='0 1' gap='2'><node size='20 10' pivot='0 0'/><node size='fill 10'/></column>",
            {{-25, 40, 20, 10}, {-25, 28, 50, 10}}},
        Case{"column_grows_around_its_upper_edge",
             "<column size='50 0' fit='height' padding='5' gap='5' pivot='0.5 1' stretch='true'>"
             "<node size='0 20'/><node active='false' size='0 90'/><node size='0 30'/></column>",
             {{-20, -25, 40, 20}, {-20, -60, 40, 30}}},
        Case{"a_background_and_an_ignored_child_stand_aside",
             "<row size='40 10'><node size='fill'/><node size='5'><LayoutHint ignored='true'/></node><node "
             "size='10'/></row>",
             {{-20, -5, 40, 10}, {-2.5, -2.5, 5, 5}, {-5, -5, 10, 10}}},
        Case{"grid_of_as_many_as_fit",
             "<grid size='35 100' cell='10' gap='5' align='0 1'><node/><node/><node/></grid>",
             {{-17.5, 40, 10, 10}, {-2.5, 40, 10, 10}, {-17.5, 25, 10, 10}}},
        Case{"grid_narrower_than_a_cell",
             "<grid size='5' cell='10'><node/><node/></grid>",
             {{-5, 0, 10, 10}, {-5, -10, 10, 10}}}),
    [](auto& info) { return info.param.name; });

TEST(Layout, SizesAreRightInOnCreateAndAfterEveryChange) {
  TestWorld world;
  Object& list = world.Make(R"(
    <column fit="both" gap="10">
      <row fit="both" name="line"><node size="40 20"/><node size="60 20"/></row>
      <node name="below" size="fill 5"><MeasuresItself/></node>
    </column>)");
  Object* line = list.FindBelow("line");
  EXPECT_EQ(list.FindBelow("below")->Get<MeasuresItself>()->width, 100);
  // 40 + 60 is the width, and 20 + 10 + 5 the height with the gap.
  EXPECT_EQ(list.Size(), (Vec2{100, 35}));
  line->Children()[0]->SetActive(false);
  EXPECT_EQ(list.Size(), (Vec2{60, 35}));
  line->Children()[1]->SetSize({60, 50});
  EXPECT_EQ(list.Size(), (Vec2{60, 65}));
  line->Destroy();
  // The child that fills asks for no width of its own, and the gap goes with the line.
  EXPECT_EQ(list.Size(), (Vec2{0, 5}));
}

TEST(Layout, SwitchedOffItsChildrenKeepTheirPlaces) {
  TestWorld world;
  Object& row = world.Make("<row size='100 10'><node size='20 10'/><node size='20 10'/></row>");
  auto before = Areas(row);
  row.Get<Row>()->enabled = false;
  row.Children()[1]->SetActive(false);
  row.Children()[0]->SetSize({10, 10});
  // Two children of 20 take -20 to 0 and 0 to 20, so the middle of the first is at -10. It stays
  // there although both children have changed.
  EXPECT_EQ(row.Children()[0]->ToParent() * Vec2{}, (Vec2{-10, 0}));
  row.Get<Row>()->enabled = true;
  // The switch is a plain field and tells nobody, so the layout has to be marked by hand. Asking
  // for the size then settles it, and the one active child moves to the middle.
  row.MarkLayout();
  row.Size();
  EXPECT_EQ(row.Children()[0]->ToParent() * Vec2{}, (Vec2{}));
}
