// Starts the game straight into a battle: without the hub, and with the figures of LocationTest.
#pragma once
#include "engine/scene/component.h"

class LoaderTest : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(LoaderTest, Component);

  static inline bool isTest = false;             // from then on battles take nothing from downloaded content
  // Battles join: fetches a battle and starts it; false when the server gives none.
  static inline Task<bool> (*StartBattle)() = nullptr;

  void started() override { run(Start()); }

 private:
  Task<> Start();
};
