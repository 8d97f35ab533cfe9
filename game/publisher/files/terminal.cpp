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
constexpr int signalBase = 128;                  // as shells count a program that a signal has ended

// What a program writes to one of its streams.
struct Pipe {
  Pipe() {
    if (pipe2(ends, O_CLOEXEC) != 0) throw std::system_error(errno, std::generic_category(), "pipe");
  }
  Pipe(const Pipe&) = delete;
  ~Pipe() {
    Close(ends[0]);
    Close(ends[1]);
  }
  static void Close(int& end) {
    if (end >= 0) close(std::exchange(end, -1));
  }
  void Read() {
    char part[1 << 16];
    auto size = read(ends[0], part, sizeof part);
    if (size > 0) text.append(part, static_cast<size_t>(size));
    else if (size == 0 || errno != EINTR) Close(ends[0]);
  }

  int ends[2];
  Text text;
};

List<Text> Split(std::string_view arguments) {
  List<Text> words;
  bool isQuoted = false, isInWord = false;
  for (size_t at = 0; at < arguments.size(); ++at) {
    char letter = arguments[at];
    bool isGap = !isQuoted && std::isspace(static_cast<unsigned char>(letter));
    if (!std::exchange(isInWord, !isGap) && !isGap) words.emplace_back();
    if (arguments.substr(at).starts_with("\\\"")) words.back() += arguments[++at];
    else if (letter == '"') isQuoted = !isQuoted;
    else if (!isGap) words.back() += letter;
  }
  return words;
}

List<Text> CommandOf(const StartInfo& info) {
  if (info.useShellExecute) return {"/bin/sh", "-c", "\"$0\" " + info.arguments, info.fileName};
  auto words = Split(info.arguments);
  words.insert(words.begin(), info.fileName);
  return words;
}

pid_t Start(const StartInfo& info, Pipe& output, Pipe& error) {
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  AtExit release([&] { posix_spawn_file_actions_destroy(&actions); });
  if (!info.workingDirectory.empty()) posix_spawn_file_actions_addchdir_np(&actions, info.workingDirectory.c_str());
  if (!info.useShellExecute) {
    posix_spawn_file_actions_adddup2(&actions, output.ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_adddup2(&actions, error.ends[1], STDERR_FILENO);
  }
  auto command = CommandOf(info);
  List<char*> words;
  for (auto& word : command) words.push_back(word.data());
  words.push_back(nullptr);
  pid_t process;
  if (int failure = posix_spawnp(&process, words[0], &actions, nullptr, words.data(), environ))
    throw std::system_error(failure, std::generic_category(), info.fileName);
  Pipe::Close(output.ends[1]);
  Pipe::Close(error.ends[1]);
  return process;
}

// Both at once: a program whose one stream is full would never end the other.
void ReadToEnd(Pipe& output, Pipe& error) {
  while (output.ends[0] >= 0 || error.ends[0] >= 0) {
    pollfd streams[] = {{output.ends[0], POLLIN}, {error.ends[0], POLLIN}};
    poll(streams, 2, -1);
    if (streams[0].revents) output.Read();
    if (streams[1].revents) error.Read();
  }
}

int ExitCodeOf(pid_t process) {
  int status = 0;
  while (waitpid(process, &status, 0) < 0)
    if (errno != EINTR) throw std::system_error(errno, std::generic_category(), "wait");
  return WIFEXITED(status) ? WEXITSTATUS(status) : signalBase + WTERMSIG(status);
}

Text Lines(std::string_view text) {
  Text lines;
  while (!text.empty())
    if (auto line = takePart(text, '\n'); !line.empty()) lines += Text(trimmed(line)) + "\n";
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

Terminal& Terminal::Track(Told onLog, Told onError, std::function<void(bool)> onComplete) {
  _listeners.push_back({onLog, onError, onComplete});
  return *this;
}

// A listener may schedule the next program, or add another listener.
void Terminal::Run() {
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

void Terminal::RunOne(StartInfo info) const {
  Pipe outputPipe, errorPipe;
  auto process = Start(info, outputPipe, errorPipe);
  ReadToEnd(outputPipe, errorPipe);
  int code = ExitCodeOf(process);
  auto output = Lines(outputPipe.text), error = Lines(errorPipe.text);
  for (const auto& [onLog, onError, onComplete] : List<Listener>(_listeners)) {
    if (onLog && !trimmed(output).empty()) onLog(output);
    if (onError && !trimmed(error).empty()) onError(error);
    if (onComplete) onComplete(code == 0);
  }
  if (code != 0)
    throw std::runtime_error(
        fmt::format("[PANIC]: Process [{} {}]\n[PANIC]: Exited with code [{}]", info.fileName, info.arguments, code));
}
}  // namespace Pellion
