/*
 * Makes up the other players, loners and crews, from dice seeded with their ids, so their names,
 * levels and emblems needn't be saved. What is saved is the Roster, the mates in the player's own
 * crew, because their ranks and membership change. rosterOf() brings it into line with `main.clan`
 * at each access, and matesOf(), mateOf(), takeAboard() and putAshore() go through it. sailor()
 * tells what the id alone gives, and sailorNow() lays the roster over it.
 */
#include "server/harbour/sailors.h"

#include "engine/core/json.h"
#include "engine/core/language.h"
#include "game/core/append_to.h"
#include "game/core/find.h"
#include "server/harbour.h"
#include "server/typical_hero.h"

DESCRIBE(Mate);

namespace {
constexpr int highestLevel = 80, levelSpread = 12;
constexpr int firstLoner = 2, lastLoner = highestLevel;
constexpr int firstCrew = 501, crewCount = 120, smallestCrew = 3, largestCrew = 30;
constexpr int seatsOfCrew = 100;           // a member's id is his crew's and his seat: 50107
constexpr int firstMates = 2, bosuns = 4;
constexpr int goneRemembered = 20;

constexpr const char* firstHalves[] = {"Salt", "Gull", "Rope", "Tide", "Fog", "Kelp",  "Dusk", "Brine", "Cork",  "Reef", "Mast", "Wick",
                                       "Crab", "Gale", "Knot", "Pier", "Eel", "Flint", "Moth", "Tar",   "Drift", "Bell", "Net",  "Squall"};
constexpr const char* secondHalves[] = {"whisker", "runner", "button", "mitten", "biscuit", "hopper", "tail",  "boots", "wing", "spoon",
                                        "pocket",  "kettle", "thumb",  "sock",   "feather", "bucket", "patch", "nose",  "jack", "belle"};
constexpr const char* rareNicks[] = {"Wilhelmina Wharf", "Щука", "Чайка Шторм", "かもめ", "海风", "ميناء", "Ærlig Måke", "Jo"};
constexpr int rareNickOneIn = 12;
constexpr const char* looks[] = {"male", "female", "male", "female", "puffin", "diver", "keeper", "baker"};
constexpr const char* crewKinds[] = {"Knot",     "Soggy",  "Merry",   "Patched", "Late",     "Windward",
                                     "Stubborn", "Salted", "Humming", "Folded",  "Midnight", "Polar"};
constexpr const char* crewThings[] = {"Again",    "Gulls",     "Kettles",  "Kites",    "Mittens",
                                      "Lanterns", "Barnacles", "Herrings", "Biscuits", "Oars"};
constexpr const char* mottos[] = {"We tie things up. Tea at dusk, duels at noon.", "All hands welcome, gloves on.",
                                  "We row when the wind drops. It never does.", "Quiet crew, loud kites.", ""};

// `set names.wide 1` shows what the screens make of names that are as wide as they may be. A sailor is known by his id alone, so this
// follows the player whose request is being answered.
struct Names {
  RECORD(Names);
  FIELD(wide, bool) = false;
};
STATE(names, Names);
thread_local bool areNamesWide = false;
AS_TIME_PASSES { areNamesWide = server.player.state<Names>().wide; }

// The same for the same sailor or crew, and for nobody else.
Dice diceOf(int id) { return Dice(Dice(static_cast<uint64_t>(id)).next()); }

bool isCrew(int id) { return id >= firstCrew && id < firstCrew + crewCount; }
// The negated id seeds other dice than those of clanOf(), so the size doesn't repeat one of its
// rolls.
int sizeOf(int crew) { return diceOf(-crew).between(smallestCrew, largestCrew); }
// Large crews are old ones, and their sailors have come far.
int levelOf(int crew) { return global().clans_open_level + 2 * (sizeOf(crew) - smallestCrew); }

// Seat 0 is the captain, 1 and 2 are supervisors, 3 to 6 officers. So even a crew of three has a
// captain and two supervisors.
ClanRankType rankAt(int seat) {
  if (seat == 0) return ClanRankType::OWNER;
  return seat <= firstMates ? ClanRankType::SUPERVISOR : seat <= firstMates + bosuns ? ClanRankType::OFFICER : ClanRankType::USER;
}

List<int> sailorsOf(int crew, int count) {
  List<int> ids;
  for (int seat = 0; seat < count; ++seat) ids.push_back(crew * seatsOfCrew + seat);
  return ids;
}

Text emblemOf(Dice& dice) {
  const auto& parts = global().clans_emblem_parts;
  auto colors = StringExtensions::ToStrings(dice.pick(global().clans_emblem_colors), '/');
  // The rolls stand in declarations because those run in order. Among the arguments of format(),
  // the compiler could choose the order, and the same crew could get another emblem.
  int form = dice.between(1, parts[0]), symbol = dice.between(1, parts[1]), pattern = dice.between(1, parts[2]);
  return fmt::format("{},{},{},#{},#{}", form, symbol, pattern, colors[0], colors[1]);
}

Ptr<Clan> clanOf(int id) {
  constexpr ClanType types[] = {ClanType::public_, ClanType::public_, ClanType::request, ClanType::private_};
  constexpr int sailorsPerFortLevel = 7, placesPerLevel = 2, tokensPerSailor = 90, ratingPerSailor = 20;
  auto dice = diceOf(id);
  auto clan = make<Clan>();
  auto number = static_cast<size_t>(id - firstCrew);
  clan->id = std::to_string(id);
  clan->id_base = "CREW-" + clan->id;
  // Crew 514 has the number 13: 13 % 12 = 1 gives "Soggy", 13 / 12 = 1 gives "Gulls". The 120
  // crews use up all pairs of 12 kinds and 10 things, so no name repeats.
  clan->name = upperCase(fmt::format("{} {}", crewKinds[number % std::size(crewKinds)], crewThings[number / std::size(crewKinds)]));
  if (areNamesWide) clan->name = "ЩЩЩЩЩЩЩЩЩЩЩЩ " + clan->id;
  clan->descr = dice.pick(mottos);
  clan->users = sizeOf(id);
  clan->level = 1 + clan->users / sailorsPerFortLevel;
  clan->users_max = std::max(clan->users, global().clans_users_max_default + placesPerLevel * clan->level);
  clan->type_ = nameOf(dice.pick(types));
  clan->min_level = std::max(global().clans_open_level, levelOf(id) - levelSpread);
  clan->emblem = emblemOf(dice);
  clan->emblem_exp = dice.chance(70) ? global().clans_emblem_exp_days * daySeconds : 0;
  clan->rooms = fmt::format("fort_{0},barracks_{0},gym_{0}", clan->level);
  clan->clan_tokens_all = static_cast<uint64_t>(clan->users * clan->level * tokensPerSailor + dice.below(tokensPerSailor));
  clan->rating = clan->users * ratingPerSailor + dice.below(ratingPerSailor);
  clan->victories = clan->users / smallestCrew;
  return clan;
}

// The player's mates, without himself. They belong to the crew whose id is in `crew`; for another
// crew, rosterOf() starts an empty roster.
struct Roster {
  RECORD(Roster);
  FIELD(crew, Text);
  FIELD(mates, List<Ptr<Mate>>);
  FIELD(gone, List<int>);                  // the last who left: they don't come back by themselves yet
};
STATE(roster, Roster);

// The crew's own sailors come first, then those without one who have the level that it asks for. 0 when nobody is left.
int newcomer(const Roster& roster, const Clan& clan) {
  // Takes all 30 seats, not just sizeOf(), so that the crew can grow beyond its first size. A crew
  // with an id outside the made-up ones has no sailors of its own.
  auto ids = sailorsOf(clan.Id(), isCrew(clan.Id()) ? largestCrew : 0);
  // A loner's id is also his level: if the crew asks for level 20, ids 20 to 80 qualify.
  for (int id = std::max(global().clans_open_level, clan.min_level); id <= lastLoner; ++id) ids.push_back(id);
  auto found = std::ranges::find_if(ids, [&](int id) { return !roster.gone.has(id) && !FindFirst(roster.mates, &Mate::id, id); });
  return found == ids.end() ? 0 : *found;
}

// If both a mate and the player are captain, the mate becomes supervisor. If neither is, the first
// mate becomes captain.
void keepOneCaptain(Roster& roster, const Clan& clan) {
  auto captain = FindFirst(roster.mates, &Mate::rank, ClanRankType::OWNER);
  bool isPlayerCaptain = clan.RankType() == ClanRankType::OWNER;
  if (captain && isPlayerCaptain) captain->rank = ClanRankType::SUPERVISOR;
  if (!captain && !isPlayerCaptain && !roster.mates.empty()) roster.mates[0]->rank = ClanRankType::OWNER;
}

Roster& rosterOf(const Player& player) {
  auto& roster = player.state<Roster>();
  const auto& clan = *player.main.clan;
  if (roster.crew != clan.id) roster = {.crew = clan.id};

  // Whoever left long ago may come back. Otherwise nobody would be left to take the free places.
  if (std::ssize(roster.gone) > goneRemembered) roster.gone.erase(roster.gone.begin(), roster.gone.end() - goneRemembered);

  // `users` counts the player, too, so 10 users need 9 mates.
  auto wanted = static_cast<size_t>(std::max(clan.users - 1, 0));
  if (roster.mates.size() > wanted) roster.mates.resize(wanted);
  while (roster.mates.size() < wanted) {
    int id = newcomer(roster, clan);
    if (!id) break;
    roster.mates.push_back(make<Mate>(Mate{.id = id, .rank = std::max(sailor(id).rank, ClanRankType::USER)}));
  }
  keepOneCaptain(roster, clan);
  return roster;
}
}  // namespace

// Accepts all 30 seats of each crew, even those above sizeOf(), since newcomer() can fill them:
// 50129 is a sailor, 50130 isn't.
bool isSailor(int id) { return (id >= grandmaTackle && id <= lastLoner) || (isCrew(id / seatsOfCrew) && id % seatsOfCrew < largestCrew); }

Sailor sailor(int id) {
  if (!isSailor(id)) throw Refusal("unknown_player", std::to_string(id));
  if (id == grandmaTackle) return {.id = id, .nick = "Grandma Tackle", .level = global().arena_open_level, .skin = "grandma"};
  auto dice = diceOf(id);
  Sailor sailor{.id = id, .nick = dice.pick(firstHalves), .level = id, .skin = dice.pick(looks)};
  sailor.nick += dice.pick(secondHalves);
  if (dice.below(rareNickOneIn) == 0) sailor.nick = dice.pick(rareNicks);
  // Replaces the nick only after its rolls, so the switch doesn't change the level that is rolled
  // below.
  if (areNamesWide) sailor.nick = "MMMMMMMMMMMMMMMM";
  if (id <= lastLoner) return sailor;
  sailor.crew = id / seatsOfCrew;
  sailor.rank = rankAt(id % seatsOfCrew);
  // A crew of 13 centers on 20 levels above `clans_open_level`. Its members lie up to 12 levels to
  // either side, within the limits.
  sailor.level = std::clamp(levelOf(sailor.crew) + dice.between(-levelSpread, levelSpread), global().clans_open_level, highestLevel);
  return sailor;
}

// The list is made once and kept. That works because ids and crew sizes depend on constants and
// dice alone, not on a player.
const List<int>& allSailors() {
  static const auto all = [] {
    List<int> ids;
    for (int id = firstLoner; id <= lastLoner; ++id) ids.push_back(id);
    for (int crew : allCrews())
      for (int id : sailorsOf(crew, sizeOf(crew))) ids.push_back(id);
    return ids;
  }();
  return all;
}

// On a tie the first in the list wins, and loners come first: level 30 gives sailor 30, and level
// 95 gives sailor 80.
int sailorOfLevel(int level) {
  return *std::ranges::min_element(allSailors(), {}, [level](int id) { return std::abs(sailor(id).level - level); });
}

MainPack heroOf(const Sailor& sailor) {
  constexpr int ratingPerLevel = 25;
  auto hero = std::move(newPlayer().main);
  auto dice = diceOf(sailor.id);
  int lastItem = 0;
  makeTypicalHero(hero, sailor.level, dice, lastItem);
  auto& profile = *hero.profile;
  profile.id = std::to_string(sailor.id);
  profile.id_enc = "SAIL-" + profile.id;
  profile.nick = sailor.nick;
  profile.skin = hero.skins = sailor.skin;
  profile.rating = std::max(0, sailor.level - global().arena_open_level) * ratingPerLevel;
  if (!hero.banners.empty()) profile.banner_id = dice.pick(hero.banners)->id;
  if (sailor.id == grandmaTackle) profile.es_helmet_vis = 0;       // a helmet would replace her whole head
  if (sailor.crew) {
    hero.clan = clanOf(sailor.crew);
    hero.clan->priv_lvl = static_cast<int32_t>(sailor.rank);
  }
  return hero;
}

Text wornText(const MainPack& hero) {
  Text text;
  for (const auto& piece : hero.GetWearingEquipment(true))
    AppendTo(text, ',', fmt::format("{}:{}:{}", piece->type_, piece->keyword, piece->rarity));
  return text;
}

const List<int>& allCrews() {
  static const auto all = [] {
    List<int> ids;
    for (int id = firstCrew; isCrew(id); ++id) ids.push_back(id);
    return ids;
  }();
  return all;
}

Crew crew(const Player& player, int id) {
  const auto& own = player.main.clan;
  // The player's own crew comes first, because its roster can differ from the sailors that the id
  // gives. The result holds the player's own clan object, not a copy, and `sailors` leaves the
  // player out.
  if (own->Id() == id) {
    Crew his{own};
    for (const auto& mate : matesOf(player)) his.sailors.push_back(mate->id);
    return his;
  }
  if (!isCrew(id)) throw Refusal("unknown_clan", std::to_string(id));
  return {clanOf(id), sailorsOf(id, sizeOf(id))};
}

const List<Ptr<Mate>>& matesOf(const Player& player) { return rosterOf(player).mates; }
Ptr<Mate> mateOf(const Player& player, int sailor) { return FindFirst(matesOf(player), &Mate::id, sailor); }

void takeAboard(Player& player, int sailor) {
  // rosterOf() must run before `users` grows. Otherwise it would see a free place and fill it with
  // a newcomer.
  rosterOf(player).mates.push_back(make<Mate>(Mate{.id = sailor}));
  ++player.main.clan->users;
}

void putAshore(Player& player, int sailor) {
  auto& roster = rosterOf(player);
  // erase() returns how many it has removed, so `users` falls only if the sailor was aboard. Both
  // shrink together, and rosterOf() finds no place to fill.
  player.main.clan->users -= static_cast<int32_t>(std::erase(roster.mates, mateOf(player, sailor)));
  // Keeps newcomer() from fetching him right back when a place becomes free.
  roster.gone.push_back(sailor);
}

Sailor sailorNow(const Player& player, int id) {
  auto now = sailor(id);
  int own = player.main.clan->Id();
  auto mate = mateOf(player, id);
  // For sailors outside the player's crew, the id alone decides. Below, the roster does: if 50107
  // has left the player's crew 501, he has no crew now, although his id still names it.
  if (!mate && now.crew != own) return now;
  now.crew = mate ? own : 0;
  now.rank = mate ? mate->rank : ClanRankType::NONE;
  return now;
}

// Goes through JSON so that the copy shares no object with the original, and can be changed
// without touching the player's crew.
Ptr<Clan> copyOf(const Clan& clan) {
  auto copy = make<Clan>();
  readData(writeJson(clan), *copy);
  return copy;
}
