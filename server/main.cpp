// The local game server: local_server [--port N] [--save FILE] [--content DIR] [--new-player | --seasoned] [--order ORDER]…
// Without a save its player has just arrived. --new-player forgets the saved one, --seasoned puts one in his place who has sailed here
// for weeks. Orders are carried out at the start.
#include <csignal>
#include <cstdio>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "server/game_server.h"

namespace {
constexpr int usualPort = 8077;
constexpr const char* usualSave = "save/player.json";

int showUsage() {
  std::fputs("usage: local_server [--port N] [--save FILE] [--content DIR] [--new-player | --seasoned] [--order ORDER]...\n", stderr);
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
    if (++i == count) return showUsage();
    std::string_view value = values[i];
    if (option == "--save") settings.save = value;
    else if (option == "--content") setContentFolder(Text(value));
    else if (option == "--order") orders.emplace_back(value);
    else if (auto number = numberOf<int>(value); option == "--port" && number) port = *number;
    else return showUsage();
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
}
