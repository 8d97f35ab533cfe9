// The clan's tokens and its building, the fort. Tokens pay for rooms, which are built one after the other.
#include "game/config/files/clan_fort_setting_data.h"
#include "game/core/find.h"
#include "server/clans/membership.h"
#include "server/common.h"
#include "server/common/chat.h"
#include "server/common/leaderboards.h"
#include "server/common/other_players.h"

namespace {
using Kind = ChatMessageType;

struct FortState {
  RECORD(FortState);
  FIELD(last_built, Text);                 // the room that was finished last: "gym_2"
  FIELD(last_number, int) = 0;             // the number of the chat message about this room
};
STATE(fort, FortState);

// Returns the level of this room, or 0 if it isn't built.
int builtLevel(const Clan& clan, ClanBuildType type) {
  if (type == ClanBuildType::fort) return clan.level;

  Clan built;
  for (const auto& room : StringExtensions::ToStrings(clan.rooms, ',')) built.AddRoom(room);
  return built.GetRoomIndex(type);
}

// Returns the list of rooms with a finished room added. The room replaces its own lower level: "gym_2" replaces
// "gym_1".
Text withRoom(const Text& rooms, const Text& finished) {
  auto kind = finished.substr(0, finished.find('_') + 1);
  Text result = finished;
  for (const auto& room : StringExtensions::ToStrings(rooms, ','))
    if (!room.starts_with(kind)) result += "," + room;
  return result;
}

// Adds the room that the clan has been building to the clan's rooms, and reports this in the chat.
void finishBuild(GameServer& server) {
  auto& clan = *server.player.main.clan;
  auto type = clan.BuildingType();         // both are read from `build_key`, for example `gym` and 2 from "gym_2"
  int level = clan.BuildingIndex();
  if (type == ClanBuildType::fort) clan.level = level;
  clan.rooms = withRoom(clan.rooms, clan.build_key);

  auto room = config<ClanFortSettingData>().GetItem(type, level);
  bool addsPlaces = room && room->Bonus == BonusesType::clan_place;
  if (addsPlaces) clan.users_max += room->AmountBonus;

  // Saves what "/clans/build_check" tells the client: the room that was finished last, and the message that
  // reports it.
  int messageNumber = postToChat(server, notice(Kind::build_fin, {.build_key = clan.build_key}));
  server.player.state<FortState>() = {.last_built = clan.build_key, .last_number = messageNumber};
  clan.build_key = "";
}

// Lets the construction of the clan's room advance by this many seconds, and finishes the room if it is ready.
void advanceConstruction(GameServer& server, int64_t seconds) {
  auto& clan = *server.player.main.clan;
  countDown(clan.build_exp, seconds);
  if (clan.IsBuilding() && clan.build_exp == 0) finishBuild(server);
}

// Reports in the chat what the player has done. Returns the message's number.
int postByPlayer(GameServer& server, Kind kind, const ClanTextData& data) {
  return postToChat(server, messageBy(server.player, thePlayer, kind, data));
}
}  // namespace

ENDPOINT("/clans/buy_tokens_new", GameServer& server, const ClansBuyTokensPost& post, ClansBuyTokensPack& answer) {
  auto& clan = ownClan(server.player);
  auto bundle = FindFirst(global().clans_tokens_buy_list, &TokenPrice::key, post.key);
  if (!bundle) throw Refusal("unknown_key", post.key);

  payRubies(server.player, bundle->price, answer);
  giveTokens(clan, bundle->amount);
  count(server, Feat::crew_tokens, bundle->amount);
  answer.cms_id = postByPlayer(server, Kind::tokens_buy, {.tokens = bundle->amount, .type_ = "clans"});
}

ENDPOINT("/clans/build_start", GameServer& server, const ClansBuildStartPost& post, ClansBuildStartPack& answer) {
  auto& clan = ownClan(server.player, ClanRankType::SUPERVISOR);
  auto room = FindFirst(config<ClanFortSettingData>().items, &RoomInfo::keyword, post.key);
  bool isNextLevel = room && room->Index == builtLevel(clan, room->BuildType()) + 1;
  bool canBuild = isNextLevel && room->level <= clan.level && !clan.IsBuilding();
  if (!canBuild) throw Refusal("cannot_build", post.key);

  pay(server.player, ResourceType::clan_tokens, static_cast<uint64_t>(room->tokens));
  clan.build_key = post.key;
  clan.build_exp = static_cast<int32_t>(room->build_time * minuteSeconds);

  answer.build_exp = clan.build_exp;
  answer.clan_tokens_sub = room->tokens;
  answer.cms_id = postByPlayer(server, Kind::build_start, {.build_key = post.key});
  answer.done = true;
}

ENDPOINT("/clans/build_speedup", GameServer& server, const NoForm&, ClansBuildSpeedupPack& answer) {
  const auto& clan = ownClan(server.player);
  if (!clan.IsBuilding()) throw Refusal("not_building");

  payRubies(server.player, static_cast<uint64_t>(global().clans_build_speedup_price), answer);
  answer.cms_id = postByPlayer(server, Kind::build_speedup, {.build_key = clan.build_key});
  advanceConstruction(server, global().clans_build_speedup_time * minuteSeconds);
  answer.build_exp = clan.build_exp;
}

// Tells the client whether the construction has ended, and which room was finished last.
ENDPOINT("/clans/build_check", GameServer& server, const NoForm&, ClansBuildCheckPack& answer) {
  const auto& clan = ownClan(server.player);
  answer.finished = !clan.IsBuilding();

  const auto& lastBuilt = server.player.state<FortState>();
  bool isFromFormerClan = lastBuilt.last_built == clan.build_key;  // the present clan is still building this room
  if (isFromFormerClan) return;

  answer.build_key = lastBuilt.last_built;
  answer.cms_id = lastBuilt.last_number;
}

ENDPOINT("/clans/tops", GameServer& server, const TopPost& post, TopPack& answer) {
  bool isAllTime = post.key == nameOf(TopType::all);
  if (isAllTime) answer = boardOfAllTokens(server.player);
  else
    answer = boardFor(server, post.key,
                      {{TopType::tokens_week, Leaderboard::crew_tokens, Period::week},
                       {TopType::arenawins_week, Leaderboard::crew_arena, Period::week},
                       {TopType::tower_stones_week, Leaderboard::crew_stones, Period::week}});

  int places = isAllTime ? global().clans_all_top_limit : global().clans_week_top_limit;
  auto limit = static_cast<size_t>(places);
  if (answer.list.size() > limit) answer.list.resize(limit);
}

AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  auto& clan = *server.player.main.clan;
  int64_t passed = now - before;
  countDown(clan.emblem_exp, passed);
  countDown(clan.name_chg_stamp, passed);

  // The construction advances first. Otherwise, a room that a simulated member begins now would already be partly
  // built.
  advanceConstruction(server, passed);
  simulateMembers(server, before, now);
}

// The test order `until built` lets time pass until the clan's room is finished.
MOMENT("built", GameServer& server, OrderWords&) { return server.now() + server.player.main.clan->build_exp; }
