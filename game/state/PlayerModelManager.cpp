/*
 * Owns the player's models and moves them between memory, save files and the cloud. Loading reads
 * each file into a fresh model, initializes those without one, lets all of them complete
 * themselves and only then opens the saves. From then on changed models gather in `unsaved_` and
 * go to the folder in one write, which is repeated later if it fails. `state_` guards this path:
 * while loading, changes are only noted, and once closed they are dropped. Uploads send all models
 * as text, one upload after the other, and requests made meanwhile share the next one.
 */
#include "game/state/PlayerModelManager.h"

#include "engine/base/Files.h"
#include "engine/base/TypeName.h"
#include "engine/core/Clock.h"
#include "game/services/ServerAPIController.h"
#include "game/state/AttendanceModel.h"
#include "game/state/BattleSkillModel.h"
#include "game/state/BuffModel.h"
#include "game/state/CollectionModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/DeckModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/GrowthPassModel.h"
#include "game/state/LeaderboardModel.h"
#include "game/state/MissionModel.h"
#include "game/state/SaveLock.h"
#include "game/state/SettingModel.h"
#include "game/state/ShopModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/SummonModel.h"
#include "game/state/TimeModel.h"
#include "game/state/TowerModel.h"
#include "game/state/TreasureModel.h"
#include "game/state/TutorialModel.h"
#include "game/state/UnitModel.h"

COMPONENT(PlayerModelManager);

namespace {

constexpr const char *folderName = "PlayerModels", *holdName = "uploads-held";
constexpr double secondsToRetry = 5;

struct Kind {
  const char* name;
  std::unique_ptr<BasePlayerModel> (*make)();
};
template <class T>
std::unique_ptr<BasePlayerModel> Make(const char* name) {
  auto model = std::make_unique<T>();
  model->name = name;
  return model;
}
// The class name becomes the model's name, and with it the file name, the key in the cloud and
// part of the file's check. Renaming a class therefore cuts it off from what was saved before.
#define KIND(T) Kind{#T, [] { return Make<T>(#T); }},
/// In the order in which they are loaded, written and uploaded.
const Kind kinds[] = {FOR_EACH(KIND, TowerModel, UnitModel, DeckModel, CurrencyModel, TreasureModel, SettingModel,
                               SummonModel, ShopModel, TimeModel, StatisticModel, GrowthPassModel, MissionModel,
                               CollectionModel, BuffModel, AttendanceModel, BattleSkillModel, NotificationModel,
                               TutorialModel, LeaderboardModel, GameModeEndlessModel, GameModeFrozenEventModel,
                               GameModeInfinityModel, GameModeNormalEventModel, GameModeStoryModel)};

// `AfterLoading` objects may be built before the globals of this file, so the list is created on
// first use.
std::vector<std::function<void()>>& Completions() {
  static std::vector<std::function<void()>> all;
  return all;
}

}  // namespace

AfterLoading::AfterLoading(std::function<void()> complete) { Completions().push_back(std::move(complete)); }

// The models exist from here on but hold only defaults until `LoadAllModels`. Whether uploads are
// held is told by the mere presence of a file, which is how the hold outlasts a restart.
PlayerModelManager::PlayerModelManager()
    : modelFile_(std::make_unique<PlayerModelFile_binary>()),
      folder_(Files::Data() / folderName),
      uploadsHeld_(folder_.Contains(holdName)) {
  for (const Kind& kind : kinds) lModels.push_back({kind.name, kind.make, kind.make()});
}

PlayerModelManager::~PlayerModelManager() = default;

BasePlayerModel& PlayerModelAt(size_t place) { return *PlayerModelManager::instance->lModels[place].model; }

// `GetPlayerModel<T>` keeps the place for the rest of the run. The order of `lModels` must
// therefore not change; models are exchanged within their entries instead.
size_t PlaceOfPlayerModel(const std::type_info& type) {
  const auto& models = PlayerModelManager::instance->lModels;
  for (size_t i = 0; i < models.size(); ++i) {
    const BasePlayerModel& model = *models[i].model;
    if (typeid(model) == type) return i;
  }
  throw Error("there's no {} in lModels", TypeName(type));
}

// Compares addresses, not types: a model that has been exchanged gives null, even though another
// of its kind is here.
PlayerModelManager::Entry* PlayerModelManager::Find(const BasePlayerModel& model) {
  for (Entry& entry : lModels)
    if (entry.model.get() == &model) return &entry;
  return nullptr;
}

BasePlayerModel& PlayerModelManager::GetPlayerModel(const std::string& modelName) {
  for (Entry& entry : lModels)
    if (entry.name == modelName) return *entry.model;
  throw Error("there's no {} in lModels", modelName);
}

std::vector<std::string> PlayerModelManager::GetListModelNames() const {
  std::vector<std::string> names;
  for (const Entry& entry : lModels) names.push_back(entry.name);
  return names;
}

std::string PlayerModelManager::ModelToString(BasePlayerModel& model) {
  return PlayerModelFile_text().WriteModel(model);
}

void PlayerModelManager::ReadModelFromString(BasePlayerModel& model, const std::string& data) {
  PlayerModelFile_text().ReadModel(data, model);
}

void PlayerModelManager::LoadAllModels() {
  std::error_code problem;
  std::filesystem::create_directories(Files::Data(), problem);  // the lock lies there
  if (!LockSaves(Files::Data() / folderName)) {
    // Closed before throwing, so that the flush when the game quits writes nothing into the other
    // game's saves.
    state_ = State::closed;
    throw SavesInUse("another game plays with the saves");
  }
  state_ = State::loading;
  damages_.clear();
  unsaved_.clear();
  for (Entry& entry : lModels) entry.model = entry.make();

  // New models are initialized only after all files were read, so they can rely on the loaded
  // values of the others.
  std::vector<Entry*> newOnes;
  for (Entry& entry : lModels)
    if (!Read(entry)) newOnes.push_back(&entry);
  for (Entry* entry : newOnes) {
    entry->model->OnModelInitializing();
    // While loading, this only notes the model. Nothing is written until all files were read, so
    // one from a newer game ends the load before any write.
    WriteModel(*entry->model);
  }
  for (Entry& entry : lModels) Guarded(this, entry.name.c_str(), [&] { entry.model->OnModelLoaded(); });
  for (const auto& complete : Completions()) Guarded(this, "completing what was loaded", complete);

  // The order counts: `WriteUnsaved` does nothing unless the state is open, and the hold has to
  // stand before an upload that was asked for during loading starts, or damaged models could
  // replace the cloud's.
  state_ = State::open;
  WriteUnsaved();
  if (!damages_.empty()) HoldUploads();
  if (std::exchange(uploadAsked_, false)) UploadPlayerData().Detach();
}

/// False when there is nothing to read.
bool PlayerModelManager::Read(Entry& entry) {
  bool isOfToday = false;
  // Returning false rejects these bytes, and an older file may be tried. An exception for a newer
  // game's file leaves the whole load instead, with the saves closed.
  SaveFolder::Found found = folder_.Read(FileName(entry), [&](const std::string& bytes) {
    try {
      isOfToday = modelFile_->ReadModel(bytes, *entry.model);
      return true;
    } catch (const std::exception& error) {
      auto* version = dynamic_cast<const InvalidVersion*>(&error);
      if (version && version->fromNewerGame) {
        state_ = State::closed;
        throw;
      }
      LogError("a save file is damaged: {}: {}", entry.name, error.what());
    }
    entry.model = entry.make();  // it was half filled
    return false;
  });
  if (found == SaveFolder::Found::nothing) return false;
  if (found == SaveFolder::Found::newest) {
    // A file in an older form is noted here, to be written in today's form once loading is done.
    if (!isOfToday) WriteModel(*entry.model);
    return true;
  }
  // If an older file could be read, the damage is noted with true and the model counts as loaded.
  // If none could, it is noted with false, and the result false makes `LoadAllModels` initialize
  // the model like a new one.
  bool olderRead = found == SaveFolder::Found::older;
  damages_.push_back({entry.name, olderRead});
  if (olderRead) WriteModel(*entry.model);  // it becomes the newest again
  return olderRead;
}

std::string PlayerModelManager::GetModelFilePath(const BasePlayerModel& model) const {
  // Looks by type, so it also works for a model that has been exchanged.
  return fmt::format("{}/{}", folderName, FileName(lModels[PlaceOfPlayerModel(typeid(model))]));
}

void PlayerModelManager::AddUnsaved(BasePlayerModel& model) {
  Entry* entry = Find(model);
  if (entry && state_ != State::closed) AddOnce(unsaved_, entry);  // not one that the cloud's has replaced
}

void PlayerModelManager::WriteModel(BasePlayerModel& model) {
  AddUnsaved(model);
  WriteUnsaved();
}

void PlayerModelManager::WriteAllModel() {
  for (Entry& entry : lModels) WriteModel(*entry.model);
}

void PlayerModelManager::WriteUnsaved() {
  if (state_ != State::open) return;
  // This attempt takes the place of a retry that is still waiting.
  retry_.Clear();
  try {
    SaveFolder::Contents files;
    // All models are turned into bytes before the folder is touched, so an error in one of them
    // writes none. `unsaved_` is emptied only after the write, which keeps the whole list for the
    // retry.
    for (Entry* entry : unsaved_) files.emplace_back(FileName(*entry), modelFile_->WriteModel(*entry->model));
    if (!files.empty()) folder_.Write(files);
    unsaved_.clear();
  } catch (const std::exception& error) {
    // `isSavingRx_` still holds the result of the last attempt, so a series of failures is logged
    // once. The first one logs and sets it to false, those that follow every 5 seconds stay
    // silent, and a success sets it to true again.
    if (isSavingRx_.Get()) LogError("the player's progress can't be saved: {}", error.what());
    After(retry_, secondsToRetry, [this] { WriteUnsaved(); });
  }
  isSavingRx_ = unsaved_.empty();
}

void PlayerModelManager::FlushModels() {
  if (state_ != State::open) return;
  if (!unsaved_.empty()) WriteUnsaved();
  try {
    // Needed even with nothing unsaved: earlier writes may not have reached the disk yet.
    folder_.Flush();
  } catch (const std::exception& error) {
    LogError("the player's progress may not be on the disk: {}", error.what());
  }
}

void PlayerModelManager::OnBackground(bool hidden) {
  if (hidden) FlushModels();
}

void PlayerModelManager::Decode(const OrderedMap<std::string, std::string>& dicModel,
                                const OrderedMap<std::string, int64_t>& dicCurrency) {
  // Unknown names are refused first. Everything up to `ReplaceAll` works on fresh models, so an
  // error on the way leaves memory and files as they were.
  for (const auto& [name, text] : dicModel) GetPlayerModel(name);  // throws when there is none
  std::vector<std::unique_ptr<BasePlayerModel>> fresh;
  SaveFolder::Contents files;
  for (Entry& entry : lModels) {
    BasePlayerModel& model = *fresh.emplace_back(entry.make());
    if (const std::string* text = dicModel.Find(entry.name))
      ReadModelFromString(model, *text);
    else
      modelFile_->ReadModel(modelFile_->WriteModel(*entry.model), model);
    // Comes after reading the text, so the separate currencies win over those in it.
    if (auto* currencies = dynamic_cast<CurrencyModel*>(&model)) currencies->SetDicCurrency(dicCurrency);
    files.emplace_back(FileName(entry), modelFile_->WriteModel(model));
  }
  folder_.ReplaceAll(files);
  uploadsHeld_ = false;
  for (size_t i = 0; i < fresh.size(); ++i) {
    // After the swap `fresh[i]` holds the old model, which is kept because references to it may
    // still be in use. The place in `lModels` stays the same.
    lModels[i].model.swap(fresh[i]);
    replaced_.push_back(std::move(fresh[i]));
  }
  unsaved_.clear();
}

void PlayerModelManager::ClearAllModels() {
  // Closed before the files are deleted, so that no later save or retry brings them back.
  state_ = State::closed;
  unsaved_.clear();
  folder_.Clear();
}

void PlayerModelManager::WriteAfterClear(BasePlayerModel& model) {
  if (state_ != State::closed) return WriteModel(model);
  // Goes to the folder directly, since `AddUnsaved` and `WriteUnsaved` both refuse once the state
  // is closed.
  if (Entry* entry = Find(model)) folder_.Write(FileName(*entry), modelFile_->WriteModel(model));
}

void PlayerModelManager::HoldUploads() {
  // Set before the file is written, so the hold works in this run even if that fails.
  uploadsHeld_ = true;
  try {
    folder_.Write(holdName, "");
  } catch (const std::exception& error) {
    LogWarning("uploads are held only until the game ends: {}", error.what());
  }
}

void PlayerModelManager::AllowUploads() {
  uploadsHeld_ = false;
  folder_.Remove(holdName);
}

Task<ServerAPIResponseStatus> PlayerModelManager::UploadPlayerData() {
  if (state_ == State::loading) {
    // The caller gets a failure at once; `LoadAllModels` makes up for the upload when it is done.
    uploadAsked_ = true;
    co_return ServerAPIResponseStatus::unknown_error;
  }
  if (!nextUpload_) nextUpload_.emplace();
  // A copy that shares its result with `nextUpload_`, which `RunUploads` empties when it starts.
  // If A's upload runs while B and C ask, both get the same completion, and a second upload
  // answers them together.
  Completion<ServerAPIResponseStatus> mine = *nextUpload_;
  if (!uploading_) RunUploads().Detach();
  co_return co_await mine;
}

Task<> PlayerModelManager::RunUploads() {
  uploading_ = true;
  while (nextUpload_) {
    ++uploads_;
    // Taken out before the upload begins, so a request that comes during it makes a new completion
    // and another round of the loop, with newer values.
    Completion<ServerAPIResponseStatus> current = *std::exchange(nextUpload_, std::nullopt);
    const ServerAPIResponseStatus status = co_await Upload();
    current.End(status);  // whoever has waited for it may tell, and end the session
    // `Upload` gives this status also when nobody is logged in, and then there is no session whose
    // end could be told.
    if (status == ServerAPIResponseStatus::invalid_user_token && ServerAPIController::IsLoggedIn())
      ServerAPIController::instance->TellOfEnd();
  }
  uploading_ = false;
}

Task<ServerAPIResponseStatus> PlayerModelManager::Upload() {
  Ref<ServerAPIController> server = ServerAPIController::instance;
  if (!server || !server->LoggedInRx().Get()) co_return ServerAPIResponseStatus::invalid_user_token;
  if (state_ != State::open || AreUploadsHeld()) co_return ServerAPIResponseStatus::unknown_error;
  OrderedMap<std::string, std::string> models;
  // All models become text before the first wait, so what is sent is the state of one moment.
  // Later changes need another upload.
  for (Entry& entry : lModels) models.Add(entry.name, ModelToString(*entry.model));
  try {
    const auto status =
        co_await server->UploadSave(std::move(models), GetPlayerModel<CurrencyModel>().GetDicCurrency());
    if (IsRefusal(status)) LogWarning("the cloud refuses the player's progress: {}", EnumName(status));
    co_return status;
  } catch (const std::exception& error) {
    LogWarning("the player's progress didn't reach the cloud: {}", error.what());
  }
  co_return ServerAPIResponseStatus::unknown_error;
}
