// The basic types that every file uses: Text, Ptr<T> for shared records, and List<T>, which checks its indices.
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

// Thrown when code uses an empty Ptr, or a Ref to an object that has been destroyed. It ends only the task or the
// event handler that did so; the program continues.
struct MissingReference : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Throws MissingReference with the text "missing <what>".
[[noreturn]] void throwMissing(const char* what);
// Throws MissingReference when an empty pointer was used. `pointerType` is the type of the pointer, such as
// typeid(Label*). `field` can be the address of the component's field that holds the pointer. The text then names
// this field: "missing Label in ShopPopup._title".
[[noreturn]] void throwMissing(const std::type_info& pointerType, const void* field = nullptr);

// A pointer to a record that several places share, such as an answer of the server or an item of the player. It is
// made by `make<T>(…)`. `->` and `*` throw MissingReference if the pointer is empty.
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

// A vector whose [] checks the index and throws std::out_of_range if it is wrong.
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

// std::less<> lets a map with Text keys be searched by a std::string_view.
template <class Key, class Value>
using Map = std::map<Key, Value, std::less<>>;
