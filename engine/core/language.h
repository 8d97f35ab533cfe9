// Texts as people read them, in every script.
#pragma once
#include "engine/core/base.h"

Text upperCase(std::string_view text);             // "straße" gives "STRASSE"
size_t letterCount(std::string_view text);         // "Щука" has four
bool isReadable(std::string_view text);            // valid UTF-8 without control characters
