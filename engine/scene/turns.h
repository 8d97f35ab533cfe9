// A list of objects that are called in every frame, such as all running animators. Objects may join and
// leave the list during the calls:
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
  // Replaces the member by null. each() removes the nulls at its end. If the member were removed while each() runs,
  // the later members would move forward, and each() would skip one of them.
  void leave(T* member) { std::replace(members_.begin(), members_.end(), member, static_cast<T*>(nullptr)); }

  // Calls call(member) for all members in the order in which they joined. A member that joins during these calls
  // isn't called before the next each(). If a call throws, the exception is logged and the next member is called.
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
