// A duel is a contest between the player's clan and another clan. It lasts about a day, and the clan that wins
// more battles wins the duel. Only the player's own battles are saved. All other battles are calculated from the
// duel's date. They leave the player's clan one or two victories behind, so that his own battles decide.
//
// The rules in duel.cpp announce, begin and finish duels as time passes. A battle in a duel calls:
//
//   DuelRival rival = attackInDuel(server);       at the start; the attack counts as lost for now
//   winInDuel(server);                            if the player has won
//
// Before a battle, requests can change the duel that openDuel() returns, for example to weaken the next rival.
#pragma once
#include "server/game_server.h"

// A battle of one member against a member of the other clan. In both ids, 0 is the player.
struct DuelAttack {
  RECORD(DuelAttack);
  FIELD(date, int64_t) = 0;
  FIELD(attacker, int) = 0;
  FIELD(defender, int) = 0;
  FIELD(is_won, bool) = false;
  FIELD(is_ours, bool) = true;             // the attacker belongs to the player's clan
};

struct Duel {
  RECORD(Duel);
  FIELD(start, int64_t) = 0;
  FIELD(opponent, int) = 0;                // the id of the other clan
  FIELD(mates, List<int>);                 // the members of the player's clan when the duel began, without him
  FIELD(foes, List<int>);  // the members of the other clan; those nearest to the player's level come first
  FIELD(has_begun, bool) = false;
  FIELD(takes_part, bool) = false;         // the player takes part, because he was in the clan before the duel began
  FIELD(attacks, List<DuelAttack>);        // the attacks of the player himself
  FIELD(rival_changes, int) = 0;           // how often he has paid for another rival
  FIELD(is_weakened, bool) = false;        // he has paid for a weaker rival in his next battle

  int64_t end() const;
  // Returns whether the player can fight in this duel now. After its end, the duel only waits for his last battle.
  bool isRunning(int64_t now) const { return has_begun && now < end(); }
  int attacksLeft() const;                 // of the player
  // Returns the player's next rival, or the one that comes `ahead` battles later.
  int rival(int ahead = 0) const;
  // Returns the battles of both clans up to this moment, the oldest first.
  List<DuelAttack> attacksUntil(int64_t moment) const;
  // Return a copy of one of the two clans, with its victories up to this moment.
  Ptr<Clan> ownClan(const Player& player, int64_t moment) const;
  Ptr<Clan> opponentClan(const Player& player, int64_t moment) const;
};

struct DuelState {
  RECORD(DuelState);
  FIELD(crew, Text);                       // the id of the clan whose duels these are
  FIELD(joined, int64_t) = 0;              // when the player joined this clan
  FIELD(current, Ptr<Duel>);               // the announced or running duel; may be null
  FIELD(last, Ptr<Duel>);                  // the last duel that is over; may be null
  FIELD(last_season_rating, int) = 0;
  FIELD(bought, List<Text>);               // in the duels' shop in this season, once for each purchase
};

// Returns whether the player's clan is large enough for duels.
bool mayDuel(const MainPack& main);
// Returns the next date after `now` on which a duel is announced.
int64_t nextAnnouncement(int64_t now);
// Invents a duel of last week, to show something to a player who has had no duel in this clan.
Ptr<Duel> inventLastDuel(const Player& player);

// Returns the running duel. Throws a Refusal if there is none, or if the player has no attacks left.
Duel& openDuel(Player& player);

// The player's rival in a battle, and whether the player has paid to weaken him.
struct DuelRival {
  int id;
  bool isWeakened;
};
DuelRival attackInDuel(GameServer& server);
void winInDuel(GameServer& server);
