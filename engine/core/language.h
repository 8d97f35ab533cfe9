// Functions for texts that people read, in any script. Use engine/core/text.h for names and keys.
//
// Positions in a text are given in bytes. A "character" is what a person sees as one sign. It can consist of
// several code points, like a letter with an accent, or an emoji of a family.
#pragma once
#include "engine/core/base.h"

Text upperCase(std::string_view text);  // "straße" gives "STRASSE"

size_t characterEndAfter(const Text& text, size_t place);         // the end of the character that follows `place`
size_t characterStartBefore(const Text& text, size_t place);      // the start of the character in front of `place`

// Returns where the text begins that the backspace key deletes. This text ends at the cursor. An emoji is deleted
// as a whole. Of other characters, the key deletes only the last code point: if a letter and its accent are two
// code points, only the accent.
size_t backspaceStart(const Text& text, size_t cursor);

size_t letterCount(std::string_view text);  // "Щука" has 4, though it takes 8 bytes
bool isReadable(std::string_view text);     // valid UTF-8 without control characters
