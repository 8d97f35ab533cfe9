// Shows how much memory the game uses. It is hidden except in development builds.
#pragma once
#include "engine/ui/button.h"

class Label;

class MemoryStats : public Component {
 public:
  COMPONENT(MemoryStats, Component);

  void created() override;
  void fixedStep() override;

 private:
  void OnClickButton();  // shows or hides the numbers
  void OnClickMax();     // opens the debugging screen of the advertisement service

  FIELD(_infoButton, Ref<Button>);
  FIELD(_maxButton, Ref<Button>);
  FIELD(_panel, Ref<SceneObject>);
  FIELD(_text, Ref<Label>);
};
