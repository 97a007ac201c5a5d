/*
 * Loads an XML file into a pugixml tree, edits the tree in memory and writes it back to the same
 * path. The constructor also collects the namespace prefixes declared on the root; SetAttribute
 * checks prefixes against that map and AddNamespace extends the map and the root together. Edits
 * reach the disk only when Save is called.
 */
#include "game/spare/XmlFile.h"

#include <sstream>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

XmlFile::XmlFile(const std::string& path) : path_(path) {
  auto text = Files::Read(path);
  if (!text) throw Error("there is no {}", path);
  // The default flags drop comments, the declaration and processing instructions; without the
  // extra flags Save would write the file back without them.
  constexpr unsigned all = pugi::parse_default | pugi::parse_comments | pugi::parse_declaration | pugi::parse_pi;
  pugi::xml_parse_result result = doc_.load_buffer(text->data(), text->size(), all);
  if (!result) throw Error("{}: {}", path, result.description());
  constexpr std::string_view mark = "xmlns:";
  // Only declarations on the root count. "xmlns:tools" is stored under "tools"; a plain "xmlns"
  // has no prefix and is passed over.
  for (const pugi::xml_attribute& attribute : Root().attributes())
    if (std::string name = attribute.name(); name.starts_with(mark))
      dicNamespace_[name.substr(mark.size())] = attribute.value();
}

void XmlFile::Save() const {
  std::ostringstream text;
  doc_.save(text, "  ");
  Files::Write(path_, text.str());
}

void XmlFile::SetAttribute(pugi::xml_node element, const std::string& attributeName, const std::string& attributeValue,
                           const std::string& attributePrefix) {
  // Checked before the element is touched, so a throw leaves the tree as it was.
  if (!attributePrefix.empty() && !dicNamespace_.contains(attributePrefix))
    throw Error("{} knows no namespace {}", path_, attributePrefix);
  std::string name = attributePrefix.empty() ? attributeName : attributePrefix + ":" + attributeName;
  pugi::xml_attribute attribute = element.attribute(name.c_str());
  // A missing attribute comes back as an empty handle, to which set_value would write nothing, so
  // it is appended first.
  if (!attribute) attribute = element.append_attribute(name.c_str());
  attribute.set_value(attributeValue.c_str());
}

pugi::xml_node XmlFile::AddElement(pugi::xml_node parent, const std::string& name,
                                   const std::function<void(pugi::xml_node)>& callback) {
  pugi::xml_node element = parent.append_child(name.c_str());
  if (callback) callback(element);
  return element;
}

std::vector<pugi::xml_node> XmlFile::GetListChildrenElement(pugi::xml_node parent, const std::string& name) {
  auto found = parent.children(name.c_str());
  // These are handles into the tree, not copies: changes made through them end up in the saved
  // file. Only direct children are listed.
  return {found.begin(), found.end()};
}

pugi::xml_node XmlFile::GetChildElement(pugi::xml_node parent, const std::string& name) {
  std::vector<pugi::xml_node> children = GetListChildrenElement(parent, name);
  if (children.size() != 1)
    throw Error("there're {} child element {} of element {}", children.size(), name, parent.name());
  return children.front();
}

pugi::xml_node XmlFile::GetChildElementWithAttribute(pugi::xml_node parent, const std::string& tagName,
                                                     const std::string& attributeName,
                                                     const std::string& attributeVal) {
  return parent.find_child_by_attribute(tagName.c_str(), attributeName.c_str(), attributeVal.c_str());
}

void XmlFile::AddNamespace(const std::string& name, const std::string& url) {
  // A known prefix keeps its first url, and the root doesn't get the same attribute twice.
  if (!dicNamespace_.try_emplace(name, url).second) return;
  Root().append_attribute(("xmlns:" + name).c_str()).set_value(url.c_str());
}
