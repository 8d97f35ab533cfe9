// Writes files on another thread, so that no frame waits for the disk.
#pragma once
#include "engine/core/base.h"

// Like writeFile, but returns at once. The functions of engine/files/files.h that read, write or remove this file
// wait until it is written, and so does the end of the program. If the same file is written again before that, the
// earlier content may be skipped.
void writeFileSoon(const Text& path, Text content);

// Waits until all files are written whose paths begin with `path`.
void awaitWriting(std::string_view path);

// Returns whether the last writeFileSoon() of this file has failed. Returns true only once for each failure.
// Doesn't wait for a file that is still being written.
bool takeWritingFailure(const Text& path);
