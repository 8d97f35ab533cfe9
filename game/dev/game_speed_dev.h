// Two buttons that make the game run twice or half as fast. Development builds only.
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
