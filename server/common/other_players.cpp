#include "server/common/other_players.h"

#include "engine/core/json.h"
#include "engine/core/language.h"
#include "game/core/append_to.h"
#include "game/core/find.h"
#include "server/common.h"
#include "server/typical_hero.h"

DESCRIBE(ClanMember);

namespace {
constexpr int highestLevel = 80, levelSpread = 12;
constexpr int firstLoner = 2, lastLoner = highestLevel;
constexpr int firstClan = 501, clanCount = 120, smallestClan = 3, largestClan = 30;
constexpr int seatsOfClan = 100;           // a member's id is his clan's and his seat: 50107
constexpr int supervisors = 2, officers = 4;
constexpr int goneRemembered = 20;

constexpr const char* firstHalves[] = {"Salt", "Gull",  "Rope", "Tide", "Fog",   "Kelp", "Dusk", "Brine",
                                       "Cork", "Reef",  "Mast", "Wick", "Crab",  "Gale", "Knot", "Pier",
                                       "Eel",  "Flint", "Moth", "Tar",  "Drift", "Bell", "Net",  "Squall"};
constexpr const char* secondHalves[] = {"whisker", "runner", "button", "mitten", "biscuit", "hopper", "tail",
                                        "boots",   "wing",   "spoon",  "pocket", "kettle",  "thumb",  "sock",
                                        "feather", "bucket", "patch",  "nose",   "jack",    "belle"};
constexpr const char* rareNicks[] = {"Wilhelmina Wharf", "Щука", "Чайка Шторм", "かもめ", "海风", "ميناء",
                                     "Ærlig Måke",       "Jo"};
constexpr int rareNickOneIn = 12;
constexpr const char* looks[] = {"male", "female", "male", "female", "puffin", "diver", "keeper", "baker"};
constexpr const char* clanAdjectives[] = {"Knot",     "Soggy",  "Merry",   "Patched", "Late",     "Windward",
                                          "Stubborn", "Salted", "Humming", "Folded",  "Midnight", "Polar"};
constexpr const char* clanNouns[] = {"Again",    "Gulls",     "Kettles",  "Kites",    "Mittens",
                                     "Lanterns", "Barnacles", "Herrings", "Biscuits", "Oars"};
constexpr const char* mottos[] = {"We tie things up. Tea at dusk, duels at noon.", "All hands welcome, gloves on.",
                                  "We row when the wind drops. It never does.", "Quiet crew, loud kites.", ""};

// `set names.wide 1` shows what the screens make of names that are as wide as they may be. Another player is known by
// his id alone, so this follows the player whose request is being answered.
struct Names {
  RECORD(Names);
  FIELD(wide, bool) = false;
};
STATE(names, Names);
thread_local bool areNamesWide = false;
AS_TIME_PASSES { areNamesWide = server.player.state<Names>().wide; }

// The same for the same player or clan, and for nobody else.
Dice diceOf(int id) { return Dice(Dice(static_cast<uint64_t>(id)).next()); }

bool isClan(int id) { return id >= firstClan && id < firstClan + clanCount; }
int sizeOf(int clanId) { return diceOf(-clanId).between(smallestClan, largestClan); }
// Large clans are old ones, and their players have come far.
int levelOf(int clanId) { return global().clans_open_level + 2 * (sizeOf(clanId) - smallestClan); }

ClanRankType rankAt(int seat) {
  if (seat == 0) return ClanRankType::OWNER;
  return seat <= supervisors              ? ClanRankType::SUPERVISOR
         : seat <= supervisors + officers ? ClanRankType::OFFICER
                                          : ClanRankType::USER;
}

List<int> memberIdsOf(int clanId, int count) {
  List<int> ids;
  for (int seat = 0; seat < count; ++seat) ids.push_back(clanId * seatsOfClan + seat);
  return ids;
}

Text emblemOf(Dice& dice) {
  const auto& parts = global().clans_emblem_parts;
  auto colors = StringExtensions::ToStrings(dice.pick(global().clans_emblem_colors), '/');
  int form = dice.between(1, parts[0]), symbol = dice.between(1, parts[1]), pattern = dice.between(1, parts[2]);
  return fmt::format("{},{},{},#{},#{}", form, symbol, pattern, colors[0], colors[1]);
}

Ptr<Clan> clanOf(int id) {
  constexpr ClanType types[] = {ClanType::public_, ClanType::public_, ClanType::request, ClanType::private_};
  constexpr int membersPerFortLevel = 7, placesPerLevel = 2, tokensPerMember = 90, ratingPerMember = 20;
  auto dice = diceOf(id);
  auto clan = make<Clan>();
  auto number = static_cast<size_t>(id - firstClan);
  clan->id = std::to_string(id);
  clan->id_base = "CREW-" + clan->id;
  clan->name = upperCase(fmt::format("{} {}", clanAdjectives[number % std::size(clanAdjectives)],
                                     clanNouns[number / std::size(clanAdjectives)]));
  if (areNamesWide) clan->name = "ЩЩЩЩЩЩЩЩЩЩЩЩ " + clan->id;
  clan->descr = dice.pick(mottos);
  clan->users = sizeOf(id);
  clan->level = 1 + clan->users / membersPerFortLevel;
  clan->users_max = std::max(clan->users, global().clans_users_max_default + placesPerLevel * clan->level);
  clan->type_ = nameOf(dice.pick(types));
  clan->min_level = std::max(global().clans_open_level, levelOf(id) - levelSpread);
  clan->emblem = emblemOf(dice);
  clan->emblem_exp = dice.chance(70) ? global().clans_emblem_exp_days * daySeconds : 0;
  clan->rooms = fmt::format("fort_{0},barracks_{0},gym_{0}", clan->level);
  clan->clan_tokens_all =
      static_cast<uint64_t>(clan->users * clan->level * tokensPerMember + dice.below(tokensPerMember));
  clan->rating = clan->users * ratingPerMember + dice.below(ratingPerMember);
  clan->victories = clan->users / smallestClan;
  return clan;
}

struct Roster {
  RECORD(Roster);
  FIELD(crew, Text);
  FIELD(mates, List<Ptr<ClanMember>>);
  FIELD(gone, List<int>);                  // the last who left: they don't come back by themselves yet
};
STATE(roster, Roster);

// The clan's own players come first, then those without one who have the level that it asks for. 0 when nobody is left.
int newcomer(const Roster& roster, const Clan& clan) {
  auto ids = memberIdsOf(clan.Id(), isClan(clan.Id()) ? largestClan : 0);
  for (int id = std::max(global().clans_open_level, clan.min_level); id <= lastLoner; ++id) ids.push_back(id);
  auto found = std::ranges::find_if(
      ids, [&](int id) { return !roster.gone.has(id) && !FindFirst(roster.mates, &ClanMember::id, id); });
  return found == ids.end() ? 0 : *found;
}

void keepOneOwner(Roster& roster, const Clan& clan) {
  auto owner = FindFirst(roster.mates, &ClanMember::rank, ClanRankType::OWNER);
  bool isPlayerOwner = clan.RankType() == ClanRankType::OWNER;
  if (owner && isPlayerOwner) owner->rank = ClanRankType::SUPERVISOR;
  if (!owner && !isPlayerOwner && !roster.mates.empty()) roster.mates[0]->rank = ClanRankType::OWNER;
}

Roster& rosterOf(const Player& player) {
  auto& roster = player.state<Roster>();
  const auto& clan = *player.main.clan;
  if (roster.crew != clan.id) roster = {.crew = clan.id};

  // Whoever left long ago may come back. Otherwise nobody would be left to take the free places.
  if (std::ssize(roster.gone) > goneRemembered)
    roster.gone.erase(roster.gone.begin(), roster.gone.end() - goneRemembered);

  auto wanted = static_cast<size_t>(std::max(clan.users - 1, 0));
  if (roster.mates.size() > wanted) roster.mates.resize(wanted);
  while (roster.mates.size() < wanted) {
    int id = newcomer(roster, clan);
    if (!id) break;
    roster.mates.push_back(
        make<ClanMember>(ClanMember{.id = id, .rank = std::max(otherPlayer(id).rank, ClanRankType::USER)}));
  }
  keepOneOwner(roster, clan);
  return roster;
}
}  // namespace

bool isOtherPlayer(int id) {
  return (id >= grandmaTackle && id <= lastLoner) || (isClan(id / seatsOfClan) && id % seatsOfClan < largestClan);
}

OtherPlayer otherPlayer(int id) {
  if (!isOtherPlayer(id)) throw Refusal("unknown_player", std::to_string(id));
  if (id == grandmaTackle)
    return {.id = id, .nick = "Grandma Tackle", .level = global().arena_open_level, .skin = "grandma"};
  auto dice = diceOf(id);
  OtherPlayer otherPlayer{.id = id, .nick = dice.pick(firstHalves), .level = id, .skin = dice.pick(looks)};
  otherPlayer.nick += dice.pick(secondHalves);
  if (dice.below(rareNickOneIn) == 0) otherPlayer.nick = dice.pick(rareNicks);
  if (areNamesWide) otherPlayer.nick = "MMMMMMMMMMMMMMMM";
  if (id <= lastLoner) return otherPlayer;
  otherPlayer.clanId = id / seatsOfClan;
  otherPlayer.rank = rankAt(id % seatsOfClan);
  otherPlayer.level = std::clamp(levelOf(otherPlayer.clanId) + dice.between(-levelSpread, levelSpread),
                                 global().clans_open_level, highestLevel);
  return otherPlayer;
}

const List<int>& allOtherPlayers() {
  static const auto all = [] {
    List<int> ids;
    for (int id = firstLoner; id <= lastLoner; ++id) ids.push_back(id);
    for (int clanId : allClans())
      for (int id : memberIdsOf(clanId, sizeOf(clanId))) ids.push_back(id);
    return ids;
  }();
  return all;
}

int otherPlayerOfLevel(int level) {
  return *std::ranges::min_element(allOtherPlayers(), {},
                                   [level](int id) { return std::abs(otherPlayer(id).level - level); });
}

MainPack heroOf(const OtherPlayer& otherPlayer) {
  constexpr int ratingPerLevel = 25;
  auto hero = std::move(newPlayer().main);
  auto dice = diceOf(otherPlayer.id);
  int lastItem = 0;
  makeTypicalHero(hero, otherPlayer.level, dice, lastItem);
  auto& profile = *hero.profile;
  profile.id = std::to_string(otherPlayer.id);
  profile.id_enc = "SAIL-" + profile.id;
  profile.nick = otherPlayer.nick;
  profile.skin = hero.skins = otherPlayer.skin;
  profile.rating = std::max(0, otherPlayer.level - global().arena_open_level) * ratingPerLevel;
  if (!hero.banners.empty()) profile.banner_id = dice.pick(hero.banners)->id;
  if (otherPlayer.id == grandmaTackle) profile.es_helmet_vis = 0;  // a helmet would replace her whole head
  if (otherPlayer.clanId) {
    hero.clan = clanOf(otherPlayer.clanId);
    hero.clan->priv_lvl = static_cast<int32_t>(otherPlayer.rank);
  }
  return hero;
}

Text wornText(const MainPack& hero) {
  Text text;
  for (const auto& piece : hero.GetWearingEquipment(true))
    AppendTo(text, ',', fmt::format("{}:{}:{}", piece->type_, piece->keyword, piece->rarity));
  return text;
}

const List<int>& allClans() {
  static const auto all = [] {
    List<int> ids;
    for (int id = firstClan; isClan(id); ++id) ids.push_back(id);
    return ids;
  }();
  return all;
}

ClanWithMembers clanWithMembers(const Player& player, int id) {
  const auto& own = player.main.clan;
  if (own->Id() == id) {
    ClanWithMembers his{own};
    for (const auto& member : membersOf(player)) his.members.push_back(member->id);
    return his;
  }
  if (!isClan(id)) throw Refusal("unknown_clan", std::to_string(id));
  return {clanOf(id), memberIdsOf(id, sizeOf(id))};
}

const List<Ptr<ClanMember>>& membersOf(const Player& player) { return rosterOf(player).mates; }
Ptr<ClanMember> findMember(const Player& player, int otherPlayer) {
  return FindFirst(membersOf(player), &ClanMember::id, otherPlayer);
}

void addMember(Player& player, int otherPlayer) {
  rosterOf(player).mates.push_back(make<ClanMember>(ClanMember{.id = otherPlayer}));
  ++player.main.clan->users;
}

void removeMember(Player& player, int otherPlayer) {
  auto& roster = rosterOf(player);
  player.main.clan->users -= static_cast<int32_t>(std::erase(roster.mates, findMember(player, otherPlayer)));
  roster.gone.push_back(otherPlayer);
}

OtherPlayer otherPlayerNow(const Player& player, int id) {
  auto now = otherPlayer(id);
  int own = player.main.clan->Id();
  auto member = findMember(player, id);
  if (!member && now.clanId != own) return now;
  now.clanId = member ? own : 0;
  now.rank = member ? member->rank : ClanRankType::NONE;
  return now;
}

Ptr<Clan> copyOf(const Clan& clan) {
  auto copy = make<Clan>();
  readData(writeJson(clan), *copy);
  return copy;
}
