// A map that is walked in the order in which its keys first came. It searches from the front, so it is meant for tens
// of entries; references to them stay good until they are erased.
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

  // A new key goes to the end; one that is there keeps its place.
  Value& operator[](const Key& key) {
    auto found = find(key);
    return found == end() ? entries_.emplace_back(key, Value()).second : found->second;
  }
  auto& at(this auto& self, const Key& key) {
    auto found = self.find(key);
    if (found == self.end()) throw std::out_of_range("no such key");
    return found->second;
  }
  auto find(this auto& self, const Key& key) {
    return std::find_if(self.begin(), self.end(), [&](const Entry& entry) { return entry.first == key; });
  }
  bool contains(const Key& key) const { return find(key) != end(); }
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
