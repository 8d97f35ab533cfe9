// Texts as people read them, in every script.
#pragma once
#include "engine/core/base.h"

Text upperCase(std::string_view text);             // "straße" gives "STRASSE"
// From one gap between letters to the next, in bytes. What is seen as one letter is one: an accent with what carries
// it, a family of emoji.
size_t gapAfter(const Text& text, size_t place);
size_t gapBefore(const Text& text, size_t place);
// How far backspace goes: an accent goes without its letter, an emoji only as a whole.
size_t backspaceFrom(const Text& text, size_t place);
size_t letterCount(std::string_view text);         // "Щука" has four
bool isReadable(std::string_view text);            // valid UTF-8 without control characters
