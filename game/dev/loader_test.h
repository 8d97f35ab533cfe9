// Starts the game straight into a battle: without the hub, and with the figures of LocationTest.
#pragma once
#include "engine/scene/component.h"
#include "game/battle/battle_controller.h"

class LoaderTest : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(LoaderTest, Component);

  static inline bool isTest = false;             // from then on battles take nothing from downloaded content

  void started() override { run(Start()); }

 private:
  Task<> Start();

  Keep<BattleController> _battleController = makeObject<BattleController>();
};
