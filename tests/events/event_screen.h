// The test bed for events: the running game on its home page, which shows the banners of the events.
//
//   Start("level 30");                // orders for the server, with "|" between them
//   Reload("until hunt inprogress");  // gives one more order, and lets the client load its state again
#pragma once
#include "tests/running_game.h"

struct EventScreen : RunningGame {
  void Start(const Text& orders) {
    RunningGame::Start(orders);
    Play("wait MainHomePage 20|pass 1");
  }
  void Reload(const Text& order) {
    server.order(order);
    PopupManager::CloseAll();
    MainController::Instance().InitMain();
    Play("wait MainHomePage 20|pass 1");

    // Popups that open by themselves may lie over the home page.
    while (!PopupManager::GetLastPopup()->object().find("_bannerEventLoader")) PopupManager::GetLastPopup()->Close();
  }
};
