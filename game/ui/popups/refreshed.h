// The base class of popups and pages that can show new data while they are open. When the player's state has been
// fetched again, PopupManager::Refresh calls OnRefresh for each open popup.
//
// There are two ways to show new data:
// - The class overrides OnRefresh and fills itself again from MainServerData::Own().
// - A controller calls SetRefresh with a function that requests the data and fills the popup or page.
#pragma once
#include "game/core/call.h"

class Refreshed {
 public:
  virtual ~Refreshed() = default;

  virtual void OnRefresh() { CallIfSet(_refresh); }
  void SetRefresh(std::function<void()> fill) { _refresh = std::move(fill); }

 private:
  std::function<void()> _refresh;
};
