#pragma once
#include <cstdint>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

namespace backend {

/// A field that a request lacks, or that can't be meant so.
struct InvalidForm : std::runtime_error {
  using runtime_error::runtime_error;
};

/// What a request brings: names and texts, checked when they are asked for.
class Form {
 public:
  Form() = default;
  /// Of an HTML form's body.
  explicit Form(std::string_view body);

  void Set(const std::string& name, std::string text) { fields_[name] = std::move(text); }
  bool Has(const std::string& name) const { return fields_.contains(name); }
  /// Whole UTF-8 without a zero byte: the databases treat everything else in different ways.
  const std::string& Text(const std::string& name, size_t longest = 200) const;
  int64_t Number(const std::string& name) const;
  /// Letters, digits and "_" only.
  const std::string& Name(const std::string& name) const;

 private:
  std::map<std::string, std::string> fields_;
};

}  // namespace backend
