// The content that the client downloads while the player plays, from content/download. Each folder is sent as one
// bundle. The catalogue lists all bundles with their files.
#pragma once
#include "engine/core/base.h"

// Returns the catalogue of this folder as JSON. It also tells for each file which other bundles the client needs
// to show it.
Text catalogueOf(const Text& folder);
// Returns one bundle: the contents of all files in this folder, joined together.
Text bundleOf(const Text& folder);
