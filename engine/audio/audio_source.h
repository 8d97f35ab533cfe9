// Plays sounds: one of its own, which can be looped and paused, and any number of short ones over it. A muted source
// goes on silently, so that it can be heard again in the middle.
#pragma once
#include "engine/audio/sound.h"
#include "engine/scene/component.h"

class AudioSource : public Component {
 public:
  COMPONENT(AudioSource, Component);

  void setSound(Ptr<Sound> sound);
  void setSound(const Text& path) { setSound(Sound::find(path)); }
  const Ptr<Sound>& sound() const { return own_; }
  double length() const { return own_ ? own_->length() : 0; }

  void play();                       // from the beginning, or from where it was paused
  void pause();
  void stop();                       // all that it plays
  bool isPlaying() const;            // its own sound
  void playOnce(const Ptr<Sound>& sound);
  void playOnce(const Text& path) { playOnce(Sound::find(path)); }

  bool loop() const { return loop_; }
  void setLoop(bool on) { loop_ = on; }          // from the next play() on
  float volume() const { return volume_; }
  void setVolume(float volume);                  // 0 to 1
  bool isMuted() const { return muted_; }
  void setMuted(bool on);

  void activated() override;
  void deactivated() override { stop(); }

 private:
  float heard() const { return muted_ ? 0 : volume_; }
  void applyVolume() const;

  FIELD(sound_, Text);               // played whenever the object is shown
  FIELD(loop_, bool) = false;
  FIELD(volume_, float) = 1;
  FIELD(muted_, bool) = false;

  Ptr<Sound> own_;
  int playing_ = 0;                  // on the loudspeaker
  List<int> once_;
  bool isOn_ = false, isPaused_ = false;
  double startedAt_ = 0, pausedAt_ = 0;          // real time
};
