// What must hold in every template besides its form.
#include "engine/draw/sprite.h"
#include "engine/template/template.h"

static TemplateCheck spritesExist(+[](const Sprite& sprite) {
  return !sprite || sprite.exists() ? Text() : fmt::format("no sprite '{}'", sprite.path());
});
