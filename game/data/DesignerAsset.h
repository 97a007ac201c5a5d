#pragma once
#include <functional>
#include <memory>
#include <string>
#include <typeinfo>

/// What designers set outside of the tables: content/assets/ADDRESS.json. As a field of a component it takes the
/// address. It is read once: all handles of one address share one object, also when a look-up adds an entry to it.
template <class T>
class Asset;

namespace detail {
std::shared_ptr<void> FindAsset(const std::string& address, const std::type_info& type,
                                const std::function<std::shared_ptr<void>()>& read);
}

template <class T>
class Asset {
 public:
  Asset() = default;
  /// Throws when there is none of that address, or it says what a T doesn't know.
  explicit Asset(const std::string& address)
      : shared_(std::static_pointer_cast<T>(
            detail::FindAsset(address, typeid(T), [&] { return std::make_shared<T>(T::Read(address)); }))) {}

  explicit operator bool() const { return shared_ != nullptr; }
  T* operator->() const { return shared_.get(); }
  T& operator*() const { return *shared_; }

 private:
  std::shared_ptr<T> shared_;
};

template <class T>
void ReadField(const std::string& address, Asset<T>& asset) {
  asset = Asset<T>(address);
}

/// For tests: the files are read again.
void ForgetAssets();
