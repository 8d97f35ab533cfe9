// The plain building blocks that every file uses: texts, shared records, checked lists.
#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

using Text = std::string;

// Somebody used a record or an object that isn't there (any more). It ends the flow that did so, nothing else.
struct MissingReference : std::runtime_error {
  using std::runtime_error::runtime_error;
};

[[noreturn]] void throwMissing(const char* what);
// Names the type that `pointer` points to and, where that can be found, the class and field of the `reference`.
[[noreturn]] void throwMissing(const std::type_info& pointer, const void* reference = nullptr);

// A record that several holders share: an answer, a configuration file, an item that the player owns.
// Reaching through an empty one throws MissingReference.
template <class T>
struct Ptr : std::shared_ptr<T> {
  using std::shared_ptr<T>::shared_ptr;
  Ptr() = default;
  Ptr(std::shared_ptr<T> other) : std::shared_ptr<T>(std::move(other)) {}

  T* operator->() const {
    if (!this->get()) throwMissing(typeid(T*));
    return this->get();
  }
  T& operator*() const { return *operator->(); }
};

template <class T, class... Args>
Ptr<T> make(Args&&... args) {
  return std::make_shared<T>(std::forward<Args>(args)...);
}

// A vector that checks every index: a wrong one throws std::out_of_range.
template <class T>
struct List : std::vector<T> {
  using std::vector<T>::vector;

  decltype(auto) operator[](size_t index) { return this->at(index); }
  decltype(auto) operator[](size_t index) const { return this->at(index); }
  bool has(const T& value) const {
    for (const auto& item : *this)
      if (item == value) return true;
    return false;
  }
};

template <class Key, class Value>
using Map = std::map<Key, Value, std::less<>>;
