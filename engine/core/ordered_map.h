// A map that keeps its entries in the order in which their keys were first added. A lookup compares
// one key after the other, so use this map only for some tens of entries. A reference to a value is
// valid until its entry is erased.
#pragma once
#include <algorithm>
#include <list>

#include "engine/core/base.h"

template <class Key, class Value>
class OrderedMap {
 public:
  using Entry = std::pair<Key, Value>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> entries) {
    for (const auto& [key, value] : entries) (*this)[key] = value;
  }

  // Returns the value of the key. If the key is new, adds an empty value at the end.
  Value& operator[](const Key& key) {
    auto found = find(key);
    if (found != end()) return found->second;
    return entries_.emplace_back(key, Value()).second;
  }
  // Throws std::out_of_range if the map doesn't contain the key.
  auto& at(this auto& self, const Key& key) {
    auto found = self.find(key);
    if (found == self.end()) throw std::out_of_range("no such key");
    return found->second;
  }
  auto find(this auto& self, const Key& key) {
    return std::find_if(self.begin(), self.end(), [&](const Entry& entry) { return entry.first == key; });
  }
  bool contains(const Key& key) const { return find(key) != end(); }
  // Removes the entry with this key. Returns whether there was one.
  bool erase(const Key& key) {
    return entries_.remove_if([&](const Entry& entry) { return entry.first == key; });
  }
  void clear() { entries_.clear(); }

  size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  auto begin(this auto& self) { return self.entries_.begin(); }
  auto end(this auto& self) { return self.entries_.end(); }

 private:
  std::list<Entry> entries_;
};
