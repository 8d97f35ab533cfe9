#include "engine/audio/sound.h"

#include "engine/core/log.h"
#include "engine/files/files.h"

namespace {
// Longer ones are forgotten when nobody plays them.
constexpr double longestKept = 20;

template <class T>
T numberAt(const Text& file, size_t place) {
  T number{};
  if (place + sizeof(T) <= file.size()) std::memcpy(&number, file.data() + place, sizeof(T));
  return number;
}

double waveLength(const Text& file) {
  size_t format = file.find("fmt "), data = file.find("data");
  if (format == Text::npos || data == Text::npos) return 0;
  auto bytesPerSecond = numberAt<uint32_t>(file, format + 16);
  auto bytes = std::min<size_t>(numberAt<uint32_t>(file, data + 4), file.size() - data);
  return bytesPerSecond ? static_cast<double>(bytes) / bytesPerSecond : 0;
}

// The last page tells how many samples there are.
double oggLength(const Text& file) {
  constexpr size_t headerToRate = 12, pageToSamples = 6;
  size_t header = file.find("\x01vorbis"), lastPage = file.rfind("OggS");
  if (header == Text::npos || lastPage == Text::npos) return 0;
  auto rate = numberAt<uint32_t>(file, header + headerToRate);
  return rate ? static_cast<double>(numberAt<int64_t>(file, lastPage + pageToSamples)) / rate : 0;
}
}  // namespace

Ptr<Sound> Sound::find(std::string_view path) {
  static Map<Text, std::weak_ptr<Sound>> known;
  static List<Ptr<Sound>> kept;
  auto& place = known[Text(path)];
  if (Ptr<Sound> sound = place.lock()) return sound;
  Text name = anyResourceFile(path, ".ogg");
  if (name.empty()) name = anyResourceFile(path, ".wav");
  if (name.empty()) return nullptr;
  auto sound = make<Sound>(Text(path), readFile(name));
  if (sound->length() <= 0) logError("not a sound that can be played: " + name);
  place = sound;
  if (sound->length() <= longestKept) kept.push_back(sound);
  return sound;
}

Sound::Sound(Text path, Text file)
    : path_(std::move(path)),
      file_(std::move(file)),
      length_(file_.starts_with("OggS") ? oggLength(file_) : waveLength(file_)) {}
