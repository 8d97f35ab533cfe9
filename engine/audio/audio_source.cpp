#include "engine/audio/audio_source.h"

#include "engine/audio/speaker.h"

DESCRIBE_COMPONENT(AudioSource);

void AudioSource::activated() {
  if (sound_.empty()) return;
  setSound(sound_);
  play();
}

void AudioSource::setSound(Ptr<Sound> sound) {
  if (mainSound_ == sound) return;

  Speaker::stop(mainPlayback_);
  isStarted_ = false;
  isPaused_ = false;
  mainSound_ = std::move(sound);
}

void AudioSource::play() {
  if (!mainSound_ || !isActive()) return;

  if (isPaused_) resume();
  else startAgain();
}

void AudioSource::resume() {
  Speaker::resume(mainPlayback_);
  startedAt_ += gameClock.real - pausedAt_;      // isPlaying() must not count the pause
  isPaused_ = false;
}

// Starts the main sound from its beginning.
void AudioSource::startAgain() {
  Speaker::stop(mainPlayback_);
  mainPlayback_ = Speaker::play(mainSound_, loop_, audibleVolume());
  startedAt_ = gameClock.real;
  isStarted_ = true;
}

void AudioSource::pause() {
  if (!isPlaying()) return;

  Speaker::pause(mainPlayback_);
  pausedAt_ = gameClock.real;
  isPaused_ = true;
}

void AudioSource::stop() {
  Speaker::stop(mainPlayback_);
  for (int number : oncePlaybacks_) Speaker::stop(number);
  oncePlaybacks_.clear();
  isStarted_ = false;
  isPaused_ = false;
}

// Returns whether the main sound is being played. This is computed from the clock, so that the game behaves in the
// same way on a device without sound.
bool AudioSource::isPlaying() const {
  if (!isStarted_ || isPaused_) return false;
  return loop_ || gameClock.real < startedAt_ + mainSound_->length();
}

void AudioSource::playOnce(const Ptr<Sound>& sound) {
  if (!sound || !isActive()) return;

  std::erase_if(oncePlaybacks_, [](int number) { return !Speaker::isPlaying(number); });
  int number = Speaker::play(sound, /*loop=*/false, audibleVolume());
  if (number) oncePlaybacks_.push_back(number);
}

void AudioSource::setVolume(float volume) {
  volume_ = std::clamp(volume, 0.f, 1.f);
  applyVolume();
}

void AudioSource::setMuted(bool on) {
  muted_ = on;
  applyVolume();
}

void AudioSource::applyVolume() const {
  Speaker::setVolume(mainPlayback_, audibleVolume());
  for (int number : oncePlaybacks_) Speaker::setVolume(number, audibleVolume());
}
