// Those who get a turn in every frame, in the order in which they came. Who leaves during a round has no more turn in
// it, who joins waits for the next one. A fault ends one turn alone.
#pragma once
#include "engine/scene/component.h"

template <class T>
class Turns {
 public:
  void join(T* member) { members_.push_back(member); }
  void leave(T* member) { std::replace(members_.begin(), members_.end(), member, static_cast<T*>(nullptr)); }

  template <class Turn>
  void each(const Turn& turn) {
    for (size_t i = 0, count = members_.size(); i < count; ++i)
      if (Keep<T> member(members_[i]); member) guarded(member->dynamicType().name, [&] { turn(*member); });
    std::erase(members_, nullptr);
  }

 private:
  List<T*> members_;             // with gaps where somebody has left during the round
};
