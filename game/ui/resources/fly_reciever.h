// The base class of counters and progress bars to which resource icons can fly. The class Fly__group lets the
// icons fly and calls these functions.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"

class IFlyReciever : public Component {
 public:
  COMPONENT(IFlyReciever, Component);

  Action<> OnBreakAction;  // runs when the receiver is hidden or destroyed; ends the flights

  virtual void FlyStart(uint64_t qty) = 0;  // a flight has started; `qty` is the whole amount
  virtual void FlyAdd(uint64_t qty) = 0;    // an icon has landed; `qty` is its part of the amount
  virtual void FlyStop() = 0;               // the last icon has landed

  void deactivated() override { OnBreakAction(); }
  void destroyed() override { OnBreakAction(); }
};
