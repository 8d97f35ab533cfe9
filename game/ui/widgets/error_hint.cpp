#include "game/ui/widgets/error_hint.h"

#include "engine/draw/label.h"
#include "engine/template/template.h"
#include "engine/ui/layout.h"

DESCRIBE_COMPONENT(ErrorHint);

// Copies the first row of the background for each further line of the text.
void ErrorHint::started() {
  auto text = object().find("Text");
  auto hintText = text ? text->get<Label>() : nullptr;
  if (!hintText || !rowShadow || !bgContainer) return;

  layoutNow();  // before that, the label doesn't know how many lines it has
  auto [x, topPosition] = rowShadow->localPosition();
  for (int line = 1; line < hintText->lineCount(); ++line) {
    topPosition += marginBetweenLines;  // negative, because the next row is lower
    copyObject(*rowShadow, bgContainer)->setLocalPosition({x, topPosition});
  }
}
