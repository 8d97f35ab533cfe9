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

Text masked(Text line) {
  for (const auto& secret : secrets)
    for (size_t at = 0; (at = line.find(secret, at)) != Text::npos; at += 3) line.replace(at, secret.size(), "***");
  return line;
}
}  // namespace

void log(LogLevel level, const Text& text) {
  static constexpr const char* marks[] = {"", "warning: ", "error: ", "exception: "};
  std::lock_guard lock(guard);
  Text line = masked(text);
  std::fprintf(stderr, "%s%s\n", marks[static_cast<int>(level)], line.c_str());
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
