// Duels come on their weekdays from noon and are announced a day before. They add up to a season, whose best clans get
// a sail.
#include "server/duels/duel.h"

#include <chrono>

#include "game/pvp/duels/duels_answers.h"
#include "server/common.h"
#include "server/common/chat.h"
#include "server/common/leaderboards.h"
#include "server/common/other_players.h"
#include "server/timetable.h"

DESCRIBE(Bout);
DESCRIBE(Duel);
STATE(duels, DuelState);

namespace {
constexpr int64_t startHour = 12 * hourSeconds, noticeTime = daySeconds;
constexpr int winPercent = 55, likelyOpponents = 4, levelsPerMember = 2;

int64_t duelLength() { return global().duels_hour_till_end * hourSeconds; }

// The start of the first one that isn't over by then.
int64_t duelAfter(int64_t moment) {
  auto start = Rhythm{daySeconds, startHour}.start(moment - duelLength());
  while (start + duelLength() <= moment || !global().duels_calendar_weekdays.has(weekdayOf(start))) start += daySeconds;
  return start;
}

// All attacks of one clan, spread over the day. The first is fought at once, so that there is something to tell.
void addBouts(List<Bout>& bouts, const Duel& duel, bool isOurs, int victories, Dice& dice) {
  const auto &attackers = isOurs ? duel.mates : duel.foes, &defenders = isOurs ? duel.foes : duel.mates;
  if (defenders.empty()) return;
  List<Bout> all;
  for (int attacker : attackers)
    for (int i = 0; i < global().duels_attacks_count; ++i)
      all.push_back({.attacker = attacker, .defender = dice.pick(defenders), .is_ours = isOurs});
  dice.shuffle(all);
  for (int number = 0; auto& bout : all) {
    bout.is_won = number < victories;
    bout.date = duel.start + (number++ == 0 && isOurs ? 0 : 1 + dice.below(static_cast<size_t>(duelLength() - 1)));
    bouts.push_back(bout);
  }
}

// A clan of about the same size, whose players are about as strong as the player.
int pickOpponent(const Player& player, Dice& dice) {
  const auto& own = *player.main.clan;
  std::multimap<int, int> byDistance;
  for (int id : allClans()) {
    auto other = clanWithMembers(player, id);
    if (id == own.Id() || other.clan->users < global().duels_clan_min_players) continue;
    int levels = std::abs(otherPlayer(other.members[0]).level - player.level());
    byDistance.emplace(levels + levelsPerMember * std::abs(other.clan->users - own.users), id);
  }
  return std::next(byDistance.begin(), dice.below(likelyOpponents))->second;
}

Ptr<Duel> announceDuel(const Player& player, int64_t start) {
  Dice dice(static_cast<uint64_t>(start));
  auto duel = make<Duel>(Duel{.start = start, .opponent = pickOpponent(player, dice)});
  duel->foes = clanWithMembers(player, duel->opponent).members;
  std::ranges::sort(duel->foes, {},
                    [&](int id) { return std::pair(std::abs(otherPlayer(id).level - player.level()), id); });
  return duel;
}

void tellClan(GameServer& server, ChatMessageType type, const Duel& duel) {
  auto opponent = clanWithMembers(server.player, duel.opponent).clan;
  post(server, notice(type, {.opp_cln_id = opponent->id, .opp_cln_name = opponent->name}));
}

void beginDuel(GameServer& server, Duel& duel) {
  auto& player = server.player;
  duel.has_begun = true;
  duel.takes_part = player.state<DuelState>().joined < duel.start;
  duel.mates = clanWithMembers(player, player.main.clan->Id()).members;
  tellClan(server, ChatMessageType::duel_start, duel);
}

void giveTokens(Clan& clan, uint64_t tokens) {
  clan.clan_tokens += tokens;
  clan.clan_tokens_all += tokens;
}

// Each won battle brings a point of rating and a token, up to a limit; the victory brings more.
void finishDuel(GameServer& server, const Duel& duel) {
  auto& player = server.player;
  auto ours = duel.side(player, true, duel.end());
  bool isWon = LeadOf(ours, duel.side(player, false, duel.end())) == DuelLead::ally;
  auto award = isWon ? global().duels_end_activity_win : DuelsEndAward();
  int victories = std::min(ours->victories, global().duels_end_activity_max.rating);
  player.main.clan->rating += award.rating + victories;
  giveTokens(*player.main.clan, static_cast<uint64_t>(award.tokens + victories));
  player.main.duel_finished = make<DuelFinishedData>(
      DuelFinishedData{.rating = award.rating + victories, .victories = victories, .state = isWon ? "win" : "lose"});
  tellClan(server, isWon ? ChatMessageType::duel_win : ChatMessageType::duel_lose, duel);
}

// Duels that were not even announced while he was here don't take place.
void playUntil(GameServer& server, int64_t moment) {
  auto& state = server.player.state<DuelState>();
  if (const auto& id = server.player.main.clan->id; id != state.crew)
    state = {.crew = id, .joined = moment, .bought = state.bought};
  if (!state.current) return;
  if (moment >= state.current->start && !state.current->has_begun) beginDuel(server, *state.current);
  if (moment < state.current->end()) return;
  finishDuel(server, *state.current);
  state.last = std::exchange(state.current, nullptr);
}

void tellStatus(const DuelState& state, DuelData& told, int64_t now) {
  const auto& duel = state.current;
  told.status = nameOf(duel         ? duel->has_begun ? DuelStatus::run : DuelStatus::new_
                       : state.last ? DuelStatus::fin
                                    : DuelStatus::none);
  told.till_start = duel ? secondsUntil(duel->start, now) : 0;
  told.till_end = duel && duel->has_begun ? secondsUntil(duel->end(), now) : 0;
}

Text dateOf(int64_t moment) {
  std::chrono::year_month_day day{std::chrono::sys_days{std::chrono::days{moment / daySeconds}}};
  return fmt::format("{}-{:02}-{:02}", static_cast<int>(day.year()), static_cast<unsigned>(day.month()),
                     static_cast<unsigned>(day.day()));
}
}  // namespace

int64_t Duel::end() const { return start + duelLength(); }
int Duel::attacksLeft() const {
  return takes_part ? global().duels_attacks_count - static_cast<int>(attacks.size()) : 0;
}
int Duel::rival(int ahead) const {
  return foes[(attacks.size() + static_cast<size_t>(rival_changes + ahead)) % foes.size()];
}

List<Bout> Duel::boutsUntil(int64_t moment) const {
  Dice dice(static_cast<uint64_t>(start + opponent));
  int victories =
      static_cast<int>(std::min(mates.size(), foes.size())) * global().duels_attacks_count * winPercent / 100;
  auto bouts = attacks;
  addBouts(bouts, *this, true, victories, dice);
  addBouts(bouts, *this, false, victories + dice.between(1, 2), dice);
  std::erase_if(bouts, [moment](const Bout& bout) { return bout.date > moment; });
  std::ranges::sort(bouts, {}, [](const Bout& bout) { return std::pair(bout.date, bout.attacker); });
  return bouts;
}

Ptr<Clan> Duel::side(const Player& player, bool isOurs, int64_t moment) const {
  auto clan = copyOf(isOurs ? *player.main.clan : *clanWithMembers(player, opponent).clan);
  if (!isOurs) clan->rating = scoreOfClan(player, opponent, Leaderboard::duels, Period::season, moment);
  clan->attack_cnt = global().duels_attacks_count;
  clan->victories = 0;
  clan->last_stamp = 0;
  for (const auto& bout : boutsUntil(moment)) {
    if (bout.is_ours != isOurs || !bout.is_won) continue;
    ++clan->victories;
    clan->last_stamp = bout.date;
  }
  return clan;
}

bool mayDuel(const MainPack& main) {
  return main.HasClan() && main.clan->level >= global().duels_clan_min_level &&
         main.clan->users >= global().duels_clan_min_players;
}

int64_t nextAnnouncement(int64_t now) { return duelAfter(now + noticeTime + duelLength()) - noticeTime; }

Ptr<Duel> earlierDuel(const Player& player) {
  auto duel = announceDuel(player, duelAfter(player.now - weekSeconds));
  duel->mates = clanWithMembers(player, player.main.clan->Id()).members;
  return duel;
}

Duel& openDuel(Player& player) {
  const auto& duel = player.state<DuelState>().current;
  if (!duel || !duel->has_begun) throw Refusal("no_duel");
  if (duel->attacksLeft() < 1) throw Refusal("no_attacks");
  return *duel;
}

DuelRival attackInDuel(GameServer& server) {
  auto& duel = openDuel(server.player);
  int rival = duel.rival();
  duel.attacks.push_back({.date = server.now(), .defender = rival});
  if (duel.attacksLeft() == 0) post(server, messageBy(server.player, 0, ChatMessageType::duel_full));
  return {rival, std::exchange(duel.is_weakened, false)};
}

// A battle that outlasts its duel still brings its cups.
void winInDuel(GameServer& server) {
  const auto& duel = server.player.state<DuelState>().current;
  if (duel && !duel->attacks.empty()) duel->attacks.back().is_won = true;
  stock(server.player, ResourceType::trophies) += static_cast<uint64_t>(global().duels_battle_win_trophy_cnt);
  count(server, Feat::duel_win);
}

AS_TIME_PASSES {
  auto& state = server.player.state<DuelState>();
  playUntil(server, now);
  if (auto start = duelAfter(now); !state.current && now >= start - noticeTime && mayDuel(server.player.main)) {
    state.current = announceDuel(server.player, start);
    playUntil(server, now);
  }
  tellStatus(state, *server.player.main.duel, now);
}

AT_END_OF(season) {
  auto& main = server.player.main;
  auto& state = server.player.state<DuelState>();
  auto end = startOf(Period::season, ended + 1);
  playUntil(server, end);
  state.bought.clear();
  auto& clan = *main.clan;
  state.last_season_rating = main.HasClan() ? scoreAtEnd(server, Leaderboard::duels, Period::season, ended) : 0;
  if (state.last_season_rating == 0) return;
  DuelSeasonFinishedData season{.season_id = seasonNumber(ended),
                                .rating = state.last_season_rating,
                                .place = finalPlace(server, Leaderboard::duels, Period::season, ended)};
  main.duel_season_finished = make<DuelSeasonFinishedData>(season);
  clan.rating = 0;
  if (season.place == 0) return;
  giveTokens(clan, global().GetDuelTokensByPlace(season.place));
  main.duel_seasons.push_back(make<DuelSeason>(DuelSeason{.season_id = season.season_id,
                                                          .date = dateOf(end),
                                                          .place = season.place,
                                                          .cln_id = clan.id,
                                                          .cln_name = clan.name}));
  post(server, notice(ChatMessageType::duel_season,
                      {.place = season.place, .rating = season.rating, .season_id = season.season_id}));
}

// until duel new, run or fin
MOMENT("duel") {
  auto status = words.choice<DuelStatus>();
  int64_t sinceStart = status == DuelStatus::new_ ? -noticeTime : status == DuelStatus::run ? 0 : duelLength();
  return duelAfter(server.now() - sinceStart + duelLength()) + sinceStart;
}

// duel [WINS]: he is in a clan whose duel is running, and has made no attacks but so many, all won.
ORDER("duel") {
  auto& main = server.player.main;
  if (!main.HasClan()) carryOut(server, "clan member");
  main.clan->level = std::max(main.clan->level, global().duels_clan_min_level);
  main.clan->users = std::max(main.clan->users, global().duels_clan_min_players);
  letTimePass(server);
  if (main.duel->Status() != DuelStatus::run) carryOut(server, "until duel run");
  letTimePass(server);
  auto& duel = *server.player.state<DuelState>().current;
  duel.takes_part = true;
  duel.attacks.clear();
  for (auto wins = words.isOver() ? 0 : words.number(); wins > 0; --wins) {
    attackInDuel(server);
    winInDuel(server);
  }
}
