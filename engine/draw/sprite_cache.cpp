#include "engine/draw/sprite_cache.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/files/files.h"

namespace {
constexpr uint32_t mark = 0x3153504B;                 // changes with the format, or with the way sprites are drawn
constexpr uint32_t longestRun = 0x7FFFFFFF;
constexpr uint32_t sameColor = 0x80000000;

Text cacheFolder;

uint64_t hashOf(const char* bytes, size_t count) {
  uint64_t hash = 14695981039346656037u ^ count;
  for (; count >= 8; bytes += 8, count -= 8) {
    uint64_t part;
    std::memcpy(&part, bytes, 8);
    hash = (hash ^ part) * 1099511628211u;
    hash ^= hash >> 29;
  }
  for (; count; ++bytes, --count) hash = (hash ^ static_cast<unsigned char>(*bytes)) * 1099511628211u;
  return hash ^ hash >> 32;
}

Text fileOf(std::string_view content, int width, int height) {
  return fmt::format("{}/{:016x}-{}x{}", cacheFolder, hashOf(content.data(), content.size()), width, height);
}

// Flat facets make long runs: a count with the top bit set stands before one colour, any other count before as many.
std::vector<uint32_t> pack(const std::vector<uint32_t>& colors) {
  std::vector<uint32_t> packed;
  size_t single = 0;                                  // where the count of the current single colours stands
  for (size_t i = 0; i < colors.size();) {
    size_t end = i + 1;
    while (end < colors.size() && colors[end] == colors[i]) ++end;
    if (end - i > 2) {
      packed.push_back(sameColor | static_cast<uint32_t>(end - i));
      packed.push_back(colors[i]);
      single = 0;
      i = end;
      continue;
    }
    if (!single) {
      single = packed.size() + 1;
      packed.push_back(0);
    }
    ++packed[single - 1];
    packed.push_back(colors[i++]);
  }
  return packed;
}

bool unpack(const uint32_t* packed, size_t count, std::vector<uint32_t>& colors) {
  size_t filled = 0;
  for (size_t i = 0; i < count;) {
    uint32_t head = packed[i++], run = head & longestRun;
    if (run > colors.size() - filled) return false;
    if (head & sameColor) {
      if (i == count) return false;
      std::fill_n(colors.begin() + static_cast<ptrdiff_t>(filled), run, packed[i++]);
    } else {
      if (run > count - i) return false;
      std::copy_n(packed + i, run, colors.begin() + static_cast<ptrdiff_t>(filled));
      i += run;
    }
    filled += run;
  }
  return filled == colors.size();
}

struct Head {
  uint32_t mark, width, height, count;
  uint64_t hash;
};
}  // namespace

void SpriteCache::setFolder(const Text& folder) { cacheFolder = folder; }

std::optional<Pixels> SpriteCache::read(std::string_view content, int width, int height) {
  if (cacheFolder.empty()) return {};
  Text bytes = readFile(fileOf(content, width, height));
  Head head;
  if (bytes.size() < sizeof(head)) return {};
  std::memcpy(&head, bytes.data(), sizeof(head));
  size_t rest = bytes.size() - sizeof(head);
  bool fits = head.mark == mark && head.width == static_cast<uint32_t>(width) && head.height == static_cast<uint32_t>(height) &&
              rest == size_t{head.count} * 4 && head.hash == hashOf(bytes.data() + sizeof(head), rest);
  if (!fits) return {};
  std::vector<uint32_t> packed(head.count);
  std::memcpy(packed.data(), bytes.data() + sizeof(head), rest);
  Pixels pixels(width, height);
  if (!unpack(packed.data(), packed.size(), pixels.colors)) return {};
  return pixels;
}

// Moved to its place only when it is whole. What a power cut leaves of it is noticed when it is read.
void SpriteCache::write(std::string_view content, const Pixels& pixels) {
  if (cacheFolder.empty()) return;
  auto packed = pack(pixels.colors);
  const auto* bytes = reinterpret_cast<const char*>(packed.data());
  Head head{mark, static_cast<uint32_t>(pixels.width), static_cast<uint32_t>(pixels.height), static_cast<uint32_t>(packed.size()),
            hashOf(bytes, packed.size() * 4)};
  Text path = fileOf(content, pixels.width, pixels.height), part = fmt::format("{}.{}.tmp", path, getpid());
  std::error_code error;
  std::filesystem::create_directories(cacheFolder, error);
  std::ofstream file(part, std::ios::binary);
  file.write(reinterpret_cast<const char*>(&head), sizeof(head));
  file.write(bytes, static_cast<std::streamsize>(packed.size() * 4));
  file.close();
  if (file) std::filesystem::rename(part, path, error);
  if (!file || error) std::filesystem::remove(part, error);
}
