// Makes a counter of the resource bar show more or less than the player owns, until the object is destroyed.
//
//   CounterOffset hidden(ResourceType::coins, -50);    // the player has 50 coins more, but they are still flying
//   CounterOffset landed(ResourceType::coins, 20);     // 20 of them have arrived
#pragma once
#include "game/core/enums.h"

class CounterOffset {
 public:
  explicit CounterOffset(ResourceType type, int64_t amount = 0) : _type(type) { Set(amount); }
  CounterOffset(const CounterOffset&) = delete;
  CounterOffset& operator=(const CounterOffset&) = delete;
  ~CounterOffset() { Set(0); }

  void Set(int64_t amount);
  void Add(int64_t amount) { Set(_amount + amount); }

  // Returns the amount that a counter has to show: the amount that the player owns, plus all existing offsets for
  // this resource.
  static uint64_t ShownAmount(ResourceType type);

 private:
  static inline Map<ResourceType, int64_t> _sums;  // for each resource, the sum of all existing offsets

  ResourceType _type;
  int64_t _amount = 0;
};
