// A hint with a background that fits its text: it has one row for each line of the text. The text
// is the label of the child object named "Text".
#pragma once
#include "engine/scene/component.h"

class ErrorHint : public Component {
 public:
  COMPONENT(ErrorHint, Component);
  void started() override;

 private:
  FIELD(bgContainer, Ref<SceneObject>);
  FIELD(rowShadow, Ref<SceneObject>);    // the first row; the others are copies of it
  FIELD(marginBetweenLines, float) = 0;  // vertical distance from one row to the next; negative
};
