#pragma once
#include <string>

#include "game/state/BasePlayerModel.h"

/// A form of save files. Reading throws when the bytes are damaged; the model is then half filled. It is false for the
/// form of an older game, in which less of the damage shows.
class IPlayerModelFile {
 public:
  virtual ~IPlayerModelFile() = default;
  virtual std::string Extension() const = 0;
  virtual bool ReadModel(const std::string& bytes, BasePlayerModel& model) const = 0;
  virtual std::string WriteModel(BasePlayerModel& model) const = 0;
};

/// The form that the game uses: the model in the binary form of the streams, masked with two random pads that stand
/// before and behind it. Three lengths, each followed by its bytes. The masking keeps curious eyes out, nothing more.
class PlayerModelFile_binary : public IPlayerModelFile {
 public:
  static constexpr int magicLengthMin = 20, magicLengthMax = 60;  // of a pad; the upper one is never reached

  std::string Extension() const override { return "bin"; }
  bool ReadModel(const std::string& bytes, BasePlayerModel& model) const override;
  std::string WriteModel(BasePlayerModel& model) const override;
};

/// The text form as a file, for a look inside.
class PlayerModelFile_text : public IPlayerModelFile {
 public:
  std::string Extension() const override { return "ini"; }
  bool ReadModel(const std::string& bytes, BasePlayerModel& model) const override;
  std::string WriteModel(BasePlayerModel& model) const override;
};
