/*
 * Finds pictures by address and makes their pixels at the scales at which they are drawn. An
 * address goes to the makers first, then to the catalogue, and the answer is kept for later calls.
 * Small rasters lie on shared pages; a large one gets a texture of its own and, while an older one
 * can be shown, waits in `coming_` until its page is filled. Refresh has to run before rasters are
 * chosen, since pages can vanish between frames.
 */
#include "engine/draw/Picture.h"

#include <map>

#include "engine/base/Log.h"
#include "engine/draw/Catalogue.h"
#include "engine/draw/Photo.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/PixelCache.h"

namespace {

// Made at the first call, so that a static Maker in another file can register before this file's
// own statics exist.
std::map<std::string, std::function<Picture(const std::string&)>>& Makers() {
  static std::map<std::string, std::function<Picture(const std::string&)>> makers;
  return makers;
}

constexpr int patience = 4;                 // frames in a size that doesn't fit, before it is made anew
constexpr int64_t largestShared = 250'000;  // pixels; larger ones get a texture of their own

// Prefixes are tried in alphabetical order and the first match decides, even if its maker returns
// an empty picture: "a" hides "ab".
Picture Find(const std::string& address) {
  for (auto& [prefix, make] : Makers())
    if (address.starts_with(prefix)) return make(address.substr(prefix.size()));
  auto drawing = Catalogue::Get().Find(address);
  return drawing ? Picture::FromSvg(std::move(drawing->content), drawing->box, drawing->slice) : Picture();
}

/// `part` of the box fills the pixels.
Pixels Draw(const SvgDrawing& drawing, const Rect& part, int width, int height, int margin) {
  return drawing.photo ? Photo::Draw(*drawing.photo, part, width, height, margin)
                       : Svg::Draw(drawing.content, part, width, height, margin);
}

/// The same of a large one, which is kept for the next start.
Pixels DrawOnce(const SvgDrawing& drawing, const Rect& part, int width, int height) {
  auto draw = [&] { return Draw(drawing, part, width, height, 0); };
  if (drawing.photo) return draw();
  // The key holds the part and the drawing's text but none of a photo's pixels, so photos go past
  // the cache.
  return PixelCache::Get(fmt::format("{} {} {} {} {}", part.min.x, part.min.y, part.max.x, part.max.y, drawing.content),
                         width, height, draw);
}

struct Entry {
  Picture picture;
  std::string fault;
};

/// Looked for once.
Entry& Look(const std::string& address) {
  // Not deleted at exit, when other statics may still hold pictures. The entry exists before Find
  // runs, so a maker that asks for its own address gets an empty picture instead of an endless
  // recursion.
  static auto* entries = new std::map<std::string, Entry>;
  auto [found, isNew] = entries->try_emplace(address);
  Entry& entry = found->second;
  if (!isNew) return entry;
  try {
    entry.picture = Find(address);
    if (entry.picture)
      entry.picture.GetData()->address = address;
    else
      entry.fault = "there is none";
  } catch (const std::exception& error) {
    entry.fault = error.what();
  }
  return entry;
}

}  // namespace

// ---- The handle

Picture Picture::Load(const std::string& address) {
  Entry& entry = Look(address);
  // Taking the fault out makes this the one warning. Exists leaves it in place, so a later Load
  // still reports it.
  if (std::string fault = std::exchange(entry.fault, {}); !fault.empty())
    LogWarning("picture \"{}\": {}", address, fault);
  return entry.picture;
}

bool Picture::Exists(const std::string& address) { return static_cast<bool>(Look(address).picture); }

Picture Picture::FromSvg(std::string svg, const Rect& box, const Slice& slice) {
  auto data = std::make_shared<Data>();
  data->drawing = {std::move(svg), box, slice};
  return Picture(std::move(data));
}

// A later maker for the same prefix replaces the earlier one, but addresses already looked up keep
// their answer.
Picture::Maker::Maker(const std::string& prefix, std::function<Picture(const std::string&)> make) {
  Makers()[prefix] = std::move(make);
}

const std::string& Picture::Address() const {
  static const std::string none;
  return data_ ? data_->address : none;
}
Vec2 Picture::Size() const { return data_ ? data_->drawing.box.Size() : Vec2{}; }
const Picture::Slice& Picture::Slices() const {
  static const Slice none;
  return data_ ? data_->drawing.slice : none;
}

void ReadField(const std::string& address, Picture& picture) {
  // Content that names a picture in vain has a typing error, which a test must see.
  if (!address.empty() && !Picture::Exists(address)) LogError("there is no picture \"{}\"", address);
  picture = address.empty() ? Picture() : Picture::Load(address);
}

// ---- Its pixels

bool Picture::Data::impatient = false;

// The smallest raster of at least 95% of the scale, or else the largest; null when there are none.
// For scale 2, out of 1, 3 and 2.5 it takes 2.5.
const Picture::Data::Raster* Picture::Data::Best(float scale) const {
  const Raster* best = nullptr;
  for (const Raster& one : rasters_) {
    bool enough = one.scale >= 0.95f * scale;
    if (!best || (enough ? one.scale < best->scale || best->scale < 0.95f * scale : one.scale > best->scale))
      best = &one;
  }
  return best;
}

// A box 50 units long may have 20 pixels for a unit, one of 400 units 10.
float Picture::Data::Finest() const {
  Vec2 size = drawing.box.Size();
  return std::max(10.f, 1000 / std::max(size.x, size.y));
}

// The reference points into `rasters_` and holds until a later call changes that list.
const Picture::Data::Raster& Picture::Data::RasterFor(float scale, float atLeast) {
  scale = std::min(scale, Finest()), atLeast = std::min(atLeast, Finest());
  Refresh();
  if (rasters_.empty() && coming_ && !impatient) {  // seen before its time: the rest is made for this frame
    Pages::TellFilled(coming_->part.page);
    Refresh();
  }
  const Raster* best = Best(scale);
  if (!best) return Make(impatient ? scale : std::max(scale, atLeast));
  float fit = best->scale / scale;
  // Within these bounds stretching is good enough: a raster of 2 serves scale 1.2 with a fit of
  // 1.67. While a better one is coming, no other is begun.
  if ((fit >= 0.95f && fit <= 1.8f) || (coming_ && !impatient)) return *best;
  // Below half the size it is too coarse to wait for rest.
  return impatient || fit < 0.5f || Rests(scale) ? Make(scale) : *best;
}

void Picture::Data::Refresh() {
  if (!rasters_.empty() && (rasters_.front().life != Pages::Life() || !Pages::StillHas(rasters_.front().part.page)))
    rasters_.clear();
  if (coming_ && !Pages::StillHas(coming_->part.page)) coming_.reset();
  if (coming_ && Pages::IsFilled(coming_->part.page)) Take(*coming_);
}

const Picture::Data::Raster& Picture::Data::Take(const Raster& better) {
  for (const Raster& old : rasters_) Pages::Leave(old.part.page);
  // Copied before `coming_` is reset, because `better` may refer to it.
  rasters_ = {better};
  coming_.reset();
  return rasters_.front();
}

bool Picture::Data::Rests(float scale) {
  const int64_t frame = Pages::Frame();
  for (auto& one : waiting_) {
    // A size matches within 2%, if it was also asked for in this frame or the one before.
    if (std::abs(one.scale - scale) >= 0.02f * scale || one.last + 1 < frame) continue;
    // Counts once a frame, however often the picture is drawn in it. A new size starts at 1, so
    // the fourth frame in a row is the first to answer yes.
    one.frames += std::exchange(one.last, frame) != frame;
    return one.frames >= patience;
  }
  waiting_[nextWaiting_++ % std::size(waiting_)] = {scale, 1, frame};
  return false;
}

Pages::PageSize Picture::Data::PixelsAt(float scale) const {
  // At least one pixel, so that 0.3 units at scale 1 don't vanish.
  auto pixels = [&](float units) { return std::clamp(static_cast<int>(std::lround(units * scale)), 1, Pages::side); };
  return {pixels(drawing.box.Size().x), pixels(drawing.box.Size().y)};
}

const Picture::Data::Raster& Picture::Data::Make(float scale) {
  Vec2 size = drawing.box.Size();
  const int width = PixelsAt(scale).width, height = PixelsAt(scale).height;
  if (int64_t{width} * height > largestShared || std::max(width, height) > Pages::side / 2)
    return MakeAlone(scale, width, height);
  // The drawing is copied into the function, which may run when this data is gone. The two extra
  // pixels are the clear margin, which keeps neighbours on the page out of the filtered edge.
  TexturePart part = Pages::Put(width + 2, height + 2, [drawing = drawing, width, height] {
    return Draw(drawing, drawing.box, width, height, 1);
  });
  Vec2 pixel{size.x / static_cast<float>(width), size.y / static_cast<float>(height)};
  // A fifth size empties the list first; sizes still in use are made again when asked for.
  if (rasters_.size() >= 4) rasters_.clear();
  return rasters_.emplace_back(Raster{scale, pixel, part, Pages::Life()});
}

const Picture::Data::Raster& Picture::Data::MakeAlone(float scale, int width, int height) {
  // There is time only while an older raster can be shown in the meantime.
  bool hasTime = !impatient && !rasters_.empty();
  Raster made = PutAlone(scale, width, height, hasTime);
  if (!hasTime) return Take(made);
  coming_ = made;
  return *Best(scale);
}

Picture::Data::Raster Picture::Data::PutAlone(float scale, int width, int height, bool hasTime) const {
  float high = drawing.box.Size().y / static_cast<float>(height);
  // Draws a band of rows. With a box 100 units high in 400 pixels, `high` is 0.25, and 50 rows
  // from row 100 show units 25 to 37.5.
  auto make = [drawing = drawing, width, high](int from, int rows) {
    Vec2 min = drawing.box.min + Vec2{0, static_cast<float>(from) * high};
    return DrawOnce(drawing, {min, {drawing.box.max.x, min.y + static_cast<float>(rows) * high}}, width, rows);
  };
  return {scale, {}, Pages::PutAlone(width, height, make, hasTime), Pages::Life()};
}

// Starts the work once; later calls find it in `coming_`, and Refresh takes it when its page is
// filled.
bool Picture::Data::MakeAhead(float scale) {
  Refresh();
  const Pages::PageSize pixels = PixelsAt(scale);
  if (rasters_.empty() && !coming_) coming_ = PutAlone(scale, pixels.width, pixels.height, true);
  return !rasters_.empty();
}
