// A hint whose background grows with its text: one more row for every further line.
#pragma once
#include "engine/scene/component.h"

class Label;

class ErrorHint : public Component {
 public:
  COMPONENT(ErrorHint, Component);
  void started() override;

 private:
  FIELD(bgContainer, Ref<SceneObject>);
  FIELD(rowShadow, Ref<SceneObject>);                      // the first row, copied for the others
  FIELD(marginBetweenLines, float) = 0;
  Ref<Label> hintText;
  float topPosition = 0;
};
