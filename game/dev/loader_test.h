// Starts the game with a battle, without the main menu. The battle shows the fighters of LocationTest.
#pragma once
#include "engine/scene/component.h"
#include "game/battle/battle_controller.h"

class LoaderTest : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(LoaderTest, Component);

  static inline bool isTest = false;  // if true, battles use no downloaded content

  void started() override { run(Start()); }

 private:
  Task<> Start();
  Task<> StartBattle();

  Keep<BattleController> _battleController = makeObject<BattleController>();
};
