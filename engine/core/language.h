// Functions for texts that people read, in any script. Use engine/core/text.h for names and keys.
//
// Positions in a text are given in bytes. A "character" is what the reader sees as one: an accented letter, or an
// emoji that is composed of several others.
#pragma once
#include "engine/core/base.h"

Text upperCase(std::string_view text);  // "straße" gives "STRASSE"

// Return where the next character ends, or where the previous one begins.
size_t characterEndAfter(const Text& text, size_t place);
size_t characterStartBefore(const Text& text, size_t place);

// Returns where the part begins that the backspace key removes. It removes an accent but keeps its letter; an emoji
// is removed as a whole.
size_t backspaceStart(const Text& text, size_t place);

size_t letterCount(std::string_view text);  // "Щука" has 4, though it takes 8 bytes
bool isReadable(std::string_view text);     // valid UTF-8 without control characters
