// Terminal runs other programs one after the other, for tools:
//
//   Terminal().Schedule("git", "describe --tags", folder).Track(onLog, onError, onComplete).Run();
//
// Run() blocks until all programs have ended. Each time that one of them ends, Run() passes its output to the
// functions that were given to Track().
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
  // If true, the shell starts the program and splits the arguments. The output then goes to the terminal, and not
  // to the functions of Track().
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

  // Sets functions that are called when a program has ended. `onLog` gets the text that the program has written to
  // its standard output, and `onError` its error messages. Both are only called if there is a text. Each of the
  // three functions may be empty.
  Terminal& Track(OnLines onLog, OnLines onError, std::function<void(bool isSuccess)> onComplete);

  // Runs the scheduled programs, and blocks until the last one has ended. Then forgets the programs, and the
  // functions that have received their output.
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
