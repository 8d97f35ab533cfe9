// Tests where tooltips appear. Each button shows the same tooltip beside itself.
#pragma once
#include "engine/ui/button.h"

class TooltipTest : public Component {
 public:
  COMPONENT(TooltipTest, Component);
  void started() override;

 private:
  FIELD(_buttons, List<Ref<Button>>);
  FIELD(_message, Text);
  FIELD(_sprite, Sprite);
};
