// The latest things that a service was told.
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
  const T& last() const { return list_.at(list_.size() - 1); }
  size_t count() const { return list_.size(); }
  void clear() { list_.clear(); }

 private:
  static constexpr size_t most = 1000;
  List<T> list_;
};
