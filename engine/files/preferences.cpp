#include "engine/files/preferences.h"

#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/files/write_soon.h"
#include "engine/scene/scene.h"

namespace {
constexpr const char* fileName = "preferences.json";
constexpr double retrySeconds = 10;      // after a failure, such as a full disk

void saveChanges() { Preferences::current().save(); }
FrameStep step(Phase::endOfFrame, saveChanges);
}  // namespace

Preferences& Preferences::current() {
  static auto* preferences = new Preferences;
  return *preferences;
}

Preferences::Preferences() {
  std::atexit([] {
    saveChanges();
    awaitWriting(current().file_);
  });
}

// Returns the preferences of the current data folder. They are read at the first call, and again when another
// data folder has been set.
Map<Text, Text>& Preferences::values() {
  auto file = dataFile(fileName);
  if (file != file_) switchTo(file);
  return values_;
}

// Called when the data folder has changed. Saves the preferences to their old file, and reads those in the new one.
void Preferences::switchTo(const Text& file) {
  save();

  // After a failure, save() only tries again after some seconds. So it may not have saved the last changes. They
  // are given up here.
  hasChanged_ = false;
  nextTry_ = 0;
  file_ = file;
  values_.clear();

  auto text = readFile(file);
  auto table = readTable(text);
  bool isBroken = !table && !text.empty();
  if (isBroken) logError(Text(lastPart(file)) + " can't be read: all preferences are as on a new device");
  if (table) {
    for (const auto& [name, value] : *table) values_[name] = value;
  }
}

bool Preferences::has(std::string_view name) { return values().contains(name); }

Text Preferences::getText(std::string_view name, const Text& otherwise) {
  const auto& known = values();
  auto found = known.find(name);
  return found == known.end() ? otherwise : found->second;
}

int Preferences::getInt(std::string_view name, int otherwise) {
  return numberOf<int>(getText(name)).value_or(otherwise);
}
float Preferences::getFloat(std::string_view name, float otherwise) {
  return numberOf<float>(getText(name)).value_or(otherwise);
}
void Preferences::setFloat(const Text& name, float value) { setText(name, fmt::format("{}", value)); }

void Preferences::setText(const Text& name, const Text& value) {
  auto& known = values();
  auto found = known.find(name);
  bool isSame = found != known.end() && found->second == value;
  if (isSame) return;

  known[name] = value;
  hasChanged_ = true;
}

void Preferences::erase(std::string_view name) {
  auto& known = values();
  auto found = known.find(name);
  if (found == known.end()) return;

  known.erase(found);
  hasChanged_ = true;
}

void Preferences::eraseAll() {
  auto& known = values();
  if (!known.empty()) hasChanged_ = true;
  known.clear();
}

// Saves the preferences if they have changed. The file is written on another thread, so only the next call finds
// out whether that has failed.
void Preferences::save() {
  bool hasFailed = takeWritingFailure(file_);
  if (hasFailed) {
    hasChanged_ = true;
    nextTry_ = gameClock.real + retrySeconds;
  }

  bool mustWait = gameClock.real < nextTry_;
  if (!hasChanged_ || mustWait) return;

  hasChanged_ = false;
  writeFileSoon(file_, writeTable(TextTable(values_.begin(), values_.end())));
}
