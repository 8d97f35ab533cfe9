// The loudspeaker of the device. Game code plays sounds by an AudioSource, which calls this. If the device has no
// sound, or if open() wasn't called, nothing is played and nothing fails.
#pragma once
#include "engine/audio/sound.h"

struct Speaker {
  static bool open();
  static void close();

  // Starts a sound, and returns its number for the functions below. Returns 0 if the sound can't be played. If the
  // sound has ended, the functions below do nothing.
  static int play(const Ptr<Sound>& sound, bool loop, float volume);
  static bool isPlaying(int number);
  static void setVolume(int number, float volume);
  static void pause(int number);
  static void resume(int number);
  static void stop(int number);

  // Called in every frame. Starts the sounds that are unpacked now, and removes those that have ended.
  static void startReady();
};
