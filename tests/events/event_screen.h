// The test bed for events: the whole game, on its home page. The banner of an event is shown there.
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

    // Close popups until the home page is on top. Only the home page has this banner.
    while (!Part("_bannerEventLoader")) PopupManager::GetLastPopup()->Close();
  }
};
