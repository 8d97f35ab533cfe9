#include "game/events/game_event_controller.h"

#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/core/string_extensions.h"
#include "game/player/main_server_data.h"
#include "game/ui/loading/screen_loading.h"

void GameEventController::Open(const std::function<void()>& closeAction) {
  ScreenLoading::Show(false);
  if (closeAction) closeAction();
}

// All Long Rounds share their names.
Text GameEventController::GetResourceName(const Text& type) {
  const auto& event = *MainServerData::Own()->current_event;
  return LocalizeKey::GetResourceEventName(type, event.EventType() == GameEventType::hunt ? nameOf(GameEventType::hunt) : event.keyword);
}

int GameEventController::GlovesPartLimit(int lvl) {
  switch (MainServerData::Own()->current_event->EventType()) {
    case GameEventType::hunt: return ListExtensions::GetByIndex(AppSettings::Global()->hunt_gold_parts_limits, lvl);
    case GameEventType::eventmap: return ListExtensions::GetByIndex(AppSettings::Global()->moon_gloves_resource_limits, lvl);
    default: return 0;
  }
}
