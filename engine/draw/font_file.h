// What a Font consists of. Only font.cpp and letters.cpp include this, so that the libraries'
// headers stay out of all other files.
#pragma once
#include <freetype/freetype.h>
#include <hb.h>

#include "engine/draw/font.h"

struct Font {
  FT_Face face = nullptr;       // for painting
  hb_font_t* shaper = nullptr;  // for choosing and placing glyphs; it measures in the font's own units
  float unit = 0;               // the size of one of the shaper's units if the letter size is 1
  float extraSpaceWidth = 0;    // added to the width of each space if the letter size is 1
};
