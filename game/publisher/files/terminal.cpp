#include "game/publisher/files/terminal.h"

#include <system_error>

#include <fcntl.h>
#include <fmt/format.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/core/text.h"
#include "engine/task/waits.h"

namespace Pellion {
namespace {
// Receives what a program writes to one of its output streams.
class Pipe {
 public:
  Pipe() {
    if (pipe2(_ends, O_CLOEXEC) != 0) throw std::system_error(errno, std::generic_category(), "pipe");
  }
  Pipe(const Pipe&) = delete;
  ~Pipe() {
    Close(_ends[0]);
    Close(_ends[1]);
  }

  int ReadEnd() const { return _ends[0]; }
  int WriteEnd() const { return _ends[1]; }
  bool IsOpen() const { return ReadEnd() >= 0; }

  // Call this when the program has been started. The program has its own copy of the write end. Read() reports
  // the end of the output only when both copies are closed, so this process must close its own at once.
  void CloseWriteEnd() { Close(_ends[1]); }

  // Adds what can be read now to `text`. Closes the pipe at the end of the output, or after an error.
  void Read() {
    char part[1 << 16];
    auto size = read(ReadEnd(), part, sizeof part);
    if (size > 0) {
      text.append(part, static_cast<size_t>(size));
      return;
    }

    bool isInterrupted = size < 0 && errno == EINTR;
    if (!isInterrupted) Close(_ends[0]);
  }

  Text text;

 private:
  static void Close(int& end) {
    if (end < 0) return;
    close(end);
    end = -1;
  }

  int _ends[2];
};

bool IsSpace(char letter) { return std::isspace(static_cast<unsigned char>(letter)) != 0; }

// Removes the first argument from the text and returns it. The text must begin with the argument, which ends at
// the first white space outside quotes.
Text TakeArgument(std::string_view& text) {
  constexpr std::string_view escapedQuote = "\\\"";
  Text argument;
  bool isQuoted = false;

  while (!text.empty()) {
    bool isEnd = !isQuoted && IsSpace(text.front());
    if (isEnd) break;

    if (text.starts_with(escapedQuote)) {
      argument += '"';
      text.remove_prefix(escapedQuote.size());
      continue;
    }

    char letter = text.front();
    text.remove_prefix(1);
    bool isQuote = letter == '"';
    if (isQuote) isQuoted = !isQuoted;
    else argument += letter;
  }
  return argument;
}

// Splits the text into arguments: `-m "first build"` has the arguments `-m` and `first build`. Inside an
// argument, \" stands for a quote.
List<Text> Split(std::string_view text) {
  List<Text> arguments;
  while (!text.empty()) {
    if (IsSpace(text.front())) text.remove_prefix(1);
    else arguments.push_back(TakeArgument(text));
  }
  return arguments;
}

// Returns the program and its arguments.
List<Text> CommandOf(const StartInfo& info) {
  // The shell runs the command `"$0" arguments`, where $0 stands for the last word of this list. So the name of
  // the program may contain spaces and other characters that mean something to a shell.
  if (info.useShellExecute) return {"/bin/sh", "-c", "\"$0\" " + info.arguments, info.fileName};

  auto words = Split(info.arguments);
  words.insert(words.begin(), info.fileName);
  return words;
}

// Returns a pointer to each word, and a null pointer at the end. posix_spawn() needs the arguments in this form.
List<char*> PointersTo(List<Text>& words) {
  List<char*> pointers;
  for (auto& word : words) pointers.push_back(word.data());
  pointers.push_back(nullptr);
  return pointers;
}

// Starts a program, and returns its process id. The program writes its output to the two pipes. With
// `info.useShellExecute`, the pipes stay empty, and the output goes to the terminal, as for a command that the
// user has typed.
pid_t Start(const StartInfo& info, Pipe& output, Pipe& error) {
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  AtScopeExit release([&] { posix_spawn_file_actions_destroy(&actions); });

  if (!info.workingDirectory.empty()) posix_spawn_file_actions_addchdir_np(&actions, info.workingDirectory.c_str());
  bool isCaptured = !info.useShellExecute;
  if (isCaptured) {
    posix_spawn_file_actions_adddup2(&actions, output.WriteEnd(), STDOUT_FILENO);
    posix_spawn_file_actions_adddup2(&actions, error.WriteEnd(), STDERR_FILENO);
  }

  auto command = CommandOf(info);
  auto words = PointersTo(command);
  pid_t process;
  int failure = posix_spawnp(&process, words[0], &actions, nullptr, words.data(), environ);
  if (failure != 0) throw std::system_error(failure, std::generic_category(), info.fileName);

  output.CloseWriteEnd();
  error.CloseWriteEnd();
  return process;
}

// Reads both pipes until the program has closed them. This reads them at the same time, because the program would
// wait for ever if one pipe became full while only the other one was being read.
void ReadToEnd(Pipe& output, Pipe& error) {
  constexpr int withoutTimeout = -1;
  while (output.IsOpen() || error.IsOpen()) {
    // The read end of a closed pipe is -1, which poll() ignores.
    pollfd streams[] = {{output.ReadEnd(), POLLIN}, {error.ReadEnd(), POLLIN}};
    poll(streams, std::size(streams), withoutTimeout);
    if (streams[0].revents) output.Read();
    if (streams[1].revents) error.Read();
  }
}

// Waits until the program has ended, and returns its exit code. If a signal has ended the program, the result is
// 128 plus the number of the signal, as in a shell.
int ExitCodeOf(pid_t process) {
  int status = 0;
  while (waitpid(process, &status, 0) < 0) {
    if (errno != EINTR) throw std::system_error(errno, std::generic_category(), "wait");
  }

  if (WIFEXITED(status)) return WEXITSTATUS(status);
  constexpr int firstSignalCode = 128;
  return firstSignalCode + WTERMSIG(status);
}

// Removes the empty lines first, and then the white space around all other lines. So a line of white space isn't
// removed, but becomes empty.
Text CleanLines(std::string_view text) {
  Text lines;
  while (!text.empty()) {
    auto line = takePart(text, '\n');
    if (!line.empty()) lines += Text(trimmed(line)) + "\n";
  }
  return lines;
}
}  // namespace

Terminal& Terminal::Schedule(StartInfo info) {
  _processes.push_back(std::move(info));
  return *this;
}

Terminal& Terminal::Schedule(Text fileName, Text arguments, Text workingDirectory, bool useShellExecute) {
  return Schedule({fileName, arguments, workingDirectory, useShellExecute});
}

Terminal& Terminal::Track(OnLines onLog, OnLines onError, std::function<void(bool)> onComplete) {
  _listeners.push_back({onLog, onError, onComplete});
  return *this;
}

// Runs the scheduled programs one after the other, and then forgets them. If a program fails, this throws an
// exception and forgets nothing, so the next call begins with the first program again. But if the caller has
// switched off exceptions, the next program runs as if nothing had happened.
void Terminal::Run() {
  // The loop uses an index, because the functions that get the output may schedule further programs.
  for (size_t next = 0; next < _processes.size(); ++next) {
    try {
      RunOne(_processes[next]);
    } catch (...) {
      if (_throwExceptions) throw;
    }
  }
  _processes.clear();
  _listeners.clear();
}

// Runs one program, and passes its output to the listeners. Throws an exception if the program fails. `info` is a
// copy, because a listener may schedule further programs, which moves the list of programs in memory.
void Terminal::RunOne(StartInfo info) const {
  Pipe outputPipe, errorPipe;
  auto process = Start(info, outputPipe, errorPipe);
  ReadToEnd(outputPipe, errorPipe);
  int exitCode = ExitCodeOf(process);

  bool isSuccess = exitCode == 0;
  CallListeners(CleanLines(outputPipe.text), CleanLines(errorPipe.text), isSuccess);
  if (!isSuccess)
    throw std::runtime_error(fmt::format("[PANIC]: Process [{} {}]\n[PANIC]: Exited with code [{}]", info.fileName,
                                         info.arguments, exitCode));
}

void Terminal::CallListeners(const Text& output, const Text& error, bool isSuccess) const {
  bool hasOutput = !trimmed(output).empty();
  bool hasError = !trimmed(error).empty();

  // The loop uses a copy of the list, because a listener may add another one.
  auto listeners = _listeners;
  for (const auto& [onLog, onError, onComplete] : listeners) {
    if (onLog && hasOutput) onLog(output);
    if (onError && hasError) onError(error);
    if (onComplete) onComplete(isSuccess);
  }
}
}  // namespace Pellion
