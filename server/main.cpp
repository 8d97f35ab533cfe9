// Starts the local game server:
//
//   local_server [--port N] [--save FILE] [--content DIR] [--new-player | --seasoned] [--order ORDER]…
//
// If there is no save, a new player begins. --new-player replaces the saved player by a new one, and --seasoned by
// one who has played for some weeks. The orders are carried out at the start.
#include <csignal>
#include <cstdio>

#include <sys/resource.h>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "server/game_server.h"

namespace {
constexpr int usualPort = 8077;
constexpr const char* usualSave = "save/player.json";

// `wrong` is the option that isn't understood. Returns the program's exit code.
int showUsage(const char* wrong) {
  std::fprintf(stderr, "local_server: %s can't be followed\n", wrong);
  std::fputs(
      "usage: local_server [--port N] [--save FILE] [--content DIR] [--new-player | --seasoned] [--order ORDER]...\n",
      stderr);
  return 2;
}

// Returns false if one of them can't be carried out.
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

// Raises the limit of open files, because each connection counts as one.
void allowManyConnections() {
  rlimit files;
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = files.rlim_max;
  setrlimit(RLIMIT_NOFILE, &files);
}

// Returns the program's exit code if the server can't start. Otherwise it serves until one of the signals `ending`
// arrives, and ends the program.
int serve(const GameServer::Settings& settings, const List<Text>& orders, int port, const sigset_t& ending) {
  GameServer server(settings);
  if (!carryOutOrders(server, orders)) return 2;

  if (!server.start(port)) {
    std::fprintf(stderr, "port %d is taken\n", port);
    return 1;
  }
  std::printf("%s\n", server.url().c_str());
  std::fflush(stdout);

  int signal;
  sigwait(&ending, &signal);
  server.change([] {});                    // waits for the running request, and saves again if the last save failed
  std::_Exit(0);                           // doesn't wait for slow connections
}
}                                          // namespace

int main(int count, char** values) {
  GameServer::Settings settings{.save = usualSave};
  int port = usualPort;
  List<Text> orders;
  for (int i = 1; i < count; ++i) {
    std::string_view option = values[i];
    if (option == "--new-player" || option == "--seasoned") {
      settings.newPlayer = true;
      settings.seasoned = option == "--seasoned";
      continue;
    }

    // All other options have a value.
    ++i;
    if (i == count) return showUsage(values[i - 1]);
    std::string_view value = values[i];
    auto number = numberOf<int>(value);
    if (option == "--save") settings.save = value;
    else if (option == "--content") setContentFolder(Text(value));
    else if (option == "--order") orders.emplace_back(value);
    else if (option == "--port" && number) port = *number;
    else return showUsage(values[i - 1]);
  }

  // These signals are blocked before the server starts its threads, which inherit this. So only `serve` receives
  // them.
  sigset_t ending;
  sigemptyset(&ending);
  sigaddset(&ending, SIGINT);
  sigaddset(&ending, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &ending, nullptr);

  // A new player replaces the saved one. So the orders are tried without a save first, and if one of them is wrong,
  // the saved player stays.
  if (settings.newPlayer) {
    auto unsaved = settings;
    unsaved.save.clear();
    GameServer trial(unsaved);
    if (!carryOutOrders(trial, orders)) return 2;
  }

  allowManyConnections();
  try {
    return serve(settings, orders, port, ending);
  } catch (const std::runtime_error& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
