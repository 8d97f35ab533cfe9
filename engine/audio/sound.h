// A sound file that ships with the program or has been downloaded. It is loaded only
// once, however often it is played:
//
//   Ptr<Sound> sound = Sound::find("Sounds/Click");
#pragma once
#include "engine/core/base.h"

class UnpackedSound;

class Sound {
 public:
  // Returns null if no sound file has this path.
  static Ptr<Sound> find(std::string_view path);

  // Only find() calls this. `file` is the content of the sound file.
  Sound(Text path, Text file);

  const Text& path() const { return path_; }
  double length() const { return length_; }      // in seconds; 0 if the file can't be played

 private:
  friend struct Speaker;
  Text path_;
  Text file_;
  double length_;
  std::shared_ptr<UnpackedSound> unpacked_;      // null until the sound is first played
};
