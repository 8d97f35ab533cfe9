// Where little icons of a resource can fly to. Each one that lands brings its share.
#pragma once
#include "engine/core/action.h"

class IFlyReciever {
 public:
  Action<> OnBreakAction;              // it has gone: flights towards it end at once

  virtual void FlyStart(uint64_t qty) = 0;
  virtual void FlyAdd(uint64_t qty) = 0;
  virtual void FlyStop() = 0;

 protected:
  ~IFlyReciever() = default;
};
