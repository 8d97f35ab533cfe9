// Everybody else in the harbour is made up, as a pure function of his id: a name is the same person on every board, card, profile
// and chat line. "1" is Grandma Tackle; 2 to 80 have no crew and the level of their id; crews 501 to 620 have 3 to 30 sailors.
#pragma once
#include "game/player/clan.h"
#include "server/player.h"

constexpr int grandmaTackle = 1;

struct Sailor {
  int id = 0;
  Text nick;
  int level = 0;
  Text skin;
  int crew = 0;                            // 0: none
  ClanRankType rank = ClanRankType::NONE;
};

bool isSailor(int id);
Sailor sailor(int id);                     // throws Refusal
const List<int>& allSailors();             // without Grandma Tackle
int sailorOfLevel(int level);              // as near as there is one
// With items, talents and gloves for his level: as a rival, and for "/hero/user_profile".
MainPack heroOf(const Sailor& sailor);
// His part of a row in a list: `skin`, `equipment` ("helmet:gale:rare,…"), `gloves_id`, `banner_id`, `banner_vis`.
Text wornText(const MainPack& hero);
template <class Row>
void tellLook(const MainPack& hero, Row& row) {
  row.nick = hero.profile->nick;
  row.level = hero.profile->level;
  row.skin = hero.profile->Skin();
  row.equipment = wornText(hero);
  row.gloves_id = std::max(hero.profile->GlovesId(), 0);
  row.banner_id = std::max(hero.profile->banner_id, 0);
  row.banner_vis = hero.profile->banner_vis;
}

struct Crew {
  Ptr<Clan> clan;
  List<int> sailors;                       // without the player
};

const List<int>& allCrews();
// Only the player's own is saved and changes; it may be one that he has founded. Throws Refusal.
Crew crew(const Player& player, int id);
constexpr int usualCrew = 505;             // when any will do

// Who sails with the player. The list follows `main.clan`: it is as long as `users` asks, and has one captain.
struct Mate {
  RECORD(Mate);
  FIELD(id, int) = 0;
  FIELD(rank, ClanRankType) = ClanRankType::USER;
};
const List<Ptr<Mate>>& matesOf(const Player& player);
Ptr<Mate> mateOf(const Player& player, int sailor);        // none for anybody else
void takeAboard(Player& player, int sailor);
void putAshore(Player& player, int sailor);
// The sailor as he is now: with his rank in the player's crew, or without the crew that he has left.
Sailor sailorNow(const Player& player, int id);
Ptr<Clan> copyOf(const Clan& clan);
