// Popups and pages that show more than the player's own state tells. `ask(isSilent)` gets that, and `fill` shows each
// answer; without one they keep what they have.
//
//   co_await OpenWindow<KitePopup>(KiteServerData::Request, [](KitePopup& window, const Ptr<KitePack>& kites) {
//   window.Init(*kites); });
#pragma once
#include "engine/app/paint_ahead.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"

// With every new state of the player it is asked for again, silently.
template <class View, class Ask, class Fill>
void KeepFresh(const Ref<View>& view, Ask ask, Fill fill) {
  auto renew = [view, ask, fill](this auto) -> Task<> {
    if (auto answer = co_await ask(true); answer && view) fill(*view, answer);
  };
  view->SetRefresh([renew] { run(renew()); });
}

// Behind the overlay. None when there is nothing to show.
template <class Window, class Ask, class Fill>
Task<Ref<Window>> OpenWindow(Ask ask, Fill fill) {
  Loading loading;
  auto answer = co_await ask(false);
  auto window = answer ? PopupManager::Open<Window>(true) : nullptr;
  if (!window) co_return nullptr;
  KeepFresh(window, ask, fill);
  fill(*window, answer);
  if (window) co_await paintAhead(window->object());
  co_return window;
}
