/*
 * Copies `color` to the image; changing `color` later needs another changeColor() call.
 */
#include "game/ui/widgets/name_pad.h"

#include "engine/draw/image.h"

DESCRIBE_COMPONENT(NamePad);

void NamePad::changeColor() {
  if (auto image = get<Image>()) image->setColor(color);
}
