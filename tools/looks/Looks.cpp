/*
 * Judges a frame by the stage's drawing order instead of by its pixels. A Looker first collects
 * texts, panels, pictures and buttons with their places on the canvas, then checks the texts
 * singly and in pairs, and at last the buttons. ReadTexts goes through the same order but only
 * lists words. Both describe the stage as it was last drawn, so frames must have run since the
 * last change.
 */
#include "tools/looks/Looks.h"

#include "engine/draw/Stage.h"
#include "engine/text/ShapedText.h"
#include "engine/ui/Overlaps.h"
#include "engine/ui/Widgets.h"
#include "game/app/BaseContentPresenter.h"
#include "game/app/BasePopup.h"
#include "game/ui/account/PopupLanguage.h"

namespace {

constexpr float smallestLetters = 17;  // canvas units: 9 pixels in the smallest window
constexpr float tolerance = 3;         // letters have some air around them

// A higher place was drawn later and lies above. Panels and pictures keep only the part of their
// area within the clip; texts and buttons keep the whole, so that the checks can see what sticks
// out.
struct Seen {
  const Object* object;
  size_t place;     // in drawing order
  Rect area, clip;  // on the canvas
};
struct SeenText : Seen {
  const Label* label;
  float size;  // of its letters
  bool isCut;
};

// Mostly asked of a clip and the screen: if they differ, something smaller clips the widget, and
// it is taken to scroll.
bool IsAbout(const Rect& one, const Rect& other) {
  return Distance(one.min, other.min) < tolerance && Distance(one.max, other.max) < tolerance;
}
Rect Grown(const Rect& area, float by) { return {area.min - Vec2{by, by}, area.max + Vec2{by, by}}; }
// Two corners are enough for upright rectangles. The inner one may stick out by the tolerance on
// each side.
bool Holds(const Rect& outer, const Rect& inner) {
  Rect room = Grown(outer, tolerance);
  return room.Contains(inner.min) && room.Contains(inner.max);
}

/// Whether it stands in the battle's field, or has faded out.
bool IsPassedOver(const Object& object) {
  // A faded Tint counts at any height above the object, but of the Sortings only the nearest one
  // does.
  bool isLayerKnown = false;
  for (const Object* above = &object; above; above = above->Parent())
    for (Component* component : above->Components()) {
      if (auto* tint = dynamic_cast<Tint*>(component); tint && tint->color.a < 0.05f) return true;
      // The exchange marks the layer as known even if it is the hud's or higher, so that a Sorting
      // farther up can't overrule it. The climb goes on, as a Tint above may still have faded out.
      if (auto* sorting = dynamic_cast<Sorting*>(component); sorting && !std::exchange(isLayerKnown, true))
        if (sorting->layer < Layer::hud) return true;
    }
  return false;
}

bool MayOverlap(const Object& object) { return object.GetAbove<Overlaps>() != nullptr; }

bool IsSeen(const Image& image) { return image.enabled && image.picture && image.color.a > 0.5f; }
// Pictures with a left or right slice are made to be stretched around content, so they count as
// panels. The others are mere pictures.
bool IsPanel(const Image& image) {
  if (!IsSeen(image)) return false;
  const Picture::Slice& slice = image.picture.Slices();
  return slice.left + slice.right > 0;
}

/// The panel, button or row that the text belongs to.
const Object* PanelAround(const Object& text) {
  // Begins with the text's own object, so an image beside the label on the same object is found
  // first.
  for (const Object* above = &text; above; above = above->Parent())
    if (auto* image = above->Get<Image>(); image && IsPanel(*image)) return above;
  return nullptr;
}

/// Where its letters stand, from their foot to the height of capitals.
Rect TextArea(const Label& label, const std::vector<size_t>& letters) {
  const float size = label.ShownSize();
  // Begins inside out, so that the first caret sets all four sides.
  Rect area{{INFINITY, INFINITY}, {-INFINITY, -INFINITY}};
  auto add = [&](Vec2 caret) {
    const Vec2 half{0, ShapedText::capHeight / 2 * size};
    area.min = {std::min(area.min.x, caret.x), std::min(area.min.y, caret.y - half.y)};
    area.max = {std::max(area.max.x, caret.x), std::max(area.max.y, caret.y + half.y)};
  };
  for (size_t place : letters) add(label.CaretAt(place));
  // A caret has no width: without the one behind the last letter, that letter would be missing
  // from the area.
  add(label.CaretAt(label.text.size()));
  return area;
}

/// Whether the last place that can be reached in it lies before its last letter's end.
bool IsCut(const Label& label, const std::vector<size_t>& letters) {
  constexpr float far = 1e6f;
  // Asks for the place at the far right and bottom. In "Hello" the letters have places 0 to 4: if
  // all are shown the answer is 5, if only three are it is at most 3, which is not beyond 4. There
  // must be at least one letter, which CollectText sees to.
  return label.PlaceAt({far, -far}) <= letters.back();
}

/// Whether it has a word that is wider than its room, and so stands on two lines.
bool BreaksWord(const Label& label) {
  // The label may show its letters smaller than its style says, so the preferred width is scaled
  // alike: 300 units at style size 40 are 150 when shown at 20. One unit is left for rounding.
  const float room = label.object().Area().Size().x, share = label.ShownSize() / label.style.size;
  return room > 0 && label.LineCount() > 1 && label.PreferredSize(1).x * share > room + 1;
}

/// From its popup or panel down.
std::string PathOf(const Object& object) {
  std::string path = object.Name();
  // The climb ends at the nearest popup or content presenter, whose class name begins the path, as
  // in "PopupPayment/row/price". Without one the path goes up to the root.
  for (const Object* above = object.Parent(); above; above = above->Parent()) {
    const Component* screen = above->Get<BasePopup>();
    if (!screen) screen = above->Get<BaseContentPresenter>();
    path = (screen ? screen->Class().name : above->Name()) + "/" + path;
    if (screen) break;
  }
  return path;
}

// Good for a single Look: the lists are filled once and the faults are moved out at the end.
class Looker {
 public:
  std::vector<LookFault> Look() {
    // Has to be complete before any check, since a text can be hidden by a panel that is drawn
    // much later.
    Collect();
    for (const SeenText& text : texts_) CheckText(text);
    // Each pair is met once, so no two texts are reported twice, nor a text with itself.
    for (size_t i = 0; i < texts_.size(); ++i)
      for (size_t j = i + 1; j < texts_.size(); ++j) CheckTogether(texts_[i], texts_[j]);
    for (const Seen& button : buttons_) CheckButton(button);
    return std::move(faults_);
  }

 private:
  void Collect() {
    const size_t front = Front();
    for (size_t i = front; i < order_.size(); ++i) {
      const Stage::Drawn& drawn = order_[i];
      if (IsPassedOver(*drawn.object)) continue;
      // Kept whole, without the clip, because CheckPanel measures texts against the full panel.
      places_[drawn.object] = drawn.toCanvas.BoundsOf(drawn.object->Area());
      for (Component* component : drawn.object->Components()) {
        if (auto* label = dynamic_cast<Label*>(component)) CollectText(drawn, *label, i);
        if (auto* image = dynamic_cast<Image*>(component); image && IsSeen(*image))
          (IsPanel(*image) ? panels_ : pictures_)
              .push_back({drawn.object, i, Intersection(places_[drawn.object], drawn.clip), drawn.clip});
        if (dynamic_cast<Button*>(component) && drawn.touchable)
          buttons_.push_back({drawn.object, i, places_[drawn.object], drawn.clip});
      }
    }
  }

  /// Whatever lies below a popup's shade is not looked at.
  size_t Front() const {
    // Searches from the top for an enabled target that swallows presses over the whole screen.
    // Without one the answer is 0, and everything is looked at.
    for (size_t i = order_.size(); i-- > 0;) {
      auto* target = order_[i].object->Get<PointerTarget>();
      if (target && target->enabled && target->swallows &&
          Holds(order_[i].toCanvas.BoundsOf(order_[i].object->Area()), screen_))
        return i;
    }
    return 0;
  }

  void CollectText(const Stage::Drawn& drawn, const Label& label, size_t place) {
    if (!label.enabled || label.Alpha() < 0.05f) return;
    const std::vector<size_t> letters = label.LetterPlaces();
    if (letters.empty()) return;
    const Rect area = drawn.toCanvas.BoundsOf(TextArea(label, letters));
    // What has been scrolled out of its clip entirely is not judged.
    if (!drawn.clip.Overlaps(area)) return;
    // The size includes the scale on the canvas: letters of 20 in an object scaled by 0.8 count as
    // 16, which is too small.
    texts_.push_back({{drawn.object, place, area, drawn.clip},
                      &label,
                      label.ShownSize() * Length(drawn.toCanvas.yAxis),
                      IsCut(label, letters)});
  }

  void Complain(const Object& object, const std::string& what) { faults_.push_back({what, PathOf(object)}); }

  /// Below a panel that was drawn later: one that is all over it, or one so large that it is a screen of its own.
  bool IsHidden(const Seen& one) const {
    const Vec2 screen = screen_.Size();
    return std::any_of(panels_.begin(), panels_.end(), [&](const Seen& panel) {
      // Panels drawn earlier, or belonging to the widget itself, hide nothing. Neither does one
      // whose clip cuts off some of the part they share.
      if (panel.place < one.place || panel.object->IsBelow(*one.object) ||
          !Holds(panel.clip, Intersection(one.area, panel.area)))
        return false;
      const Vec2 size = panel.area.Size();
      // On a canvas of 1920 by 1080 the limit is 622,080 square units. A panel of 1000 by 700 is
      // above it and hides even what it only partly covers; a smaller one must hold the whole
      // widget.
      const bool isScreen = size.x * size.y > 0.3f * screen.x * screen.y;
      return Holds(panel.area, one.area) || (isScreen && panel.area.Overlaps(one.area));
    });
  }

  void CheckText(const SeenText& text) {
    if (IsHidden(text)) return;
    const std::string& words = text.label->text;
    if (text.isCut) Complain(*text.object, fmt::format("\"{}\" is cut off", words));
    if (BreaksWord(*text.label)) Complain(*text.object, fmt::format("a word of \"{}\" is broken", words));
    if (text.size < smallestLetters)
      Complain(*text.object, fmt::format("\"{}\" has letters of {:.0f}", words, text.size));
    // The faults above lie in the text itself and count even where overlapping is allowed; those
    // below are about its place.
    if (MayOverlap(*text.object)) return;
    // A scrolling text may lie off the screen, as it can be brought back.
    const bool scrolls = !IsAbout(text.clip, screen_);
    if (!scrolls && !Holds(screen_, text.area)) Complain(*text.object, fmt::format("\"{}\" leaves the screen", words));
    CheckPanel(text);
    CheckPictures(text);
  }

  /// Signs that lie on a good part of it; what is far larger gives light to the whole scene.
  void CheckPictures(const SeenText& text) {
    const Vec2 size = text.area.Size();
    for (const Seen& picture : pictures_) {
      if (picture.area.Size().x > 0.5f * screen_.Size().x) continue;
      const Vec2 both = Intersection(text.area, picture.area).Size();
      // For a text of 100 by 20 the limit is 240 square units: a sign that covers 20 by 20 of it
      // is a fault, one that covers 10 by 20 is not.
      if (picture.place < text.place || both.x * both.y < 0.12f * size.x * size.y || MayOverlap(*picture.object))
        continue;
      Complain(*text.object, fmt::format("\"{}\" lies below {}", text.label->text, picture.object->Name()));
    }
  }

  void CheckPanel(const SeenText& text) {
    const Object* panel = PanelAround(*text.object);
    auto found = panel ? places_.find(panel) : places_.end();
    // The panel has no place if it was passed over or lies below the front popup's shade.
    if (found == places_.end()) return;
    const Rect& room = found->second;
    // A text wholly above or below its panel is a caption. With a panel from 0 to 100, a text that
    // begins at 98 is one, while a text from 90 to 110 leaves the panel.
    const bool isCaption = text.area.max.y < room.min.y + tolerance || text.area.min.y > room.max.y - tolerance;
    if (!isCaption && !Holds(room, text.area))
      Complain(*text.object, fmt::format("\"{}\" leaves {}", text.label->text, panel->Name()));
  }

  void CheckTogether(const SeenText& one, const SeenText& other) {
    const Rect both = Intersection(one.area, other.area);
    // Comes first because it is cheap and settles most pairs, while IsHidden goes through the
    // panels each time.
    if (both.Size().x <= tolerance || both.Size().y <= tolerance) return;
    if (MayOverlap(*one.object) || MayOverlap(*other.object) || IsHidden(one) || IsHidden(other)) return;
    // Where either text is clipped away, nobody sees them meet.
    if (!Intersection(one.clip, other.clip).Overlaps(both)) return;
    Complain(*one.object, fmt::format("\"{}\" and \"{}\" lie on each other", one.label->text, other.label->text));
  }

  void CheckButton(const Seen& button) {
    if (IsHidden(button)) return;
    const auto& widget = *button.object->Get<Button>();
    // Asked before the checks of place, so it holds for scrolling and overlapping buttons too. One
    // that can't be pressed needs no handler.
    if (widget.interactable && !widget.onClick.HasHandlers())
      Complain(*button.object, "nothing happens when it is pressed");
    const bool scrolls = !IsAbout(button.clip, screen_);
    // A button that is partly scrolled out can't be tried fairly, so it is left alone.
    if (MayOverlap(*button.object) || (scrolls && !Holds(button.clip, button.area))) return;
    if (!Holds(screen_, button.area)) return Complain(*button.object, "the button leaves the screen");
    // Tries the middle and four points towards the corners. On a button of 200 by 100 these lie 60
    // to the side and 30 up or down.
    const Vec2 reach = button.area.Size() * 0.3f, middle = button.area.Center();
    const Vec2 places[] = {{0, 0}, {-1, -1}, {-1, 1}, {1, -1}, {1, 1}};
    int reached = 0;
    const Object* above = nullptr;
    for (Vec2 place : places) {
      const Object* hit = HitAt(middle + place * reach);
      // Parts of the button itself may take the press.
      if (hit && hit->IsBelow(*button.object))
        ++reached;
      else
        above = hit;
    }
    // One of the five points may be covered, say by a badge in a corner. The complaint names what
    // was hit at the last point that failed, or "something" if nothing was.
    if (reached < 4)
      Complain(*button.object, fmt::format("{} covers the button", above ? PathOf(*above) : "something"));
  }

  // Searches the whole order from the top, including what Collect passed over. The point is
  // brought into each object's own coordinates, so scaled or turned ones are hit where they are
  // drawn.
  const Object* HitAt(Vec2 canvas) const {
    for (size_t i = order_.size(); i-- > 0;) {
      auto* target = order_[i].object->Get<PointerTarget>();
      if (target && target->enabled && target->swallows && order_[i].clip.Contains(canvas) &&
          order_[i].object->Area().Contains(order_[i].toCanvas.Inverse() * canvas))
        return order_[i].object;
    }
    return nullptr;
  }

  // Refers to the stage's own list, so nothing may be drawn while a Looker is at work.
  const std::vector<Stage::Drawn>& order_ = Stage::DrawingOrder();
  const Rect screen_{-(Stage::CanvasSize() / 2), Stage::CanvasSize() / 2};
  std::unordered_map<const Object*, Rect> places_;
  std::vector<SeenText> texts_;
  std::vector<Seen> panels_, pictures_, buttons_;
  std::vector<LookFault> faults_;
};

}  // namespace

std::vector<LookFault> FindLookFaults() { return Looker().Look(); }

std::vector<ReadText> ReadTexts() {
  std::vector<ReadText> texts;
  for (const Stage::Drawn& drawn : Stage::DrawingOrder()) {
    auto* label = drawn.object->Get<Label>();
    // A text outside of popups is taken. Within one, the popup must have a language or settings
    // button or be the language popup itself.
    auto* popup = drawn.object->GetAbove<BasePopup>();
    if (label && label->enabled && !label->text.empty() &&
        (!popup || popup->object().FindBelow("btnLanguage") || popup->object().FindBelow("btnSetting") ||
         dynamic_cast<PopupLanguage*>(popup)))
      texts.push_back({PathOf(*drawn.object), label->text});
  }
  return texts;
}
