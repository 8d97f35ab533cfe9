#include "game/events/game_event_controller.h"

#include "game/ui/loading/screen_loading.h"

void GameEventController::Open(const std::function<void()>& closeAction) {
  ScreenLoading::Show(false);
  if (closeAction) closeAction();
}
