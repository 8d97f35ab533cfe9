#include "server/save_file.h"

#include <filesystem>

#include "engine/core/log.h"
#include "engine/files/files.h"

namespace fs = std::filesystem;

SaveFile::SaveFile(Text path) : path_(std::move(path)) {
  if (path_.empty()) return;               // nothing is saved

  auto folder = fs::path(path_).parent_path();
  std::error_code ignored;                 // if the folder can't be created, creating the lock fails, too
  fs::create_directories(folder, ignored);
  lock_.emplace(folder.empty() ? "." : folder.string());
  removeLeftoversOf(path_);                // unfinished copies of the save, if an earlier run has crashed
}

std::optional<Text> SaveFile::read() const {
  if (path_.empty() || !fileExists(path_)) return {};

  auto text = readFile(path_);
  bool isUnreadable = text.empty() && fileSize(path_) > 0;
  if (isUnreadable) throw std::runtime_error("The saved game " + path_ + " can't be read by this user.");
  return text;
}

void SaveFile::setAside(const Text& why) {
  auto newPath = path_ + ".broken";
  for (int number = 2; fileExists(newPath); ++number) newPath = fmt::format("{}.broken-{}", path_, number);
  if (!moveFile(path_, newPath)) throw std::runtime_error("The saved game " + path_ + " is damaged: " + why);
  logError(fmt::format("The saved game {} is damaged ({}). It is kept as {}, and a new player begins.", path_, why,
                       newPath));
}

void SaveFile::write(const Text& text) {
  if (path_.empty() || text == written_) return;

  bool isWritten = writeFile(path_, text);                 // logs what is wrong
  if (isWritten) written_ = text;

  bool wasFailing = isFailing_;
  isFailing_ = !isWritten;
  if (isFailing_ == wasFailing) return;    // the player has already been told
  if (isFailing_) logError("You can play on, but nothing is saved until that is mended.");
  else logInfo("The game is saved again.");
}
