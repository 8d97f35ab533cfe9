// The player as the local server saves him. `main` is what the client receives by "/main". A feature keeps all
// other data in a record of its own:
//
//   struct ArenaState {
//     RECORD(ArenaState);
//     FIELD(streak, int) = 0;
//   };
//   STATE(arena, ArenaState);                         in one source file, instead of DESCRIBE
//   ++server.player.state<ArenaState>().streak;
//
// The record is saved under the name "arena". The order `set arena.streak 3` changes it.
#pragma once
#include "game/player/main_pack.h"
#include "server/common/dice.h"
#include "server/common/rules.h"

// An answer that the client may ask for again, because it hasn't received it.
struct GivenAnswer {
  RECORD(GivenAnswer);
  FIELD(key, Text);                        // the Idempotency-Key of the request
  FIELD(text, Text);
};

struct Player {
  RECORD(Player);
  FIELD(google_id, Text);
  FIELD(gamecenter_id, Text);
  FIELD(now, int64_t) = 0;                 // the date of the last request, in seconds since 1970
  FIELD(skipped, int64_t) = 0;             // seconds that orders have let pass
  FIELD(ahead, int64_t) = 0;               // how far `now` is ahead of a wall clock that is wrong, see letTimePass
  FIELD(dice, Dice);
  FIELD(last_item, int) = 0;               // the highest id that an item has got so far
  FIELD(finished, List<Text>);             // the unique ids of the activities on the map that the player has won
  // The last answers, for the case that the client repeats a request. They are saved together with the changes
  // that they report, so that the player never pays twice.
  FIELD(answers, List<GivenAnswer>);
  FIELD(main, MainPack);

  int level() const { return main.profile->level; }
  // The client repeats a request with the same Idempotency-Key if it hasn't received the answer. answerTo returns
  // the first answer then, or null if there is none.
  const Text* answerTo(const Text& key) const;
  void rememberAnswer(const Text& key, const Text& text);

  // Returns the record of a feature, and creates it at the first call. Even if the Player is const, the record
  // can be changed.
  template <class T>
  T& state() const {
    auto& record = states_[&typeOf<T>()];
    if (!record) record = std::make_shared<T>();
    return *static_cast<T*>(record.get());
  }

 private:
  mutable Map<const Type*, std::shared_ptr<void>> states_;
};

// A kind of record that the save contains for a feature. The macro STATE registers it.
struct StateKind {
  const char* name;
  const Type& (*type)();
  void* (*of)(const Player& player);
};
// Describes a feature's record and adds it to the save. Saved fields are found by their names, so a renamed field
// begins with its default value. So does a field whose new type doesn't fit the saved value; the log names it.
#define STATE(name, T)                                                                              \
  DESCRIBE(T);                                                                                      \
  RULE_(StateKind, void*, (const Player& player), #name, &typeOf<T>) { return &player.state<T>(); } \
  static_assert(true)

// Returns a player who has never played.
Player newPlayer();

// --- For saves. Features don't need these functions. ---

// Write and read a save, which includes the records of all features. If an older save lacks a field, the field
// gets the value that a new player has. readSave throws BadData if the text doesn't contain a player.
Text writeSave(const Player& player);
Player readSave(std::string_view json);

// Returns the type of a record with a single field, which has this name and type. readSave and the order `set`
// use it to read one value from a JSON object such as {"value": 5}.
const Type& typeWithOneField(const Text& name, const Type& (*type)());
