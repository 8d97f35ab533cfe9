// The boxes of a workshop that the player has won.
#pragma once
#include "game/core/item_data.h"
#include "game/ui/popups/popup.h"

// LATER: its boxes and its template; without one the battle goes straight back to the menu.
class PartsChestPopup : public Popup {
 public:
  using Opened = std::function<void(const List<Ptr<AwardItem>>& prizes)>;      // none when it has stayed shut
  COMPONENT(PartsChestPopup, Popup);

  void Init(int /*adsOpenedToday*/, const std::function<void(ChestOpenType, Opened)>& /*openChest*/) {}
};
