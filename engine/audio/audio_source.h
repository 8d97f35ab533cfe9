// A component that plays sounds. It has one main sound, which can be looped and paused. In addition, playOnce()
// plays any number of short sounds at the same time:
//
//   source->setSound("Music/Menu");
//   source->setLoop(true);
//   source->play();
//   source->playOnce("Sounds/Click");
//
// A muted source continues to play silently.
#pragma once
#include "engine/audio/sound.h"
#include "engine/scene/component.h"

class AudioSource : public Component {
 public:
  COMPONENT(AudioSource, Component);

  // ---- The main sound

  void setSound(Ptr<Sound> sound);
  void setSound(const Text& path) { setSound(Sound::find(path)); }
  const Ptr<Sound>& sound() const { return mainSound_; }
  double length() const { return mainSound_ ? mainSound_->length() : 0; }
  void play();                       // starts from the beginning, or continues a paused sound
  void pause();
  bool isPlaying() const;
  bool loop() const { return loop_; }
  void setLoop(bool on) { loop_ = on; }          // takes effect at the next play()

  // ---- Short sounds

  void playOnce(const Ptr<Sound>& sound);
  void playOnce(const Text& path) { playOnce(Sound::find(path)); }

  // ---- The main sound and all short sounds

  void stop();
  float volume() const { return volume_; }
  void setVolume(float volume);                  // 0 to 1
  bool isMuted() const { return muted_; }
  void setMuted(bool on);

 private:
  void activated() override;
  void deactivated() override { stop(); }

  void startAgain();
  void resume();
  float audibleVolume() const { return muted_ ? 0 : volume_; }
  void applyVolume() const;

  FIELD(sound_, Text);               // the path of a sound that begins whenever the object becomes active
  FIELD(loop_, bool) = false;
  FIELD(volume_, float) = 1;
  FIELD(muted_, bool) = false;

  Ptr<Sound> mainSound_;
  int mainPlayback_ = 0;             // the number that Speaker::play() gave to the main sound
  List<int> oncePlaybacks_;          // the numbers that Speaker::play() gave to the sounds of playOnce()
  bool isStarted_ = false;           // the main sound was started and not stopped; it may have ended by itself
  bool isPaused_ = false;
  double startedAt_ = 0;             // real time
  double pausedAt_ = 0;
};
