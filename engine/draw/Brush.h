#pragma once
#include <map>
#include <memory>
#include <span>
#include <vector>

#include "engine/draw/Pages.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Workers.h"

/// Draws as the renderer's shader does, with the machine's own processor. Where there is no graphics card the driver
/// does that too, but takes several times as long: it can't know that all we draw is flat.
class Brush {
 public:
  struct Sheet;
  /// Made when it is first asked for, and then the same one until the page is dropped.
  Sheet& SheetOf(int page) { return sheets_.try_emplace(page, page).first->second; }
  /// Null when nobody has asked for it.
  const Sheet* FindSheet(int page) const {
    const auto found = sheets_.find(page);
    return found == sheets_.end() ? nullptr : &found->second;
  }
  void Drop(int page) { sheets_.erase(page); }

  /// Of the picture, in whole pixels, with the batches that reach into it.
  struct Area {
    Rect place;
    size_t first, end;
  };
  /// Draws the areas on black. None may lie over another.
  void Draw(std::span<const Painter::Vertex> vertices, const std::vector<Painter::Batch>& batches,
            const std::vector<Area>& areas, Pixels& to, Workers& workers) const;

  /// A page's pixels, within an edge of one more.
  struct Sheet {
    explicit Sheet(int page);
    /// Any number of threads may do so, each at its own place.
    void Put(int x, int y, const Pixels& part);
    /// Nothing shows through between these two places, in pixels of the page.
    bool IsOpaque(Vec2 from, Vec2 to) const;
    uint32_t* At(int x, int y) { return pixels.get() + (y + 1) * width + x + 1; }

    Vec2 size;  // of the page, without the edge
    int width, height;
    bool isShared;
    // Of a page that is still empty below, the machine has only what was written.
    std::unique_ptr<uint32_t, void (*)(void*)> pixels;

   private:
    void FindOpaque(int left, int top, int right, int bottom);
    static constexpr int square = 8;
    int Across() const { return (width - 2 + square - 1) / square; }
    std::vector<char> opaque_;  // of each square of the page: whether all of it is
  };

 private:
  void DrawArea(std::span<const Painter::Vertex> vertices, const std::vector<Painter::Batch>& batches, const Area& area,
                Pixels& to) const;

  std::map<int, Sheet> sheets_;
};
