// A list that keeps only the latest 1000 values. The services of the device remember in it what
// they were asked to do.
#pragma once
#include "engine/core/base.h"

template <class T>
class Remembered {
 public:
  void add(T value) {
    if (list_.size() == most) list_.erase(list_.begin());
    list_.push_back(std::move(value));
  }
  const List<T>& all() const { return list_; }
  const T& last() const { return list_.at(list_.size() - 1); }      // throws std::out_of_range if there is none
  size_t count() const { return list_.size(); }
  void clear() { list_.clear(); }

 private:
  static constexpr size_t most = 1000;
  List<T> list_;
};
