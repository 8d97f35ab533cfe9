// The balance that the client reads, too: the files of content/static. Each is read once, into a record of the server's
// own.
#pragma once
#include "engine/core/json.h"
#include "engine/files/files.h"

template <class T>
const T& config() {
  static const T file = [] {
    T read;
    readData(readFile(contentFolder() + "/static/" + read.FileName() + ".json"), read);
    if constexpr (requires { read.OnLoaded(); }) read.OnLoaded();
    return read;
  }();
  return file;
}
