#include "game/ui/widgets/error_hint.h"

#include "engine/draw/label.h"
#include "engine/template/template.h"
#include "engine/ui/layout.h"

DESCRIBE_COMPONENT(ErrorHint);

void ErrorHint::started() {
  auto text = object().find("Text");
  hintText = text ? text->get<Label>() : nullptr;
  if (!hintText || !rowShadow || !bgContainer) return;
  layoutNow();
  topPosition = rowShadow->localPosition().y;
  for (int line = 1; line < hintText->lineCount(); ++line) {
    topPosition += marginBetweenLines;
    copyObject(*rowShadow, bgContainer)->setLocalPosition({rowShadow->localPosition().x, topPosition});
  }
}
