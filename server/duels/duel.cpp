// Duels begin at noon on fixed weekdays and are announced a day before. They add to the clan's rating. At the end
// of the season, the best clans get tokens.
#include "server/duels/duel.h"

#include <chrono>

#include "game/pvp/duels/duels_answers.h"
#include "server/battle/state.h"
#include "server/common.h"
#include "server/common/chat.h"
#include "server/common/leaderboards.h"
#include "server/common/other_players.h"
#include "server/timetable.h"

DESCRIBE(DuelAttack);
DESCRIBE(Duel);
STATE(duels, DuelState);

namespace {
constexpr int64_t startHour = 12 * hourSeconds, noticeTime = daySeconds;
constexpr int winPercent = 55;             // so many per cent of the simulated attacks are won
constexpr int closestClans = 4;            // the opponent is drawn from this many similar clans
constexpr int levelsWorthOneMember = 2;    // one member more or less counts as much as two levels
constexpr int64_t longestWait = 15 * minuteSeconds;  // for the player's last battle

int64_t duelLength() { return global().duels_hour_till_end * hourSeconds; }

// Returns the last noon up to this moment. Duels begin at noon.
int64_t lastNoon(int64_t moment) { return Rhythm{daySeconds, startHour}.start(moment); }

// Returns the start of the first duel that ends after this moment. This duel can be running already.
int64_t startOfDuelEndingAfter(int64_t moment) {
  int64_t dateBeforeStart = moment - duelLength();         // a duel that begins later also ends after `moment`
  int64_t start = lastNoon(dateBeforeStart) + daySeconds;  // the next noon
  while (!global().duels_calendar_weekdays.has(weekdayOf(start))) start += daySeconds;
  return start;
}

// Returns the start of the first duel that begins after this moment.
int64_t startOfDuelAfter(int64_t moment) {
  int64_t earliestEnd = moment + duelLength();
  return startOfDuelEndingAfter(earliestEnd);
}

// Returns all attacks of the simulated members of one clan, in a random order. Their dates and results aren't set
// yet.
List<DuelAttack> makeAttacks(const Duel& duel, bool isOurs, Dice& dice) {
  const auto& attackers = isOurs ? duel.mates : duel.foes;
  const auto& defenders = isOurs ? duel.foes : duel.mates;
  if (defenders.empty()) return {};

  List<DuelAttack> attacks;
  for (int attacker : attackers)
    for (int i = 0; i < global().duels_attacks_count; ++i)
      attacks.push_back({.attacker = attacker, .defender = dice.pick(defenders), .is_ours = isOurs});
  dice.shuffle(attacks);
  return attacks;
}

// Returns a random moment after the duel's start and before its end.
int64_t randomMomentIn(const Duel& duel, Dice& dice) {
  return duel.start + 1 + dice.below(static_cast<size_t>(duelLength() - 1));
}

// Adds all attacks of the simulated members of one clan, at random times of the duel. The first `victories` of
// them are won.
void addAttacks(List<DuelAttack>& all, const Duel& duel, bool isOurs, int victories, Dice& dice) {
  for (int number = 0; auto& attack : makeAttacks(duel, isOurs, dice)) {
    attack.is_won = number < victories;

    // The first attack of the player's clan comes at once, so that he sees one as soon as the duel has begun.
    bool isAtStart = number == 0 && isOurs;
    attack.date = isAtStart ? duel.start : randomMomentIn(duel, dice);

    all.push_back(attack);
    ++number;
  }
}

// Returns how much another clan differs from the player's in size, and how much its owner's level differs from the
// player's own level.
int differenceTo(const Player& player, const ClanWithMembers& other) {
  int owner = other.members[0];
  int levelGap = std::abs(otherPlayer(owner).level - player.level());
  int memberGap = std::abs(other.clan->users - player.main.clan->users);
  return levelGap + levelsWorthOneMember * memberGap;
}

// Picks the opponent at random from the few clans that are the most similar to the player's.
int pickOpponent(const Player& player, Dice& dice) {
  std::multimap<int, int> clansByDifference;
  for (int id : allClans()) {
    auto other = clanWithMembers(player, id);
    bool isOwnClan = id == player.main.clan->Id();
    bool isLargeEnough = other.clan->users >= global().duels_clan_min_players;
    if (!isOwnClan && isLargeEnough) clansByDifference.emplace(differenceTo(player, other), id);
  }
  int choice = dice.below(closestClans);   // there are always far more clans than that
  return std::next(clansByDifference.begin(), choice)->second;
}

// Returns a new duel that begins at `start`. The player's first rivals are the members of the other clan whose
// level is the nearest to his.
Ptr<Duel> announceDuel(const Player& player, int64_t start) {
  Dice dice(static_cast<uint64_t>(start));
  auto duel = make<Duel>(Duel{.start = start, .opponent = pickOpponent(player, dice)});
  duel->foes = clanWithMembers(player, duel->opponent).members;

  auto levelDistance = [&](int id) { return std::abs(otherPlayer(id).level - player.level()); };
  std::ranges::sort(duel->foes, {}, [&](int id) { return std::pair(levelDistance(id), id); });
  return duel;
}

// Posts a message about the duel to the clan's chat.
void postAboutDuel(GameServer& server, ChatMessageType type, const Duel& duel) {
  auto opponent = clanWithMembers(server.player, duel.opponent).clan;
  postToChat(server, notice(type, {.opp_cln_id = opponent->id, .opp_cln_name = opponent->name}));
}

// Begins the announced duel. The player takes part only if he was in the clan before.
void beginDuel(GameServer& server, Duel& duel) {
  auto& player = server.player;
  duel.has_begun = true;
  duel.takes_part = player.state<DuelState>().joined < duel.start;
  duel.mates = clanWithMembers(player, player.main.clan->Id()).members;
  postAboutDuel(server, ChatMessageType::duel_start, duel);
}

// Gives the clan its rating and tokens for the duel. Each victory brings one point of rating and one token, up to a
// limit. If the clan has won the duel, it gets an award of further points and tokens.
void finishDuel(GameServer& server, const Duel& duel) {
  auto& player = server.player;
  auto own = duel.ownClan(player, duel.end());
  auto opponent = duel.opponentClan(player, duel.end());
  bool isWon = LeadOf(own, opponent) == DuelLead::ally;  // a draw counts as a defeat
  auto award = isWon ? global().duels_end_activity_win : DuelsEndAward();  // a defeat brings 0 of both

  // For its victories, the clan gets as many tokens as points of rating, because the client shows one number for
  // both. So the limit of the rating is used for the tokens, too.
  int mostRewarded = global().duels_end_activity_max.rating;
  int rewardedVictories = std::min(own->victories, mostRewarded);
  int rating = award.rating + rewardedVictories;
  int tokens = award.tokens + rewardedVictories;

  player.main.clan->rating += rating;
  giveTokens(*player.main.clan, static_cast<uint64_t>(tokens));
  player.main.duel_finished = make<DuelFinishedData>(
      DuelFinishedData{.rating = rating, .victories = rewardedVictories, .state = isWon ? "win" : "lose"});
  postAboutDuel(server, isWon ? ChatMessageType::duel_win : ChatMessageType::duel_lose, duel);
}

// If the player has left or changed his clan, forgets the duels of the former clan. What he has bought in the
// duels' shop still counts, because the shop has limits for the whole season.
void forgetDuelsOfOtherClan(Player& player, int64_t now) {
  auto& state = player.state<DuelState>();
  const auto& clanId = player.main.clan->id;
  if (clanId != state.crew) state = {.crew = clanId, .joined = now, .bought = state.bought};
}

// Returns whether the duel waits for the player's battle. A battle that has begun before the end still counts.
bool isWaitingForBattle(const Player& player, const Duel& duel, int64_t moment) {
  const auto& battle = player.state<Battle>();
  bool isInDuel = battle.kind == BattleType::duel && battle.stage == BattleStage::running;
  return isInDuel && moment < duel.end() + longestWait;
}

// Begins the announced duel, or finishes the running one, if it is time.
void updateDuel(GameServer& server, int64_t moment) {
  forgetDuelsOfOtherClan(server.player, moment);
  auto& state = server.player.state<DuelState>();
  if (!state.current) return;

  auto& duel = *state.current;
  if (moment >= duel.start && !duel.has_begun) beginDuel(server, duel);
  if (moment < duel.end() || isWaitingForBattle(server.player, duel, moment)) return;

  finishDuel(server, duel);
  state.last = state.current;
  state.current = nullptr;
}

DuelStatus statusOf(const DuelState& state) {
  if (state.current) return state.current->has_begun ? DuelStatus::run : DuelStatus::new_;
  return state.last ? DuelStatus::fin : DuelStatus::none;
}

// Writes the state of the present duel to the data that "/main" sends.
void writeStatus(const DuelState& state, DuelData& data, int64_t now) {
  auto status = statusOf(state);
  data.status = nameOf(status);
  data.till_start = state.current ? secondsUntil(state.current->start, now) : 0;
  data.till_end = status == DuelStatus::run ? secondsUntil(state.current->end(), now) : 0;
}

// Returns the date as text: "2026-12-21".
Text dateOf(int64_t moment) {
  std::chrono::year_month_day day{std::chrono::sys_days{std::chrono::days{moment / daySeconds}}};
  return fmt::format("{}-{:02}-{:02}", static_cast<int>(day.year()), static_cast<unsigned>(day.month()),
                     static_cast<unsigned>(day.day()));
}

// Returns the rating and the place that the player's clan has at the end of a season. Both are 0 without a clan.
DuelSeasonFinishedData resultOfSeason(GameServer& server, int64_t season) {
  return {.season_id = seasonNumber(season),
          .rating = scoreAtEnd(server, Leaderboard::duels, Period::season, season),
          .place = finalPlace(server, Leaderboard::duels, Period::season, season)};
}

// Gives the clan the tokens for its place in a season. Adds the place to the clan's history, and reports it in the
// chat.
void rewardSeason(GameServer& server, const DuelSeasonFinishedData& season, int64_t end) {
  auto& main = server.player.main;
  auto& clan = *main.clan;
  giveTokens(clan, global().GetDuelTokensByPlace(season.place));
  main.duel_seasons.push_back(make<DuelSeason>(DuelSeason{.season_id = season.season_id,
                                                          .date = dateOf(end),
                                                          .place = season.place,
                                                          .cln_id = clan.id,
                                                          .cln_name = clan.name}));
  postToChat(server, notice(ChatMessageType::duel_season,
                            {.place = season.place, .rating = season.rating, .season_id = season.season_id}));
}
}  // namespace

int64_t Duel::end() const { return start + duelLength(); }

int Duel::attacksLeft() const {
  if (!takes_part) return 0;
  return global().duels_attacks_count - static_cast<int>(attacks.size());
}

// The rivals are the members of the other clan, one after the other. The player can also pay to skip a member.
int Duel::rival(int ahead) const {
  size_t index = attacks.size() + static_cast<size_t>(rival_changes + ahead);
  return foes[index % foes.size()];
}

List<DuelAttack> Duel::attacksUntil(int64_t moment) const {
  Dice dice(static_cast<uint64_t>(start + opponent));
  int smallerClan = static_cast<int>(std::min(mates.size(), foes.size()));
  int ownVictories = smallerClan * global().duels_attacks_count * winPercent / 100;

  auto all = attacks;
  addAttacks(all, *this, /*isOurs=*/true, ownVictories, dice);
  int opponentVictories = ownVictories + dice.between(1, 2);
  addAttacks(all, *this, /*isOurs=*/false, opponentVictories, dice);

  std::erase_if(all, [moment](const DuelAttack& attack) { return attack.date > moment; });
  std::ranges::sort(all, {}, [](const DuelAttack& attack) { return std::pair(attack.date, attack.attacker); });
  return all;
}

// Writes the clan's result in the duel to its data: its victories up to this moment, the date of the last one, and
// how many battles each member may fight.
static void setDuelScore(Clan& clan, const Duel& duel, bool isOurs, int64_t moment) {
  clan.attack_cnt = global().duels_attacks_count;
  clan.victories = 0;
  clan.last_stamp = 0;
  for (const auto& attack : duel.attacksUntil(moment)) {
    bool isVictoryOfClan = attack.is_won && attack.is_ours == isOurs;
    if (!isVictoryOfClan) continue;

    ++clan.victories;
    clan.last_stamp = attack.date;         // the attacks are sorted, so the last victory stays
  }
}

Ptr<Clan> Duel::ownClan(const Player& player, int64_t moment) const {
  auto clan = copyOf(*player.main.clan);
  setDuelScore(*clan, *this, /*isOurs=*/true, moment);
  return clan;
}

Ptr<Clan> Duel::opponentClan(const Player& player, int64_t moment) const {
  auto clan = copyOf(*clanWithMembers(player, opponent).clan);
  clan->rating = scoreOfClan(player, opponent, Leaderboard::duels, Period::season, moment);
  setDuelScore(*clan, *this, /*isOurs=*/false, moment);
  return clan;
}

bool mayDuel(const MainPack& main) {
  if (!main.HasClan()) return false;
  return main.clan->level >= global().duels_clan_min_level && main.clan->users >= global().duels_clan_min_players;
}

int64_t nextAnnouncement(int64_t now) {
  int64_t firstPossibleStart = now + noticeTime;
  return startOfDuelAfter(firstPossibleStart) - noticeTime;
}

Ptr<Duel> inventLastDuel(const Player& player) {
  auto duel = announceDuel(player, startOfDuelEndingAfter(player.now - weekSeconds));
  duel->mates = clanWithMembers(player, player.main.clan->Id()).members;
  return duel;
}

Duel& openDuel(Player& player) {
  const auto& duel = player.state<DuelState>().current;
  if (!duel || !duel->isRunning(player.now)) throw Refusal("no_duel");
  if (duel->attacksLeft() < 1) throw Refusal("no_attacks");
  return *duel;
}

// Uses up one of the player's attacks, and returns the rival whom he fights. For now, the attack counts as lost.
DuelRival attackInDuel(GameServer& server) {
  auto& duel = openDuel(server.player);
  int rival = duel.rival();
  duel.attacks.push_back({.date = server.now(), .attacker = thePlayer, .defender = rival});
  if (duel.attacksLeft() == 0) postToChat(server, messageBy(server.player, thePlayer, ChatMessageType::duel_full));

  bool isWeakened = std::exchange(duel.is_weakened, false);
  return {rival, isWeakened};
}

// Counts a victory in a duel. If the battle has lasted so long that the duel is over, the victory doesn't count for
// the clan, but the player still gets his trophies.
void winInDuel(GameServer& server) {
  const auto& duel = server.player.state<DuelState>().current;
  if (duel && !duel->attacks.empty()) duel->attacks.back().is_won = true;
  stock(server.player, ResourceType::trophies) += static_cast<uint64_t>(global().duels_battle_win_trophy_cnt);
  count(server, Feat::duel_win);
}

AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  auto& player = server.player;
  auto& state = player.state<DuelState>();
  updateDuel(server, now);

  auto start = startOfDuelEndingAfter(now);
  bool isAnnounceTime = now >= start - noticeTime;
  if (!state.current && isAnnounceTime && mayDuel(player.main)) {
    state.current = announceDuel(player, start);
    updateDuel(server, now);               // the duel may have begun already
  }
  writeStatus(state, *player.main.duel, now);
}

// This rule runs at the end of each season. `ended` is the number of the season.
AT_END_OF(season, GameServer& server, int64_t ended) {
  auto& main = server.player.main;
  auto end = startOf(Period::season, ended + 1);
  updateDuel(server, end);                 // a duel that is over by then still counts for the clan's rating
  auto result = resultOfSeason(server, ended);

  // In the next season, the clan's rating begins at 0, and the duels' shop sells everything again.
  auto& state = server.player.state<DuelState>();
  state.last_season_rating = result.rating;
  state.bought.clear();
  main.clan->rating = 0;

  if (result.rating == 0) return;
  main.duel_season_finished = make<DuelSeasonFinishedData>(result);
  if (result.place > 0) rewardSeason(server, result, end);
}

// The test orders `until duel new`, `until duel run` and `until duel fin` let time pass until a duel is next
// announced, begins or ends.
MOMENT("duel", GameServer& server, OrderWords& words) {
  auto status = words.choice<DuelStatus>();
  if (status == DuelStatus::new_) return nextAnnouncement(server.now());
  if (status == DuelStatus::run) return startOfDuelAfter(server.now());
  return startOfDuelEndingAfter(server.now()) + duelLength();
}

// Gives the player a clan that is large enough for duels, and lets time pass until a duel is running.
static void waitForDuel(GameServer& server) {
  auto& main = server.player.main;
  if (!main.HasClan()) carryOut(server, "clan member");
  main.clan->level = std::max(main.clan->level, global().duels_clan_min_level);
  main.clan->users = std::max(main.clan->users, global().duels_clan_min_players);

  letTimePass(server);                     // announces or begins a duel if one is due
  if (main.duel->Status() != DuelStatus::run) carryOut(server, "until duel run");
}

// The test order `duel [WINS]` gives the player's clan a running duel in which he has attacked WINS times and
// always won.
ORDER("duel", GameServer& server, OrderWords& words) {
  waitForDuel(server);
  auto& duel = *server.player.state<DuelState>().current;
  duel.takes_part = true;
  duel.attacks.clear();
  int64_t wins = words.isOver() ? 0 : words.number();
  for (int64_t i = 0; i < wins; ++i) {
    attackInDuel(server);
    winInDuel(server);
  }
}
