/*
 * Turns XML text into trees of elements and those trees into objects with components. Convert
 * makes a tree and hands each use element to Use, which puts a filled copy of the named template
 * in its place; finished trees stay in one cache, Read. Copying takes two passes: Builder first
 * makes objects and components and sets patterns aside, then Bind fills the fields through Binder,
 * since a field may point anywhere in the copy. Complaints collect during both passes and leave
 * Bind as one error. World::Begin comes only after a successful Bind, and element tags must be
 * registered before anything with them is built.
 */
#include "engine/core/Template.h"

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <set>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"

using Attributes = std::vector<std::pair<std::string, std::string>>;

// The result points into this element, so it lasts no longer than the element. Null means the
// attribute is absent, which differs from one that is present but empty.
const std::string* Element::Attribute(std::string_view name) const {
  for (auto& [key, value] : attributes)
    if (key == name) return &value;
  return nullptr;
}

std::string Element::Where() const { return fmt::format("{}:{} <{}>", file, line, tag); }

namespace {

// The case of the first letter decides everywhere here: a capital means a component of the
// surrounding object, anything else an object of its own or a record.
bool NamesComponent(const std::string& tag) { return tag[0] >= 'A' && tag[0] <= 'Z'; }

// ---- Reading files

/// What a <use> gives to the template that it places.
struct Given {
  // Only a reference: the attributes must outlive the filling, so callers pass a list that has a
  // name, not a temporary.
  const Attributes& attributes;
  std::vector<Keep<const Element>> children;
  // Names that some place asked for, found or not. Use passes the remaining attributes on to the
  // template's root.
  std::set<std::string> taken{};
  // Set by Fill as soon as it meets a slot, even when there are no children to put there.
  bool hasSlot = false;
};

// A letter must follow the dollar sign, so "$" and "$5" are plain text.
bool IsPlaceholder(const std::string& value) {
  return value.size() > 1 && value[0] == '$' && std::isalpha(static_cast<unsigned char>(value[1]));
}

/// A copy of `from` with the places filled: $name by an attribute of the <use>, or by what stands behind it as in
/// $style|heading; <slot/> by its children.
Keep<const Element> Fill(const Element& from, Given& given) {
  // Always a new element, because the cached template serves many uses and must keep its places
  // open.
  Keep<Element> copy(new Element);
  copy->tag = from.tag;
  copy->file = from.file;
  copy->line = from.line;
  for (auto& [name, value] : from.attributes) {
    if (!IsPlaceholder(value)) {
      copy->attributes.emplace_back(name, value);
      continue;
    }
    size_t end = value.find('|');
    // For "$style|heading" the bar is at 6, so substr(1, 5) gives "style" and the default is
    // "heading". Without a bar, end is npos and the count is cut to the rest of the text.
    std::string wanted = value.substr(1, end - 1);
    given.taken.insert(wanted);
    // A given value wins over the default. With neither, the attribute is left out of the copy
    // altogether. A given value may itself be a place: it then stays open for the template around
    // this one.
    auto found =
        std::find_if(given.attributes.begin(), given.attributes.end(), [&](auto& one) { return one.first == wanted; });
    if (found != given.attributes.end())
      copy->attributes.emplace_back(name, found->second);
    else if (end != std::string::npos)
      copy->attributes.emplace_back(name, value.substr(end + 1));
  }
  for (const Keep<const Element>& child : from.children) {
    if (child->tag != "slot") {
      copy->children.push_back(Fill(*child, given));
      continue;
    }
    given.hasSlot = true;
    // These children are shared, not filled: their places and slots belong to the file that wrote
    // the use element. Components are left out because Use puts them on the root; a second slot
    // would get the same children again.
    for (const Keep<const Element>& one : given.children)
      if (!NamesComponent(one->tag)) copy->children.push_back(one);
  }
  return copy;
}

std::string FileOf(const std::string& name) { return "templates/" + name + ".xml"; }
Template LoadFile(const std::string& file);

// Runs while the surrounding file is still being converted, so a loaded tree holds no use elements
// any more.
Keep<const Element> Use(const Element& use) {
  const std::string* name = use.Attribute("template");
  if (!name) throw Error("{} names no template", use.Where());
  Given given{use.attributes, use.children};
  // Keeps the template's own name from being passed on to the root as an attribute.
  given.taken.insert("template");
  Template used = LoadFile(FileOf(*name));
  Keep<const Element> filled = Fill(*used, given);
  // Fill has just made this root as a non-const element and nobody else holds it yet, so it may
  // still be changed. The children below may be shared and must not be.
  auto& root = const_cast<Element&>(*filled);
  // What no place asked for overrides the root. With text="$label" in the template, label="Go"
  // x="10" fills the text with "Go" and sets x on the root.
  for (auto& [key, value] : use.attributes) {
    if (given.taken.contains(key)) continue;
    auto old =
        std::find_if(root.attributes.begin(), root.attributes.end(), [&](auto& entry) { return entry.first == key; });
    if (old != root.attributes.end())
      old->second = value;
    else
      root.attributes.emplace_back(key, value);
  }
  // Without a slot all children go behind the root's own; with one, only the components do, as
  // Fill has placed the rest.
  for (const Keep<const Element>& child : use.children)
    if (!given.hasSlot || NamesComponent(child->tag)) root.children.push_back(child);
  return filled;
}

Keep<const Element> Convert(const pugi::xml_node& node, const std::string& text, const std::string& file) {
  Keep<Element> element(new Element);
  element->tag = node.name();
  element->file = file;
  element->line = 1 + static_cast<int>(std::count(text.begin(), text.begin() + node.offset_debug(), '\n'));
  for (const pugi::xml_attribute& attribute : node.attributes())
    element->attributes.emplace_back(attribute.name(), attribute.value());
  for (const pugi::xml_node& child : node.children())
    if (child.type() == pugi::node_element) element->children.push_back(Convert(child, text, file));
  // The children are converted by now, so a use element inside another one is already replaced
  // when the outer one is filled.
  return element->tag == "use" ? Use(*element) : Keep<const Element>(element);
}

// Holds two kinds of entries: file paths lead to trees whose places are open, and the bare names
// from LoadTemplate lead to trees filled with defaults.
std::map<std::string, Template>& Read() {
  static std::map<std::string, Template> read;
  return read;
}

Template LoadFile(const std::string& file) {
  static std::vector<std::string> reading;  // a template that places itself would never end
  if (auto found = Read().find(file); found != Read().end()) return found->second;
  // Parsing comes back here for each use element, so a file still on this stack is being placed
  // inside itself, directly or through others.
  if (std::find(reading.begin(), reading.end(), file) != reading.end()) throw Error("{} places itself", file);
  // Takes the name off again even when parsing throws; otherwise the next try would wrongly report
  // a file that places itself.
  struct Mark {
    explicit Mark(const std::string& name) { reading.push_back(name); }
    ~Mark() { reading.pop_back(); }
  } mark(file);
  // The right side is evaluated first, so a file that fails to load leaves no empty entry in the
  // cache.
  return Read()[file] = ParseTemplate(Files::ReadContent(file), file);
}

// ---- Making copies

std::map<std::string, std::vector<std::string>>& Elements() {
  // The two built-in tags bring no components of their own.
  static std::map<std::string, std::vector<std::string>> elements = {{"node", {}}, {"scene", {}}};
  return elements;
}

/// Which names a class of components claims below its object.
struct Claims {
  std::set<std::string, std::less<>> objects, patterns;
};

// Asks the first component of each class and remembers the answer, so a class must show the same
// fields for every instance. Fields inside records are not looked into and claim nothing.
const Claims& ClaimsOf(Component& component) {
  static std::map<const ComponentClass*, Claims> known;
  auto [place, isNew] = known.try_emplace(&component.Class());
  if (isNew) {
    struct Names : FieldVisitor {
      Claims& claims;
      explicit Names(Claims& claims) : claims(claims) {}
      void Visit(const Field& field) override {
        if (field.kind == Kind::object || field.kind == Kind::objects) claims.objects.insert(field.name);
        if (field.kind == Kind::pattern) claims.patterns.insert(field.name);
      }
    } names(place->second);
    component.VisitFields(names);
  }
  return place->second;
}

bool ClaimsObject(const Object& object, std::string_view name) {
  return std::any_of(object.Components().begin(), object.Components().end(),
                     [&](Component* component) { return ClaimsOf(*component).objects.contains(name); });
}

/// Objects of that name below, as far as no other component claims them.
void FindClaimed(const Object& from, std::string_view name, bool all, std::vector<Object*>& found) {
  for (Object* child : from.Children()) {
    if (child->HasName(name)) found.push_back(child);
    if (!all && !found.empty()) return;
    // A child whose component claims the same name may itself be found, but what lies below it
    // belongs to that component.
    if (!ClaimsObject(*child, name)) FindClaimed(*child, name, all, found);
  }
}

// Called for one attribute at a time in the order they are written, so where two set the same
// anchors, the later one wins.
void Place1(Place& place, const std::string& key, const std::string& value) {
  if (key == "x") ReadField(value, place.position.x);
  if (key == "y") ReadField(value, place.position.y);
  if (key == "pivot") ReadField(value, place.pivot);
  if (key == "scale") ReadField(value, place.scale);
  if (key == "rotation") ReadField(value, place.rotation);
  if (key == "at") {
    // Each word sets one axis and leaves the other alone: "left top" puts both x anchors at 0 and
    // both y anchors at 1, as y runs upwards.
    for (const std::string& word : Words(value)) {
      if (word == "left")
        place.anchorMin.x = place.anchorMax.x = 0;
      else if (word == "right")
        place.anchorMin.x = place.anchorMax.x = 1;
      else if (word == "top")
        place.anchorMin.y = place.anchorMax.y = 1;
      else if (word == "bottom")
        place.anchorMin.y = place.anchorMax.y = 0;
      else
        throw Error("\"{}\" is no edge", word);
    }
  }
  if (key == "anchors") {
    std::vector<float> edges;
    ReadField(value, edges);
    if (edges.size() != 4) throw Error("anchors are left, bottom, right and top, from 0 to 1");
    place.anchorMin = {edges[0], edges[1]};
    place.anchorMax = {edges[2], edges[3]};
  }
  if (key == "size") {
    std::vector<std::string> words = Words(value);
    if (words.empty() || words.size() > 2) throw Error("\"{}\" is no size", value);
    float* sizes[] = {&place.size.x, &place.size.y};
    float* mins[] = {&place.anchorMin.x, &place.anchorMin.y};
    float* maxs[] = {&place.anchorMax.x, &place.anchorMax.y};
    for (int axis : {0, 1}) {
      // A single word is both front and back and so counts for both axes. "fill 40" stretches x
      // with anchors 0 and 1 and size 0, and makes y 40 high with its anchors unchanged.
      const std::string& word = axis == 0 ? words.front() : words.back();
      if (word == "fill")
        *sizes[axis] = *mins[axis] = 0, *maxs[axis] = 1;
      else
        ReadField(word, *sizes[axis]);
    }
  }
}

/// Behind size="fill": keeps that much free at the left, top, right and bottom.
void Margin(Place& place, const std::string& value) {
  std::vector<float> free;
  ReadField(value, free);
  // One number counts for all four sides: 8 takes 16 off both sizes and leaves the position. "10
  // 20 30 40" takes off 40 and 60 and moves the position by -10 and 10.
  if (free.size() == 1) free.resize(4, free[0]);
  if (free.size() != 4) throw Error("margins are left, top, right and bottom");
  place.size -= Vec2{free[0] + free[2], free[1] + free[3]};
  place.position += Vec2{(free[0] - free[2]) / 2, (free[3] - free[1]) / 2};
}

/// Makes all objects of a pattern, then binds their fields. Runs no step.
class Builder {
 public:
  Object& Build(const Element& element, Object& parent) {
    Object& object = Object::Make(parent);
    // The first call makes the root of the copy; the calls for its children keep it.
    root_ = root_ ? root_ : &object;
    // An index and not a reference, because parts_ grows below and may move its entries.
    size_t mine = parts_.size();
    parts_.push_back({&element, {}});
    auto widgets = Elements().find(element.tag);
    if (widgets == Elements().end())
      Complain(element, "is no known element");
    else
      for (const std::string& name : widgets->second) AddComponent(element, name, object, mine);
    SetObject(element, object, parts_[mine].taken);
    for (const Keep<const Element>& child : element.children) {
      if (!NamesComponent(child->tag)) continue;
      // A component written as a child element has a part of its own. Its children are not built
      // as objects; FillRecords reads them.
      parts_.push_back({child.Get(), {}});
      AddComponent(*child, child->tag, object, parts_.size() - 1);
    }
    // Comes after all components of this object, because KeepPattern must find them to know which
    // children are patterns and not objects.
    for (const Keep<const Element>& child : element.children)
      if (!NamesComponent(child->tag) && child->tag != "slot" && !KeepPattern(child, object)) Build(*child, object);
    return object;
  }

  void Bind() {
    // All components are bound before the leftovers are checked, since an attribute counts as
    // taken only once some field has read it.
    for (Bound& bound : components_) BindOne(bound);
    for (Part& part : parts_)
      for (auto& [key, value] : part.element->attributes)
        if (!part.taken.contains(key) && !IsPlaceholder(value))
          Complain(*part.element, "nothing takes \"" + key + "\"");
    // Thrown once at the end, so that a single run reports many mistakes together, one per line.
    if (!complaints_.empty()) throw Error("{}", complaints_);
  }

 private:
  struct Part {
    // Not owned: the pattern must stay alive until Bind is through.
    const Element* element;
    std::set<std::string> taken;
  };
  struct Bound {
    Component* component;
    size_t part;
  };

  void Complain(const Element& element, const std::string& what) {
    complaints_ += (complaints_.empty() ? "" : "\n") + element.Where() + ": " + what;
  }

  void AddComponent(const Element& element, const std::string& name, Object& object, size_t part) {
    const ComponentClass* type = ComponentClass::Find(name);
    if (!type) return Complain(element, "there is no component " + name);
    components_.push_back({&World::AddUnbound(object, *type), part});
  }

  // Takes the attributes that concern the object itself; the caller's set records which ones those
  // were.
  void SetObject(const Element& element, Object& object, std::set<std::string>& taken) {
    static const std::set<std::string> placing = {"x", "y", "pivot", "scale", "rotation", "at", "anchors", "size"};
    Place place = object.GetPlace();
    for (auto& [key, value] : element.attributes) {
      if (IsPlaceholder(value)) continue;
      try {
        if (placing.contains(key))
          Place1(place, key, value);
        else if (key == "name") {
          std::vector<std::string> names = Words(value);
          if (names.empty()) throw Error("the name is empty");
          object.SetName(names.front());
          for (size_t i = 1; i < names.size(); ++i) object.AddName(names[i]);
        } else if (key == "active") {
          bool active = true;
          ReadField(value, active);
          object.SetActive(active);
        } else if (key != "margin") {
          // Not for the object, so it stays untaken: a component may read it later, and Bind
          // complains if none does.
          continue;
        }
        taken.insert(key);
      } catch (const std::exception& error) {
        Complain(element, key + ": " + error.what());
        // Counts as taken although it failed, or Bind would complain about the same attribute a
        // second time.
        taken.insert(key);
      }
    }
    // Waits until all attributes are read, because it adjusts the size and position that they set,
    // wherever it is written.
    if (const std::string* margin = element.Attribute("margin")) Margin(place, *margin);
    // An unnamed element goes by its tag, so fields can find it under that name.
    if (object.Name().empty()) object.SetName(element.tag);
    object.SetPlace(place);
  }

  /// True when a component here or above has a field for the pattern of that name.
  bool KeepPattern(const Keep<const Element>& element, Object& parent) {
    // Only a written name can make a pattern; the tag alone doesn't count.
    const std::string* names = element->Attribute("name");
    if (!names) return false;
    for (const std::string& name : Words(*names))
      for (Object* object = &parent; object; object = object == root_ ? nullptr : object->Parent())
        for (Component* component : object->Components())
          if (ClaimsOf(*component).patterns.contains(name)) {
            // The nearest claiming object wins, and the search never leaves this copy. The element
            // is stored unbuilt; a later one for the same component and name replaces it.
            patterns_[{component, name}] = Template(element);
            return true;
          }
    return false;
  }

  void BindOne(Bound& bound);

  Object* root_ = nullptr;
  std::vector<Part> parts_;
  std::vector<Bound> components_;
  std::map<std::pair<Component*, std::string>, Template> patterns_;
  std::string complaints_;

  friend class Binder;
};

/// Fills the fields of one component, or of one record in it.
class Binder : public FieldVisitor {
 public:
  Binder(Builder& builder, Component& component, const Element& element, std::set<std::string>& taken)
      : builder_(builder), component_(component), element_(element), taken_(taken) {}

  // Errors are caught per field, so one bad value doesn't keep the others from being filled and
  // checked.
  void Visit(const Field& field) override {
    try {
      Fill(field);
    } catch (const std::exception& error) {
      Complain(field, error.what());
    }
  }

 private:
  void Complain(const Field& field, const std::string& what) {
    builder_.Complain(element_, fmt::format("{} of {} ({}): {}", field.name, component_.Class().name,
                                            component_.object().Name(), what));
  }

  const std::string* Take(const Field& field) {
    const std::string* text = element_.Attribute(field.name);
    // An open place counts as not given, so the field keeps what it has.
    if (!text || IsPlaceholder(*text)) return nullptr;
    taken_.insert(field.name);
    return text;
  }

  void Fill(const Field& field) {
    switch (field.kind) {
      case Kind::value:
        if (const std::string* text = Take(field)) field.read(*text);
        return;
      case Kind::pattern: {
        auto kept = builder_.patterns_.find({&component_, field.name});
        // A template named by an attribute goes before a pattern written inside the element.
        if (const std::string* address = Take(field))
          field.keep(LoadTemplate(*address));
        else if (kept != builder_.patterns_.end())
          field.keep(kept->second);
        else if (!field.optional && !element_.Attribute(field.name))  // the <use> may name it
          Complain(field, "there is no such pattern");
        return;
      }
      case Kind::object:
      case Kind::objects:
        return FillObjects(field);
      case Kind::record:
      case Kind::records:
        return FillRecords(field);
    }
  }

  void FillObjects(const Field& field) {
    std::vector<Object*> found;
    if (const std::string* paths = Take(field)) {
      for (const std::string& path : Words(*paths)) {
        // "." is the component's own object; other paths start at the root of the copy, not at the
        // component. One missing path ends the field before anything is bound.
        Object* object = path == "." ? &component_.object() : builder_.root_->FindBelow(path);
        if (!object) return Complain(field, "there is no " + path);
        found.push_back(object);
      }
    } else {
      // Without an attribute the field's own name is searched for below the component's object.
      FindClaimed(component_.object(), field.name, field.kind == Kind::objects, found);
    }
    if (found.empty() && !field.optional) return Complain(field, "there is no object of that name");
    for (Object* object : found)
      if (!field.bind(*object)) Complain(field, "the object has another component");
  }

  void FillRecords(const Field& field) {
    for (const Keep<const Element>& child : element_.children) {
      if (child->tag != field.name) continue;
      // Records have no entry in parts_, so their leftover attributes are checked right here
      // against a set of their own.
      std::set<std::string> taken;
      Binder inner(builder_, component_, *child, taken);
      field.visit(inner);
      for (auto& [key, value] : child->attributes)
        if (!taken.contains(key)) builder_.Complain(*child, "nothing takes \"" + key + "\"");
    }
  }

  Builder& builder_;
  Component& component_;
  const Element& element_;
  std::set<std::string>& taken_;
};

// Stands below Binder because it needs the complete class.
void Builder::BindOne(Bound& bound) {
  Part& part = parts_[bound.part];
  Binder binder(*this, *bound.component, *part.element, part.taken);
  bound.component->VisitFields(binder);
}

}  // namespace

void RegisterElement(const std::string& tag, std::vector<std::string> components) {
  // Registering a tag again adds to its components and replaces none.
  std::vector<std::string>& all = Elements()[tag];
  all.insert(all.end(), components.begin(), components.end());
}

// Doesn't cache its own result and leaves the places open. It may load further files for use
// elements, and their errors come out here too.
Template ParseTemplate(const std::string& text, const std::string& file) {
  pugi::xml_document document;
  // Places are those in the text: no other encoding is looked for.
  pugi::xml_parse_result result =
      document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
  if (!result) {
    auto line = 1 + std::count(text.begin(), text.begin() + result.offset, '\n');
    throw Error("{}:{}: {}", file, line, result.description());
  }
  return Template(Convert(document.document_element(), text, file));
}

Template LoadTemplate(const std::string& name) {
  if (auto found = Read().find(name); found != Read().end()) return found->second;
  // Given keeps a reference to this list, so it needs a name that lasts through the call.
  const Attributes none;
  Given nothing{none, {}};  // its places hold their defaults
  // "$style|heading" becomes "heading", an attribute without a default disappears, and a slot
  // leaves nothing behind.
  return Read()[name] = Template(Fill(*LoadFile(FileOf(name)), nothing));
}
Template LoadSceneFile(const std::string& name) { return LoadFile("scenes/" + name + ".xml"); }
// Clears everything at once: cached trees already contain the templates they use, so dropping one
// changed file alone would leave old copies inside others.
void ForgetTemplates() { Read().clear(); }
std::vector<std::string> TemplateNames() { return Files::ContentNames("templates", ".xml"); }
std::vector<std::string> SceneNames() { return Files::ContentNames("scenes", ".xml"); }

namespace {

Object& BuildAndBind(const Template& pattern, Object& parent) {
  if (!pattern) throw Error("a copy of no template was asked for, below {}", parent.Path());
  Builder builder;
  Object& copy = builder.Build(*pattern, parent);
  try {
    builder.Bind();
  } catch (...) {
    // Bind may fail with the objects already below the parent, so the copy is removed before the
    // error goes on.
    copy.Destroy();
    throw;
  }
  return copy;
}

}  // namespace

Object& Instantiate(const Template& pattern, Object& parent) {
  Object& copy = BuildAndBind(pattern, parent);
  // Only now do all fields have their values, which the components' steps may rely on.
  World::Begin(copy);
  return copy;
}

// Builds and binds for real, so it throws the same complaints as Instantiate, but removes the copy
// without ever beginning it.
void CheckTemplate(const Template& pattern) { BuildAndBind(pattern, World::Root(Lifetime::scene)).Destroy(); }
