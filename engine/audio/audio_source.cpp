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
  isOn_ = isPaused_ = false;
  own_ = std::move(sound);
}

void AudioSource::play() {
  if (!own_ || !isActive()) return;
  if (isPaused_) {
    Speaker::pause(playing_, false);
    startedAt_ += gameClock.real - pausedAt_;
    isPaused_ = false;
    return;
  }
  Speaker::stop(playing_);
  playing_ = Speaker::play(own_, loop_, heard());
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
  isOn_ = isPaused_ = false;
}

// By the clock, so that it holds for a device without sound, too.
bool AudioSource::isPlaying() const {
  return isOn_ && !isPaused_ && (loop_ || gameClock.real < startedAt_ + own_->length());
}

void AudioSource::playOnce(const Ptr<Sound>& sound) {
  if (!sound || !isActive()) return;
  std::erase_if(once_, [](int playing) { return !Speaker::isPlaying(playing); });
  if (int playing = Speaker::play(sound, false, heard())) once_.push_back(playing);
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
  Speaker::setVolume(playing_, heard());
  for (int playing : once_) Speaker::setVolume(playing, heard());
}
