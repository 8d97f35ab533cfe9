#include "engine/core/log.h"

#include <cstdio>
#include <list>
#include <mutex>

namespace {
// Anything shorter could be part of ordinary words.
constexpr size_t shortestSecret = 6;

std::recursive_mutex guard;
std::list<LogListener> listeners;
List<Text> secrets;
bool showsOnTerminal = true;

Text masked(Text line) {
  for (const auto& secret : secrets)
    for (size_t at = 0; (at = line.find(secret, at)) != Text::npos; at += 3) line.replace(at, secret.size(), "***");
  return line;
}

// What a server sent must not steer a terminal, nor pass for a line of our own.
Text printable(Text line) {
  for (size_t at = 0; at < line.size(); ++at) {
    auto letter = static_cast<unsigned char>(line[at]);
    bool isWideControl = letter == 0xc2 && (static_cast<unsigned char>(line[at + 1]) & 0xe0) == 0x80;
    if (isWideControl || letter < ' ' || letter == 0x7f) line.replace(at, isWideControl ? 2 : 1, " ");
  }
  return line;
}
}  // namespace

const char* markOf(LogLevel level) {
  static constexpr const char* marks[] = {"", "warning: ", "error: ", "exception: "};
  return marks[static_cast<int>(level)];
}

void showLogOnTerminal(bool isShown) {
  std::lock_guard lock(guard);
  showsOnTerminal = isShown;
}

void log(LogLevel level, const Text& text) {
  std::lock_guard lock(guard);
  Text line = printable(masked(text));
  if (showsOnTerminal) std::fprintf(stderr, "%s%s\n", markOf(level), line.c_str());
  for (auto listener = listeners.begin(); listener != listeners.end();) (*listener++)(level, line);
}

void logException(std::exception_ptr error, const Text& where) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    log(LogLevel::exception, where + ": " + e.what());
  } catch (...) {
    log(LogLevel::exception, where + ": unknown");
  }
}

std::shared_ptr<void> listenToLog(LogListener listener) {
  std::lock_guard lock(guard);
  auto place = listeners.insert(listeners.end(), std::move(listener));
  return std::shared_ptr<void>(nullptr, [place](void*) {
    std::lock_guard lock(guard);
    listeners.erase(place);
  });
}

void hideInLog(const Text& secret) {
  std::lock_guard lock(guard);
  if (secret.size() >= shortestSecret && !secrets.has(secret)) secrets.push_back(secret);
}
