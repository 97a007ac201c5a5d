#pragma once
#include <map>
#include <string>

#include "engine/base/Geometry.h"

/// Drawings name materials, not colours: fill="url(#steel)", or "url(#steel-flat)" for the gradient of a blade and
/// "url(#steel-down)" for that of a plank. Each has one colour, from which its light and its shade are made.
namespace Materials {

/// Throws when neither `colours` nor the palette has the material.
Color Find(const std::string& name, const std::map<std::string, std::string>& colours);

/// The definitions of all that a drawing names. `colours` gives a material another colour, or that of another material,
/// than content/skeleton/palette.json.
std::string Gradients(const std::string& svg, const std::map<std::string, std::string>& colours);

}  // namespace Materials
