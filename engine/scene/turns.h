// The list of those who are called in every frame. Members may join and leave during the calls:
//
//   Turns<Animator> running;
//   running.join(animator);
//   running.each([](Animator& animator) { animator.advance(); });
#pragma once
#include "engine/scene/component.h"

template <class T>
class Turns {
 public:
  void join(T* member) { members_.push_back(member); }
  // Leaves a gap, so that each() can go on with its count. each() removes the gaps.
  void leave(T* member) { std::replace(members_.begin(), members_.end(), member, static_cast<T*>(nullptr)); }

  // Calls call(member) for all members in the order in which they joined. Those that join meanwhile are called from
  // the next time on. If a call throws, the exception is logged and the next member is called.
  template <class Call>
  void each(const Call& call) {
    size_t count = members_.size();
    for (size_t i = 0; i < count; ++i) {
      Keep<T> member(members_[i]);  // the call may destroy it
      if (member) catchAndLog(member->dynamicType().name, [&] { call(*member); });
    }
    std::erase(members_, nullptr);
  }

 private:
  List<T*> members_;
};
