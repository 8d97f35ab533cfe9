/*
 * Answers two questions from the settings of the gloves: whether a player gets to see them, and
 * which text names their source. Only the first answer also depends on the player's data.
 */
#include "game/hero/gloves/gloves_offer.h"

#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/events/game_event_controller.h"
#include "game/player/main_pack.h"

namespace {
// Returns a text about the chest that contains these gloves.
Text ChestText(const GlovesInfo& gloves) {
  Text chestName = LocalizeKey::GetChestName(gloves.keyword);  // the chest has the same keyword as the gloves
  return JsonLocalization::Localize("GlovesPopup.EliteGloveReview", {chestName});
}
}  // namespace

bool IsOwnedOrOffered(MainPack& main, const GlovesInfo& gloves) {
  // Ownership comes first, so owned gloves stay visible when they are switched off or their event
  // has ended.
  if (main.HasGlove(gloves.id)) return true;
  if (!gloves.IsOn()) return false;

  bool isFromEvent = gloves.GlovesType() == GlovesType::event;
  if (!isFromEvent) return true;
  // `current_event` is read only if IsAvailable holds. With event gloves 7, an event for gloves 8
  // gives false.
  return GameEventController::IsAvailable && main.current_event->GlovesId() == gloves.id;
}

Text SourceText(const GlovesInfo& gloves) {
  switch (gloves.GlovesType()) {
    case GlovesType::elite: return ChestText(gloves);
    case GlovesType::friend_: return JsonLocalization::Localize("GlovesPopup.FriendsGloveReview");
    case GlovesType::event: return JsonLocalization::Localize("GlovesPopup.EventGloveReview");
    case GlovesType::jewelry: return JsonLocalization::Localize("GlovesPopup.JewelryGloveReview");
    default: break;
  }

  // A price of 0 gives an empty text, and GlovesInfoPopup then hides the source.
  bool isSoldForRubies = gloves.GetPrice(/*level=*/0) > 0;
  return isSoldForRubies ? JsonLocalization::Localize("GlovesPopup.ruby_review") : "";
}
