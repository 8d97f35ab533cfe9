// The catalogue of the content server: a list of all files that can be downloaded. The files of one folder form a
// bundle and are downloaded together, because many small requests would take longer.
//
// The game asks for content by keys. A key is a file's path without its ending: "Prefabs/Backgrounds/harbour_bg".
#pragma once
#include "engine/core/type.h"

struct ContentFile {
  RECORD(ContentFile);
  FIELD(name, Text);                     // without its folder
  FIELD(size, int64_t) = 0;              // in bytes
  FIELD(needs, List<Text>);              // other folders that must be downloaded to show this file
};

struct ContentBundle {
  RECORD(ContentBundle);
  FIELD(folder, Text);                   // its path on the server and in the data folder
  FIELD(sha256, Text);                   // the hash of all files joined together, in lower-case hexadecimal
  FIELD(files, List<ContentFile>);

  int64_t size() const;                  // in bytes
};

struct ContentCatalogue {
  RECORD(ContentCatalogue);
  FIELD(bundles, List<ContentBundle>);

  List<Text> keys() const;
  // Returns the bundles that must be downloaded for this key: the one that contains its file, followed by those
  // that the file needs. The list is empty if the key is unknown.
  List<const ContentBundle*> bundlesOf(std::string_view key) const;
};

// Returns the hash in lower-case hexadecimal.
Text sha256(std::string_view content);
