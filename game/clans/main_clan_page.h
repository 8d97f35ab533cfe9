// The clan's page of the main menu.
#pragma once
#include "game/ui/popups/popup_page.h"

class MainClanPage : public PopupPage {
 public:
  COMPONENT(MainClanPage, PopupPage);

  void Open() {}
  void OnOpen() override {}
  void OnClose() override {}
};
