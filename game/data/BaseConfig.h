#pragma once
#include <deque>
#include <functional>
#include <string_view>
#include <type_traits>
#include <vector>

#include "game/data/Columns.h"
#include "game/data/RowIndex.h"

/// A table of the bundle.
class IBaseConfig {
 public:
  virtual ~IBaseConfig() = default;
  /// Puts `numItems` rows in place of those it had.
  virtual void Read(IFileStream& stream, int numItems) = 0;
  virtual void Write(IFileStream& stream) = 0;
  virtual size_t size() const = 0;
  virtual void WriteRow(IFileStream& stream, size_t row) = 0;
  /// Has one new row read itself, to learn about its columns and what they hold at first.
  virtual void ReadNewRow(IFileStream& stream) const = 0;
};

/// The rows of one type in the order of the file. They never change after loading; lookups hand out pointers to them,
/// or null, and the caller says what is missing.
template <class T>
class BaseConfig : public IBaseConfig {
 public:
  using Item = T;

  void Read(IFileStream& stream, int numItems) override {
    Clear();
    for (int i = 0; i < numItems; ++i) listConfigItems.emplace_back().ReadOrWrite(stream);
  }
  void Write(IFileStream& stream) override {
    auto count = static_cast<int32_t>(listConfigItems.size());
    stream.ReadOrWriteInt(count);
    for (T& item : listConfigItems) item.ReadOrWrite(stream);
  }
  void WriteRow(IFileStream& stream, size_t row) override { listConfigItems.at(row).ReadOrWrite(stream); }
  void ReadNewRow(IFileStream& stream) const override { T().ReadOrWrite(stream); }

  auto begin() const { return listConfigItems.begin(); }
  auto end() const { return listConfigItems.end(); }
  size_t size() const override { return listConfigItems.size(); }

  /// For tests and tools: the game itself adds none.
  const T& Add(T item) {
    Refill();
    return listConfigItems.emplace_back(std::move(item));
  }
  void Clear() {
    Refill();
    listConfigItems.clear();
  }

 protected:
  /// Finds the first row whose columns hold these values without walking the table: the first question after a change
  /// takes in all rows. `Finder<&Item::index_name> byName;`
  template <auto... columns>
  class Finder {
    template <auto column>
    using Value = std::decay_t<std::invoke_result_t<decltype(column), const T&>>;
    template <auto column>
    using Part = std::conditional_t<std::is_same_v<Value<column>, std::string>, std::string_view, Value<column>>;

   public:
    const T* operator()(const BaseConfig& table, Part<columns>... values) const {
      if (filling_ != table.fillings_) Fill(table);
      return static_cast<const T*>(index_.Find(RowIndex::Hash(values...), [&](const void* row) {
        return ((std::invoke(columns, *static_cast<const T*>(row)) == values) && ...);
      }));
    }

   private:
    void Fill(const BaseConfig& table) const {
      index_.Clear();
      for (const T& row : table) index_.Add(RowIndex::Hash(Part<columns>(std::invoke(columns, row))...), &row);
      index_.Link();
      filling_ = table.fillings_;
    }

    mutable RowIndex index_;
    mutable int filling_ = -1;
  };

  template <class F>
  std::vector<const T*> Where(F test) const {
    std::vector<const T*> found;
    for (const T& row : *this)
      if (test(row)) found.push_back(&row);
    return found;
  }

  /// Its rows are about to change: what was worked out from them is stale.
  virtual void OnFilling() {}

  std::deque<T> listConfigItems;

 private:
  void Refill() {
    ++fillings_;
    OnFilling();
  }

  int fillings_ = 0;
};
