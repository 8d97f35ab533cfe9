#include "game/hero/gloves/gloves_offer.h"

#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/events/game_event_controller.h"
#include "game/player/main_pack.h"

bool IsOwnedOrOffered(MainPack& main, const GlovesInfo& gloves) {
  if (main.HasGlove(gloves.id)) return true;
  if (!gloves.IsOn()) return false;

  bool isFromEvent = gloves.GlovesType() == GlovesType::event;
  if (!isFromEvent) return true;
  return GameEventController::IsAvailable && main.current_event->GlovesId() == gloves.id;
}

Text SourceText(const GlovesInfo& gloves) {
  switch (gloves.GlovesType()) {
    case GlovesType::elite:
      return JsonLocalization::Localize("GlovesPopup.EliteGloveReview", {LocalizeKey::GetChestName(gloves.keyword)});
    case GlovesType::friend_: return JsonLocalization::Localize("GlovesPopup.FriendsGloveReview");
    case GlovesType::event: return JsonLocalization::Localize("GlovesPopup.EventGloveReview");
    case GlovesType::jewelry: return JsonLocalization::Localize("GlovesPopup.JewelryGloveReview");
    default: return gloves.GetPrice(0) > 0 ? JsonLocalization::Localize("GlovesPopup.ruby_review") : "";
  }
}
