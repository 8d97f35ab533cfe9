// The shop's page of the main menu.
#pragma once
#include "game/core/enums.h"
#include "game/ui/popups/popup_page.h"

class ShopPopupPage : public PopupPage {
 public:
  COMPONENT(ShopPopupPage, PopupPage);

  // Empty shelves, until the goods have arrived.
  void Open() {}
  void SelectMenu(ShopMenuType /*menu*/) {}
  void OnOpen() override { SetResourceBar(); }
  void OnClose() override {}
};
