// Writes files on another thread, so that no frame waits for the disk.
#pragma once
#include "engine/core/base.h"

// Writes a whole file like writeFile(), but returns at once. The functions of engine/files/files.h that read, write
// or remove this file first wait until the content is written. So does the end of the program. If writeFileSoon()
// is called again for the same file, the earlier content may be skipped.
void writeFileSoon(const Text& path, Text content);

// Waits until all files are written whose paths begin with `path`.
void awaitWriting(std::string_view path);

// Returns whether the last writeFileSoon() of this file has failed. Returns true only once for each failure. If the
// file is still being written, returns false.
bool takeWritingFailure(const Text& path);
