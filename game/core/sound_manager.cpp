#include "game/core/sound_manager.h"

#include "engine/draw/screen.h"
#include "game/core/content/load_path.h"

DESCRIBE_COMPONENT(SoundManager);

namespace {
constexpr float hearingDistance = 100;           // in world units; a sound that far away is silent
}  // namespace

void SoundManager::Initialization() {
  _soundAudioSource = object().add<AudioSource>();
  _soundAudioSource->setLoop(false);
}

// Crates break and figures land together, and two counters tick at once: in one frame an effect is heard as one, only
// harsher.
void SoundManager::PlayOne(const Text& name) {
  auto [last, isFirst] = _playedAt.try_emplace(name, gameClock.real);
  if (!isFirst && std::exchange(last->second, gameClock.real) == gameClock.real) return;
  auto sound = Sound::find(LoadPath::SOUND_DIR + name);
  if (sound && _soundAudioSource) _soundAudioSource->playOnce(sound);
}

void SoundManager::PlayOne(const Text& name, Vec2 position) {
  auto sound = Sound::find(LoadPath::SOUND_DIR + name);
  if (!sound) return;
  auto place = object().addChild("sound");
  place->setWorldPosition(position);
  auto source = place->add<AudioSource>();
  float distance = (position - Screen::current().camera.position()).length();
  source->setVolume(1 - distance / hearingDistance);
  source->setMuted(!_isOnSound);
  source->setSound(sound);
  source->play();
  start([](this auto, Ref<SceneObject> place, double length) -> Task<> {
    co_await realSeconds(length);
    if (place) place->destroy();
  }(place, sound->length()));
}

void SoundManager::PlayMusicLoop(Text name, float fade) {
  if (name.empty()) name = _lastMusicClip;
  if (name.empty() || name == _currentMusicClip) return;
  auto sound = Sound::find(LoadPath::MUSIC_DIR + name);
  if (!sound) return logInfo("AudioClip not found : " + name);

  FadeOutCurrent(fade);
  _musicCurrentAudioSource = object().add<AudioSource>();
  _musicCurrentAudioSource->setLoop(true);
  _musicCurrentAudioSource->setSound(sound);
  _musicCurrentAudioSource->setMuted(!_isOnMusic);
  _fadeIn = start(FadeIn(_musicCurrentAudioSource, fade));
  _lastMusicClip = _currentMusicClip = name;
}

void SoundManager::PlayStop(float fade) {
  FadeOutCurrent(fade);
  _currentMusicClip.clear();
}

// One that still fades from an earlier change goes on to its own end.
void SoundManager::FadeOutCurrent(float fade) {
  _fadeIn.stop();
  if (!_musicCurrentAudioSource) return;
  _musicOutAudioSources.push_back(_musicCurrentAudioSource);
  start(FadeOut(std::exchange(_musicCurrentAudioSource, nullptr), fade));
}

Task<> SoundManager::FadeIn(Ref<AudioSource> source, float fade) {
  source->setVolume(0);
  source->play();
  while (source && fade > 0 && source->volume() < 1) {
    co_await endOfFrame();
    if (source) source->setVolume(source->volume() + static_cast<float>(gameClock.frame) / fade);
  }
  if (source) source->setVolume(1);
}

Task<> SoundManager::FadeOut(Ref<AudioSource> source, float fade) {
  float volume = source->volume();
  while (source && fade > 0 && source->volume() > 0) {
    co_await nextFrame();
    if (source) source->setVolume(source->volume() - volume * static_cast<float>(gameClock.frame) / fade);
  }
  std::erase(_musicOutAudioSources, source);
  if (!source) co_return;
  source->stop();
  source->destroyComponent();
}

List<Ref<AudioSource>> SoundManager::Music() const {
  auto all = _musicOutAudioSources;
  if (_musicCurrentAudioSource) all.push_back(_musicCurrentAudioSource);
  return all;
}

// The player's return is told twice: what plays already goes on where it is.
void SoundManager::Pause(bool state) {
  for (const auto& music : Instance().Music()) {
    if (state) music->pause();
    else if (!music->isPlaying()) music->play();
  }
}

void SoundManager::SetMusic(bool state) {
  auto& sounds = Instance();
  sounds._isOnMusic = state;
  for (const auto& music : sounds.Music()) music->setMuted(!state);
}

void SoundManager::SetSound(bool state) {
  auto& sounds = Instance();
  sounds._isOnSound = state;
  if (sounds._soundAudioSource) sounds._soundAudioSource->setMuted(!state);
}
