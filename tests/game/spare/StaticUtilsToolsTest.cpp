/*
 * Exercises small helpers, mostly one test for each: files and folders, XML, compression,
 * searching, a two-ended queue, members reached by name, JSON, view bindings, maps and layout. The
 * file and XML tests share the fixture StaticUtilsFiles, which points the data folder at a
 * temporary one during a test and puts the old one back afterwards. Tests that need objects or
 * passing time make a TestWorld of their own and run its frames.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <map>

#include "engine/base/Files.h"
#include "engine/test/TestWorld.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "game/app/StaticUtilsView.h"
#include "game/base/StaticUtilsJson.h"
#include "game/spare/AppTrackingTransparencyController.h"
#include "game/spare/CompressionHelper.h"
#include "game/spare/Deque.h"
#include "game/spare/DictionaryExtensions.h"
#include "game/spare/StaticUtilsFiles.h"
#include "game/spare/StaticUtilsReflection.h"
#include "game/spare/StaticUtilsSearch.h"
#include "game/spare/TransformExtensions.h"
#include "game/spare/XmlFile.h"

using namespace StaticUtils;
using testing::ElementsAre;

namespace {

/// A data folder of its own.
class StaticUtilsFiles : public testing::Test {
 protected:
  StaticUtilsFiles() { Files::SetFolders(Files::Content(), folder_); }
  ~StaticUtilsFiles() override {
    Files::SetFolders(Files::Content(), before_);
    std::filesystem::remove_all(folder_);
  }

 private:
  // Initialised before the constructor's body runs, so before_ still gets the folder that was in
  // use. The process id keeps test runs that go on side by side apart.
  std::filesystem::path before_ = Files::Data(), folder_ = testing::TempDir() + fmt::format("files-{}", getpid());
};

struct Garden {
  int seeds = 1;
  std::string name;
  int Grow(int by) { return seeds += by; }
  int Beds() const { return seeds / 10; }
  // Beds is derived from seeds: 2 beds make 20 seeds, and 25 seeds would still read as 2 beds.
  void SetBeds(int beds) { seeds = beds * 10; }
  static std::string Kind() { return "herbs"; }
};

}  // namespace

TEST_F(StaticUtilsFiles, WritesReadsAndCopies) {
  WriteTextFile("a/b/c.txt", "x\r\ny\nz");
  std::string lines;
  ReadTextFileIntoLines("a/b/c.txt",
                        [&](std::string_view line, int number) { lines += fmt::format("{}{} ", line, number); });
  EXPECT_EQ(lines, "x1 y2 z3 ");
  // The writer fails after it has already produced text; none of that may reach the file.
  EXPECT_THROW(WriteTextFile("a/b/c.txt",
                             [](std::string& writer) {
                               writer += "half";
                               throw std::runtime_error("disk");
                             }),
               std::exception);
  EXPECT_EQ(ReadTextFile("a/b/c.txt"), "x\r\ny\nz") << "the old file stays";
  // The length is given because the text begins with a zero byte, at which a plain literal would
  // end.
  WriteBinaryFile("a/d.bin", std::string("\0\1", 2));
  CopyFolder("a", "a-copy");
  // The target lies inside the source, so the copy would have to contain itself.
  EXPECT_THROW(CopyFolder("a", "a/b/inner"), std::exception);
  // The second argument is a folder: the copy becomes a-copy/b/d.bin.
  CopyFile("a/d.bin", "a-copy/b");
  EXPECT_THAT(GetFilesUnderFolderAndSub("a-copy", "*.bin"),
              ElementsAre(ToFriendlyPath(GetAbsolutePath("a-copy/b/d.bin", false)),
                          ToFriendlyPath(GetAbsolutePath("a-copy/d.bin", false))));
  RenameFile("a-copy/b/d.bin", "e.bin");
  // The line before has just created e.bin, and a rename must not replace it.
  EXPECT_THROW(RenameFile("a-copy/b/c.txt", "e.bin"), std::exception);
  EXPECT_THAT(GetFilesUnderFolder("a-copy/b", "bin"), ElementsAre("e"));
  EXPECT_EQ(GetSubFolder("a"), "b");
  DeleteFolder("a-copy");
  // The folder is already gone; deleting a file in it must not throw.
  DeleteFile("a-copy/d.bin");
  EXPECT_FALSE(CheckFolderExist("a-copy"));
  EXPECT_THROW(ReadBinaryFile("missing"), std::exception);
}

TEST_F(StaticUtilsFiles, EditsXml) {
  WriteTextFile("a.xml", "<?xml version=\"1.0\"?><root xmlns:a=\"one\"><item id=\"1\"/><item id=\"2\"/></root>");
  std::string path = GetAbsolutePath("a.xml", false);
  {
    XmlFile file(path);
    // The root already binds the prefix a to "one", and that binding must stay, as the check of
    // Namespaces shows after the file is read again.
    file.AddNamespace("a", "other");
    file.AddNamespace("b", "two");
    file.SetAttribute(XmlFile::GetChildElementWithAttribute(file.Root(), "item", "id", "2"), "size", "3", "b");
    // The prefix c was never declared.
    EXPECT_THROW(file.SetAttribute(file.Root(), "size", "3", "c"), std::exception);
    try {
      XmlFile::GetChildElement(file.Root(), "item");
      ADD_FAILURE();
    } catch (const std::exception& error) {
      EXPECT_STREQ(error.what(), "there're 2 child element item of element root");
    }
    file.Save();
  }
  XmlFile file(path);
  EXPECT_THAT(file.Namespaces(), ElementsAre(std::pair("a", "one"), std::pair("b", "two")));
  EXPECT_STREQ(XmlFile::GetListChildrenElement(file.Root(), "item")[1].attribute("b:size").value(), "3");
}

TEST(CompressionHelper, GivesBackWhatItTook) {
  for (const std::string& text :
       {std::string(), std::string("a"), std::string("한글 and more"), std::string(100000, 'x')})
    EXPECT_EQ(CompressionHelper::Decompress(CompressionHelper::Compress(text)), text);
  std::string whole = CompressionHelper::Compress(std::string(1000, 'x'));
  EXPECT_THROW(CompressionHelper::Decompress(whole.substr(0, 20)), std::exception);
  EXPECT_THROW(CompressionHelper::Decompress("?"), std::exception);
  // 17 << 20 is 17825792 characters. Either of the two calls may be the one that refuses them.
  EXPECT_THROW(CompressionHelper::Decompress(CompressionHelper::Compress(std::string(17 << 20, 'x'))), std::exception);
}

TEST(StaticUtilsSearch, FindsAndSplits) {
  std::vector<int> numbers = {1, 5, 3, 5};
  auto isFive = [](int n) { return n == 5; };
  EXPECT_EQ(Find(numbers, isFive), &numbers[1]);
  EXPECT_EQ(FindStruct(numbers, [](int n) { return n > 9; }), std::nullopt);
  EXPECT_EQ(IndexOf(numbers, 3), 2);
  EXPECT_EQ(IndexOf(numbers, 4), -1);
  // NaN doesn't equal itself, so a search by == alone would give -1 here.
  EXPECT_EQ(IndexOf(std::vector<float>{0, NAN}, NAN), 1);
  // The largest value, 5, occurs twice; the first of them is expected, and as a reference into the
  // vector rather than a copy.
  EXPECT_EQ(&FindMax(numbers, [](int n) { return n; }), &numbers[1]);
  EXPECT_THAT(Split(numbers, 3), ElementsAre(ElementsAre(1, 5, 3), ElementsAre(5)));
  RxList<int> list(numbers);
  EXPECT_EQ(RemoveAll(list, isFive), 2);
  EXPECT_THAT(list.Get(), ElementsAre(1, 3));
}

TEST(Deque, TakesFromBothEnds) {
  Deque<int> queue;
  for (int i : {1, 2, 3}) queue.Enqueue_end(i);
  EXPECT_EQ(queue.Dequeue_begin(), 1);
  EXPECT_EQ(queue.Dequeue_end(), 3);
  EXPECT_EQ(queue.Peek_begin(), queue.Peek_end());
  queue.Clear();
  EXPECT_THROW(queue.Dequeue_end(), std::exception);
}

TEST(StaticUtilsReflection, ReachesMembersByName) {
  MembersOf<Garden>("Garden")
      .Field("seeds", &Garden::seeds, {"saved"})
      .Field("name", &Garden::name)
      .Property("beds", &Garden::Beds, &Garden::SetBeds)
      .Function("Grow", &Garden::Grow)
      .Function("Kind", &Garden::Kind);
  Garden garden;
  SetField(garden, "seeds", 4);
  // 4 seeds and 3 more make 7; the argument travels in a std::any and has to hold exactly an int,
  // as the std::string further down shows.
  EXPECT_EQ(std::any_cast<int>(CallInstanceFunction(garden, "Grow", {3})), 7);
  EXPECT_EQ(GetField<int>(garden, "seeds"), 7);
  SetProperty(garden, "beds", 2);
  // Setting 2 beds made 20 seeds, so the sum is 2 + 20.
  EXPECT_EQ(GetProperty<int>(garden, "beds") + garden.seeds, 22);
  EXPECT_EQ(std::any_cast<std::string>(CallStaticFunction(GetType("Garden"), "Kind")), "herbs");
  EXPECT_THAT(ListFieldName(GetType("Garden"), "saved"), ElementsAre("seeds"));
  EXPECT_THROW(CallInstanceFunction(garden, "Grow", {std::string("3")}), std::exception);
  EXPECT_THROW(SetField(garden, "weeds", 1), std::exception);
  EXPECT_THROW(SetProperty(garden, "seeds", 1), std::exception) << "it is a field";
  auto error = [](const char* text) { return std::make_exception_ptr(std::runtime_error(text)); };
  EXPECT_EQ(AggregateExceptionToString({error("a"), error("b")}), "exception 1=a exception 2=b");
}

TEST(StaticUtilsJson, WritesEnumerationsByName) {
  std::map<std::string, PlatformType> platforms = {{"mine", PlatformType::Android}};
  std::string text = JsonSerializeToFriendlyText(platforms);
  EXPECT_EQ(text, "{\n  \"mine\": \"Android\"\n}");
  // Enumerations are written by name, but a number is read as well.
  JsonPopulateAndClear("{\"mine\": 0}", platforms);
  EXPECT_EQ(platforms["mine"], PlatformType::Editor);
  std::vector<int> list = {1, 2};
  JsonPopulateAndClear("[3]", list);
  EXPECT_THAT(list, ElementsAre(3));
}

TEST(StaticUtilsView, BindsAndMoves) {
  TestWorld world;
  Object& object = world.Make("<node/>");
  Label& label = world.Make<Label>("<label/>");
  Rx<bool> shown(false);
  Rx<std::string> text("12");
  Subscriptions subs;
  SubscribeToActive(subs, shown, &object);
  SubscribeToText(subs, text, &label);
  // Nothing has changed since the subscription, so subscribing itself must have applied the
  // current value, false.
  EXPECT_FALSE(object.IsActive());
  shown = true;
  EXPECT_TRUE(object.IsActive());
  // The subscription is still in subs when the label goes; the next change of the text must not
  // reach for it.
  label.object().Destroy();
  text = "13";  // harmless

  int ended = 0;
  // outBack overshoots its goal on the way, so the check after 0.3 seconds also shows that the
  // scale settles at 1.
  ScaleSceneObject(object, 0, 1, 0.2, Ease::outBack, [&] { ++ended; });
  EXPECT_EQ(object.Scale(), Vec2{}) << "at once";
  world.RunSeconds(0.3);
  EXPECT_EQ(object.Scale(), (Vec2{1, 1}));
  EXPECT_EQ(ended, 1);

  // The condition ends this wait: after half a second it is still open, and one frame after the
  // condition holds it is done.
  Task<> wait = DelayNonBreak(1, [&] { return ended == 2; });
  world.RunSeconds(0.5);
  EXPECT_FALSE(wait.IsDone());
  ended = 2;
  world.RunFrames(1);
  EXPECT_TRUE(wait.IsDone());
  EXPECT_TRUE(IsAppRunning("tests"));
  EXPECT_FALSE(IsAppRunning("no such program"));
}

TEST(AppTrackingTransparencyController, LetsWhoeverAsksGoOnAtOnce) {
  static int answers;
  // Set here and not just where it is declared, so that the test also passes when it is repeated
  // in one process.
  answers = 0;
  AppTrackingTransparencyController controller;
  controller.DoneRequestPermission(true);  // nobody has asked
  controller.RequestPermission([] { ++answers; });
  EXPECT_EQ(answers, 1);
}

TEST(DictionaryExtensions, CountsAnAbsentKeyAsNothing) {
  std::map<std::string, int> map;
  DictionaryExtensions::AddOrUpdate(map, "gold", -5);
  DictionaryExtensions::AddOrUpdate(map, "gold", 8);
  // An absent key counts as 0, and the larger of 0 and -2 is 0.
  DictionaryExtensions::AddOrSetMax(map, "gem", -2);
  EXPECT_EQ(map, (std::map<std::string, int>{{"gold", 3}, {"gem", 0}}));
  EXPECT_EQ(DictionaryExtensions::GetOrDefault(map, "food", 4), 4);
  // The call before has stored its default 4 under "food", so another default no longer matters.
  EXPECT_EQ(DictionaryExtensions::GetOrDefault(map, "food", 9), 4);
  DictionaryExtensions::AddOrSet(map, std::map<std::string, int>{{"gem", 1}, {"key", 2}});
  EXPECT_EQ(map["gem"], 1);
}

TEST(TransformExtensions, LooksAtATarget) {
  TestWorld world;
  Object& object = Object::Make(world.Root());
  object.SetPosition({1, 1});
  // From (1, 1) to (1, 5) is straight along the y axis, hence 90 degrees.
  TransformExtensions::LookAt2D(object, {1, 5});
  EXPECT_NEAR(object.WorldRotation(), 90, 1e-3f);
}

TEST(DynamicGridLayoutSize, FillsItsArea) {
  TestWorld world;
  Object& grid = world.Make(R"(<node name="rectTransform" size="320 200"><Grid gap="5" padding="10 0 10 0"/>
    <DynamicGridLayoutSize ColumnCount="3" RowCount="2" rectTransform="." group="."/></node>)");
  world.RunFrames(1);
  // Width: 320 less 20 of padding and two gaps of 5 leaves 290 for three columns. Height: 200 less
  // one gap of 5 leaves 195 for two rows.
  EXPECT_NEAR(grid.Get<Grid>()->cell.x, 96.67f, 0.01f);
  EXPECT_EQ(grid.Get<Grid>()->cell.y, 97.5f);
}
