// How the player sees the world: whole in the menus, close by in battle.
#pragma once
#include "engine/draw/screen.h"

struct BattleCamera {
  static void InitMenu() {
    auto& camera = Screen::current().camera;
    camera.setPosition({});
    camera.setSize(0);
  }
};
