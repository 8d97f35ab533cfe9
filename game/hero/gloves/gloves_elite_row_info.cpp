/*
 * Fills the row about the source of the gloves with a picture, a text and a button caption, chosen
 * by the type of the gloves. Init() sets up the button, then ShowSource() picks the three values
 * and hands them to Show(). The text comes from SourceText(), which GlovesInfoPopup uses too.
 */
#include "game/hero/gloves/gloves_elite_row_info.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/hero/gloves/gloves_offer.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(GlovesEliteRowInfo);

namespace {
// Returns the resource that the player collects for the gloves of the current event.
ResourceType EventMaterial() {
  // This depends on the event in the player's own data, not on the gloves in the row.
  bool isHunt = MainServerData::Own()->current_event->EventType() == GameEventType::hunt;
  return isHunt ? ResourceType::gold_parts : ResourceType::gloves_resource;
}
}  // namespace

void GlovesEliteRowInfo::Init(const GlovesInfo& entry, std::function<void(int)> clickOpen) {
  show(_openButton, clickOpen != nullptr);
  // The click comes after Init() has returned, so the handler keeps copies of the function and the
  // id, not the reference `entry`. Calling an empty `clickOpen` would throw, which is why its
  // button is hidden.
  setClick(_openButton, this, [clickOpen, id = entry.id] { clickOpen(id); });
  ShowSource(entry);
}

// Shows where the player can get gloves of this type.
void GlovesEliteRowInfo::ShowSource(const GlovesInfo& entry) {
  const auto& icons = IconSetting::Icons();
  auto text = [](const char* key) { return JsonLocalization::Localize(key); };
  Text source = SourceText(entry);

  switch (entry.GlovesType()) {
    case GlovesType::elite: return Show(icons.chestIcon.Get(entry.ChestType()), source, text("Button.VisitShop"));
    case GlovesType::friend_: return Show(icons.glovesIcon.envelope, source, text("Global.Friends"));
    case GlovesType::event:
      return Show(icons.resourcePad.Get(EventMaterial()), source, text("GlovesPopup.info.event_button"));
    case GlovesType::jewelry:  // the only type whose texts are in capitals
      return Show(icons.chestIcon.Get(ChestType::jewelry), upperCase(source),
                  upperCase(text("HeroPage.collection_button")));
    // For other types, the picture and both texts stay as they were.
    default: return;
  }
}

void GlovesEliteRowInfo::Show(const Sprite& icon, const Text& review, const Text& button) {
  showSprite(_iconImage, icon);
  setText(_reviewText, review);
  setText(_buttonText, button);
}
