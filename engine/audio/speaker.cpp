#include "engine/audio/speaker.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <future>
#include <mutex>

#include <fcntl.h>
#include <unistd.h>

#include "engine/core/log.h"
#include "engine/scene/scene.h"

// A sound as the device plays it, made in the background.
struct UnpackedSound {
  std::future<Mix_Chunk*> work;
  Mix_Chunk* chunk = nullptr;

  explicit UnpackedSound(const Text& file)
      : work(std::async(std::launch::async, [&file] {
          static std::mutex oneAtATime;
          std::lock_guard lock(oneAtATime);
          return Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1);
        })) {}
  ~UnpackedSound() {
    if (work.valid()) chunk = work.get();
    if (chunk) Mix_FreeChunk(chunk);
  }
  bool isReady() {
    if (work.valid() && work.wait_for(std::chrono::seconds(0)) == std::future_status::ready) chunk = work.get();
    return !work.valid();
  }
};

namespace {
constexpr int channelCount = 48, sampleRate = 44100, samplesPerBuffer = 1024;
constexpr int endMilliseconds = 60, nobodys = -1;

struct Playing {
  int number;
  Ptr<Sound> sound;
  bool loop;
  float volume;
  bool isPaused = false;
  int channel = -1;                  // none while the sound is being unpacked

  void apply() const {
    if (channel < 0) return;
    Mix_Volume(channel, static_cast<int>(std::lround(volume * MIX_MAX_VOLUME)));
    if (isPaused) Mix_Pause(channel);
    else Mix_Resume(channel);
  }
};

bool isOpen = false;

// The driver tells the terminal of everything that it misses on a machine without a sound card. We say it in one line.
bool openDevice() {
  int terminal = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
  dup2(nowhere, STDERR_FILENO);
  bool isGood =
      SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(sampleRate, AUDIO_S16SYS, 2, samplesPerBuffer) == 0;
  dup2(terminal, STDERR_FILENO);
  close(terminal);
  close(nowhere);
  return isGood;
}

List<Playing>& all() {
  static auto* all = new List<Playing>;
  return *all;
}

template <class Action>
void with(int number, const Action& action) {
  for (auto& playing : all())
    if (playing.number == number) return action(playing);
}
}  // namespace

bool Speaker::open() {
  if (isOpen) return true;
  if (!openDevice()) {
    logWarning(Text("no sound: ") + SDL_GetError());
    return false;
  }
  Mix_Init(MIX_INIT_OGG);
  Mix_AllocateChannels(channelCount);
  return isOpen = true;
}

void Speaker::close() {
  if (!isOpen) return;
  Mix_HaltChannel(-1);
  all().clear();
  Mix_CloseAudio();
  isOpen = false;
}

int Speaker::play(const Ptr<Sound>& sound, bool loop, float volume) {
  static int lastNumber = 0;
  if (!isOpen || !sound || sound->length() <= 0) return 0;
  if (!sound->unpacked_) sound->unpacked_ = std::make_shared<UnpackedSound>(sound->file_);
  all().push_back({++lastNumber, sound, loop, volume});
  startReady();
  return lastNumber;
}

bool Speaker::isPlaying(int number) {
  return std::any_of(all().begin(), all().end(), [&](const Playing& playing) { return playing.number == number; });
}

void Speaker::setVolume(int playing, float volume) {
  with(playing, [&](Playing& playing) {
    playing.volume = volume;
    playing.apply();
  });
}

void Speaker::pause(int playing, bool on) {
  with(playing, [&](Playing& playing) {
    playing.isPaused = on;
    playing.apply();
  });
}

// A wave that is cut off clicks, so it fades for a moment, and is kept for as long.
void Speaker::stop(int playing) {
  with(playing, [](Playing& playing) {
    playing.number = nobodys;
    if (playing.channel < 0) return;
    if (playing.isPaused || !Mix_FadeOutChannel(playing.channel, endMilliseconds)) Mix_HaltChannel(playing.channel);
  });
  std::erase_if(all(), [](const Playing& playing) { return playing.number == nobodys && playing.channel < 0; });
}

// Sounds begin when they have been unpacked, and are forgotten when they have ended.
void Speaker::startReady() {
  std::erase_if(all(), [](Playing& playing) {
    if (playing.channel >= 0) return Mix_Playing(playing.channel) == 0;
    auto& unpacked = *playing.sound->unpacked_;
    if (playing.isPaused || !unpacked.isReady()) return false;
    playing.channel = unpacked.chunk ? Mix_PlayChannel(-1, unpacked.chunk, playing.loop ? -1 : 0) : -1;
    playing.apply();
    return playing.channel < 0;
  });
}

static FrameStep sounds(Phase::endOfFrame, &Speaker::startReady);
