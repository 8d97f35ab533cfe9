// The local game server: local_server [--port N] [--save FILE] [--content DIR] [--new-player | --seasoned] [--order
// ORDER]… Without a save its player has just arrived. --new-player forgets the saved one, --seasoned puts one in his
// place who has sailed here for weeks. Orders are carried out at the start.
#include <csignal>
#include <cstdio>

#include <sys/resource.h>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "server/game_server.h"

namespace {
constexpr int usualPort = 8077;
constexpr const char* usualSave = "save/player.json";

int showUsage(const char* wrong) {
  std::fprintf(stderr, "local_server: %s can't be followed\n", wrong);
  std::fputs(
      "usage: local_server [--port N] [--save FILE] [--content DIR] [--new-player | --seasoned] [--order ORDER]...\n",
      stderr);
  return 2;
}

bool obeys(GameServer& server, const List<Text>& orders) {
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

// The usual limit is soon reached when somebody opens connections without end.
void allowManyConnections() {
  rlimit files;
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = files.rlim_max;
  setrlimit(RLIMIT_NOFILE, &files);
}

int serve(const GameServer::Settings& settings, const List<Text>& orders, int port, const sigset_t& ending) {
  GameServer server(settings);
  if (!obeys(server, orders)) return 2;
  if (!server.start(port)) {
    std::fprintf(stderr, "port %d is taken\n", port);
    return 1;
  }
  std::printf("%s\n", server.url().c_str());
  std::fflush(stdout);
  int signal;
  sigwait(&ending, &signal);
  server.change([] {});          // once the last request is done; what couldn't be saved before is saved now
  std::_Exit(0);                 // slow connections aren't waited for
}
}  // namespace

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
    if (++i == count) return showUsage(values[i - 1]);
    std::string_view value = values[i];
    if (option == "--save") settings.save = value;
    else if (option == "--content") setContentFolder(Text(value));
    else if (option == "--order") orders.emplace_back(value);
    else if (auto number = numberOf<int>(value); option == "--port" && number) port = *number;
    else return showUsage(values[i - 1]);
  }

  // Blocked before the server's threads start, so that this one alone gets them.
  sigset_t ending;
  sigemptyset(&ending);
  sigaddset(&ending, SIGINT);
  sigaddset(&ending, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &ending, nullptr);

  // A save is given up only for orders that can be carried out.
  if (settings.newPlayer) {
    auto unsaved = settings;
    unsaved.save.clear();
    if (GameServer trial(unsaved); !obeys(trial, orders)) return 2;
  }
  allowManyConnections();
  try {
    return serve(settings, orders, port, ending);
  } catch (const std::runtime_error& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
