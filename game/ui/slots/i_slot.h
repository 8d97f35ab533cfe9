// The interface of all slots. A slot is a small square on the screen that shows an item, an award or goods. The
// class SlotContainer holds a row of slots.
#pragma once
#include "engine/scene/component.h"

class ISlot : public Component {
 public:
  COMPONENT(ISlot, Component);

  virtual void Init() = 0;                        // sets the slot back to its first look
  virtual void SetSelect(bool state) = 0;
  virtual void Deinit() = 0;                      // destroys the slot
  virtual void ShowProgressBar(bool state) = 0;
  virtual void ShowNotification(bool state) = 0;  // the mark for something new
};
