// What makes a counter differ from the player's stock, for as long as it lives: a reward that he hasn't seen yet (below
// 0), or coins that have landed before the server has counted them (above 0).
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

  // What the player has seen arrive so far.
  static uint64_t SeenOf(ResourceType type);

 private:
  static inline Map<ResourceType, int64_t> _sums;

  ResourceType _type;
  int64_t _amount = 0;
};
