#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/Svg.h"

/// Which drawing serves an address: content/assets/pictures.json, whose head explains how it is written.
class Catalogue {
 public:
  static const Catalogue& Get();

  std::optional<SvgDrawing> Find(const std::string& address) const;
  /// All that are listed, without patterns: for the test that finds each.
  std::vector<std::string> Addresses() const;

 private:
  using Layers = std::vector<std::string>;
  struct Part {
    std::string file, id;
  };
  struct Layer;

  Catalogue();
  std::optional<SvgDrawing> Draw(const Layers& layers, const std::string& star) const;
  std::optional<SvgDrawing> Find(const Layer& layer) const;

  std::map<std::string, Part> parts_;
  std::map<std::string, Layers> names_;
};
