#include "engine/core/log.h"

#include <cstdio>
#include <list>
#include <mutex>

namespace {
// Shorter secrets aren't masked, because they could be part of ordinary words.
constexpr size_t shortestSecret = 6;

std::recursive_mutex guard;      // recursive, because a listener may itself write to the log
std::list<LogListener> listeners;
List<Text> secrets;
bool showsOnTerminal = true;

// Replaces each secret by "***".
Text withoutSecrets(Text line) {
  constexpr std::string_view mask = "***";
  for (const auto& secret : secrets) {  // none of them is empty, so the search comes to an end
    size_t at = line.find(secret);
    while (at != Text::npos) {
      line.replace(at, secret.size(), mask);
      at = line.find(secret, at + mask.size());
    }
  }
  return line;
}

// Replaces control characters by spaces. The log contains texts from servers. Without this, such a text could
// change the terminal's settings, or contain a line break and fake a line of the log.
Text withoutControls(Text line) {
  for (size_t at = 0; at < line.size(); ++at) {
    auto letter = static_cast<unsigned char>(line[at]);
    auto following = static_cast<unsigned char>(line[at + 1]);      // 0 if `letter` is the last one

    bool isControl = letter < ' ' || letter == 0x7f;

    // In UTF-8, the control characters U+0080 to U+009F have two bytes: C2 80 to C2 9F.
    bool isTwoByteControl = letter == 0xc2 && following >= 0x80 && following <= 0x9f;

    if (isControl) line[at] = ' ';
    else if (isTwoByteControl) line.replace(at, 2, " ");
  }
  return line;
}
}  // namespace

const char* prefixOf(LogLevel level) {
  static constexpr const char* prefixes[] = {"", "warning: ", "error: ", "exception: "};
  return prefixes[static_cast<int>(level)];
}

void showLogOnTerminal(bool isShown) {
  std::lock_guard lock(guard);
  showsOnTerminal = isShown;
}

// Removes secrets and control characters from the line, and passes it on to the terminal and to all listeners.
void log(LogLevel level, const Text& text) {
  std::lock_guard lock(guard);      // a recursive mutex, so a listener may log or remove itself
  Text line = withoutControls(withoutSecrets(text));
  if (showsOnTerminal) std::fprintf(stderr, "%s%s\n", prefixOf(level), line.c_str());

  // A listener may remove itself. So go on to the next one before the call, and call a copy, which stays alive.
  auto next = listeners.begin();
  while (next != listeners.end()) {
    LogListener listener = *next;
    ++next;
    listener(level, line);
  }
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

  // The handle points to no object. It only has a deleter, which removes the listener when the last
  // copy of the handle is destroyed.
  return std::shared_ptr<void>(nullptr, [place](void*) {
    std::lock_guard lock(guard);
    listeners.erase(place);
  });
}

void hideInLog(const Text& secret) {
  std::lock_guard lock(guard);
  if (secret.size() >= shortestSecret && !secrets.has(secret)) secrets.push_back(secret);
}
