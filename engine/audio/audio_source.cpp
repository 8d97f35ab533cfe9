#include "engine/audio/audio_source.h"

#include "engine/audio/speaker.h"

DESCRIBE_COMPONENT(AudioSource);

void AudioSource::activated() {
  if (sound_.empty()) return;
  setSound(sound_);
  play();
}

void AudioSource::setSound(Ptr<Sound> sound) {
  if (own_ == sound) return;

  Speaker::stop(playing_);
  isOn_ = false;
  isPaused_ = false;
  own_ = std::move(sound);
}

// Continues a paused sound. Otherwise starts the sound from its beginning.
void AudioSource::play() {
  if (!own_ || !isActive()) return;

  if (isPaused_) {
    Speaker::pause(playing_, false);
    startedAt_ += gameClock.real - pausedAt_;      // isPlaying() must not count the pause
    isPaused_ = false;
    return;
  }

  Speaker::stop(playing_);
  playing_ = Speaker::play(own_, loop_, audibleVolume());
  startedAt_ = gameClock.real;
  isOn_ = true;
}

void AudioSource::pause() {
  if (!isPlaying()) return;

  Speaker::pause(playing_, true);
  pausedAt_ = gameClock.real;
  isPaused_ = true;
}

void AudioSource::stop() {
  Speaker::stop(playing_);
  for (int playing : once_) Speaker::stop(playing);
  once_.clear();
  isOn_ = false;
  isPaused_ = false;
}

// Computes this from the clock instead of asking the Speaker. So the result is the same on a device without
// sound, and the game behaves in the same way there.
bool AudioSource::isPlaying() const {
  if (!isOn_ || isPaused_) return false;
  return loop_ || gameClock.real < startedAt_ + own_->length();
}

void AudioSource::playOnce(const Ptr<Sound>& sound) {
  if (!sound || !isActive()) return;

  std::erase_if(once_, [](int playing) { return !Speaker::isPlaying(playing); });
  int playing = Speaker::play(sound, /*loop=*/false, audibleVolume());
  if (playing) once_.push_back(playing);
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
  Speaker::setVolume(playing_, audibleVolume());
  for (int playing : once_) Speaker::setVolume(playing, audibleVolume());
}
