// Drawn sprites on disk, so that the next start needn't draw them again. A file that is broken or stale is simply drawn anew;
// those that were used longest ago make room for new ones.
#pragma once
#include "engine/draw/atlas.h"

// `content` is the sprite's source file.
namespace sprite_cache {
std::optional<Pixels> read(std::string_view content, int width, int height);
void write(std::string_view content, const Pixels& pixels);
}  // namespace sprite_cache
