#include "engine/audio/sound.h"

#include "engine/core/log.h"
#include "engine/files/files.h"

namespace {
// Sounds up to this length stay in memory for ever. Longer ones, such as music, are
// removed when no code uses them.
constexpr double longestKeptSeconds = 20;

// Reads a number from the file's bytes. Returns 0 if the file is too short.
template <class T>
T numberAt(const Text& file, size_t place) {
  T number{};
  bool isInFile = place + sizeof(T) <= file.size();
  if (isInFile) std::memcpy(&number, file.data() + place, sizeof(T));
  return number;
}

// Returns the length in seconds of a WAV file.
double waveLength(const Text& file) {
  size_t format = file.find("fmt ");
  size_t data = file.find("data");
  if (format == Text::npos || data == Text::npos) return 0;

  constexpr size_t bytesPerSecondOffset = 16;  // from the start of "fmt "
  auto bytesPerSecond = numberAt<uint32_t>(file, format + bytesPerSecondOffset);
  if (bytesPerSecond == 0) return 0;

  constexpr size_t sizeOffset = 4, samplesOffset = 8;  // from the start of "data"
  auto statedBytes = numberAt<uint32_t>(file, data + sizeOffset);
  size_t samplesStart = std::min(data + samplesOffset, file.size());
  size_t bytes = std::min<size_t>(statedBytes, file.size() - samplesStart);  // the file may be cut off
  return static_cast<double>(bytes) / bytesPerSecond;
}

// Returns the length in seconds of an Ogg file. Its last page tells how many samples there are.
double oggLength(const Text& file) {
  size_t header = file.find("\x01vorbis");
  size_t lastPage = file.rfind("OggS");
  if (header == Text::npos || lastPage == Text::npos) return 0;

  constexpr size_t sampleRateOffset = 12;  // from the start of "\x01vorbis"
  auto samplesPerSecond = numberAt<uint32_t>(file, header + sampleRateOffset);
  if (samplesPerSecond == 0) return 0;

  constexpr size_t sampleCountOffset = 6;  // from the start of "OggS"
  auto samples = numberAt<int64_t>(file, lastPage + sampleCountOffset);
  return static_cast<double>(samples) / samplesPerSecond;
}
}  // namespace

// Loads the sound from its file, unless it is still in memory. Short sounds stay in memory for ever, because they
// are played again and again.
Ptr<Sound> Sound::find(std::string_view path) {
  static Map<Text, std::weak_ptr<Sound>> inMemory;
  static List<Ptr<Sound>> keptForEver;

  auto& entry = inMemory[Text(path)];
  if (Ptr<Sound> sound = entry.lock()) return sound;

  Text file = anyResourceFile(path, ".ogg");
  if (file.empty()) file = anyResourceFile(path, ".wav");
  if (file.empty()) return nullptr;

  auto sound = make<Sound>(Text(path), readFile(file));
  entry = sound;

  bool isDamaged = sound->length() <= 0;
  if (isDamaged) logError("not a sound that can be played: " + file);

  // A damaged sound has no length, so it counts as short and stays in memory. The error is then logged only once.
  bool isShort = sound->length() <= longestKeptSeconds;
  if (isShort) keptForEver.push_back(sound);
  return sound;
}

Sound::Sound(Text path, Text file)
    : path_(std::move(path)),
      file_(std::move(file)),
      length_(file_.starts_with("OggS") ? oggLength(file_) : waveLength(file_)) {}
