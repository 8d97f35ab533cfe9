/*
 * Stores a component's colour and requests a redraw only when it changes.
 */
#include "engine/draw/colored.h"

DESCRIBE(Colored);

void Colored::setColor(const Color& color) {
  if (color_ == color) return;

  color_ = color;
  object().redraw();
}
