// A slot in a row of slots: an owned item, an award, goods.
#pragma once
#include "engine/scene/component.h"

class ISlot : public Component {
 public:
  COMPONENT(ISlot, Component);

  virtual void Init() = 0;
  virtual void SetSelect(bool state) = 0;
  virtual void Deinit() = 0;                               // destroys it
  virtual void ShowProgressBar(bool state) = 0;
  virtual void ShowNotification(bool state) = 0;
};
