// The catalogue of downloadable content, made from the files themselves.
#pragma once
#include "engine/core/base.h"

// Files that differ in their ending only stand under one key. An entry needs whatever its texts name in quotation marks.
Text catalogueOf(const Text& folder);
