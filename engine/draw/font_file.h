// What lies behind a Font: the file, open for shaping and for painting. Only the sources of the fonts include this.
#pragma once
#include <freetype/freetype.h>
#include <hb.h>

#include "engine/draw/font.h"

struct Font {
  FT_Face face = nullptr;
  hb_font_t* shaper = nullptr;         // measures in the font's own units
  float unit = 0;                      // one of those, as a share of the letter size
  float widerSpaces = 0;               // by this share of the letter size
};
