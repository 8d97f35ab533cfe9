#include "game/config/assets/setting.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"

// Reads the record from the file that has the name of its type. Returns false if the file is missing or damaged.
bool setting::load(void* record, const Type& type) {
  auto name = Text("Settings/") + type.name;
  auto path = resourceFile(name, ".json");
  if (path.empty()) {
    logError("Not found settings: " + name);
    return false;
  }

  try {
    readData(readFile(path), record, type);
    return true;
  } catch (const BadData& error) {
    logError(name + ": " + error.what());
    return false;
  }
}
