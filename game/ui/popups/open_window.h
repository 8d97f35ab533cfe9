// Opens popups that need data from the server, and keeps this data up to date.
//
// Both functions take two callbacks. `ask(isSilent)` requests the data. `fill(view, answer)` shows it in the popup or
// page:
//
//   co_await OpenWindow<KitePopup>(KiteServerData::Request,
//                                  [](KitePopup& window, const Ptr<KitePack>& kites) { window.Init(*kites); });
#pragma once
#include "engine/app/paint_ahead.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"

// From now on, each new state of the player also makes `view` request its data again, without a loading screen. If
// there is no answer, the view keeps its old data.
template <class View, class Ask, class Fill>
void KeepFresh(const Ref<View>& view, Ask ask, Fill fill) {
  auto renew = [view, ask, fill](this auto) -> Task<> {
    auto answer = co_await ask(/*isSilent=*/true);
    if (answer && view) fill(*view, answer);
  };
  view->SetRefresh([renew] { run(renew()); });
}

// Requests the data behind a loading screen, then opens the popup and fills it. If the popup is open already, it is
// only filled. Returns null if there is no answer, or no such popup.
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
