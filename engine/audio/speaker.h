// The device's loudspeaker. Until the program opens it, and where there is none, everything plays silently at no cost.
#pragma once
#include "engine/audio/sound.h"

struct Speaker {
  static bool open();
  static void close();

  // Plays a sound and gives the number of this playing; 0 when it can't be heard anyway.
  static int play(const Ptr<Sound>& sound, bool loop, float volume);
  static bool isPlaying(int playing);
  static void setVolume(int playing, float volume);
  static void pause(int playing, bool on);
  static void stop(int playing);

  static void startReady();          // every frame
};
