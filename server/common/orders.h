// Orders are commands such as `level 27`, which bring a player to a state at once. They are for tests, and for
// people who try something out. Each feature defines its own orders:
//
//   ORDER("streak", GameServer& server, OrderWords& words) {
//     server.player.state<ArenaState>().streak = words.number();
//   }
//
// An order runs like a request: the rules for the passing time run first, and if the order throws, nothing
// changes.
#pragma once
#include "server/game_server.h"

// The words after the name of an order, such as `27` in `level 27`. All functions that read a word throw a Refusal
// if it is missing or doesn't fit.
class OrderWords {
 public:
  explicit OrderWords(std::string_view line) : line_(line) {}

  bool isOver() const;                     // no words are left
  Text next();
  Text rest();                             // all words that are left; may be empty
  int64_t number();
  template <DescribedEnum T>
  T choice() {                             // the next word must be the name of a value of the enum T
    return static_cast<T>(choice(enumTable(T{})));
  }

 private:
  int choice(const EnumTable& table);

  std::string_view line_;
};

// The macro ORDER registers these records.
struct Order {
  std::string_view name;
  void (*carryOut)(GameServer& server, OrderWords& words);
};
// Begins the function that carries out the order `name`.
#define ORDER(name, Server, Words) RULE_(Order, void, ([[maybe_unused]] Server, [[maybe_unused]] Words), name)

// Carries out an order, such as `level 27`, as a part of another order or of a request. Code outside the server
// calls GameServer::order instead.
void carryOut(GameServer& server, std::string_view order);
