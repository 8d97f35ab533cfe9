// A hint whose background grows with its text. The background consists of rows, one for each line of the text.
#pragma once
#include "engine/scene/component.h"

class Label;

class ErrorHint : public Component {
 public:
  COMPONENT(ErrorHint, Component);
  void started() override;

 private:
  FIELD(bgContainer, Ref<SceneObject>);
  FIELD(rowShadow, Ref<SceneObject>);    // the first row; the others are copies of it
  FIELD(marginBetweenLines, float) = 0;  // from one row to the next
  Ref<Label> hintText;                   // the label of the child named "Text"
  float topPosition = 0;                 // where the last row is
};
