// The running game at its home page, where the events have their banners.
#pragma once
#include "tests/running_game.h"

struct EventScreen : RunningGame {
  void Start(const Text& orders) {
    for (const auto& order : StringExtensions::ToStrings(orders, '|')) server.order(order);
    scene = Template("Prefabs/StartScene").instantiate(Screen::current().canvas());
    Play("wait MainHomePage 20|pass 1");
  }
  void Reload(const Text& order) {
    server.order(order);
    PopupManager::CloseAll();
    MainController::Instance().InitMain();
    Play("wait MainHomePage 20|pass 1");
    while (!PopupManager::GetLastPopup()->object().find("_bannerEventLoader")) PopupManager::GetLastPopup()->Close();
  }
};
