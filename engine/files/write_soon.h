// Saving in the middle of play, where no frame may wait for the disk.
#pragma once
#include "engine/core/base.h"

// Like writeFile, on another thread. Whoever reads, writes or removes the file meanwhile waits for it, and so does the
// end of the process. Of several contents in a row only the last need be written.
void writeFileSoon(const Text& path, Text content);
// Until all that is under way has been written, of the files whose paths begin so.
void awaitWriting(std::string_view path);
// Whether the last content of this file could not be written. Tells each failure once, and doesn't wait.
bool takeWritingFailure(const Text& path);
