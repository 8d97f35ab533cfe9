// All other players and clans are simulated. They are calculated from their ids, so the same id is the same player
// in every list, battle and chat:
//
//   1             Grandma Tackle, the first rival in the arena
//   2 to 80       players without a clan; their level is their id
//   501 to 620    clans with 3 to 30 members; the members of clan 501 are 50100, 50101 …
//
// Only the player's own clan is saved, because it changes.
#pragma once
#include "game/player/clan.h"
#include "server/player.h"

constexpr int grandmaTackle = 1;

struct OtherPlayer {
  int id = 0;
  Text nick;
  int level = 0;
  Text skin;
  int clanId = 0;                          // 0 if the player has no clan
  ClanRankType rank = ClanRankType::NONE;
};

// --- Players ---

bool isOtherPlayer(int id);
OtherPlayer otherPlayer(int id);           // throws a Refusal if there is no such player
const List<int>& allOtherPlayers();        // the ids, without Grandma Tackle
int otherPlayerOfLevel(int level);         // the id of a player with this level, or the nearest one
// Returns the hero of another player, with the items, talents and gloves that are usual for his level.
MainPack heroOf(const OtherPlayer& otherPlayer);
// Returns the equipment that the hero wears, for example "helmet:gale:rare,boots:tide:common".
Text wornText(const MainPack& hero);
// Writes the hero's name, level and look to a row of a list: skin, equipment, gloves and banner.
template <class Row>
void writeLook(const MainPack& hero, Row& row) {
  row.nick = hero.profile->nick;
  row.level = hero.profile->level;
  row.skin = hero.profile->Skin();
  row.equipment = wornText(hero);
  row.gloves_id = std::max(hero.profile->GlovesId(), 0);
  row.banner_id = std::max(hero.profile->banner_id, 0);
  row.banner_vis = hero.profile->banner_vis;
}

// --- Clans ---

struct ClanWithMembers {
  Ptr<Clan> clan;
  List<int> members;                       // without the player
};

const List<int>& allClans();               // the ids
constexpr int defaultClan = 505;           // for cases where any clan will do
// Returns the clan with this id, and the ids of its members. The player's own clan is the saved clan itself, so
// changes to it stay. All other clans are calculated anew. Throws a Refusal if there is no such clan.
ClanWithMembers clanWithMembers(const Player& player, int id);
Ptr<Clan> copyOf(const Clan& clan);
// Adds tokens to the clan's stock, and to the sum of all tokens that the clan has ever had.
void giveTokens(Clan& clan, uint64_t tokens);

// --- Members of the player's own clan ---

struct ClanMember {
  RECORD(ClanMember);
  FIELD(id, int) = 0;
  FIELD(rank, ClanRankType) = ClanRankType::USER;
};
// Returns all members except the player. `main.clan->users` also counts him. Either he or one of the others is the
// owner.
const List<Ptr<ClanMember>>& membersOf(const Player& player);
Ptr<ClanMember> findMember(const Player& player, int otherPlayer);         // null if this player isn't a member
void addMember(Player& player, int otherPlayer);                           // also changes `main.clan->users`
void removeMember(Player& player, int otherPlayer);                        // the same
// Makes the saved members fit the player's clan, after he has left it or after `main.clan->users` has changed. They
// can be changed although the Player is const, like all records of Player::state().
void updateMembers(const Player& player);
// Returns another player with his present clan and rank. Unlike otherPlayer(), this knows who has joined or left
// the clan of `player`.
OtherPlayer otherPlayerNow(const Player& player, int id);
