/*
 * Hands out places for pictures on large shared pages or on pages of their own, and keeps the jobs
 * that make their pixels until the renderer takes them. All state lies in one global struct:
 * putting something adds a place and its uploads, Tidy drops the pages of their own that went
 * unused longest, and GiveUpAll ends all places at once and counts up the life. Callers that keep
 * places compare that life, and ask StillHas before they use a page of their own.
 */
#include "engine/draw/Pages.h"

#include <algorithm>
#include <map>

#include "engine/base/Log.h"

namespace {

constexpr int firstAlone = 1000;  // pages from here on hold one picture each
constexpr int whiteSide = 8;
constexpr int firstHeight = 1024;  // of a page's texture, which grows with what is on it
constexpr size_t mostShared = 2;   // 64 MB each

/// A page filled from above: for each stretch of its width, how far down it is taken.
class Skyline {
 public:
  /// The highest place where it fits.
  bool Take(int width, int height, int& x, int& y) {
    size_t at = 0;
    y = Pages::side;
    // Each step is tried as the left edge; among equal heights the leftmost wins. If none fits, y
    // stays at the bottom of the page and the next test fails.
    for (size_t i = 0; i < steps_.size() && steps_[i].x + width <= Pages::side; ++i)
      if (int top = TopAt(i, width); top < y) y = top, at = i;
    if (y + height > Pages::side) return false;
    x = steps_[at].x;
    Cover(at, {x, y + height, width});
    used_ = std::max(used_, y + height);
    return true;
  }
  /// How far down it is taken.
  int Used() const { return used_; }

 private:
  struct Step {
    int x, y, width;
  };

  int TopAt(size_t i, int width) const {
    int top = 0;
    for (int left = width; left > 0; left -= steps_[i++].width) top = std::max(top, steps_[i].y);
    return top;
  }

  void Cover(size_t at, Step step) {
    int end = step.x + step.width;
    auto from = steps_.begin() + static_cast<std::ptrdiff_t>(at), to = from;
    while (to != steps_.end() && to->x + to->width <= end) ++to;
    // The last step may be covered only in part and loses its left end. A first patch of 8 x 8
    // turns the one step {0, 0, 4096} into {0, 8, 8} and {8, 0, 4088}.
    if (to != steps_.end() && to->x < end) {
      to->width -= end - to->x;
      to->x = end;
    }
    steps_.insert(steps_.erase(from, to), step);
  }

  // From left to right without gaps, together always as wide as the page.
  std::vector<Step> steps_{{0, 0, Pages::side}};
  int used_ = 0;
};

struct Alone {
  Pages::PageSize size;
  int64_t lastUse;
  bool isFilled;
};

struct {
  std::vector<Skyline> shared;
  std::map<int, Alone> alone;
  // Never goes back, so the number of a dropped page isn't given out again.
  int nextAlone = firstAlone;
  int life = 1;
  int64_t frame = 0;
  std::vector<Pages::Upload> uploads;
  std::vector<int> dropped;
} all;

Rect Uv(float x, float y, float width, float height) {
  constexpr auto side = static_cast<float>(Pages::side);
  return {Vec2{x, y} / side, Vec2{x + width, y + height} / side};
}

Pixels WhitePatch() { return {whiteSide, whiteSide, std::vector<uint32_t>(whiteSide * whiteSide, 0xffffffff)}; }

Skyline& AddPage() {
  int page = static_cast<int>(all.shared.size()), x, y;
  Skyline& added = all.shared.emplace_back();
  // On an empty page this lands at 0, 0, where White looks for it.
  added.Take(whiteSide, whiteSide, x, y);
  all.uploads.push_back({page, x, y, WhitePatch});
  return added;
}

/// Pixels. A map, a battle and what shows between them must have room together, or each way to and fro would draw them
/// anew. They grow with the window, but none beyond a page.
int64_t MostAlone(Pages::PageSize window) {
  const int64_t pixels = int64_t{window.width} * window.height;
  // At 1920 x 1080 the first is smaller, about 41.5 million pixels; at 3840 x 2160 the second,
  // about 116.3 million.
  return std::min(20 * pixels, (16 << 20) + 12 * pixels);
}

void DropAlone(int page) {
  all.alone.erase(page);
  // Uploads still waiting would otherwise reach the renderer for a page that is gone.
  std::erase_if(all.uploads, [&](const Pages::Upload& upload) { return upload.page == page; });
  all.dropped.push_back(page);
}

}  // namespace

TexturePart Pages::Put(int width, int height, std::function<Pixels()> make) {
  int x = 0, y = 0;
  if (all.shared.empty()) AddPage();
  if (!all.shared.back().Take(width, height, x, y) && !AddPage().Take(width, height, x, y))
    throw Error("{} x {} pixels are too many for a page", width, height);
  int page = static_cast<int>(all.shared.size()) - 1;
  all.uploads.push_back({page, x, y, std::move(make)});
  return {page,
          Uv(static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), static_cast<float>(height))};
}

TexturePart Pages::PutLetter(int width, int height, const uint8_t* coverage) {
  Pixels pixels{width + 2, height + 2, std::vector<uint32_t>(static_cast<size_t>((width + 2) * (height + 2)))};
  // The multiplication puts the coverage into all four bytes, which is premultiplied white: 0x80
  // becomes 0x80808080. The border stays 0.
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      pixels.data[static_cast<size_t>((y + 1) * (width + 2) + x + 1)] = 0x01010101u * coverage[y * width + x];
  return Put(width + 2, height + 2, [pixels = std::move(pixels)] { return pixels; });
}

TexturePart Pages::PutAlone(int width, int height, std::function<Pixels(int, int)> make, bool hasTime) {
  const int rows = hasTime ? 256 : 128;  // few threads take large bands, as each of them reads the whole drawing
  int page = all.nextAlone++;
  all.alone[page] = {{width, height}, all.frame, !hasTime};
  for (int y = 0; y < height; y += rows)
    all.uploads.push_back(
        {page, 0, y, [make, y, count = std::min(rows, height - y)] { return make(y, count); }, hasTime});
  return {page, {{0, 0}, {1, 1}}};
}

bool Pages::IsFilled(int page) { return IsShared(page) || all.alone.at(page).isFilled; }
void Pages::TellFilled(int page) { all.alone.at(page).isFilled = true; }

int Pages::Life() { return all.life; }

bool Pages::StillHas(int page) {
  if (IsShared(page)) return true;
  auto found = all.alone.find(page);
  if (found == all.alone.end()) return false;
  // Asking counts as use: Tidy keeps what was asked for in this frame.
  found->second.lastUse = all.frame;
  return true;
}

void Pages::Leave(int page) {
  if (auto found = all.alone.find(page); found != all.alone.end()) found->second.lastUse = 0;
}

TexturePart Pages::White(int page) {
  if (all.shared.empty()) AddPage();
  constexpr float at = whiteSide / 2.f / side;
  Vec2 middle{at, at};
  // Both corners of the part are the same point, four pixels into the patch, so its neighbours
  // never blend in.
  return {page >= 0 && page < static_cast<int>(all.shared.size()) ? page : 0, {middle, middle}};
}

void Pages::GiveUpAll() {
  ++all.life;
  while (!all.alone.empty()) DropAlone(all.alone.begin()->first);
  // Shared pages are numbered from 0 again, so these must be dropped before new uploads for the
  // same numbers are carried out.
  for (size_t page = 0; page < all.shared.size(); ++page) all.dropped.push_back(static_cast<int>(page));
  all.shared.clear();
  all.uploads.clear();
}

void Pages::Tidy(PageSize window) {
  if (all.shared.size() > mostShared) GiveUpAll();
  int64_t pixels = 0;
  for (auto& [page, one] : all.alone) pixels += int64_t{one.size.width} * one.size.height;
  while (pixels > MostAlone(window)) {
    auto oldest = std::min_element(all.alone.begin(), all.alone.end(),
                                   [](auto& a, auto& b) { return a.second.lastUse < b.second.lastUse; });
    if (oldest->second.lastUse == all.frame) break;  // all of them are on the screen
    pixels -= int64_t{oldest->second.size.width} * oldest->second.size.height;
    DropAlone(oldest->first);
  }
  ++all.frame;
}

int64_t Pages::Frame() { return all.frame; }

std::vector<Pages::Upload> Pages::TakeUploads() { return std::exchange(all.uploads, {}); }
std::vector<int> Pages::TakeDropped() { return std::exchange(all.dropped, {}); }

bool Pages::IsShared(int page) { return page < firstAlone; }

Pages::PageSize Pages::SizeOf(int page) {
  if (!IsShared(page)) return all.alone.at(page).size;
  // 1500 rows taken need 2048. As no more than `side` can be taken, the height never exceeds it.
  int height = firstHeight;
  while (height < all.shared.at(static_cast<size_t>(page)).Used()) height *= 2;
  return {side, height};
}
