// Downloadable content as it travels, made from the files themselves.
#pragma once
#include "engine/core/base.h"

// A file needs whatever its text names in quotation marks, and what that needs.
Text catalogueOf(const Text& folder);
// The files of one folder, one after the other.
Text bundleOf(const Text& folder);
