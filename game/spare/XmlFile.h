#pragma once
#include <functional>
#include <map>
#include <pugixml.hpp>
#include <string>
#include <vector>

/// An XML file to edit and save. External entities and document types in it mean nothing.
class XmlFile {
 public:
  /// Throws when there is no such file or it is malformed.
  explicit XmlFile(const std::string& path);
  void Save() const;
  pugi::xml_node Root() const { return doc_.document_element(); }

  /// With a prefix, its namespace must be known. An attribute of that name gets the new value.
  void SetAttribute(pugi::xml_node element, const std::string& attributeName, const std::string& attributeValue,
                    const std::string& attributePrefix = "");
  /// `callback` fills it.
  pugi::xml_node AddElement(pugi::xml_node parent, const std::string& name,
                            const std::function<void(pugi::xml_node)>& callback = {});
  static std::vector<pugi::xml_node> GetListChildrenElement(pugi::xml_node parent, const std::string& name);
  /// Throws unless there is exactly one.
  static pugi::xml_node GetChildElement(pugi::xml_node parent, const std::string& name);
  /// The first one; an empty node when there is none.
  static pugi::xml_node GetChildElementWithAttribute(pugi::xml_node parent, const std::string& tagName,
                                                     const std::string& attributeName, const std::string& attributeVal);
  /// Nothing happens when the prefix is known.
  void AddNamespace(const std::string& name, const std::string& url);
  const std::map<std::string, std::string>& Namespaces() const { return dicNamespace_; }

 private:
  std::string path_;
  pugi::xml_document doc_;
  std::map<std::string, std::string> dicNamespace_;
};
