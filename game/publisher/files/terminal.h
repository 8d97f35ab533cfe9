// Runs other programs one after the other, for tools, and tells its listeners what each has written:
//
//   Terminal().Schedule("git", "describe --tags", folder).Track(onLog, onError, onComplete).Run();
#pragma once
#include <functional>

#include "engine/core/base.h"

namespace Pellion {
struct StartInfo {
  Text fileName;
  Text arguments;                                // split at blanks; double quotes hold together, \" is a quote
  Text workingDirectory;
  bool useShellExecute = false;                  // then the shell reads the arguments, and nothing is captured
};

class Terminal {
 public:
  using Told = std::function<void(const Text& lines)>;

  // Whether a program that fails ends the run with an error.
  explicit Terminal(bool throwExceptions = true) : _throwExceptions(throwExceptions) {}

  Terminal& Schedule(StartInfo info);
  Terminal& Schedule(Text fileName, Text arguments, Text workingDirectory, bool useShellExecute = false);
  template <class... Program>
  Terminal& ScheduleIf(const std::function<bool()>& condition, Program... program) {
    return condition() ? Schedule(program...) : *this;
  }
  Terminal& Track(Told onLog, Told onError, std::function<void(bool isSuccess)> onComplete);
  // Blocks until the last one has ended; afterwards it is empty, and without listeners.
  void Run();

 private:
  struct Listener {
    Told onLog, onError;
    std::function<void(bool)> onComplete;
  };
  void RunOne(StartInfo info) const;

  List<StartInfo> _processes;
  List<Listener> _listeners;
  bool _throwExceptions;
};
}  // namespace Pellion
