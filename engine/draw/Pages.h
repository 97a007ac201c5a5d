#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/draw/Picture.h"

/// Premultiplied, red in the lowest byte, row by row from above.
struct Pixels {
  int width = 0, height = 0;
  std::vector<uint32_t> data;
};

/// The textures: pages that pictures and letters share and that fill as things are needed, and textures of their own
/// for backgrounds. Places are given without a renderer too; the pixels are made when something is drawn.
namespace Pages {

constexpr int side = 4096;

/// `make` runs later, in a thread. Its outermost pixels must be clear, for smooth edges and as a gap to the neighbours.
TexturePart Put(int width, int height, std::function<Pixels()> make);
/// A letter, white, with this coverage of each pixel; the part has one clear pixel more on each side.
TexturePart PutLetter(int width, int height, const uint8_t* coverage);
/// A texture of its own, up to the edges, so that copies can lie side by side. Made in bands, since it is large:
/// `make` gets the first row and the number of rows. What `hasTime` is made beside the frames; until it IsFilled,
/// something else must stand in. Whoever can't wait tells so by TellFilled: the next frame is drawn with all of it.
TexturePart PutAlone(int width, int height, std::function<Pixels(int, int)> make, bool hasTime = false);
bool IsFilled(int page);

/// The number of this filling. Another one than before means that every place was given up: whoever keeps places puts
/// his pixels anew.
int Life();
/// To be asked before each use of a texture of one's own: the longest unused ones go when there are too many.
bool StillHas(int page);
/// A better one has taken its place: it is the first to go.
void Leave(int page);

/// The middle of a white patch, on that page when it has one.
TexturePart White(int page);

// For the renderer.

struct Upload {
  int page, x, y;
  std::function<Pixels()> make;
  bool hasTime = false;
};
std::vector<Upload> TakeUploads();
/// All that had time has come.
void TellFilled(int page);
/// Pages whose texture isn't needed any more.
std::vector<int> TakeDropped();
/// Of the texture that a page needs by now. Places on the shared pages count as if each were `side` high.
struct PageSize {
  int width = 0, height = 0;
};
PageSize SizeOf(int page);
bool IsShared(int page);

/// Between two frames. The window's size decides how much is kept.
void Tidy(PageSize window);
/// Counts up with each of them.
int64_t Frame();
/// Every place, on all pages.
void GiveUpAll();

}  // namespace Pages
