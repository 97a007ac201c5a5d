/*
 * Cuts SVG files into named groups and draws them as the moving parts of a character. Each file is
 * split once into groups by id, and each skin gets one SkeletonArt that picks a group for every
 * drawing of its rig. Pictures are made from these only when Get first needs them. For a frame,
 * Draw asks ShownAt which drawing and colour each slot has, then places the pieces by the bone
 * transforms, which must come from the same rig.
 */
#include "engine/skeleton/SkeletonArt.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/draw/Materials.h"
#include "engine/draw/Svg.h"

namespace {

/// The groups with an id of one file, each as it stands in its own <svg>.
struct ArtFile {
  std::map<std::string, std::string> groups;
  Rect frame;

  static const ArtFile& Load(const std::string& file);
};

// The opening tag with all attributes but the id, which serves only as the key in `groups`.
std::string Opening(const pugi::xml_node& group) {
  std::string text = "<g";
  for (const pugi::xml_attribute& attribute : group.attributes())
    if (std::string_view(attribute.name()) != "id")
      text += fmt::format(" {}=\"{}\"", attribute.name(), attribute.value());
  return text + ">";
}

// Walks down through groups without an id and carries their tags along, so a part keeps the
// transforms and styles of all groups around it. `opened` and `closed` grow together and stay
// balanced. Inside a group with an id the search ends: what is nested there belongs to that part.
// When an id occurs twice, the later group replaces the earlier.
void Collect(const pugi::xml_node& above, const std::string& opened, const std::string& closed,
             std::map<std::string, std::string>& groups) {
  for (const pugi::xml_node& group : above.children("g")) {
    if (pugi::xml_attribute id = group.attribute("id")) {
      std::ostringstream shapes;
      for (const pugi::xml_node& shape : group.children()) shape.print(shapes, "", pugi::format_raw);
      groups[id.value()] = opened + Opening(group) + std::move(shapes).str() + "</g>" + closed;
    } else {
      Collect(group, opened + Opening(group), "</g>" + closed, groups);
    }
  }
}

const ArtFile& ArtFile::Load(const std::string& file) {
  static std::map<std::string, ArtFile> files;
  // The entry exists before the file is read, so a failure has to erase it again; otherwise the
  // next call would take an empty file for a finished one.
  auto [found, isNew] = files.try_emplace(file);
  ArtFile& art = found->second;
  if (!isNew) return art;
  try {
    std::string text = Files::ReadContent(file);
    pugi::xml_document document;
    if (auto result = document.load_buffer(text.data(), text.size()); !result) throw Error("{}", result.description());
    pugi::xml_node root = document.document_element();
    std::vector<float> box;
    ReadField(root.attribute("viewBox").value(), box);
    if (box.size() != 4) throw Error("its viewBox has no four numbers");
    // A viewBox gives left, top, width and height: 10 20 200 300 becomes the corners (10, 20) and
    // (210, 320).
    art.frame = {{box[0], box[1]}, {box[0] + box[2], box[1] + box[3]}};
    Collect(root, "", "", art.groups);
  } catch (const std::exception& error) {
    files.erase(found);
    throw Error("{}: {}", file, error.what());
  }
  return art;
}

// The picture covers just the painted box, not the whole frame. Its centre is kept with it,
// because Draw needs that to put the piece back where it was in the file. Nothing painted gives an
// empty piece.
SkeletonArt::Piece MakePiece(std::string svg, const Rect& frame) {
  Rect box = Svg::PaintedBox(svg, frame);
  if (box.Size().x <= 0) return {};
  return {Picture::FromSvg(std::move(svg), box), box.Center()};
}

}  // namespace

SkeletonArt::SkeletonArt(const Rig& rig, const Skeleton::Data::Skin& skin)
    : rig_(rig), drawings_(rig.drawings.size()), colours_(skin.colours) {
  for (const std::string& name : skin.art) {
    const ArtFile& file = ArtFile::Load("skeleton/" + name + ".svg");
    // The frame of the last file serves all drawings of the skin, also those from earlier files.
    frame_ = file.frame;
    for (size_t i = 0; i < rig.drawings.size(); ++i)
      if (auto group = file.groups.find(rig.drawings[i]); group != file.groups.end()) drawings_[i].svg = group->second;
  }
}

SkeletonArt& SkeletonArt::Of(const Skeleton::Data& data, const std::string& skin) {
  // The address of the skin is the key. That holds because Skeleton::Load keeps its data for as
  // long as the program runs.
  static std::map<const Skeleton::Data::Skin*, std::unique_ptr<SkeletonArt>> all;
  const Skeleton::Data::Skin& row = data.FindSkin(skin);
  auto& art = all[&row];
  if (!art) art = std::make_unique<SkeletonArt>(*data.rig, row);
  return *art;
}

// Fills one entry for each slot, at the slot's own index. Without an animation these are the
// slots' own drawings in their default colour.
void SkeletonArt::ShownAt(const Rig::Animation* animation, float time, std::vector<Shown>& shown) const {
  shown.clear();
  for (const Rig::Slot& slot : rig_.slots) shown.push_back({slot.drawing, {}});
  if (!animation) return;
  for (const Rig::SlotTrack& track : animation->slots) {
    if (!track.colors.empty()) shown[track.slot].color = ValueAt(track.colors, time);
    for (const Rig::ShowKey& key : track.shows) {
      // The keys must stand in order of time. With keys at 0 and 0.4, time 0.5 ends on the second;
      // a drawing that Has turns down leaves the one before it.
      if (key.time > time) break;
      if (Has(key.drawing)) shown[track.slot].drawing = key.drawing;
    }
  }
}

std::string SkeletonArt::Gradients(const std::string& svg) const { return Materials::Gradients(svg, colours_); }

const SkeletonArt::Piece* SkeletonArt::Get(int drawing) {
  if (drawing < 0) return nullptr;
  Drawing& one = drawings_[drawing];
  // Made once and kept even when empty, so a missing drawing is not tried again in every frame.
  if (!one.piece) one.piece = one.svg.empty() ? Piece() : MakePiece(Gradients(one.svg) + one.svg, frame_);
  return one.piece->picture ? &*one.piece : nullptr;
}

bool SkeletonArt::Exists(const std::string& file, const std::string& id) {
  return ArtFile::Load(file).groups.contains(id);
}

// One group of any file, without a skin's colours. An unknown id gives an empty piece, but a file
// that can't be read throws.
SkeletonArt::Piece SkeletonArt::Find(const std::string& file, const std::string& id) {
  const ArtFile& art = ArtFile::Load(file);
  auto group = art.groups.find(id);
  return group == art.groups.end() ? Piece()
                                   : MakePiece(Materials::Gradients(group->second, {}) + group->second, art.frame);
}

void SkeletonArt::Draw(Painter& painter, const Rig::Animation* animation, float time,
                       const std::vector<Transform>& bones, const Transform& fromDrawing, const Look& look,
                       std::span<const PartsApart> apart) {
  static std::vector<Shown> shown;  // one for all: drawing runs on one thread
  ShownAt(animation, time, shown);
  Look own = look;
  for (size_t i = 0; i < shown.size(); ++i) {
    const Piece* piece = Get(shown[i].drawing);
    if (!piece) continue;
    own.color = look.color * shown[i].color;
    Transform place = fromDrawing * bones[rig_.slots[i].bone];
    // The first range that holds this slot counts, both ends included: 2 to 4 takes slots 2, 3 and
    // 4. Its layer and order apply to this piece alone, since the group is closed right after it.
    auto group = std::ranges::find_if(
        apart, [part = static_cast<int>(i)](auto& one) { return one.first <= part && part <= one.last; });
    if (group != apart.end()) painter.PushGroup(group->layer, group->order);
    // Drawings count y downwards, hence the turned axis. The origin is the piece's middle carried
    // along by the bone, as the picture was cut to its painted box.
    painter.Draw(piece->picture, {place.xAxis, -place.yAxis, place * piece->middle}, own);
    if (group != apart.end()) painter.PopGroup();
  }
}
