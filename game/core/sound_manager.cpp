#include "game/core/sound_manager.h"

#include "engine/draw/screen.h"
#include "game/core/content/load_path.h"

DESCRIBE_COMPONENT(SoundManager);

namespace {
constexpr float hearingDistance = 100;   // in world units; a sound that far away is silent

Task<> DestroyAfter(Ref<SceneObject> object, double delay) {
  co_await realSeconds(delay);
  if (object) object->destroy();
}

// A sound is quieter if it is far from the camera.
float VolumeAt(Vec2 position) {
  float distance = (position - Screen::current().camera.position()).length();
  return 1 - distance / hearingDistance;  // setVolume() replaces negative values by 0
}
}  // namespace

void SoundManager::Initialization() {
  _soundAudioSource = object().add<AudioSource>();
  _soundAudioSource->setLoop(false);
}

// Plays each effect only once in a frame. If several blocks break in the same frame, playing the same sound
// several times at once would only be louder and harsher.
void SoundManager::PlayOne(const Text& name) {
  double thisFrame = gameClock.real;
  auto lastPlayed = _playedAt.find(name);
  bool hasPlayedInThisFrame = lastPlayed != _playedAt.end() && lastPlayed->second == thisFrame;
  if (hasPlayedInThisFrame) return;
  _playedAt[name] = thisFrame;

  auto sound = Sound::find(LoadPath::SOUND_DIR + name);
  if (sound && _soundAudioSource) _soundAudioSource->playOnce(sound);
}

// Each sound gets an AudioSource of its own, because the volume depends on the position. The source is destroyed
// when the sound has ended.
void SoundManager::PlayOne(const Text& name, Vec2 position) {
  auto sound = Sound::find(LoadPath::SOUND_DIR + name);
  if (!sound) return;

  auto soundObject = object().addChild("sound");
  soundObject->setWorldPosition(position);

  auto source = soundObject->add<AudioSource>();
  source->setVolume(VolumeAt(position));
  source->setMuted(!_isOnSound);
  source->setSound(sound);
  source->play();

  start(DestroyAfter(soundObject, sound->length()));
}

// Fades from the current track to another one. An empty name stands for the track that was played last.
void SoundManager::PlayMusicLoop(Text name, float fade) {
  if (name.empty()) name = _lastMusicClip;
  if (name.empty() || name == _currentMusicClip) return;

  auto sound = Sound::find(LoadPath::MUSIC_DIR + name);
  if (!sound) return logInfo("AudioClip not found : " + name);

  FadeOutCurrent(fade);
  StartTrack(sound, fade);
  _currentMusicClip = name;
  _lastMusicClip = name;  // unlike _currentMusicClip, it stays when the music stops, so that the track can be resumed
}

void SoundManager::StartTrack(const Ptr<Sound>& track, float fade) {
  _musicCurrentAudioSource = object().add<AudioSource>();
  _musicCurrentAudioSource->setLoop(true);
  _musicCurrentAudioSource->setSound(track);
  _musicCurrentAudioSource->setMuted(!_isOnMusic);
  _fadeIn = start(FadeIn(_musicCurrentAudioSource, fade));
}

void SoundManager::PlayStop(float fade) {
  FadeOutCurrent(fade);
  _currentMusicClip.clear();
}

// Fades out the current track. Earlier tracks that are already fading out are not affected.
void SoundManager::FadeOutCurrent(float fade) {
  _fadeIn.stop();
  if (!_musicCurrentAudioSource) return;

  auto source = _musicCurrentAudioSource;
  _musicCurrentAudioSource = nullptr;
  _musicOutAudioSources.push_back(source);
  start(FadeOut(source, fade));
}

// Raises the volume from 0 to 1 within `fade` seconds. Does nothing more if the source is destroyed meanwhile.
Task<> SoundManager::FadeIn(Ref<AudioSource> source, float fade) {
  source->setVolume(0);
  source->play();

  while (fade > 0 && source->volume() < 1) {
    co_await endOfFrame();
    if (!source) co_return;

    float step = static_cast<float>(gameClock.frame) / fade;
    source->setVolume(source->volume() + step);
  }
  source->setVolume(1);
}

// Lowers the volume to 0 within `fade` seconds, and then removes the source.
Task<> SoundManager::FadeOut(Ref<AudioSource> source, float fade) {
  float startVolume = source->volume();

  while (fade > 0 && source->volume() > 0) {
    co_await nextFrame();
    if (!source) break;  // it was destroyed meanwhile

    float step = startVolume * static_cast<float>(gameClock.frame) / fade;
    source->setVolume(source->volume() - step);
  }

  std::erase(_musicOutAudioSources, source);
  if (!source) co_return;
  source->stop();
  source->destroyComponent();
}

List<Ref<AudioSource>> SoundManager::AllMusicSources() const {
  auto sources = _musicOutAudioSources;
  if (_musicCurrentAudioSource) sources.push_back(_musicCurrentAudioSource);
  return sources;
}

void SoundManager::Pause(bool state) {
  for (const auto& music : Instance().AllMusicSources()) {
    if (state) music->pause();
    else if (!music->isPlaying()) music->play();  // play() would start a running track from its beginning
  }
}

void SoundManager::SetMusic(bool state) {
  auto& manager = Instance();
  manager._isOnMusic = state;
  for (const auto& music : manager.AllMusicSources()) music->setMuted(!state);
}

void SoundManager::SetSound(bool state) {
  auto& manager = Instance();
  manager._isOnSound = state;
  if (manager._soundAudioSource) manager._soundAudioSource->setMuted(!state);
}
