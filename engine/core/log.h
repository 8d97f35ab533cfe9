// The program's log. Each line goes to the terminal (standard error) and to all listeners, such as the log file.
#pragma once
#include <exception>
#include <functional>

#include "engine/core/base.h"

enum class LogLevel { info, warning, error, exception };

void log(LogLevel level, const Text& text);
inline void logInfo(const Text& text) { log(LogLevel::info, text); }
inline void logWarning(const Text& text) { log(LogLevel::warning, text); }
inline void logError(const Text& text) { log(LogLevel::error, text); }
void logException(std::exception_ptr error, const Text& where);

// Calls `run`. If it throws, logs the exception and returns false.
template <class Run>
bool catchAndLog(const char* where, const Run& run) {
  try {
    run();
    return true;
  } catch (...) {
    logException(std::current_exception(), where);
    return false;
  }
}

// Replaces this text by "***" in every line that is logged from now on. Use this for session keys and tokens.
void hideInLog(const Text& secret);

// Turns the output on the terminal on or off. It is on at the start.
void showLogOnTerminal(bool isShown);

// Calls `listener` for every line, on the thread that logs it, until the returned handle is destroyed.
using LogListener = std::function<void(LogLevel, const Text&)>;
[[nodiscard]] std::shared_ptr<void> listenToLog(LogListener listener);

// Returns the prefix of a line of this level: "error: ", or nothing for LogLevel::info.
const char* prefixOf(LogLevel level);
