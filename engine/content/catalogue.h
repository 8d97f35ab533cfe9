// What the content server offers: files, and the keys under which the game asks for them.
#pragma once
#include "engine/core/type.h"

struct ContentFile {
  RECORD(ContentFile);
  FIELD(name, Text);                     // its path below the content address and in the data folder
  FIELD(size, int64_t) = 0;
  FIELD(sha256, Text);                   // lower-case hexadecimal
};

struct ContentEntry {
  RECORD(ContentEntry);
  FIELD(key, Text);                      // "Prefabs/Backgrounds/harbour_bg"; references to assets hold it, too
  FIELD(files, List<ContentFile>);
  FIELD(needs, List<Text>);              // other keys without which it can't be shown
};

struct ContentCatalogue {
  RECORD(ContentCatalogue);
  FIELD(entries, List<ContentEntry>);    // in the order in which they are walked

  const ContentEntry* find(std::string_view key) const;
  // The entry and all that it needs, each once.
  List<const ContentEntry*> withNeeds(std::string_view key) const;
};

Text sha256(std::string_view content);
