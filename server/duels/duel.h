// One duel of the player's clan. Only his own attacks are kept: all others follow from the duel's date. They leave his
// clan one or two victories behind, so that his own decide.
#pragma once
#include "server/game_server.h"

// An attack by one player on another; 0 is the player.
struct Bout {
  RECORD(Bout);
  FIELD(date, int64_t) = 0;
  FIELD(attacker, int) = 0;
  FIELD(defender, int) = 0;
  FIELD(is_won, bool) = false;
  FIELD(is_ours, bool) = true;             // the attacker is of the player's clan
};

struct Duel {
  RECORD(Duel);
  FIELD(start, int64_t) = 0;
  FIELD(opponent, int) = 0;                // a clan
  FIELD(mates, List<int>);                 // who was on board at its start
  FIELD(foes, List<int>);                  // the nearest to the player's level first
  FIELD(has_begun, bool) = false;
  FIELD(takes_part, bool) = false;         // the player was on board, too
  FIELD(attacks, List<Bout>);
  FIELD(rival_changes, int) = 0;
  FIELD(is_weakened, bool) = false;        // his next rival

  int64_t end() const;
  int attacksLeft() const;
  int rival(int ahead = 0) const;          // of his next attack, or one after that
  List<Bout> boutsUntil(int64_t moment) const;             // the oldest first
  // One of the two clans, with its victories by then.
  Ptr<Clan> side(const Player& player, bool isOurs, int64_t moment) const;
};

struct DuelState {
  RECORD(DuelState);
  FIELD(crew, Text);                       // whose duels these are
  FIELD(joined, int64_t) = 0;
  FIELD(current, Ptr<Duel>);               // announced or running
  FIELD(last, Ptr<Duel>);
  FIELD(last_season_rating, int) = 0;
  FIELD(bought, List<Text>);               // for duel cups, in this season
};

bool mayDuel(const MainPack& main);
int64_t nextAnnouncement(int64_t now);
Ptr<Duel> earlierDuel(const Player& player);  // made up: the last one of a clan that he has only just joined

// The duel in which the player can attack now. Throws Refusal.
Duel& openDuel(Player& player);
// His attack counts as lost until it is won.
struct DuelRival {
  int id;
  bool isWeakened;
};
DuelRival attackInDuel(GameServer& server);
void winInDuel(GameServer& server);
