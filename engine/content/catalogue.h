// What the content server offers. The files of one folder travel together: many small ones would each have to be asked
// for.
#pragma once
#include "engine/core/type.h"

struct ContentFile {
  RECORD(ContentFile);
  FIELD(name, Text);                     // in its folder
  FIELD(size, int64_t) = 0;
  FIELD(needs, List<Text>);              // other folders without which it can't be shown
};

struct ContentBundle {
  RECORD(ContentBundle);
  FIELD(folder, Text);                   // its path below the content address and in the data folder
  FIELD(sha256, Text);                   // of all its files, one after the other; lower-case hexadecimal
  FIELD(files, List<ContentFile>);

  int64_t size() const;
};

// The game asks by keys: a file's path without its ending, "Prefabs/Backgrounds/harbour_bg". References to assets hold
// them, too.
struct ContentCatalogue {
  RECORD(ContentCatalogue);
  FIELD(bundles, List<ContentBundle>);

  List<Text> keys() const;               // in the order of the catalogue
  // The bundles of a key and of all that it needs, each once; none for an unknown key.
  List<const ContentBundle*> bundlesOf(std::string_view key) const;
};

Text sha256(std::string_view content);
