/*
 * Checks how a player's models go into files and into the text of the cloud and back, and what
 * happens when a file is missing, damaged, newer or left by a killed process. The EveryModel tests
 * run once for each model name: they fill a model from a made-up stream and compare states by
 * their bytes. The PlayerModelManager tests go through whole starts: player.Start() loads or
 * initialises the models, the test changes files or memory, and the next Start shows what
 * survived. Models are therefore fetched anew after a Start. FakeServer notes what the upload test
 * sends.
 */
#include <gmock/gmock.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstring>
#include <sstream>

#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "game/serialization/FileStreamBinary.h"
#include "game/services/ServerAPIController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/SettingModel.h"
#include "game/state/TreasureModel.h"
#include "game/state/TutorialModel.h"
#include "game/state/UnitModel.h"
#include "tests/game/state/FillingStream.h"
#include "tests/game/state/TestPlayer.h"

using testing::HasSubstr;
namespace fs = std::filesystem;

namespace {

// The state of a model in the layout of the given version. Two models count as equal here when
// these bytes are equal, so a field that ReadOrWrite leaves out goes unnoticed.
std::string Bytes(BasePlayerModel& model, int version) {
  std::string bytes;
  FileStream_binaryWriter stream(bytes);
  model.ReadOrWrite(stream, version);
  return bytes;
}
std::string Bytes(BasePlayerModel& model) { return Bytes(model, model.ModelVersion()); }

// The stream is new on each call and counts from the start, so the same model and version get the
// same values again.
void Fill(BasePlayerModel& model, int version) {
  FillingStream stream;
  model.ReadOrWrite(stream, version);
}

/// Notes which fields a model reads from a save of which no record is newer than that.
class OlderSave : public IFileStream {
 public:
  explicit OlderSave(int newest) : newest_(newest) {}
  std::string fields;

 private:
  // The model takes its reading path, but the Value methods leave its fields as they are and only
  // note the names.
  bool IsReading() const override { return true; }
  void Value(bool&, Name name) override { Note(name); }
  void Value(int32_t&, Name name) override { Note(name); }
  void Value(int64_t&, Name name) override { Note(name); }
  void Value(float&, Name name) override { Note(name); }
  void Value(double&, Name name) override { Note(name); }
  void Value(std::string&, Name name) override { Note(name); }
  void Value(DateTime&, Name name) override { Note(name); }
  void EnumValue(int32_t&, const EnumType&, Name name) override { Note(name); }
  // Lowers the version of each newer record to newest_, so that the model asks for the fields of
  // that age: a group of version 3 becomes 2 when newest_ is 2. One item is enough to show the
  // fields of a collection; a list of values has no names inside and gets none.
  void BeginGroup(Group& group, Name name) override {
    Note(name);
    fields += '(';
    group.version = std::min(group.version, newest_);
    group.count = group.kind != GroupKind::values;
  }
  void EndGroup(const Group&) override { fields += ')'; }
  // Puts a space between names but not at the start or after a bracket, as in "a b(c d) e".
  void Note(Name name) { fields.append(fields.empty() || fields.back() == '(' ? "" : " ").append(name); }

  int newest_;
};

/// What everybody starts with: the smallest tables that make a player.
void AddBasics(TestTables& tables) {
  for (auto [key, value] :
       std::initializer_list<std::pair<const char*, const char*>>{{"tower_ally_index_num_init", "70"},
                                                                  {"deck_page_start_open_count", "2"},
                                                                  {"default_deck_slot_count", "2"},
                                                                  {"basic_unit_deck_01", "sword"},
                                                                  {"basic_unit_deck_02", "none"},
                                                                  {"max_length_character_name", "12"},
                                                                  {"battle_x3_speed_ad_apply_limit_count", "daily,3"},
                                                                  {"battle_x3_speed_ad_apply_start_amount", "1"},
                                                                  {"mode_infinity_setting_enter_limit", "5"},
                                                                  {"mode_endless_setting_enter_limit", "4"},
                                                                  {"buffshop_adshop_refresh_limit", "daily,6"},
                                                                  {"first_battle_tutorial_index", "first_battle"},
                                                                  {"tutorial_select_stage_index", "first_stage"}})
    tables.Set(key, value);
  tables.Read("ItemConfig",
              "index_num,index_name,item_type,content_type,start_amount,amount_max\n"
              "1,item_resource_gem,resource,resource,50,1000\n"
              "2,item_resource_gold,resource,resource,0,1000\n"
              "10,sword,unitcard,upgrade,1,1\n"
              "70,castle,tower,tower,1,1\n");
  tables.Read("ItemStatGroupConfig",
              "index_name,item_ref,level_growth_axis_refs[0]\n"
              "group_sword,sword,level_sword\n"
              "group_castle,castle,castle_hp\n");
  tables.Read(
      "UnitLevelConfig",
      "index_name,attributes.levelup_type,attributes.level_min,attributes.level_max\nlevel_sword,get_unit,1,1\n");
  tables.Read(
      "TowerBaseLevelConfig",
      "index_name,attributes.levelup_type,attributes.level_min,attributes.level_max\ncastle_hp,normal_lv,1,9\n");
  tables.Read("StageConfig", "index_num,index_name\n1,stage\n2,stage2\n");
  tables.Read("StageChapterConfig", "index_num,index_name,attributes.stage_ref\n1,chapter,stage\n,,stage2\n");
  tables.Read("StagePartConfig",
              "index_num,index_name,part_type,attributes.chapter_ref\n101,story,mode_story,chapter\n"
              "201,normal,event_normal,chapter\n301,frozen,event_frozen,chapter\n401,endless,mode_endless,chapter\n");
}

/// Signed in; answers when the test says so.
class FakeServer : public ServerAPIController {
 public:
  FakeServer() { userTokenRx = "token"; }
  Task<ServerAPIResponseStatus> UploadPlayerData(OrderedMap<std::string, std::string> dic) override {
    uploads.push_back(std::move(dic));
    // An upload lasts two frames, so that a test can ask for more while one is under way.
    co_await Frames(2);
    // This answer plays a broken connection: the caller gets an exception instead of a status.
    if (answer == ServerAPIResponseStatus::internal_server_error) throw std::runtime_error("no connection");
    co_return answer;
  }
  Task<ServerAPIResponseStatus> SaveCurrency(OrderedMap<std::string, int64_t> dicCurrencies) override {
    currencies.push_back(std::move(dicCurrencies));
    co_return ServerAPIResponseStatus::success;
  }
  ServerAPIResponseStatus answer = ServerAPIResponseStatus::success;
  std::vector<OrderedMap<std::string, std::string>> uploads;
  std::vector<OrderedMap<std::string, int64_t>> currencies;
};
COMPONENT(FakeServer);

// Runs detached, so the vector must live until the answer has come.
Task<> Upload(std::vector<ServerAPIResponseStatus>* answers) {
  answers->push_back(co_await PlayerModelManager::instance->UploadPlayerData());
}

}  // namespace

/// Each of the 24.
class EveryModel : public testing::TestWithParam<std::string> {
 protected:
  // Makes a new manager on each call, so the model has its first values. The tests take what they
  // need from one model before they ask for the next.
  BasePlayerModel& Model() { return player.NewManager().GetPlayerModel(GetParam()); }
  TestPlayer player;
};
INSTANTIATE_TEST_SUITE_P(State, EveryModel, testing::ValuesIn(PlayerModelManager().GetListModelNames()),
                         [](auto& info) { return info.param; });

TEST_P(EveryModel, KeepsAllFieldsInTheTextOfTheCloudAndInItsFile) {
  BasePlayerModel& model = Model();
  Fill(model, model.ModelVersion());
  std::string filled = Bytes(model), text = PlayerModelManager::ModelToString(model);
  PlayerModelFile_binary file;
  std::string saved = file.WriteModel(model);

  BasePlayerModel& fromText = Model();
  // Without this the comparisons below would also pass for a model that reads nothing at all.
  EXPECT_NE(Bytes(fromText), filled);
  PlayerModelManager::ReadModelFromString(fromText, text);
  EXPECT_EQ(Bytes(fromText), filled) << text;

  BasePlayerModel& fromFile = Model();
  file.ReadModel(saved, fromFile);
  EXPECT_EQ(Bytes(fromFile), filled);
}

TEST_P(EveryModel, KeepsTheLayoutThatFilesDependOn) {
  // The line break belongs to the title, so that a name which begins another model's name doesn't
  // match it.
  std::string all = *Files::Read("tests/game/state/saves.txt"), title = "== " + GetParam() + "\n";
  size_t start = all.find(title);
  ASSERT_NE(start, all.npos) << "saves.txt lacks it";
  start += title.size();
  BasePlayerModel& model = Model();
  // One item in each collection is enough to show the layout.
  FillingStream stream(1, 1);
  model.ReadOrWrite(stream, model.ModelVersion());
  // The section ends at the next title. For the last one find gives npos, and substr then takes
  // all that is left.
  EXPECT_EQ(PlayerModelManager::ModelToString(model), all.substr(start, all.find("== ", start) - start));
}

TEST_P(EveryModel, ReadsItsOlderVersions) {
  for (int version = 1, newest = Model().ModelVersion(); version <= newest; ++version) {
    BasePlayerModel& model = Model();
    Fill(model, version);
    // Both come from one model, of which only the fields of this version were filled. In asNewest
    // the later fields therefore hold their first values, which is what a reader of the old bytes
    // must end up with.
    std::string old = Bytes(model, version), asNewest = Bytes(model);
    BasePlayerModel& read = Model();
    FileStream_binaryReader stream(old);
    read.ReadOrWrite(stream, version);
    // Bytes left over would mean that this version reads less than it writes, and whatever
    // followed in a file would shift.
    EXPECT_TRUE(stream.Rest().empty()) << version;
    EXPECT_EQ(Bytes(read), asNewest) << "what version " << version << " lacks keeps its first value";
  }
}

/// What has been written once never changes.
TEST_P(EveryModel, ReadsFromOlderSavesWhatTheyHold) {
  std::string layouts, last;
  // Goes from new to old and notes a version only when its fields differ from those of the version
  // above it. If 3 and up are alike and 1 and 2 are alike but different, the single line is for 2.
  // The first round only sets the standard.
  for (int version = 12; version > 0; --version) {
    BasePlayerModel& model = Model();
    OlderSave save(version);
    model.ReadOrWrite(save, std::min(version, model.ModelVersion()));
    // Inserted at the front, so the lines end up in rising order, as older-saves.txt must have
    // them.
    if (!last.empty() && save.fields != last)
      layouts.insert(0, fmt::format("{} {}: {}\n", GetParam(), version, save.fields));
    last = save.fields;
  }
  std::string known;
  std::istringstream all(*Files::Read("tests/game/state/older-saves.txt"));
  for (std::string line; std::getline(all, line);)
    if (line.starts_with(GetParam() + " ")) known += line + "\n";
  EXPECT_EQ(layouts, known);
}

/// Each kind of record has a version of its own.
TEST_P(EveryModel, RefusesWhatOnlyANewerGameCanRead) {
  if (GetParam() == "NotificationModel") return;  // the same whatever the version
  BasePlayerModel& model = Model();
  Fill(model, model.ModelVersion());
  const std::string text = PlayerModelManager::ModelToString(model), field = "version=";
  // Takes each record's version in turn, nested ones too, and puts a 9 before its digits:
  // version=2 becomes version=92. A fresh model reads each altered text.
  for (size_t at = text.find(field); at != text.npos; at = text.find(field, at + 1)) {
    std::string newer = text;
    newer.insert(at + field.size(), "9");
    EXPECT_ANY_THROW(PlayerModelManager::ReadModelFromString(Model(), newer)) << text.substr(0, at);
  }
}

TEST_P(EveryModel, RefusesFilesThatAreCutOff) {
  BasePlayerModel& model = Model();
  Fill(model, model.ModelVersion());
  PlayerModelFile_binary file;
  std::string saved = file.WriteModel(model);
  // About 50 lengths whatever the size, beginning with the empty file: 500 bytes give steps of 11
  // and 46 lengths.
  size_t step = saved.size() / 50 + 1;
  for (size_t length = 0; length < saved.size(); length += step)
    EXPECT_THROW(file.ReadModel(saved.substr(0, length), model), std::exception) << length;
  EXPECT_THROW(file.ReadModel(std::string(saved.size(), '\0'), model), std::exception) << "a file of nothing but zeros";
}

TEST(PlayerModelFile, HoldsThreeBlocksOfWhichThePadsMaskTheBody) {
  struct : BasePlayerModel {
    int ModelVersion() const override { return 1; }
    void ReadOrWrite(IFileStream& stream, int) override {
      stream.ReadOrWriteInt(first);
      stream.ReadOrWriteInt(second);
    }
    // Not 0, so that the zeros read at the end prove that both fields were replaced.
    int first = 1, second = 2;
  } model;
  PlayerModelFile_binary file;
  std::set<size_t> lengths;
  // The pad's length varies from file to file. If its 40 lengths, 20 to 59, are equally likely,
  // 2000 files all but surely contain both the shortest and the longest.
  for (int i = 0; i < 2000; ++i) {
    std::string saved = file.WriteModel(model);
    int head = 0, body = 0, tail = 0;
    // Each block is a 4-byte length followed by that many bytes, so the next length lies 4 bytes
    // plus a block further on. The three lengths make up the 12 in the check of the size.
    std::memcpy(&head, saved.data(), 4);
    std::memcpy(&body, saved.data() + 4 + head, 4);
    std::memcpy(&tail, saved.data() + 8 + head + body, 4);
    ASSERT_EQ(body, 12);
    ASSERT_EQ(saved.size(), static_cast<size_t>(12 + head + body + tail));
    lengths.insert(static_cast<size_t>(head));
  }
  EXPECT_EQ(*lengths.begin(), 20u);
  EXPECT_EQ(*lengths.rbegin(), 59u);

  // A file made by hand: the pads hold 20 bytes of 1 and 20 bytes of 2, and the body is 12 bytes
  // long. Its bytes of 3 must come out as 0, since 1 ^ 2 ^ 3 is 0.
  std::string four("\x14\0\0\0", 4);
  std::string saved = four + std::string(20, '\1') + std::string("\x0C\0\0\0\x02\3\3\3\3\3\3\3\3\3\3\3", 16) + four +
                      std::string(20, '\2');
  file.ReadModel(saved, model);
  EXPECT_EQ(model.first, 0);
  EXPECT_EQ(model.second, 0);
}

TEST(PlayerModelManager, GivesANewPlayerWhatTheTablesSay) {
  TestPlayer player;
  player.tables.ReadShipped();
  PlayerModelManager& manager = player.Start();
  std::map<std::string, std::string> first;
  for (const std::string& name : manager.GetListModelNames()) {
    EXPECT_TRUE(fs::exists(player.File(name + ".bin"))) << name;
    first[name] = Bytes(manager.GetPlayerModel(name));
  }
  EXPECT_EQ(first.size(), 24u);
  // This start finds all files in place and must neither initialise a model again nor change one
  // while loading.
  PlayerModelManager& again = player.Start();
  for (const auto& [name, bytes] : first) EXPECT_EQ(Bytes(again.GetPlayerModel(name)), bytes) << name;
}

TEST(PlayerModelManager, InitialisesAModelOnlyWhenItsFileIsMissing) {
  TestPlayer player;
  AddBasics(player.tables);
  player.Start();
  // Unlike the 50 that the tables give a new player, so a second initialising would show.
  GetPlayerModel<CurrencyModel>().Set(CurrencyType::gem, 7);
  GetPlayerModel<CurrencyModel>().Save();
  // TutorialModel, whose file is removed below, derives its first values from how far the story
  // has come.
  GetPlayerModel<GameModeStoryModel>().storyModeLocationRx = 101002;
  GetPlayerModel<GameModeStoryModel>().Save();
  fs::remove(player.File("TutorialModel.bin"));
  fs::remove(player.File("UnitModel.bin"));
  player.Start();
  EXPECT_EQ(GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem), 7);
  EXPECT_TRUE(GetPlayerModel<UnitModel>().IsUnitCollected(10));
  EXPECT_EQ(GetPlayerModel<TutorialModel>().tutorialCompleted.Get(),
            (std::vector<std::string>{"first_battle", "first_stage"}))
      << "the story, which comes behind, is already read";
}

TEST(PlayerModelManager, StopsAtAFileOfANewerGameAndWritesNothing) {
  TestPlayer player;
  AddBasics(player.tables);
  player.Start();
  player.WasInANewerGame();
  // The refusal comes from TreasureModel; this is the file of another model, which must stay as it
  // is too.
  std::string before = *Files::Read(player.File("CurrencyModel.bin"));
  PlayerModelManager& manager = player.NewManager();
  // Caught by hand because the flag and the text of the error are checked, not only its type.
  try {
    manager.LoadAllModels();
    ADD_FAILURE() << "it loaded";
  } catch (const InvalidVersion& error) {
    EXPECT_TRUE(error.fromNewerGame);
    EXPECT_THAT(error.what(), HasSubstr("TreasureModel has invalid version="));
  }
  // The manager holds no loaded state now. Writing it would replace the newer game's saves with
  // first values.
  manager.WriteAllModel();
  EXPECT_EQ(*Files::Read(player.File("CurrencyModel.bin")), before);
}

TEST(PlayerModelManager, TakesTheOlderFileWhenTheNewestIsDamagedAndElseStartsAnew) {
  TestPlayer player;
  AddBasics(player.tables);
  PlayerModelManager& manager = player.Start();
  auto& currencies = GetPlayerModel<CurrencyModel>();
  for (int gems : {100, 200, 300}) {
    currencies.Set(CurrencyType::gem, gems);
    currencies.Save();
    // 300 is saved but not flushed, so the older file that is kept must still be the one with 200.
    if (gems < 300) manager.FlushModels();
  }
  Files::Write(player.File("CurrencyModel.bin"), "half a fi");
  Files::Write(player.File("UnitModel.bin"), "");
  // With its older file gone too, UnitModel has nothing to fall back on and must be initialised.
  fs::remove(player.File("UnitModel.bin.old"));
  player.world.ExpectError("CurrencyModel");
  player.world.ExpectError("UnitModel");
  PlayerModelManager& next = player.Start();
  EXPECT_EQ(GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem), 200) << "the last one that was on the disk";
  EXPECT_TRUE(GetPlayerModel<UnitModel>().IsUnitCollected(10)) << "as at the first start";
  ASSERT_EQ(next.Damages().size(), 2u);
  EXPECT_EQ(next.Damages()[0].modelName, "UnitModel");
  EXPECT_FALSE(next.Damages()[0].olderRead);
  EXPECT_TRUE(next.Damages()[1].olderRead);
  EXPECT_EQ(Files::Read(player.File("CurrencyModel.bin.damaged")), "half a fi") << "nothing is thrown away";
  EXPECT_TRUE(next.AreUploadsHeld()) << "what the cloud has may be better";
  // The start before has dealt with the damage, so this one must find good files.
  for (const auto& damage : player.Start().Damages()) ADD_FAILURE() << damage.modelName << " is still damaged";
}

TEST(PlayerModelManager, BelievesNoFileOfWhichAByteHasChanged) {
  TestPlayer player;
  AddBasics(player.tables);
  // Flushed once, so that each model has an older file to fall back on; the loop demands olderRead
  // each time.
  player.Start().FlushModels();
  // Asks for the instance on each call, since every Start puts a new manager in its place.
  auto everything = [] {
    std::string all;
    for (const std::string& name : PlayerModelManager::instance->GetListModelNames())
      all += Bytes(PlayerModelManager::instance->GetPlayerModel(name));
    return all;
  };
  const std::string before = everything();
  const std::vector<std::string> names = PlayerModelManager::instance->GetListModelNames();
  // A fixed seed, so that a failure comes again at the same round.
  Random chance(7);
  for (int i = 0; i < 2000; ++i) {
    // The models take turns: with 24 of them each has 83 or 84 bytes changed.
    const std::string& name = names[static_cast<size_t>(i) % names.size()];
    std::string bytes = *Files::Read(player.File(name + ".bin"));
    char& byte = bytes[static_cast<size_t>(chance.NextInt(0, static_cast<int>(bytes.size())))];
    // The mask begins at 1, because xor with 0 would leave the byte, and so the file, as it was.
    byte = static_cast<char>(byte ^ chance.NextInt(1, 256));
    Files::Write(player.File(name + ".bin"), bytes);
    player.world.ExpectError(name);
    const auto& damages = player.Start().Damages();
    ASSERT_TRUE(damages.size() == 1 && damages[0].olderRead) << name;
    ASSERT_EQ(everything(), before) << name;
    fs::remove(player.File(name + ".bin.damaged"));
    player.world.RunFrames(1);
  }
}

/// Put there by hand, or by a program that mends disks.
TEST(PlayerModelManager, BelievesNoFileOfAnotherModel) {
  TestPlayer player;
  AddBasics(player.tables);
  // A pointer, because each Start in the loop brings another manager.
  PlayerModelManager* manager = &player.Start();
  manager->FlushModels();
  // Every ordered pair of different models, which is 24 * 23 = 552 starts.
  for (const std::string& name : manager->GetListModelNames())
    for (const std::string& other : manager->GetListModelNames()) {
      if (name == other) continue;
      const std::string before = Bytes(manager->GetPlayerModel(name));
      fs::copy_file(player.File(other + ".bin"), player.File(name + ".bin"), fs::copy_options::overwrite_existing);
      player.world.ExpectError(name);
      manager = &player.Start();
      ASSERT_TRUE(manager->Damages().size() == 1 && manager->Damages()[0].olderRead) << other << " as " << name;
      ASSERT_EQ(Bytes(manager->GetPlayerModel(name)), before);
      fs::remove(player.File(name + ".bin.damaged"));
    }
}

/// They name no model.
TEST(PlayerModelManager, ReadsTheFilesOfOlderGamesAndWritesThemAnew) {
  TestPlayer player;
  AddBasics(player.tables);
  player.Start().FlushModels();
  const auto put = [&](const std::string& name) {
    fs::copy_file("tests/game/state/old-currencies.bin", player.File(name), fs::copy_options::overwrite_existing);
  };
  // A file of this age is read without being reported as damaged.
  put("CurrencyModel.bin");
  EXPECT_TRUE(player.Start().Damages().empty());
  EXPECT_EQ(GetPlayerModel<CurrencyModel>().Get(CurrencyType::gold), 3000);

  put("TreasureModel.bin");  // it passes for that of a newer game
  player.world.ExpectError("TreasureModel");
  EXPECT_EQ(player.Start().Damages().size(), 1u);
  // CurrencyModel.bin has been written anew by the starts above and now names its model. The copy
  // is therefore refused by name, unlike the one before it, which could only be told by its
  // version.
  fs::copy_file(player.File("CurrencyModel.bin"), player.File("BuffModel.bin"), fs::copy_options::overwrite_existing);
  player.world.ExpectError("another model's");
  EXPECT_EQ(player.Start().Damages().size(), 1u);
}

TEST(PlayerModelManager, KeepsTheOldFileOnAFullDiskAndSavesLater) {
  TestPlayer player;
  AddBasics(player.tables);
  PlayerModelManager& manager = player.Start();
  // Two ways for a save to fail: a folder with something in it stands where the new settings file
  // should go, and writing to /dev/full always reports a full disk.
  fs::create_directories(player.File("gathering/SettingModel.bin.new") / "in the way");
  fs::create_symlink("/dev/full", player.File("gathering/CurrencyModel.bin.new"));
  std::string before = *Files::Read(player.File("SettingModel.bin"));
  player.world.ExpectError("can't be saved");
  GetPlayerModel<CurrencyModel>().Set(CurrencyType::gem, 77);
  GetPlayerModel<CurrencyModel>().Save();
  GetPlayerModel<SettingModel>().nickName = "Ada";
  GetPlayerModel<SettingModel>().Save();
  // False from a failed save until a later one gets through.
  EXPECT_FALSE(manager.IsSavingRx().Get());
  EXPECT_EQ(Files::Read(player.File("SettingModel.bin")), before);
  // Only the folder is cleared away; the link to /dev/full is left for the manager to get past.
  fs::remove_all(player.File("gathering/SettingModel.bin.new"));
  // Nobody calls Save again, so the manager has to try once more by itself within these six
  // seconds.
  player.world.RunSeconds(6);
  EXPECT_TRUE(manager.IsSavingRx().Get());
  player.Start();
  EXPECT_EQ(GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem), 77);
  EXPECT_EQ(GetPlayerModel<SettingModel>().nickName.Get(), "Ada");
}

TEST(PlayerModelManager, LosesNothingWhenItIsKilledWhileItSaves) {
  TestPlayer player;
  AddBasics(player.tables);
  player.Start();
  // The number of gems that was last saved to the end, for both processes.
  auto* saved = static_cast<std::atomic<int>*>(
      mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  *saved = 50;
  for (int round = 0; round < 40; ++round) {
    // Waits for one save in even rounds and for two in odd ones, so that the kill doesn't always
    // follow the first.
    int enough = *saved + 1 + round % 2;
    pid_t child = fork();
    if (child == 0) {
      // The child works on its own copy of the loaded models but on the same files. It never
      // leaves this loop; only the kill ends it.
      auto& currencies = GetPlayerModel<CurrencyModel>();
      for (int gems = *saved + 1;; ++gems) {
        currencies.Set(CurrencyType::gem, gems);
        auto& settings = GetPlayerModel<SettingModel>();
        settings.nickName = std::to_string(gems);
        // Marks the settings as changed without saving them, so that the Save of the currencies
        // has to write both files together.
        PlayerModelManager::instance->AddUnsaved(settings);
        currencies.Save();
        *saved = gems;
        // Now and then a flush, so that the kill can fall into one as well.
        if (gems % 20 == 0) PlayerModelManager::instance->FlushModels();
      }
    }
    // Gives up after 100000 naps of 20 microseconds, at least two seconds, so that a child that
    // hangs fails the test instead of stopping it.
    for (int i = 0; *saved < enough && i < 100000; ++i) usleep(20);
    // Shifts the kill by 0 to 199 microseconds from round to round, to hit different moments of a
    // save: round 1 waits 37, round 6 waits 22.
    usleep(static_cast<useconds_t>(round * 37 % 200));
    kill(child, SIGKILL);
    // After this the child can no longer touch the files or the counter.
    waitpid(child, nullptr, 0);
    ASSERT_GE(*saved, enough);
    ASSERT_TRUE(player.Start().Damages().empty());
    int64_t gems = GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem);
    // The counter is raised after Save returns, so a kill between the two leaves one more on the
    // disk than was counted.
    ASSERT_TRUE(gems == *saved || gems == *saved + 1) << gems << " after " << *saved;
    ASSERT_EQ(GetPlayerModel<SettingModel>().nickName.Get(), std::to_string(gems)) << "both were saved at once";
    *saved = static_cast<int>(gems);
  }
  munmap(saved, sizeof(std::atomic<int>));
}

TEST(PlayerModelManager, TakesAllOfTheCloudOrNothing) {
  TestPlayer player;
  AddBasics(player.tables);
  PlayerModelManager& manager = player.Start();
  auto& old = GetPlayerModel<CurrencyModel>();
  // The treasures are complete, but the units break off in the middle. The good model must not be
  // taken over when another one fails.
  OrderedMap<std::string, std::string> texts{
      {"TreasureModel", "version=1\nlistItemTreasure=[3,7]\nlistRewardClaimed=[2]\n"},
      {"UnitModel", "version=2\nunits{1}\nversion=2\n10\n"}};
  EXPECT_THROW(manager.Decode(texts, {{"gem", 900}}), std::exception);
  EXPECT_THROW(manager.Decode({{"HouseModel", ""}}, {}), std::exception);
  EXPECT_TRUE(GetPlayerModel<TreasureModel>().listItemTreasure.empty());
  // 50 is the start amount in AddBasics, so the 900 was not taken either.
  EXPECT_EQ(old.Get(CurrencyType::gem), 50);

  texts.Remove("UnitModel");
  manager.Decode(texts, {{"gem", 900}, {"food", -1}});
  // Decode has replaced the model that old refers to, so saving the old one must not overwrite the
  // 900.
  old.Set(CurrencyType::gem, 1);
  old.Save();  // by a screen that still holds the one before
  // The first round looks at the models in memory, the second at what a new start reads from the
  // files.
  for (int start = 0; start < 2; ++start) {
    EXPECT_TRUE(GetPlayerModel<TreasureModel>().IsCollected(7));
    EXPECT_EQ(GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem), 900);
    EXPECT_TRUE(GetPlayerModel<UnitModel>().IsUnitCollected(10)) << "what the cloud doesn't have stays";
    player.Start();
  }
}

TEST(PlayerModelManager, SavesNothingAfterItsFilesWereCleared) {
  TestPlayer player;
  AddBasics(player.tables);
  PlayerModelManager& manager = player.Start();
  GetPlayerModel<CurrencyModel>().Set(CurrencyType::gem, 800);
  manager.WriteAllModel();
  manager.ClearAllModels();
  // Must not bring the cleared files back, although the models with the 800 are still in memory.
  manager.WriteAllModel();
  GetPlayerModel<SettingModel>().needToLogin = true;
  // The one way to write after clearing, and for this model alone: the next start reads its flag
  // but gives the currencies their first 50 again.
  manager.WriteAfterClear(GetPlayerModel<SettingModel>());
  player.Start();
  EXPECT_EQ(GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem), 50);
  EXPECT_TRUE(GetPlayerModel<SettingModel>().needToLogin);
}

TEST(PlayerModelManager, UploadsOneStateAtATimeAndSaysHowItEnded) {
  TestPlayer player;
  AddBasics(player.tables);
  // Added before the start, because loading the models already asks for an upload.
  auto& server = player.world.Add<FakeServer>();
  PlayerModelManager& manager = player.Start();
  player.world.RunFrames(5);
  ASSERT_EQ(server.uploads.size(), 1u) << "the castle asked for one while the models were loading";
  EXPECT_EQ(server.uploads[0].size(), 24u);

  std::vector<ServerAPIResponseStatus> answers;
  auto upload = [&](int gems) {
    GetPlayerModel<CurrencyModel>().Set(CurrencyType::gem, gems);
    Upload(&answers).Detach();
  };
  // The first goes out by itself. The other two come while it is under way and share one upload,
  // which makes three with the one from the start. That one must carry the state of the moment it
  // is sent, 3 gems.
  for (int gems : {1, 2, 3}) upload(gems);
  player.world.RunFrames(10);
  ASSERT_EQ(server.uploads.size(), 3u) << "whoever asks meanwhile shares the next one";
  EXPECT_THAT(*server.uploads[2].Find("CurrencyModel"), HasSubstr("gemRx=3\n"));
  EXPECT_EQ(*server.currencies.back().Find("gem"), 3);
  EXPECT_EQ(answers, std::vector(3, ServerAPIResponseStatus::success));

  answers.clear();
  // A refusal is passed on as it is, while the exception for internal_server_error reaches the
  // caller as unknown_error.
  for (auto refusal : {ServerAPIResponseStatus::banned_user, ServerAPIResponseStatus::internal_server_error}) {
    server.answer = refusal;
    upload(4);
    player.world.RunFrames(5);
  }
  manager.HoldUploads();
  // No frames are run after this: while uploads are held the answer comes at once.
  upload(5);
  EXPECT_EQ(answers, (std::vector{ServerAPIResponseStatus::banned_user, ServerAPIResponseStatus::unknown_error,
                                  ServerAPIResponseStatus::unknown_error}));
  EXPECT_TRUE(player.Start().AreUploadsHeld()) << "over a restart too";
}
