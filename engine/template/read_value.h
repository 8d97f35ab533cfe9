// Reads and copies values of any described type (engine/core/type.h). Templates and styles use it for attributes such
// as `size="320 420"`, `interactable="false"` or `kinds="fire, ice"`.
#pragma once
#include "engine/core/type.h"

// Sets the value from a text. The elements of a list are separated by commas. Returns false if the text doesn't fit
// the type. A single value then doesn't change, but a list may be empty or incomplete.
bool readValue(const Type& type, void* value, std::string_view text);

// Copies a value and all records in it. Later changes in the copy don't affect the original.
void copyValue(const Type& type, void* to, const void* from);

// Returns true if a value of this type must be copied by copyValue(). Types such as List<Ptr<Prize>> contain
// pointers to records. Assigning such a value would copy only the pointers, so that a change in the copy would
// change the original.
bool needsDeepCopy(const Type& type);
