// A built-in or downloaded sound, by its path: "Sounds/Click", "Music/Main". Everybody who plays it shares it.
#pragma once
#include "engine/core/base.h"

struct UnpackedSound;

class Sound {
 public:
  // Null when there is no such file.
  static Ptr<Sound> find(std::string_view path);

  Sound(Text path, Text file);

  const Text& path() const { return path_; }
  double length() const { return length_; }      // seconds

 private:
  friend struct Speaker;
  Text path_, file_;
  double length_;
  std::shared_ptr<UnpackedSound> unpacked_;      // since it was first heard
};
