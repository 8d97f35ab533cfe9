// A text as the value of any described type: attributes of templates, styles.
#pragma once
#include "engine/core/type.h"

// False, and the value stays, when the text doesn't fit. Lists of plain values are separated by commas.
bool readValue(const Type& type, void* value, std::string_view text);

// Copies a value with all it holds, so that two records never share a Ptr.
void copyValue(const Type& type, void* to, const void* from);
