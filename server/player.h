// The player as the local server saves him. `main` is what the client receives by "/main". A feature keeps all
// other data in a record of its own:
//
//   struct ArenaState {
//     RECORD(ArenaState);
//     FIELD(streak, int) = 0;
//   };
//   STATE(arena, ArenaState);                         in one source file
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
  FIELD(now, int64_t) = 0;                 // the date of the present or last request, in seconds since 1970
  FIELD(skipped, int64_t) = 0;             // seconds that orders such as `until day` have skipped
  FIELD(ahead, int64_t) = 0;               // seconds by which the computer's clock is slow; 0 if it is right
  FIELD(dice, Dice);
  FIELD(last_item, int) = 0;               // the highest id that an item has got so far
  FIELD(finished, List<Text>);             // activities on the map (TimeActivity::uniq_id) that the player has won
  // The last answers. If the client repeats a request, it gets the same answer again. The answers are saved
  // together with the changes that they report, so that the player never pays twice.
  FIELD(answers, List<GivenAnswer>);
  FIELD(main, MainPack);

  int level() const { return main.profile->level; }
  // Returns the answer to an earlier request with this Idempotency-Key, or null. If the client hasn't received an
  // answer, it repeats the request with the same key.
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
  void* (*of)(const Player& player);       // returns the player's record
};
// Adds a feature's record to the save. Use this macro instead of DESCRIBE, which all other records need. A field is
// found in the save by its name. If the save has no field of this name, or its value has another type, the field
// gets its default.
#define STATE(name, T)                                                                              \
  DESCRIBE(T);                                                                                      \
  RULE_(StateKind, void*, (const Player& player), #name, &typeOf<T>) { return &player.state<T>(); } \
  static_assert(true)

// Returns a player who has never played.
Player newPlayer();

// --- For saves. Features don't need these functions. ---

// Write and read a save, which includes the records of all features. Fields that an older save doesn't have get
// the values of a new player. readSave throws BadData if the text doesn't contain a player.
Text writeSave(const Player& player);
Player readSave(std::string_view json);

// Returns the description of a record that has only one field, with this name and type. With such a record, one
// can read a single value from a JSON object like {"value": 5}.
const Type& typeWithOneField(const Text& name, const Type& (*type)());
