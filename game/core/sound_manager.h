// Music and sound effects: one looping track at a time, each passing softly into the next, and any number of short
// effects over it. The player's two switches only mute, so that a track goes on where it is when it is heard again.
#pragma once
#include "engine/audio/audio_source.h"
#include "game/core/app_sounds.h"
#include "game/core/singleton_component.h"

class SoundManager : public SingletonComponent<SoundManager> {
 public:
  COMPONENT(SoundManager, Component);

  static void PlaySound(const Text& name) { Instance().PlayOne(name); }
  static void PlaySound(const Text& name, Vec2 position) { Instance().PlayOne(name, position); }  // quieter from afar

  // Fade times are seconds of game time.
  static void PlayMusic(const Text& name, float fade) { Instance().PlayMusicLoop(name, fade); }
  static void StopMusic(float fade) { Instance().PlayStop(fade); }
  static void ResumeMusic(float fade) { Instance().PlayMusicLoop("", fade); }  // the last track again
  static bool IsPlayMusic(const Text& name) { return Instance()._currentMusicClip == name; }
  static void Pause(bool state);

  static void SetMusic(bool state);
  static void SetSound(bool state);
  static bool IsOnSound() { return Instance()._isOnSound; }

  virtual void Initialization();

 private:
  void PlayOne(const Text& name);
  void PlayOne(const Text& name, Vec2 position);
  void PlayMusicLoop(Text name, float fade);
  void PlayStop(float fade);
  void FadeOutCurrent(float fade);
  Task<> FadeIn(Ref<AudioSource> source, float fade);
  Task<> FadeOut(Ref<AudioSource> source, float fade);
  List<Ref<AudioSource>> Music() const;

  Ref<AudioSource> _soundAudioSource;
  Ref<AudioSource> _musicCurrentAudioSource;
  List<Ref<AudioSource>> _musicOutAudioSources;  // the tracks that are fading away
  Routine _fadeIn;
  Map<Text, double> _playedAt;  // in real time, by effect
  bool _isOnMusic = true;
  bool _isOnSound = true;
  Text _currentMusicClip, _lastMusicClip;
};
