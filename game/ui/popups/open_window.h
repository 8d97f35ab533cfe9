// Helpers for popups and pages that show data from the server: they request the data and keep it up to date.
//
// Each function needs two callbacks: `ask(isSilent)` requests the data, and `fill(view, answer)` shows the data
// in the popup or page. Example:
//
//   co_await OpenWindow<KitePopup>(KiteServerData::Request,
//                                  [](KitePopup& window, const Ptr<KitePack>& kites) { window.Init(*kites); });
#pragma once
#include "engine/app/paint_ahead.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"

// Makes a popup or page request its data again whenever the player's state has been fetched again. This happens
// without a loading screen. If the request fails, the view keeps its old data.
template <class View, class Ask, class Fill>
void KeepFresh(const Ref<View>& view, Ask ask, Fill fill) {
  auto renew = [view, ask, fill](this auto) -> Task<> {  // `this auto` copies the captures into the task
    auto answer = co_await ask(/*isSilent=*/true);
    if (answer && view) fill(*view, answer);
  };
  view->SetRefresh([renew] { run(renew()); });
}

// Requests the data, then opens the popup and fills it. The loading screen is shown meanwhile. If the popup is
// open already, it is only filled again. Returns null if the request fails, or if there is no template for the
// popup.
template <class Window, class Ask, class Fill>
Task<Ref<Window>> OpenWindow(Ask ask, Fill fill) {
  Loading loading;

  auto answer = co_await ask(/*isSilent=*/false);
  if (!answer) co_return nullptr;

  auto window = PopupManager::Open<Window>(/*isOnce=*/true);
  if (!window) co_return nullptr;

  KeepFresh(window, ask, fill);
  fill(*window, answer);
  if (window) co_await paintAhead(window->object());  // `fill` may have closed it
  co_return window;
}
