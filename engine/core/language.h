// Functions for texts that people read, in any script. Use engine/core/text.h for names and keys.
//
// Positions in a text are given in bytes. A "character" is what a person sees as one sign. It can consist of
// several code points, like a letter with an accent, or an emoji of a family.
#pragma once
#include "engine/core/base.h"

Text upperCase(std::string_view text);  // "straße" gives "STRASSE"

// Return where the next character ends, or where the previous one begins.
size_t characterEndAfter(const Text& text, size_t place);
size_t characterStartBefore(const Text& text, size_t place);

// Tells how much the backspace key deletes: everything from the returned position to `place`, where the cursor
// is. That is a whole emoji, or else one code point, such as the accent of a letter without the letter.
size_t backspaceStart(const Text& text, size_t place);

size_t letterCount(std::string_view text);  // "Щука" has 4, though it takes 8 bytes
bool isReadable(std::string_view text);     // valid UTF-8 without control characters
