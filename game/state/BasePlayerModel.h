#pragma once
#include <string>

#include "game/data/Match.h"
#include "game/serialization/IFileStream.h"

/// One of the player's saved records. Its operations change it in memory; whoever changes it saves it.
///
/// `ReadOrWrite` names all fields of a layout version. A new version adds its fields at the end, behind `version >= n`;
/// older files then keep the values that the fields are made with.
class BasePlayerModel {
 public:
  BasePlayerModel() = default;
  virtual ~BasePlayerModel() = default;
  BasePlayerModel(const BasePlayerModel&) = delete;

  /// Of the layout that is written now.
  virtual int ModelVersion() const = 0;
  virtual void ReadOrWrite(IFileStream& stream, int version) = 0;
  /// Gives a new player what he starts with. All models that have a file are read by then.
  virtual void OnModelInitializing() {}
  /// Repairs and completes what was read or initialised. All models have their values by then.
  virtual void OnModelLoaded() {}

  /// With all that is unsaved: see PlayerModelManager::AddUnsaved.
  void Save();

  std::string name;  // of its file
};

/// The layout version of a record that this game doesn't know.
struct InvalidVersion : Error {
  using Error::Error;
  /// A newer game wrote it. Otherwise the data is damaged.
  bool fromNewerGame = false;
};

/// Throws unless `version` is one from 1 to `newest`. `message` says where it stands: "model X has invalid
/// version={0}".
void RequireVersion(int version, int newest, const char* message);

/// False when it was there already.
template <class T>
bool AddOnce(RxList<T>& list, const std::type_identity_t<T>& item) {
  if (list.Contains(item)) return false;
  list.Add(item);
  return true;
}

/// Tells whenever one of the values changes, and at once. What it says alternates; only that it speaks has a meaning.
template <class T>
Observable<bool> ChangeSignal(std::vector<Observable<T>> values, bool first) {
  return Combine(std::move(values)).Map([next = !first]() mutable { return next = !next; });
}
