// Makes what the client downloads from the files of content/download. Each folder is sent as one bundle, and the
// catalogue lists all bundles.
#pragma once
#include "engine/core/base.h"

// Returns the catalogue as JSON. For each file, it also lists the folders of all files that this file needs:
// those that its text names in quotation marks, and what these need in turn.
Text catalogueOf(const Text& folder);
// Returns the contents of all files in a folder, joined to one text.
Text bundleOf(const Text& folder);
