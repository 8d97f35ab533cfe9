// What is open while the player's state is fetched anew, and then shows what is known now.
#pragma once
#include "game/core/call.h"

class Refreshed {
 public:
  virtual ~Refreshed() = default;
  // Fills it again, without closing anything or asking loudly. Most do that themselves …
  virtual void OnRefresh() { CallIfSet(_refresh); }
  // … and some have a controller that asks for their data.
  void SetRefresh(std::function<void()> fill) { _refresh = std::move(fill); }

 private:
  std::function<void()> _refresh;
};
