// Everybody else in the game is made up, as a pure function of his id: a name is the same person on every board, card,
// profile and chat line. "1" is Grandma Tackle; 2 to 80 have no clan and the level of their id; clans 501 to 620 have 3
// to 30 players.
#pragma once
#include "game/player/clan.h"
#include "server/player.h"

constexpr int grandmaTackle = 1;

struct OtherPlayer {
  int id = 0;
  Text nick;
  int level = 0;
  Text skin;
  int clanId = 0;  // 0: none
  ClanRankType rank = ClanRankType::NONE;
};

bool isOtherPlayer(int id);
OtherPlayer otherPlayer(int id);  // throws Refusal
const List<int>& allOtherPlayers();  // without Grandma Tackle
int otherPlayerOfLevel(int level);  // as near as there is one
// With items, talents and gloves for his level: as a rival, and for "/hero/user_profile".
MainPack heroOf(const OtherPlayer& otherPlayer);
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

struct ClanWithMembers {
  Ptr<Clan> clan;
  List<int> members;  // without the player
};

const List<int>& allClans();
// Only the player's own is saved and changes; it may be one that he has founded. Throws Refusal.
ClanWithMembers clanWithMembers(const Player& player, int id);
constexpr int defaultClan = 505;  // when any will do

// Who sails with the player. The list follows `main.clan`: it is as long as `users` asks, and has one owner.
struct ClanMember {
  RECORD(ClanMember);
  FIELD(id, int) = 0;
  FIELD(rank, ClanRankType) = ClanRankType::USER;
};
const List<Ptr<ClanMember>>& membersOf(const Player& player);
Ptr<ClanMember> findMember(const Player& player, int otherPlayer);  // none for anybody else
void addMember(Player& player, int otherPlayer);
void removeMember(Player& player, int otherPlayer);
// The player as he is now: with his rank in the player's clan, or without the clan that he has left.
OtherPlayer otherPlayerNow(const Player& player, int id);
Ptr<Clan> copyOf(const Clan& clan);
