#include "engine/core/Template.h"
#include "engine/test/TestWorld.h"
#include "tests/game/app/ContentFolder.h"

namespace {

enum class Mood { calm, angry };

}  // namespace
ENUM_MEMBERS(Mood, calm, angry)
namespace {

class Part : public Component {};
COMPONENT(Part);

struct Entry {
  RECORD_FIELDS(name, count)
  std::string name;
  int count = 1;
};

class Cell : public Component {
  FIELDS(Component, part)
  Ref<Part> part;
};
COMPONENT(Cell);

class Sheet : public Component {
  FIELDS(Component, part, parts, missing, row, entries, mood, place, elsewhere)
  Ref<Part> part;
  std::vector<Ref<Part>> parts;
  Maybe<Part> missing;
  Template row;
  std::vector<Entry> entries;
  Mood mood = Mood::calm;
  Vec2 place;
  Ref<Object> elsewhere;
};
COMPONENT(Sheet);

std::string ErrorOf(const std::string& xml) {
  try {
    CheckTemplate(ParseTemplate(xml, "file.xml"));
  } catch (const std::exception& error) {
    return error.what();
  }
  return "no error";
}

}  // namespace

TEST(Template, FillsAllKindsOfFields) {
  TestWorld world;
  Sheet& sheet = world.Make<Sheet>(R"(
    <node>
      <Sheet mood="angry" place="3 4" elsewhere="box/inside">
        <entries name="a"/>
        <entries name="b" count="2"/>
      </Sheet>
      <node name="cell"><Cell/><node name="part"><Part/></node></node>
      <node name="part parts other"><Part/></node>
      <node name="parts"><Part/></node>
      <node name="row"><Part/></node>
      <node name="box"><node name="inside"/></node>
    </node>)");
  EXPECT_TRUE(sheet.part->object().HasName("other")) << "the first part belongs to the cell, which is nearer";
  EXPECT_EQ(sheet.parts.size(), 2u);
  EXPECT_FALSE(sheet.missing);
  EXPECT_EQ(sheet.object().FindBelow("row"), nullptr) << "a pattern is no child";
  EXPECT_TRUE(Instantiate(sheet.row, sheet.object()).Get<Part>());
  ASSERT_EQ(sheet.entries.size(), 2u);
  EXPECT_EQ(sheet.entries[1].count, 2);
  EXPECT_EQ(sheet.mood, Mood::angry);
  EXPECT_EQ(sheet.place, (Vec2{3, 4}));
  EXPECT_EQ(sheet.elsewhere->Name(), "inside");
}

TEST(Template, ErrorsNameFileObjectAndField) {
  TestWorld world;
  std::string error = ErrorOf("<node name='sheet'>\n<Sheet mood='sad' colour='red'/></node>");
  for (const char* part : {"file.xml:2 <Sheet>", "part of Sheet (sheet)", "there is no object of that name",
                           "Mood has no member \"sad\"", "nothing takes \"colour\""})
    EXPECT_NE(error.find(part), std::string::npos) << part << " is not in:\n" << error;
  EXPECT_NE(ErrorOf("<node><Shet/></node>").find("there is no component Shet"), std::string::npos);
  EXPECT_NE(ErrorOf("<node x='1O'/>").find("\"1O\" is no number"), std::string::npos);
  EXPECT_NE(ErrorOf("<node><bode/></node>").find("no known element"), std::string::npos);
  const std::string wide("<\0n\0/\0>\0", 8);  // saved in another encoding
  EXPECT_NE(ErrorOf(wide).find("file.xml:1"), std::string::npos);
}

TEST(Template, UseFillsThePlacesOfAnother) {
  ContentFolder content;
  content.Write("templates/inner.xml", "<node><node name='$label|plain' size='$size|5'/><slot/></node>");
  content.Write("templates/outer.xml", "<use template='inner' label='$label|own'/>");
  TestWorld world;
  auto childrenOf = [&](const std::string& use) {
    std::string names;
    for (Object* child : world.Make(use).Children()) names += fmt::format("{}:{} ", child->Name(), child->Size().x);
    return names;
  };
  EXPECT_EQ(childrenOf("<use template='inner'/>"), "plain:5 ");
  EXPECT_EQ(childrenOf("<use template='outer'/>"), "own:5 ");
  EXPECT_EQ(childrenOf("<use template='outer' label='mine' size='7'><node name='more'/></use>"), "mine:5 more:0 ");
}
