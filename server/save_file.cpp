#include "server/save_file.h"

#include <filesystem>

#include "engine/core/log.h"
#include "engine/files/files.h"

namespace fs = std::filesystem;

SaveFile::SaveFile(Text path) : path_(std::move(path)) {
  if (path_.empty()) return;
  auto folder = fs::path(path_).parent_path();
  std::error_code error;                     // the lock says what is wrong
  fs::create_directories(folder, error);
  lock_.emplace(folder.empty() ? "." : folder.string());
  removeLeftoversOf(path_);
}

std::optional<Text> SaveFile::read() const {
  if (path_.empty() || !fileExists(path_)) return {};
  auto text = readFile(path_);
  if (text.empty() && fileSize(path_) > 0)
    throw std::runtime_error("The saved game " + path_ + " can't be read by this user.");
  return text;
}

void SaveFile::setAside(const Text& why) {
  auto place = path_ + ".broken";
  for (int number = 2; fileExists(place); ++number) place = fmt::format("{}.broken-{}", path_, number);
  if (!moveFile(path_, place)) throw std::runtime_error("The saved game " + path_ + " is damaged: " + why);
  logError(
      fmt::format("The saved game {} is damaged ({}). It is kept as {}, and a new player begins.", path_, why, place));
}

void SaveFile::write(const Text& text) {
  if (path_.empty() || text == written_) return;
  bool fails = !writeFile(path_, text);
  if (!fails) written_ = text;
  if (fails == std::exchange(isFailing_, fails)) return;
  logError(fails ? "You can play on, but nothing is saved until that is mended." : "The game is saved again.");
}
