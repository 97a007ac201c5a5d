#pragma once
#include <functional>
#include <string>
#include <vector>

class Object;

/// A player who follows a list of commands, one a line, and presses real widgets through the real hit test:
///
///   tap NAME | tap X Y          fails when something lies above; "x3" behind it: thrice within one frame, as when a
///                               picture takes long
///   hold NAME SECONDS
///   drag X Y X Y SECONDS
///   type TEXT                   into the field in use
///   key back                    or a key by SDL's name
///   until NAME [SECONDS]        until such an object is visible; fails after that much frame time, 30 s if not said
///   wait SECONDS
///   shot FILE.png
///   expect NAME TEXT            what the label there says
///   size W H                    of the window, in pixels
///   monkey SECONDS SEED         does what nobody expects, see Monkey.h
///   quit
///
/// NAME may be a path with indexes from 0: PopupMission/ItemMission[2]/btnClaim; a component's class counts as a name.
/// Positions are on the canvas. Empty lines and those behind a # are passed over.
class Script {
 public:
  /// `name` stands before the line's number in errors.
  explicit Script(const std::string& text, std::string name = "script");

  /// Feeds the input of one frame: between Loop::Begin and Input::Step. False when it has come to its end. Throws when
  /// a command fails, with its line.
  bool Step();

  /// What draws a picture file, at the end of this frame: a new scene has not started yet. Without it, `shot` only
  /// passes.
  std::function<void(const std::string& file)> onShot;

 private:
  /// Called once a frame until it says that it's done.
  using Doing = std::function<bool()>;
  struct Line {
    int number;
    std::string text;
  };
  Doing Begin(const std::string& line);
  Doing LetLoose(double seconds, uint64_t seed);

  std::vector<Line> lines_;
  std::string name_;
  size_t next_ = 0;
  Doing doing_;
};

/// All shown objects that a name or path of a script means, the lowest layer first.
std::vector<Object*> FindShown(const std::string& path);
