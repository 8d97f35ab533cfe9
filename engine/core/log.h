// What the program has to say about itself. Lines go to the standard error output and to the listeners.
#pragma once
#include <exception>
#include <functional>

#include "engine/core/base.h"

enum class LogLevel { info, warning, error, exception };

void log(LogLevel level, const Text& text);
inline void logInfo(const Text& text) { log(LogLevel::info, text); }
inline void logWarning(const Text& text) { log(LogLevel::warning, text); }
inline void logError(const Text& text) { log(LogLevel::error, text); }

const char* markOf(LogLevel level);                // what stands before a line: "error: "
void showLogOnTerminal(bool isShown);              // it is until somebody says otherwise

// Logs what a flow ended with.
void logException(std::exception_ptr error, const Text& where);

// Runs something whose fault costs nobody else: it is logged, and the caller goes on. False when there was one.
template <class Run>
bool guarded(const char* where, const Run& run) {
  try {
    run();
    return true;
  } catch (...) {
    logException(std::current_exception(), where);
    return false;
  }
}

// Calls `listener` for every line, on the thread that logs it, until the returned handle is dropped.
using LogListener = std::function<void(LogLevel, const Text&)>;
[[nodiscard]] std::shared_ptr<void> listenToLog(LogListener listener);

// Texts that must never be readable in the log (a session, a token): each is replaced by "***" in every line.
void hideInLog(const Text& secret);
