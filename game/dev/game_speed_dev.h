// Two buttons that double or halve the speed of the game. They are hidden except in development builds.
#pragma once
#include "engine/ui/button.h"

class GameSpeedDev : public Component {
 public:
  COMPONENT(GameSpeedDev, Component);
  void created() override;

 private:
  FIELD(_upButton, Ref<Button>);
  FIELD(_downButton, Ref<Button>);
};
