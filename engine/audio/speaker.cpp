#include "engine/audio/speaker.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <future>
#include <mutex>

#include <fcntl.h>
#include <unistd.h>

#include "engine/core/log.h"
#include "engine/scene/scene.h"

namespace {
Mix_Chunk* unpack(const Text& file) {
  static std::mutex oneAtATime;
  std::lock_guard lock(oneAtATime);
  constexpr int closesSource = 1;
  return Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), closesSource);
}
}  // namespace

// The samples of a sound, which are unpacked on another thread.
class UnpackedSound {
 public:
  // `file` must live as long as this object.
  explicit UnpackedSound(const Text& file) : chunk_(std::async(std::launch::async, [&file] { return unpack(file); })) {}
  UnpackedSound(const UnpackedSound&) = delete;
  ~UnpackedSound() {
    if (chunk()) Mix_FreeChunk(chunk());
  }

  // Returns whether chunk() can answer without waiting.
  bool isReady() const { return chunk_.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
  // Waits until the file is unpacked. Returns the samples, or null if the file is damaged.
  Mix_Chunk* chunk() const { return chunk_.get(); }

 private:
  std::shared_future<Mix_Chunk*> chunk_;
};

namespace {
constexpr int channelCount = 48;      // how many sounds can be heard at the same time
constexpr int sampleRate = 44100;
constexpr int samplesPerBuffer = 1024;
constexpr int fadeOutMilliseconds = 60;
constexpr int noChannel = -1;

// A sound that is being played, or will be when it is unpacked.
struct Playing {
  int number;                        // what Speaker::play() returned
  Ptr<Sound> sound;
  bool loop;
  float volume;
  bool isPaused = false;
  bool isStopped = false;            // Speaker::stop() was called, and the sound fades out
  int channel = noChannel;           // the channel of the device that plays it; none until the sound is unpacked
  bool hasFailed = false;            // the file is damaged, or no channel was free

  // Tells the device the volume, and whether the sound is paused.
  void apply() const {
    if (channel == noChannel) return;
    Mix_Volume(channel, static_cast<int>(std::lround(volume * MIX_MAX_VOLUME)));
    if (isPaused) Mix_Pause(channel);
    else Mix_Resume(channel);
  }
};

bool isOpen = false;

// Opens the sound device. On a machine without a sound card, the driver writes many lines to the terminal. So the
// error output goes to /dev/null meanwhile, and Speaker::open() logs a single line instead.
bool openDevice() {
  int terminal = dup(STDERR_FILENO);
  int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
  dup2(nowhere, STDERR_FILENO);

  constexpr int stereo = 2;
  bool isGood =
      SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(sampleRate, AUDIO_S16SYS, stereo, samplesPerBuffer) == 0;

  dup2(terminal, STDERR_FILENO);
  close(terminal);
  close(nowhere);
  return isGood;
}

List<Playing>& all() {
  static auto* all = new List<Playing>;
  return *all;
}

// Returns the sound to which Speaker::play() gave this number, or null if it has ended or was stopped.
Playing* find(int number) {
  for (auto& playing : all())
    if (playing.number == number && !playing.isStopped) return &playing;
  return nullptr;
}

// Plays an unpacked sound on a free channel. Returns false if no channel is free, or if the sound couldn't be
// unpacked.
bool begin(Playing& playing, Mix_Chunk* chunk) {
  if (!chunk) return false;

  constexpr int anyChannel = -1, forEver = -1;
  playing.channel = Mix_PlayChannel(anyChannel, chunk, playing.loop ? forEver : 0);
  if (playing.channel == noChannel) return false;

  playing.apply();
  return true;
}

bool hasEnded(const Playing& playing) { return playing.channel != noChannel && Mix_Playing(playing.channel) == 0; }
}  // namespace

bool Speaker::open() {
  if (isOpen) return true;
  if (!openDevice()) {
    logWarning(Text("no sound: ") + SDL_GetError());
    return false;
  }

  Mix_Init(MIX_INIT_OGG);
  Mix_AllocateChannels(channelCount);
  isOpen = true;
  return true;
}

void Speaker::close() {
  if (!isOpen) return;

  constexpr int allChannels = -1;
  Mix_HaltChannel(allChannels);
  all().clear();
  Mix_CloseAudio();
  isOpen = false;
}

// Starts a sound. Returns a number for stop() and the other functions, or 0 if the sound can't be played. The sound
// may be heard only some frames later, because its file is first unpacked on another thread.
int Speaker::play(const Ptr<Sound>& sound, bool loop, float volume) {
  bool canBePlayed = isOpen && sound && sound->length() > 0;
  if (!canBePlayed) return 0;

  static int lastNumber = 0;
  int number = ++lastNumber;
  if (!sound->unpacked_) sound->unpacked_ = std::make_shared<UnpackedSound>(sound->file_);
  all().push_back({number, sound, loop, volume});
  startReady();
  return number;
}

// A sound that was stopped and still fades out doesn't count as playing.
bool Speaker::isPlaying(int number) { return find(number) != nullptr; }

void Speaker::setVolume(int number, float volume) {
  auto* playing = find(number);
  if (!playing) return;
  playing->volume = volume;
  playing->apply();
}

void Speaker::pause(int number) {
  auto* playing = find(number);
  if (!playing) return;
  playing->isPaused = true;
  playing->apply();
}

void Speaker::resume(int number) {
  auto* playing = find(number);
  if (!playing) return;
  playing->isPaused = false;
  playing->apply();
}

// Lets the sound fade out, because a click would be heard if it ended at once. It stays in the list until it is
// silent.
void Speaker::stop(int number) {
  auto* playing = find(number);
  if (!playing) return;

  playing->isStopped = true;
  if (playing->channel != noChannel) {
    // A paused sound is silent and would never finish fading out, so it ends at once.
    bool fadesOut = !playing->isPaused && Mix_FadeOutChannel(playing->channel, fadeOutMilliseconds) != 0;
    if (!fadesOut) Mix_HaltChannel(playing->channel);
  }

  // A sound that was stopped before it could begin is removed from the list at once.
  std::erase_if(all(), [](const Playing& other) { return other.isStopped && other.channel == noChannel; });
}

// Removes the sounds that have ended, and starts those that are unpacked now. Called in every frame, because
// sounds are unpacked on another thread.
void Speaker::startReady() {
  std::erase_if(all(), hasEnded);  // comes first, because a new sound may get the channel of one that has ended

  for (auto& playing : all()) {
    bool isWaiting = playing.channel == noChannel && !playing.isPaused;
    if (!isWaiting) continue;

    const auto& unpacked = *playing.sound->unpacked_;
    if (!unpacked.isReady()) continue;

    bool hasBegun = begin(playing, unpacked.chunk());
    playing.hasFailed = !hasBegun;
  }

  std::erase_if(all(), [](const Playing& playing) { return playing.hasFailed; });
}

static FrameStep sounds(Phase::endOfFrame, &Speaker::startReady);
