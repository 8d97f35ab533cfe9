/*
 * Stores painted pictures as packed files, named by a hash of the content and by the picture's
 * size. write() packs the colours, prunes old files when its allowance runs out, and stores the
 * result behind a Head. read() builds the same name and returns nothing unless head, hash and
 * unpacked length all agree. Both do nothing while no folder is set.
 */
#include "engine/draw/sprite_cache.h"

#include <unistd.h>
#include <utime.h>

#include <filesystem>
#include <fstream>

#include "engine/draw/sprite.h"
#include "engine/files/files.h"

namespace {
constexpr uint32_t mark = 0x3153504B;                 // changes with the format, or with the way sprites are drawn
constexpr uint32_t longestRun = 0x7FFFFFFF;
constexpr uint32_t sameColor = 0x80000000;
// Pruning leaves 80 MiB, and about 16 MiB may be written before the next one, so the folder stays
// near 96 MiB.
constexpr uintmax_t budget = 96u << 20, pruneEvery = 16u << 20, blockSize = 4096;      // bytes

Text cacheFolder;
uintmax_t untilPruning = 0;                           // bytes that may still be written

uintmax_t onDisk(uintmax_t bytes) { return (bytes + blockSize - 1) / blockSize * blockSize; }

uint64_t hashOf(std::string_view bytes) {
  uint64_t hash = 14695981039346656037u ^ bytes.size();
  for (; bytes.size() >= 8; bytes.remove_prefix(8)) {
    uint64_t part;
    std::memcpy(&part, bytes.data(), 8);
    hash = (hash ^ part) * 1099511628211u;
    // Multiplying carries changes only to higher bits, so this brings them back down.
    hash ^= hash >> 29;
  }
  for (char byte : bytes) hash = (hash ^ static_cast<unsigned char>(byte)) * 1099511628211u;
  return hash ^ hash >> 32;
}

Text fileOf(std::string_view content, int width, int height) {
  return fmt::format("{}/{:016x}-{}x{}", cacheFolder, hashOf(content), width, height);
}

// Flat facets make long runs: a count with the top bit set stands before one colour, any other count before as many.
std::vector<uint32_t> pack(const std::vector<uint32_t>& colors) {
  std::vector<uint32_t> packed;
  size_t single = 0;                                  // where the count of the current single colours stands
  for (size_t i = 0; i < colors.size();) {
    size_t end = i + 1;
    while (end < colors.size() && colors[end] == colors[i]) ++end;
    // A pair stays among the single colours, since a run would take two entries as well. A A A B B
    // becomes sameColor | 3, A, 2, B, B.
    if (end - i > 2) {
      packed.push_back(sameColor | static_cast<uint32_t>(end - i));
      packed.push_back(colors[i]);
      single = 0;
      i = end;
      continue;
    }
    if (!single) {
      // One more than the index, so that 0 can mean that no count is open.
      single = packed.size() + 1;
      packed.push_back(0);
    }
    ++packed[single - 1];
    packed.push_back(colors[i++]);
  }
  return packed;
}

// `colors` must already have its final size. Data that would overrun it, or that leaves part of it
// unfilled, is refused.
bool unpack(const std::vector<uint32_t>& packed, std::vector<uint32_t>& colors) {
  size_t filled = 0, count = packed.size();
  for (size_t i = 0; i < count;) {
    uint32_t head = packed[i++], run = head & longestRun;
    if (run > colors.size() - filled) return false;
    if (head & sameColor) {
      if (i == count) return false;
      std::fill_n(colors.begin() + static_cast<ptrdiff_t>(filled), run, packed[i++]);
    } else {
      if (run > count - i) return false;
      std::copy_n(packed.begin() + static_cast<ptrdiff_t>(i), run, colors.begin() + static_cast<ptrdiff_t>(filled));
      i += run;
    }
    filled += run;
  }
  return filled == colors.size();
}

// Keeps the newest files, as many as fit.
void prune(uintmax_t bytes) {
  namespace fs = std::filesystem;
  std::multimap<fs::file_time_type, fs::path, std::greater<>> newestFirst;
  std::error_code error;
  for (const auto& file : fs::directory_iterator(cacheFolder, error)) newestFirst.emplace(file.last_write_time(error), file.path());
  uintmax_t kept = 0;
  for (const auto& [time, path] : newestFirst) {
    // Removed files count too, so once the limit is passed, all older files go as well.
    kept += onDisk(static_cast<uintmax_t>(fileSize(path)));
    if (kept > bytes) fs::remove(path, error);
  }
}

// Copied to and from the file as raw bytes. `count` is the number of packed entries, and `hash`
// covers only these.
struct Head {
  uint32_t mark, width, height, count;
  uint64_t hash;
};
}  // namespace

void setSpriteCache(const Text& folder) {
  cacheFolder = folder;
  // Makes the next write prune first, because files that are already in the folder haven't been
  // counted.
  untilPruning = 0;
}

std::optional<Pixels> sprite_cache::read(std::string_view content, int width, int height) {
  if (cacheFolder.empty()) return {};
  Text path = fileOf(content, width, height), bytes = readFile(path);
  Head head;
  if (bytes.size() < sizeof(head)) return {};
  std::memcpy(&head, bytes.data(), sizeof(head));
  auto rest = std::string_view(bytes).substr(sizeof(head));
  // The length is checked before `packed` is allocated, so a damaged count can't ask for a huge
  // block of memory.
  bool fits = head.mark == mark && head.width == static_cast<uint32_t>(width) && head.height == static_cast<uint32_t>(height) &&
              rest.size() == size_t{head.count} * 4 && head.hash == hashOf(rest);
  if (!fits) return {};
  std::vector<uint32_t> packed(head.count);
  std::memcpy(packed.data(), rest.data(), rest.size());
  Pixels pixels(width, height);
  if (!unpack(packed, pixels.colors)) return {};
  // Renews the file's time, so that prune() removes what has gone unused for longest, not what was
  // written first.
  utime(path.c_str(), nullptr);
  return pixels;
}

// Moved to its place only when it is whole, without waiting for the disk: what a power cut leaves of it is noticed when it is
// read.
void sprite_cache::write(std::string_view content, const Pixels& pixels) {
  if (cacheFolder.empty()) return;
  auto packed = pack(pixels.colors);
  std::string_view bytes(reinterpret_cast<const char*>(packed.data()), packed.size() * 4);
  Head head{mark, static_cast<uint32_t>(pixels.width), static_cast<uint32_t>(pixels.height), static_cast<uint32_t>(packed.size()),
            hashOf(bytes)};
  uintmax_t size = onDisk(sizeof(head) + bytes.size());
  if (untilPruning < size) {
    prune(budget - pruneEvery);
    untilPruning = pruneEvery;
  }
  // Stops at 0, because the number is unsigned and one file may be larger than pruneEvery.
  untilPruning -= std::min(untilPruning, size);
  // The process number keeps two processes from writing to the same unfinished file.
  Text path = fileOf(content, pixels.width, pixels.height), part = fmt::format("{}.{}.tmp", path, getpid());
  std::error_code error;
  std::filesystem::create_directories(cacheFolder, error);
  std::ofstream file(part, std::ios::binary);
  file.write(reinterpret_cast<const char*>(&head), sizeof(head)) << bytes;
  // Closing writes out what is still buffered, so a full disk shows in `file` before the renaming.
  file.close();
  if (file) std::filesystem::rename(part, path, error);
  if (!file || error) std::filesystem::remove(part, error);
}
