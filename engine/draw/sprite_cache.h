// Drawn sprites on disk, so that the next start needn't draw them again. A file that is broken or stale is simply drawn anew.
#pragma once
#include "engine/draw/atlas.h"

class SpriteCache {
 public:
  static void setFolder(const Text& folder);
  // `content` is the sprite's source file.
  static std::optional<Pixels> read(std::string_view content, int width, int height);
  static void write(std::string_view content, const Pixels& pixels);
};
