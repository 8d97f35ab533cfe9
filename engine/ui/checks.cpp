// Adds a check to checkTemplates(): every sprite that a template names must exist.
#include "engine/draw/sprite.h"
#include "engine/template/template.h"

static TemplateCheck spritesExist(+[](const Sprite& sprite) {
  bool isMissing = sprite && !sprite.exists();
  return isMissing ? fmt::format("no sprite '{}'", sprite.path()) : Text();
});
