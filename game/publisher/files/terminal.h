// Terminal runs other programs one after the other, for tools:
//
//   Terminal().Schedule("git", "describe --tags", folder).Track(onLog, onError, onComplete).Run();
//
// Each time a program has ended, Run() calls the functions that were passed to Track().
#pragma once
#include <functional>

#include "engine/core/base.h"

namespace Pellion {
struct StartInfo {
  Text fileName;                         // the program, as a path or a name that the system finds
  // The arguments, separated by white space. If an argument itself contains white space, put it in double quotes:
  // `-m "first build"`. To pass a quote, write \".
  Text arguments;
  Text workingDirectory;                 // empty for the current one
  // If true, the shell starts the program and splits the arguments. The functions of Track() then get no output.
  bool useShellExecute = false;
};

class Terminal {
 public:
  using OnLines = std::function<void(const Text& lines)>;

  // If `throwExceptions` is false, Run() ignores programs that fail and continues with the next one.
  explicit Terminal(bool throwExceptions = true) : _throwExceptions(throwExceptions) {}

  Terminal& Schedule(StartInfo info);
  Terminal& Schedule(Text fileName, Text arguments, Text workingDirectory, bool useShellExecute = false);
  template <class... Program>
  Terminal& ScheduleIf(const std::function<bool()>& condition, Program... program) {
    return condition() ? Schedule(program...) : *this;
  }

  // `onLog` gets the text that a program has written to its standard output, and `onError` the text that it has
  // written to its error output. They aren't called for an empty text. All three functions are optional.
  Terminal& Track(OnLines onLog, OnLines onError, std::function<void(bool isSuccess)> onComplete);

  // Runs the scheduled programs, and blocks until the last one has ended. Then removes them and the functions
  // that were passed to Track().
  void Run();

 private:
  struct Listener {
    OnLines onLog, onError;
    std::function<void(bool)> onComplete;
  };
  void RunOne(StartInfo info) const;
  void CallListeners(const Text& output, const Text& error, bool isSuccess) const;

  List<StartInfo> _processes;
  List<Listener> _listeners;
  bool _throwExceptions;
};
}  // namespace Pellion
