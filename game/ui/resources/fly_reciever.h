// Where little icons of a resource can fly to (fly_group.h). Each one that lands brings its share.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"

class IFlyReciever : public Component {
 public:
  COMPONENT(IFlyReciever, Component);

  Action<> OnBreakAction;              // it is hidden or gone: flights towards it end at once

  virtual void FlyStart(uint64_t qty) = 0;
  virtual void FlyAdd(uint64_t qty) = 0;
  virtual void FlyStop() = 0;

  void deactivated() override { OnBreakAction(); }
  void destroyed() override { OnBreakAction(); }
};
