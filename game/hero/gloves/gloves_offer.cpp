#include "game/hero/gloves/gloves_offer.h"

#include "game/events/game_event_controller.h"
#include "game/player/main_pack.h"

bool IsOwnedOrOffered(MainPack& main, const GlovesInfo& gloves) {
  if (main.HasGlove(gloves.id)) return true;
  if (!gloves.IsOn()) return false;

  bool isFromEvent = gloves.GlovesType() == GlovesType::event;
  if (!isFromEvent) return true;
  return GameEventController::IsAvailable && main.current_event->GlovesId() == gloves.id;
}
