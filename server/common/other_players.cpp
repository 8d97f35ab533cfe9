#include "server/common/other_players.h"

#include "engine/core/json.h"
#include "engine/core/language.h"
#include "game/core/append_to.h"
#include "game/core/find.h"
#include "server/common.h"
#include "server/typical_hero.h"

DESCRIBE(ClanMember);

namespace {
constexpr int highestLevel = 80;
constexpr int levelSpread = 12;            // the levels of a clan's members differ from its usual level by up to 12
constexpr int firstWithoutClan = 2, lastWithoutClan = highestLevel;        // the ids of players without a clan
constexpr int firstClan = 501, clanCount = 120, smallestClan = 3, largestClan = 30;
constexpr int seatsOfClan = 100;           // the member with the id 50107 has seat 7 in clan 501
constexpr int supervisors = 2, officers = 4;  // how many each clan has; they have the first seats after the owner
constexpr int goneRemembered = 20;         // the last 20 players who have left the clan can't come back yet

constexpr const char* firstHalves[] = {"Salt", "Gull",  "Rope", "Tide", "Fog",   "Kelp", "Dusk", "Brine",
                                       "Cork", "Reef",  "Mast", "Wick", "Crab",  "Gale", "Knot", "Pier",
                                       "Eel",  "Flint", "Moth", "Tar",  "Drift", "Bell", "Net",  "Squall"};
constexpr const char* secondHalves[] = {"whisker", "runner", "button", "mitten", "biscuit", "hopper", "tail",
                                        "boots",   "wing",   "spoon",  "pocket", "kettle",  "thumb",  "sock",
                                        "feather", "bucket", "patch",  "nose",   "jack",    "belle"};
constexpr const char* rareNicks[] = {"Wilhelmina Wharf", "Щука", "Чайка Шторм", "かもめ", "海风", "ميناء",
                                     "Ærlig Måke",       "Jo"};
constexpr int rareNickOneIn = 12;  // one in so many players has a rare nick
constexpr const char* looks[] = {"male", "female", "male", "female", "puffin", "diver", "keeper", "baker"};
constexpr const char* clanAdjectives[] = {"Knot",     "Soggy",  "Merry",   "Patched", "Late",     "Windward",
                                          "Stubborn", "Salted", "Humming", "Folded",  "Midnight", "Polar"};
constexpr const char* clanNouns[] = {"Anchors",  "Gulls",     "Kettles",  "Kites",    "Mittens",
                                     "Lanterns", "Barnacles", "Herrings", "Biscuits", "Oars"};
constexpr const char* mottos[] = {"We tie things up. Tea at dusk, duels at noon.",
                                  "All hands welcome, gloves on.",
                                  "We row when the wind drops. It never does.",
                                  "Quiet crew, loud kites.",
                                  "",
                                  "New sailors get the good hammock.",
                                  "We punch first and knit later.",
                                  "Soup on Mondays, victory on Tuesdays.",
                                  "No gull left behind.",
                                  "Small boat, big gloves.",
                                  "We build our fort before breakfast.",
                                  "Every kite is welcome, even the torn ones.",
                                  "We lose politely and win loudly."};

// A setting for developers. The test order `set names.wide 1` makes all names as wide as possible, to test whether
// they fit on the screens.
struct Names {
  RECORD(Names);
  FIELD(wide, bool) = false;
};
STATE(names, Names);

// A copy of Names::wide for the functions below, which don't get the player. It is thread_local, because several
// servers can run in one program.
thread_local bool areNamesWide = false;
AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) { areNamesWide = server.player.state<Names>().wide; }

// Returns the random numbers for the player or clan with this id. They depend only on the id, so that a player or
// clan is always the same.
Dice diceOf(int id) {
  uint64_t seed = Dice(static_cast<uint64_t>(id)).next();
  return Dice(seed);
}

bool isSimulatedClan(int id) { return id >= firstClan && id < firstClan + clanCount; }

// Returns how many members a clan has.
int sizeOf(int clanId) {
  // Don't use diceOf(clanId) here, because clanOf() chooses the motto with these random numbers. The motto would
  // then depend on the clan's size.
  int idForSize = -clanId;
  return diceOf(idForSize).between(smallestClan, largestClan);
}

// Returns the usual level of a clan's members. Larger clans have stronger members.
int levelOf(int clanId) { return global().clans_open_level + 2 * (sizeOf(clanId) - smallestClan); }

// Returns the rank of the member on this seat of a clan.
ClanRankType rankAt(int seat) {
  if (seat == 0) return ClanRankType::OWNER;
  if (seat <= supervisors) return ClanRankType::SUPERVISOR;
  if (seat <= supervisors + officers) return ClanRankType::OFFICER;
  return ClanRankType::USER;
}

// Returns the ids of the members on the first `count` seats of a clan.
List<int> memberIdsOf(int clanId, int count) {
  List<int> ids;
  for (int seat = 0; seat < count; ++seat) ids.push_back(clanId * seatsOfClan + seat);
  return ids;
}

// Invents an emblem: the numbers of its form, symbol and pattern, and two colours.
Text emblemOf(Dice& dice) {
  const auto& parts = global().clans_emblem_parts;
  auto colors = StringExtensions::ToStrings(dice.pick(global().clans_emblem_colors), '/');
  int form = dice.between(1, parts[0]);
  int symbol = dice.between(1, parts[1]);
  int pattern = dice.between(1, parts[2]);
  return fmt::format("{},{},{},#{},#{}", form, symbol, pattern, colors[0], colors[1]);
}

Text clanName(int id) {
  if (areNamesWide) return fmt::format("ЩЩЩЩЩЩЩЩЩЩЩЩ {}", id);  // Щ is wider than most letters

  auto number = static_cast<size_t>(id - firstClan);
  const char* adjective = clanAdjectives[number % std::size(clanAdjectives)];
  const char* noun = clanNouns[number / std::size(clanAdjectives)];
  return upperCase(fmt::format("{} {}", adjective, noun));
}

// Invents the clan with this id. The same id always gives the same clan.
Ptr<Clan> clanOf(int id) {
  constexpr ClanType types[] = {ClanType::public_, ClanType::public_, ClanType::request, ClanType::private_};
  constexpr int membersPerFortLevel = 7, placesPerLevel = 2, tokensPerMember = 1500, ratingPerMember = 20;
  constexpr int membersPerVictory = 3;
  constexpr int emblemPercent = 90;  // so many per cent of all clans show their emblem

  auto dice = diceOf(id);
  auto clan = make<Clan>();
  clan->id = std::to_string(id);
  clan->id_base = "CREW-" + clan->id;
  clan->name = clanName(id);
  clan->descr = dice.pick(mottos);

  clan->users = sizeOf(id);
  clan->level = 1 + clan->users / membersPerFortLevel;
  clan->users_max = std::max(clan->users, global().clans_users_max_default + placesPerLevel * clan->level);
  clan->type_ = nameOf(dice.pick(types));
  clan->min_level = std::max(global().clans_open_level, levelOf(id) - levelSpread);

  clan->emblem = emblemOf(dice);
  clan->emblem_exp = dice.chance(emblemPercent) ? global().clans_emblem_exp_days * daySeconds : 0;
  clan->rooms = fmt::format("fort_{0},barracks_{0},gym_{0}", clan->level);
  clan->clan_tokens_all =
      static_cast<uint64_t>(clan->users * clan->level * tokensPerMember + dice.below(tokensPerMember));
  clan->rating = clan->users * ratingPerMember + dice.below(ratingPerMember);
  clan->victories = clan->users / membersPerVictory;
  return clan;
}

// Chooses the name and the skin of a player. The name consists of two parts, such as "Salt" and "whisker". A few
// players have a rare name instead.
void rollNickAndSkin(OtherPlayer& player, Dice& dice) {
  Text firstHalf = dice.pick(firstHalves);
  player.skin = dice.pick(looks);
  player.nick = firstHalf + dice.pick(secondHalves);
  if (dice.below(rareNickOneIn) == 0) player.nick = dice.pick(rareNicks);
  if (areNamesWide) player.nick = "MMMMMMMMMMMMMMMM";
}

// Returns Grandma Tackle, the first rival in the arena, who is made for beginners.
OtherPlayer grandma() {
  return {.id = grandmaTackle, .nick = "Grandma Tackle", .level = global().arena_open_level, .skin = "grandma"};
}

// Sets the clan, the rank and the level of a player in a clan. `dice` must come from diceOf(player.id), so that the
// player always gets the same level.
void setClanAndLevel(OtherPlayer& player, Dice& dice) {
  player.clanId = player.id / seatsOfClan;
  player.rank = rankAt(player.id % seatsOfClan);
  int level = levelOf(player.clanId) + dice.between(-levelSpread, levelSpread);
  player.level = std::clamp(level, global().clans_open_level, highestLevel);
}

// The saved members of the player's clan, without the player himself.
struct Roster {
  RECORD(Roster);
  FIELD(crew, Text);                       // the id of the clan
  FIELD(mates, List<Ptr<ClanMember>>);     // its members
  FIELD(gone, List<int>);                  // the last players who left; they don't come back yet
};
STATE(roster, Roster);

// Returns the players without a clan who have at least this level. The id of such a player is his level.
List<int> playersWithoutClan(int lowestLevel) {
  List<int> ids;
  for (int id = lowestLevel; id <= lastWithoutClan; ++id) ids.push_back(id);
  return ids;
}

// Returns all simulated players who can become members of the clan. First come those whose id belongs to this clan,
// such as 50107 for the clan 501. Then come players without a clan who have the level that the clan asks for.
List<int> candidatesFor(const Clan& clan) {
  List<int> candidates;
  if (isSimulatedClan(clan.Id())) candidates = memberIdsOf(clan.Id(), largestClan);
  int lowestLevel = std::max(global().clans_open_level, clan.min_level);
  for (int id : playersWithoutClan(lowestLevel)) candidates.push_back(id);
  return candidates;
}

// Returns the next player who joins the clan, or 0 if nobody is left.
int nextMember(const Roster& roster, const Clan& clan) {
  for (int id : candidatesFor(clan)) {
    bool isMember = FindFirst(roster.mates, &ClanMember::id, id) != nullptr;
    if (!isMember && !roster.gone.has(id)) return id;
  }
  return 0;
}

// Changes the members' ranks so that the clan has exactly one owner. If neither the player nor another member is
// the owner, the first member becomes it.
void keepOneOwner(Roster& roster, const Clan& clan) {
  auto owner = FindFirst(roster.mates, &ClanMember::rank, ClanRankType::OWNER);
  bool isPlayerOwner = clan.RankType() == ClanRankType::OWNER;
  if (owner && isPlayerOwner) owner->rank = ClanRankType::SUPERVISOR;
  if (!owner && !isPlayerOwner && !roster.mates.empty()) roster.mates[0]->rank = ClanRankType::OWNER;
}

// Returns the rank with which another player joins the player's clan. Members of a simulated clan already have a
// rank, and keep it. All others begin with the lowest one.
ClanRankType firstRankOf(int id) {
  auto newMember = otherPlayer(id);
  bool hasRank = newMember.clanId != 0;
  return hasRank ? newMember.rank : ClanRankType::USER;
}

// Adds or removes members until there are as many as `clan.users` says. That number includes the player.
void matchClanSize(Roster& roster, const Clan& clan) {
  auto wanted = static_cast<size_t>(std::max(clan.users - 1, 0));
  if (roster.mates.size() > wanted) roster.mates.resize(wanted);
  while (roster.mates.size() < wanted) {
    int id = nextMember(roster, clan);
    if (!id) break;
    roster.mates.push_back(make<ClanMember>(ClanMember{.id = id, .rank = firstRankOf(id)}));
  }
}

// Players who have left the clan can't join it again while they are in the list `gone`. Keeps only the latest of
// them there, so that there are always enough candidates.
void forgetEarlierLeavers(Roster& roster) {
  auto& gone = roster.gone;
  if (std::ssize(gone) > goneRemembered) gone.erase(gone.begin(), gone.end() - goneRemembered);
}

// Returns the saved members, after updating them for the present clan of the player.
Roster& presentRoster(const Player& player) {
  updateMembers(player);
  return player.state<Roster>();
}
}  // namespace

void updateMembers(const Player& player) {
  auto& roster = player.state<Roster>();
  const auto& clan = *player.main.clan;
  bool isOfFormerClan = roster.crew != clan.id;
  if (isOfFormerClan) roster = {.crew = clan.id};

  forgetEarlierLeavers(roster);
  matchClanSize(roster, clan);
  keepOneOwner(roster, clan);
}

bool isOtherPlayer(int id) {
  bool hasNoClan = id >= grandmaTackle && id <= lastWithoutClan;
  bool isClanMember = isSimulatedClan(id / seatsOfClan) && id % seatsOfClan < largestClan;
  return hasNoClan || isClanMember;
}

// Everything about another player follows from his id. For example, 34 is a player of level 34 without a clan.
// 50107 is a member of clan 501, and his seat 7 decides his rank. The only exception is Grandma Tackle.
OtherPlayer otherPlayer(int id) {
  if (!isOtherPlayer(id)) throw Refusal("unknown_player", std::to_string(id));
  if (id == grandmaTackle) return grandma();

  auto dice = diceOf(id);
  OtherPlayer player{.id = id, .level = id};               // without a clan, the id is the level
  rollNickAndSkin(player, dice);

  bool hasClan = id > lastWithoutClan;
  if (hasClan) setClanAndLevel(player, dice);
  return player;
}

const List<int>& allOtherPlayers() {
  static const auto all = [] {
    List<int> ids;
    for (int id = firstWithoutClan; id <= lastWithoutClan; ++id) ids.push_back(id);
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

// Returns the data of a player with the usual hero of this level.
static MainPack typicalHero(int level, Dice& dice) {
  auto hero = newPlayer().main;
  int lastItemId = 0;                      // not needed afterwards, because this hero gets no further items
  makeTypicalHero(hero, level, dice, lastItemId);
  return hero;
}

MainPack heroOf(const OtherPlayer& otherPlayer) {
  constexpr int ratingPerLevel = 25;
  auto dice = diceOf(otherPlayer.id);
  auto hero = typicalHero(otherPlayer.level, dice);

  auto& profile = *hero.profile;
  profile.id = std::to_string(otherPlayer.id);
  profile.id_enc = "SAIL-" + profile.id;   // the id that the client shows
  profile.nick = otherPlayer.nick;
  profile.skin = otherPlayer.skin;
  hero.skins = otherPlayer.skin;           // all skins that the hero owns
  profile.rating = std::max(0, otherPlayer.level - global().arena_open_level) * ratingPerLevel;
  if (!hero.banners.empty()) profile.banner_id = dice.pick(hero.banners)->id;
  if (otherPlayer.id == grandmaTackle) profile.es_helmet_vis = 0;          // a helmet would replace her whole head

  if (otherPlayer.clanId) {
    hero.clan = clanOf(otherPlayer.clanId);
    hero.clan->priv_lvl = static_cast<int32_t>(otherPlayer.rank);  // in a hero's data, this is his own rank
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
    for (int id = firstClan; isSimulatedClan(id); ++id) ids.push_back(id);
    return ids;
  }();
  return all;
}

// The list of members never contains the player himself, because his data is in `player.main`.
ClanWithMembers clanWithMembers(const Player& player, int id) {
  const auto& ownClan = player.main.clan;
  bool isOwnClan = ownClan->Id() == id;    // without a clan, Id() returns -1
  if (isOwnClan) {
    ClanWithMembers own{ownClan};
    for (const auto& member : membersOf(player)) own.members.push_back(member->id);
    return own;
  }

  if (!isSimulatedClan(id)) throw Refusal("unknown_clan", std::to_string(id));
  return {clanOf(id), memberIdsOf(id, sizeOf(id))};
}

const List<Ptr<ClanMember>>& membersOf(const Player& player) { return presentRoster(player).mates; }
Ptr<ClanMember> findMember(const Player& player, int otherPlayer) {
  return FindFirst(membersOf(player), &ClanMember::id, otherPlayer);
}

void addMember(Player& player, int otherPlayer) {
  presentRoster(player).mates.push_back(make<ClanMember>(ClanMember{.id = otherPlayer}));
  ++player.main.clan->users;
}

void removeMember(Player& player, int otherPlayer) {
  auto& roster = presentRoster(player);
  auto member = findMember(player, otherPlayer);
  auto removed = std::erase(roster.mates, member);         // 0 if this player wasn't a member
  player.main.clan->users -= static_cast<int32_t>(removed);
  roster.gone.push_back(otherPlayer);
}

// Returns a simulated player with his present clan and rank. otherPlayer() calculates both from his id, which is
// wrong if he has joined or left the real player's clan. So this function corrects them.
OtherPlayer otherPlayerNow(const Player& player, int id) {
  auto other = otherPlayer(id);
  int ownClan = player.main.clan->Id();
  auto member = findMember(player, id);

  if (member) {
    other.clanId = ownClan;
    other.rank = member->rank;
  } else if (other.clanId == ownClan) {    // the other player has left the clan
    other.clanId = 0;
    other.rank = ClanRankType::NONE;
  }
  return other;
}

Ptr<Clan> copyOf(const Clan& clan) {
  auto copy = make<Clan>();
  readData(writeJson(clan), *copy);
  return copy;
}

void giveTokens(Clan& clan, uint64_t tokens) {
  clan.clan_tokens += tokens;
  clan.clan_tokens_all += tokens;
}
