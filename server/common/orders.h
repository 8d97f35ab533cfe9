// Orders take a journey, a test or a curious person to a state at once. They stand beside their feature, work by its
// rules and run like a request: time has passed before, and either all of their changes are saved or, when they throw,
// none.
//
//   ORDER("streak") { server.player.state<ArenaState>().streak = words.number(); }
#pragma once
#include "server/game_server.h"

// What stands behind an order's name. Each throws Refusal when that isn't there.
class OrderWords {
 public:
  explicit OrderWords(std::string_view line) : line_(line) {}

  bool isOver() const;
  Text next();
  Text rest();
  int64_t number();
  template <DescribedEnum T>
  T choice() {
    return static_cast<T>(choice(enumTable(T{})));
  }

 private:
  int choice(const EnumTable& table);

  std::string_view line_;
};

struct Order {
  std::string_view name;
  void (*carryOut)(GameServer& server, OrderWords& words);
};
#define ORDER(name) \
  RULE_(Order, void, ([[maybe_unused]] GameServer & server, [[maybe_unused]] OrderWords & words), name)

// For an order that builds on others; from outside call GameServer::order.
void carryOut(GameServer& server, std::string_view order);
