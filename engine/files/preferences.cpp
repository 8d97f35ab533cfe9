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
constexpr double retrySeconds = 10;          // after the disk was full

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

// Another data folder has other preferences.
Map<Text, Text>& Preferences::values() {
  auto file = dataFile(fileName);
  if (file_ == file) return values_;
  save();
  changed_ = false;
  nextTry_ = 0;
  file_ = file;
  values_.clear();
  auto text = readFile(file);
  auto table = readTable(text);
  if (!table && !text.empty()) logError(Text(fileName) + " can't be read: all preferences are as on a new device");
  for (auto& [name, value] : table.value_or(TextTable())) values_[name] = value;
  return values_;
}

bool Preferences::has(std::string_view name) { return values().contains(name); }

Text Preferences::getText(std::string_view name, const Text& otherwise) {
  auto found = values().find(name);
  return found == values_.end() ? otherwise : found->second;
}

int Preferences::getInt(std::string_view name, int otherwise) {
  return numberOf<int>(getText(name)).value_or(otherwise);
}
float Preferences::getFloat(std::string_view name, float otherwise) {
  return numberOf<float>(getText(name)).value_or(otherwise);
}
void Preferences::setFloat(const Text& name, float value) { setText(name, fmt::format("{}", value)); }

void Preferences::setText(const Text& name, const Text& value) {
  auto [place, isNew] = values().try_emplace(name, value);
  if (!isNew && place->second == value) return;
  place->second = value;
  changed_ = true;
}

void Preferences::erase(std::string_view name) {
  auto found = values().find(name);
  if (found == values_.end()) return;
  values_.erase(found);
  changed_ = true;
}

void Preferences::eraseAll() {
  changed_ |= !values().empty();
  values_.clear();
}

// No frame waits for the disk, so a failure is only learnt of in a later one.
void Preferences::save() {
  if (takeWritingFailure(file_)) {
    changed_ = true;
    nextTry_ = gameClock.real + retrySeconds;
  }
  if (!changed_ || gameClock.real < nextTry_) return;
  changed_ = false;
  writeFileSoon(file_, writeTable(TextTable(values_.begin(), values_.end())));
}
