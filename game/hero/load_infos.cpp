/*
 * Waits for loads and turns a std::exception into a warning, so that the caller goes on.
 */
#include "game/hero/load_infos.h"

#include "engine/core/log.h"
#include "game/ui/loading/screen_loading.h"

Task<> LoadIfPossible(Task<> load) {
  try {
    co_await load;
  } catch (const std::exception& error) {
    logWarning(Text("A look could not be loaded: ") + error.what());
  }
}

Task<> LoadBehindOverlay(List<Task<>> loads, Ptr<AddressableHandler> handler) {
  if (loads.empty()) co_return;

  // Must live until the wait below ends, because it covers the screen.
  Loading overlay;
  ScreenLoading::SetHandler(handler);
  co_await LoadIfPossible(all(std::move(loads)));
}
