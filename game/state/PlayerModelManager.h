#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"
#include "game/state/PlayerModel.h"
#include "game/state/PlayerModelFile.h"
#include "game/state/SaveFolder.h"

/// Everything that is remembered of the player: 24 models, each with a file of its own and a text that the cloud keeps.
///
/// Rules ask for a model anew each time (`GetPlayerModel<UnitModel>()`), change it and save it at once. A save is safe
/// against a kill; `FlushModels` also makes it safe against a power cut, and runs by itself when the game goes to the
/// background or ends. Purchases and loading battles call it.
class PlayerModelManager : public SceneSingleton<PlayerModelManager> {
 public:
  PlayerModelManager();
  ~PlayerModelManager() override;

  template <class T>
  T& GetPlayerModel() {
    return ::GetPlayerModel<T>();
  }
  BasePlayerModel& GetPlayerModel(const std::string& modelName);

  /// Reads all files, then gives first values to the models without one, then lets all of them repair themselves.
  /// Throws when a newer game has written one of them: then this run changes no file.
  void LoadAllModels();
  /// What works by itself waits until then, and stops when the models were cleared.
  static bool AreModelsLoaded() { return instance && instance->state_ == State::open; }
  /// What was damaged at the last load, for a notice to the player.
  struct Damage {
    std::string modelName;
    bool olderRead;  // an older file took its place; otherwise the model started anew
  };
  const std::vector<Damage>& Damages() const { return damages_; }

  /// Below the folder of saves.
  std::string GetModelFilePath(const BasePlayerModel& model) const;
  /// It has changed, and the next save, whichever that is, writes it too. So what belongs together is noted one by one
  /// and saved once, at the end.
  void AddUnsaved(BasePlayerModel& model);
  /// A file that can't be written stays as it was; the model is written again later, and `IsSavingRx` says no
  /// meanwhile.
  void WriteUnsaved();
  void WriteModel(BasePlayerModel& model);
  void WriteAllModel();
  void FlushModels();
  const Observable<bool>& IsSavingRx() const { return isSavingRx_; }

  std::vector<std::string> GetListModelNames() const;
  static std::string ModelToString(BasePlayerModel& model);
  static void ReadModelFromString(BasePlayerModel& model, const std::string& data);

  /// Puts what the cloud keeps in place of everything here, files too, or throws and changes nothing. The game has to
  /// be reloaded then.
  void Decode(const OrderedMap<std::string, std::string>& dicModel,
              const OrderedMap<std::string, int64_t>& dicCurrency);
  /// Deletes all files and their copies. Nothing is saved any more until the game is reloaded.
  void ClearAllModels();
  /// After that: the one thing that the next start shall still know.
  void WriteAfterClear(BasePlayerModel& model);

  /// Sends all models and then the currencies to the cloud; negative when that failed or may not happen. One upload
  /// runs at a time: who asks meanwhile waits for one more, with the newest state.
  Task<ServerAPIResponseStatus> UploadPlayerData();
  bool IsUploading() const { return uploading_; }
  int Uploads() const { return uploads_; }  // since the start
  /// No upload may replace what the cloud keeps before the player has chosen between that and what is here: after a
  /// login, and when files were damaged. Holds over restarts.
  void HoldUploads();
  void AllowUploads();
  bool AreUploadsHeld() const { return uploadsHeld_; }

  void OnBackground(bool hidden) override;
  void OnQuit() override { FlushModels(); }

 private:
  friend size_t PlaceOfPlayerModel(const std::type_info& type);
  friend BasePlayerModel& PlayerModelAt(size_t place);

  struct Entry {
    std::string name;
    std::unique_ptr<BasePlayerModel> (*make)();
    std::unique_ptr<BasePlayerModel> model;
  };
  enum class State { loading, open, closed };

  Entry* Find(const BasePlayerModel& model);
  std::string FileName(const Entry& entry) const { return entry.name + "." + modelFile_->Extension(); }
  bool Read(Entry& entry);
  Task<> RunUploads();
  Task<ServerAPIResponseStatus> Upload();

  std::unique_ptr<IPlayerModelFile> modelFile_;
  std::vector<Entry> lModels;
  SaveFolder folder_;
  State state_ = State::loading;
  std::vector<Damage> damages_;
  std::vector<Entry*> unsaved_;
  Rx<bool> isSavingRx_{true};
  Subscriptions retry_;
  std::vector<std::unique_ptr<BasePlayerModel>> replaced_;  // somebody may still look at them until the reload
  bool uploadsHeld_, uploadAsked_ = false, uploading_ = false;
  int uploads_ = 0;
  std::optional<Completion<ServerAPIResponseStatus>> nextUpload_;
};
