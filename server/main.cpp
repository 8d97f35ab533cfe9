// Starts the local game server:
//
//   local_server [--port N] [--save FILE] [--content DIR] [--new-player | --seasoned] [--order ORDER]…
//
// If there is no save, a new player begins. --new-player replaces the saved player by a new one, and --seasoned
// by one who has played for some weeks. The orders are carried out at the start.
#include <csignal>
#include <cstdio>

#include <sys/resource.h>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "server/game_server.h"

namespace {
constexpr int usualPort = 8077;
constexpr const char* usualSave = "save/player.json";

struct Options {
  GameServer::Settings settings{.save = usualSave};
  int port = usualPort;
  List<Text> orders;
};

// Reports that the option `wrong` isn't understood. Returns the program's exit code.
int showUsage(const char* wrong) {
  std::fprintf(stderr, "local_server: %s can't be followed\n", wrong);
  std::fputs(
      "usage: local_server [--port N] [--save FILE] [--content DIR] [--new-player | --seasoned] [--order ORDER]...\n",
      stderr);
  return 2;
}

// Sets the option with this name. Returns false if there is no such option, or if it can't have this value.
bool setOption(Options& options, std::string_view name, std::string_view value) {
  if (name == "--save") {
    options.settings.save = value;
  } else if (name == "--content") {
    setContentFolder(Text(value));         // is a global setting, because the whole program uses this folder
  } else if (name == "--order") {
    options.orders.emplace_back(value);
  } else if (name == "--port") {
    auto port = numberOf<int>(value);
    if (port) options.port = *port;
    return port.has_value();
  } else {
    return false;
  }
  return true;
}

// Reads the program's arguments. Returns the first option that isn't understood, or null.
const char* readOptions(Options& options, int count, char** values) {
  for (int i = 1; i < count; ++i) {
    std::string_view name = values[i];
    if (name == "--new-player" || name == "--seasoned") {
      options.settings.newPlayer = true;   // both options replace the saved player
      options.settings.seasoned = name == "--seasoned";
      continue;
    }

    // An option such as `--port` is followed by its value.
    bool isLast = i + 1 == count;
    if (isLast || !setOption(options, name, values[i + 1])) return values[i];
    ++i;
  }
  return nullptr;
}

// Carries out the orders. Returns false if one of the orders can't be carried out.
bool carryOutOrders(GameServer& server, const List<Text>& orders) {
  for (const auto& order : orders) {
    try {
      server.order(order);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s: %s\n", order.c_str(), error.what());
      return false;
    }
  }
  return true;
}

// Tries the orders on a new player without saving anything. Returns false if one of them can't be carried out.
bool canCarryOut(const Options& options) {
  auto unsaved = options.settings;
  unsaved.save.clear();
  GameServer trial(unsaved);
  return carryOutOrders(trial, options.orders);
}

// Blocks the signals that end the program, in this thread and in all threads that it will start. Returns these
// signals, so that serve() can wait for them.
sigset_t blockEndingSignals() {
  sigset_t ending;
  sigemptyset(&ending);
  sigaddset(&ending, SIGINT);
  sigaddset(&ending, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &ending, nullptr);
  return ending;
}

// Raises the limit of open files, because each connection counts as one.
void allowManyConnections() {
  rlimit files;
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = files.rlim_max;
  setrlimit(RLIMIT_NOFILE, &files);
}

// Waits for the running request, and saves the player again if the last save failed.
void finishRequestAndSave(GameServer& server) {
  server.change([] {});
}

// Runs the server until one of the signals `ending` arrives, and then ends the program. Returns the exit code
// only if the server can't start.
int serve(const Options& options, const sigset_t& ending) {
  GameServer server(options.settings);
  if (!carryOutOrders(server, options.orders)) return 2;   // such as `--order "level 27"`

  if (!server.start(options.port)) {
    std::fprintf(stderr, "port %d is taken\n", options.port);
    return 1;
  }
  std::printf("%s\n", server.url().c_str());
  std::fflush(stdout);

  int signal;
  sigwait(&ending, &signal);
  finishRequestAndSave(server);
  std::_Exit(0);                           // doesn't wait for slow connections
}
}  // namespace

int main(int count, char** values) {
  Options options;
  const char* wrongOption = readOptions(options, count, values);
  if (wrongOption) return showUsage(wrongOption);
  auto endingSignals = blockEndingSignals();

  // A wrong order ends the program. If a new player replaces the saved one, this must happen before the saved one
  // is lost. So try the orders first.
  bool replacesSave = options.settings.newPlayer;
  if (replacesSave && !canCarryOut(options)) return 2;

  allowManyConnections();
  try {
    return serve(options, endingSignals);
  } catch (const std::runtime_error& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
