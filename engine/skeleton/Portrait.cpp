/*
 * Turns a name into one still picture of a character. The part before the slash picks the
 * skeleton, the rest its skin. The rig is posed at second 0 of "portrait", or else "idle", and
 * with neither it stays at rest. The SVG of each visible slot is then wrapped in its bone's
 * transform and joined in slot order, so later slots cover earlier ones.
 */
#include "engine/base/Log.h"
#include "engine/skeleton/SkeletonArt.h"

namespace {

/// "archer" or "archer/skin_2": as it stands on its card.
Picture Portrait(const std::string& name) {
  size_t slash = name.find('/');
  std::string character = name.substr(0, slash);
  if (!Skeleton::Exists(character)) return {};
  Skeleton skeleton = Skeleton::Load(character);
  const Skeleton::Data& data = *skeleton.GetData();
  SkeletonArt& art = SkeletonArt::Of(data, slash == std::string::npos ? "" : name.substr(slash + 1));

  const Rig& rig = *data.rig;
  std::vector<Rig::Local> locals(rig.bones.size());
  const Rig::Animation* pose = data.Find("portrait");
  if (!pose) pose = data.Find("idle");
  if (pose) pose->Pose(0, locals.data());
  std::vector<Transform> places;
  rig.Place(locals.data(), places);

  std::vector<SkeletonArt::Shown> shown;
  art.ShownAt(pose, 0, shown);
  std::string svg;
  for (size_t i = 0; i < shown.size(); ++i) {
    if (shown[i].drawing < 0 || shown[i].color.a == 0) continue;
    const Transform& place = places[rig.slots[i].bone];
    svg += fmt::format(R"x(<g transform="matrix({} {} {} {} {} {})">{}</g>)x", place.xAxis.x, place.xAxis.y,
                       place.yAxis.x, place.yAxis.y, place.origin.x, place.origin.y, art.Svg(shown[i].drawing));
  }
  // The gradients are made once from the joined text and stand in front of the shapes.
  return Picture::FromSvg(art.Gradients(svg) + svg, data.portrait);
}

}  // namespace

static const Picture::Maker portraits("portrait/", Portrait);
