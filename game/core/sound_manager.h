// SoundManager plays the music and the sound effects. Several effects can play at the same time. The music is one
// track that plays in a loop. When another track is chosen, it fades in while the old one fades out.
//
//   SoundManager::PlayMusic(AppSounds::BattleMusic, fade);
//   SoundManager::PlaySound("Coins_prize");
//
// If the player switches the music off in the settings, the track continues silently. So it doesn't start from
// its beginning when the player switches the music on again.
#pragma once
#include "engine/audio/audio_source.h"
#include "game/core/app_sounds.h"
#include "game/core/singleton_component.h"

class SoundManager : public SingletonComponent<SoundManager> {
 public:
  COMPONENT(SoundManager, Component);

  // Call this once before the first sound.
  virtual void Initialization();

  static void PlaySound(const Text& name) { Instance().PlayOne(name); }
  // The sound is quieter if `position` is far from the camera.
  static void PlaySound(const Text& name, Vec2 position) { Instance().PlayOne(name, position); }

  // `fade` is the time in seconds (of game time) that the music takes to fade in or out.
  static void PlayMusic(const Text& name, float fade) { Instance().PlayMusicLoop(name, fade); }
  static void StopMusic(float fade) { Instance().PlayStop(fade); }
  static void ResumeMusic(float fade) { Instance().PlayMusicLoop("", fade); }    // starts the last track again
  static bool IsPlayMusic(const Text& name) { return Instance()._currentMusicClip == name; }

  // Pauses the music (true), or continues it.
  static void Pause(bool state);

  // Switch the music or the sound effects on or off. The player does this in the settings.
  static void SetMusic(bool state);
  static void SetSound(bool state);
  static bool IsOnSound() { return Instance()._isOnSound; }

 private:
  // The static functions call these on the only SoundManager.
  void PlayOne(const Text& name);
  void PlayOne(const Text& name, Vec2 position);

  void PlayMusicLoop(Text name, float fade);     // an empty name stands for the last track
  void StartTrack(const Ptr<Sound>& track, float fade);
  void PlayStop(float fade);
  void FadeOutCurrent(float fade);
  Task<> FadeIn(Ref<AudioSource> source, float fade);
  Task<> FadeOut(Ref<AudioSource> source, float fade);
  List<Ref<AudioSource>> AllMusicSources() const;

  // The effects.
  bool _isOnSound = true;
  Ref<AudioSource> _soundAudioSource;
  Map<Text, double> _playedAt;           // by effect: the value of gameClock.real when it was last played

  // The music.
  bool _isOnMusic = true;
  Ref<AudioSource> _musicCurrentAudioSource;
  List<Ref<AudioSource>> _musicOutAudioSources;  // the earlier tracks that are still fading out
  Routine _fadeIn;
  Text _currentMusicClip;                        // empty while no music plays
  Text _lastMusicClip;                           // stays after the end of the music, for ResumeMusic()
};
