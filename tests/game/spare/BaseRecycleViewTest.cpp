/*
 * Scrolls lists and grids of numbered records and compares the items in view, with their places,
 * to a text. Numbers makes the records, NumberItem writes its record into its label, and Shown
 * reads the labels back. Each case has a world of its own.
 */
#include <map>

#include "engine/test/TestWorld.h"
#include "engine/text/Label.h"
#include "game/spare/BaseRecycleView.h"

namespace {

class NumberItem : public RecycleScrollViewItem {
 public:
  // The cast throws for a record that is not an int, which is what Numbers puts in.
  void SetData(const std::any& data) override {
    object().Get<Label>()->SetText(fmt::format("{}", std::any_cast<int>(data)));
  }
};
COMPONENT(NumberItem);

std::vector<std::any> Numbers(int count) {
  std::vector<std::any> numbers;
  for (int i = 0; i < count; ++i) numbers.emplace_back(i);
  return numbers;
}

/// The records in view and the places of their items.
std::string Shown(const ScrollView& scroll) {
  // Sorted by record, since items that are used again need not be children in that order.
  std::map<int, std::string> items;
  for (const Object* item : scroll.content->Children()) {
    // Comes before the question whether the item is active, so even a hidden child needs a number
    // as its text, or stoi throws.
    const int number = std::stoi(item->Get<Label>()->Text());
    const Vec2 place = item->Position();
    if (item->IsActive())
      items[number] = fmt::format("{}:{},{} ", number, static_cast<int>(place.x), static_cast<int>(place.y));
  }
  std::string all;
  for (const auto& [number, item] : items) all += item;
  return all;
}

}  // namespace

TEST(RecycleView, ItsItemsFollowTheRecordsInView) {
  const std::string list = "<scroll size='200 300'><RecycleListView itemSpace='10'/>",
                    row = "<scroll size='300 200' horizontal='true' vertical='false'><RecycleListView itemSpace='10'/>",
                    grid = "<scroll size='300 150'><RecycleGridView itemSpace='20 10' nItemsPerLine='3'/>",
                    columns =
                        "<scroll size='110 300' horizontal='true' vertical='false'>"
                        "<RecycleGridView itemSpace='20 10' nItemsPerLine='2'/>";
  // Farther than any content reaches, so the view stops at its end. Ten records of 100 with gaps
  // of 10 are 1090 high; a view of 300 then begins at 790, where record 7, from 770 to 870, is
  // still in sight.
  constexpr float end = 9999;
  struct {
    const std::string& view;
    int records;
    float offset;
    const char* shown;
  } const cases[] = {
      {list, 10, 0, "0:0,0 1:0,-110 2:0,-220 "},      {list, 10, 115, "1:0,-110 2:0,-220 3:0,-330 "},
      {list, 10, end, "7:0,-770 8:0,-880 9:0,-990 "}, {list, 0, end, ""},
      {row, 3, 0, "0:0,0 1:90,0 2:180,0 "},           {grid, 10, end, "6:-100,-220 7:0,-220 8:100,-220 9:-100,-330 "},
      {columns, 3, 0, "0:0,55 1:0,-55 2:100,55 "},
  };
  for (const auto& [view, records, offset, shown] : cases) {
    SCOPED_TRACE(fmt::format("{} records at {} in {}", records, offset, view));
    TestWorld world;
    auto& scroll =
        world.Make<ScrollView>(view + "<label name='templateItem' size='80 100'><NumberItem/></label></scroll>");
    auto& recycled = *scroll.object().Get<BaseRecycleView>();
    recycled.SetData(Numbers(records));
    const size_t made = scroll.content->Children().size();
    // There, back to the start and there again, so that items have to change their records. Both
    // axes get the same value, which serves upright and sideways views alike.
    for (float to : {offset, 0.f, offset}) scroll.ScrollTo({to, to});
    EXPECT_EQ(Shown(scroll), shown);
    EXPECT_LE(scroll.content->Children().size(), made + 3) << "they are used again";
    recycled.SetData(Numbers(1));
    // Each entry ends in a space, so a second entry would put the first space before the end.
    EXPECT_EQ(Shown(scroll).find(' '), Shown(scroll).size() - 1) << "the first list has gone";
  }
}
