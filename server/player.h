// What the local server remembers of its player between runs. A feature keeps what "/main" doesn't tell in a record of
// its own:
//
//   struct ArenaState {
//     RECORD(ArenaState);
//     FIELD(streak, int) = 0;
//   };
//   STATE(arena, ArenaState);                         in one source file, in place of DESCRIBE
//   ++server.player.state<ArenaState>().streak;       saved as "arena"; an order reaches it by `set arena.streak 3`
#pragma once
#include "game/player/main_pack.h"
#include "server/common/dice.h"
#include "server/common/rules.h"

struct GivenAnswer {
  RECORD(GivenAnswer);
  FIELD(key, Text);                        // the request's Idempotency-Key
  FIELD(text, Text);
};

struct Player {
  RECORD(Player);
  FIELD(google_id, Text);
  FIELD(gamecenter_id, Text);
  FIELD(now, int64_t) = 0;                 // seconds since 1970: until when all this has been reckoned
  FIELD(skipped, int64_t) = 0;             // how far orders have put his clock forward
  FIELD(ahead, int64_t) = 0;               // of the wall clock, while that is wrong
  FIELD(dice, Dice);
  FIELD(last_item, int) = 0;               // the highest id given to an item so far
  FIELD(finished, List<Text>);             // activities on the map that he has won, by their unique id
  FIELD(answers,
        List<GivenAnswer>);  // the last ones, for repeats: saved with what they tell, so that he pays once in any case
  FIELD(main, MainPack);  // the state as the client sees it

  int level() const { return main.profile->level; }
  const Text* answerTo(const Text& key) const;
  void rememberAnswer(const Text& key, const Text& text);

  template <class T>
  T& state() const {
    auto& kept = states_[&typeOf<T>()];
    if (!kept) kept = std::make_shared<T>();
    return *static_cast<T*>(kept.get());
  }

 private:
  mutable Map<const Type*, std::shared_ptr<void>> states_;
};

struct StateKind {
  const char* name;
  const Type& (*type)();
  void* (*of)(const Player& player);
};
// A save finds a field by its name. A renamed field begins as it does for a new player, and the next save no longer has
// its old value. The same happens if a field gets a type that the old value doesn't fit; the log then names the first
// such field.
#define STATE(name, T)                                                                              \
  DESCRIBE(T);                                                                                      \
  RULE_(StateKind, void*, (const Player& player), #name, &typeOf<T>) { return &player.state<T>(); } \
  static_assert(true)

// Somebody who has just arrived in the game.
Player newPlayer();

// A save holds him with the states of all features. What an older one lacks begins as it does for a new player.
Text writeSave(const Player& player);
Player readSave(std::string_view json);  // throws BadData if it holds no player
// A record that is nothing but this member: to read one value out of a JSON object.
const Type& memberOnly(const Text& name, const Type& (*type)());
