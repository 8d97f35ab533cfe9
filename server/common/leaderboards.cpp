#include "server/common/leaderboards.h"

#include "game/core/find.h"
#include "server/common.h"
#include "server/common/chat.h"
#include "server/common/other_players.h"

namespace {
constexpr int listed = 100, ordinaryPlace = 50;
// Where a clan of 20 stands without the player's own score. Its members then bring about as much as the list of members
// shows.
constexpr int ownClansPlace = 4;
constexpr double keenness = 0.3;  // how much faster the first are: three times
constexpr int64_t headStart = 60 * daySeconds;  // how long the others had played when the player came
constexpr int64_t seasonsBeforeTheFirst = 740;

struct Row {
  Leaderboard board;
  Feat feat;
  double ordinaryDay;  // the score that a day of ordinary play brings
  Period rewarded;
  TopType news;
};
constexpr Row rows[] = {{Leaderboard::wins, Feat::win, 9, Period::day, TopType::wins_day},
                        {Leaderboard::stars, Feat::star, 4, Period::day, TopType::stars_day},
                        {Leaderboard::arena, Feat::rating, 50, Period::week, TopType::arena_week},
                        {Leaderboard::boxes, Feat::box, 4, Period::day, TopType::none},  // by the event's name
                        {Leaderboard::pulls, Feat::pull, 6, Period::day, TopType::spin_spins_day},
                        {Leaderboard::floors, Feat::floor, 3, Period::week, TopType::tower_lvl_week},
                        {Leaderboard::stones, Feat::stone, 3, Period::week, TopType::tower_stones_week},
                        {Leaderboard::crew_tokens, Feat::crew_tokens, 400, Period::week, TopType::tokens_week},
                        {Leaderboard::crew_arena, Feat::arena_win, 25, Period::week, TopType::arenawins_week},
                        {Leaderboard::crew_stones, Feat::stone, 25, Period::week, TopType::clan_stones_week},
                        {Leaderboard::duels, Feat::duel_win, 5, Period::season, TopType::season}};

const Row& rowOf(Leaderboard board) { return *std::ranges::find(rows, board, &Row::board); }
bool ranksClans(Leaderboard board) { return board >= Leaderboard::crew_tokens; }

// The order `place` has put him somewhere; until that period ends, the others have played all of it.
struct Placing {
  RECORD(Placing);
  FIELD(board, Leaderboard) = Leaderboard::wins;
  FIELD(period, Period) = Period::day;
  FIELD(number, int64_t) = 0;
  FIELD(place, int) = 0;  // among those with the same score
  FIELD(bonus, int64_t) = 0;
};
DESCRIBE(Placing);
struct Placings {
  RECORD(Placings);
  FIELD(joined, int64_t) = 0;  // the date on which the player came
  FIELD(ordered, List<Ptr<Placing>>);
};
STATE(boards, Placings);

// One board in one period, at one moment.
class Standing {
 public:
  Standing(const Player& player, Leaderboard board, Period period, int64_t number, int64_t moment)
      : player_(player), row_(rowOf(board)), period_(period) {
    placing_ = FindFirst(player.state<Placings>().ordered, [&](const Placing& each) {
      return each.board == board && each.period == period && each.number == number;
    });
    bool isAllTime = period == Period::ever;
    int64_t start = isAllTime ? player.state<Placings>().joined - headStart : startOf(period, number);
    int64_t end = placing_ && !isAllTime ? startOf(period, number + 1) : moment;
    days_ = static_cast<double>(end - start) / daySeconds;
    seed_ = static_cast<uint64_t>(number * 100 + static_cast<int>(board) * 5 + static_cast<int>(period));
  }

  // Of the others, without the player among them.
  int64_t scoreAt(int place) const {
    return std::llround(row_.ordinaryDay * days_ * std::pow(static_cast<double>(ordinaryPlace) / place, keenness));
  }

  void setOwnScore(int64_t score) { ownScore_ = score; }

  int64_t ownScore() const {
    if (ownScore_) return *ownScore_;
    const auto& main = player_.main;
    auto score = static_cast<int64_t>(tally(player_, row_.feat, period_));
    if (row_.board == Leaderboard::arena && period_ == Period::season) score = main.profile->rating;
    if (row_.board == Leaderboard::duels) score = main.clan->rating;
    else if (ranksClans(row_.board))
      score += scoreAt(ownClansPlace) * (main.clan->users - 1) / global().clans_users_max_default;
    if (ranksClans(row_.board) && !main.HasClan()) return 0;
    return std::max<int64_t>(score + (placing_ ? placing_->bonus : 0), 0);
  }

  int ownPlace() const {
    auto own = ownScore();
    int place = 1;
    while (place <= listed && (scoreAt(place) > own || (scoreAt(place) == own && placing_ && place < placing_->place)))
      ++place;
    return own > 0 && place <= listed ? place : 0;
  }

  // Their ids, the best first.
  List<int> others() const {
    auto ids = ranksClans(row_.board) ? allClans() : allOtherPlayers();
    if (ranksClans(row_.board)) std::erase(ids, player_.main.clan->Id());
    Dice(seed_).shuffle(ids);
    return ids;
  }
  int64_t scoreOf(int other) const {
    auto ids = others();
    return scoreAt(static_cast<int>(std::ranges::find(ids, other) - ids.begin()) + 1);
  }

 private:
  const Player& player_;
  const Row& row_;
  Period period_;
  Ptr<Placing> placing_;
  std::optional<int64_t> ownScore_;
  double days_;
  uint64_t seed_;
};

Ptr<TopData> entryOf(const Clan& clan, int64_t score) {
  return make<TopData>(TopData{.id = clan.id,
                               .level = clan.level,
                               .value = static_cast<uint64_t>(score),
                               .name = clan.name,
                               .emblem = clan.emblem,
                               .emblem_exp = clan.emblem_exp});
}

Ptr<TopData> entryOf(const MainPack& hero, int64_t score) {
  auto entry = make<TopData>(
      TopData{.id = hero.profile->id, .value = static_cast<uint64_t>(score), .cln_name = hero.clan->name});
  tellLook(hero, *entry);
  return entry;
}

// --- Rewards ---

template <class Award>
Ptr<Award> awardAt(const List<Ptr<Award>>& awards, int place) {
  return FindFirst(awards, [place](const Award& award) { return award.Place() == place; });
}

std::optional<TopWin> prizeAt(Leaderboard board, int place) {
  const auto& rules = global();
  if (board == Leaderboard::wins || board == Leaderboard::stars) {
    auto award = FindFirst(rules.tops_awards,
                           [place](const TopsAward& each) { return each.Place() <= place && place <= each.to; });
    if (award) return TopWin{.ruby = award->ruby, .stars = award->stars};
  } else if (board == Leaderboard::boxes || board == Leaderboard::pulls) {
    auto award = awardAt(board == Leaderboard::boxes ? rules.moon_day_tops_awards : rules.spin_day_tops_awards, place);
    if (award)
      return TopWin{.stars = static_cast<uint64_t>(award->stars), .tal_pcs = static_cast<uint64_t>(award->tal_pcs)};
  } else if (auto award = awardAt(
                 board == Leaderboard::arena ? rules.arena_week_top_awards : rules.tower_week_top_awards, place)) {
    return TopWin{.stars = static_cast<uint64_t>(award->stars), .tickets = static_cast<uint64_t>(award->tickets)};
  }
  return {};
}

void rewardPlayer(GameServer& server, const Row& row, int place) {
  auto& main = server.player.main;
  auto win = prizeAt(row.board, place);
  if (!win) return;
  const auto& event = *main.current_event;
  win->keyword = row.board != Leaderboard::boxes
                     ? nameOf(row.news)
                     : (event.EventType() == GameEventType::hunt ? "hunt" : event.keyword) + "_boxop_day";
  win->type_ = nameOf(TopWin::TopBonusType::top_win);
  win->place = place;
  main.top_wins.push_back(make<TopWin>(*win));
  // These stars would put him on the next day's board before he has played.
  stock(server.player, ResourceType::star) += std::exchange(win->stars, 0);
  auto awards = grant(server, win->GetAwards());
  if (auto points = takeOut(awards, AwardType::talent_pts))
    main.top_wins.push_back(
        make<TopWin>(TopWin{.type_ = nameOf(TopWin::TopBonusType::talent_point_add), .value = points}));
}

// A full bar of ribbons brings the emblem for some days.
void rewardClan(GameServer& server, const Row& row, int place) {
  const auto& rules = global();
  auto& clan = *server.player.main.clan;
  auto [awards, news] = row.board == Leaderboard::crew_tokens
                            ? std::pair{&rules.clans_week_top_tokens_awards, &clan.top_tokens_week_place}
                        : row.board == Leaderboard::crew_arena
                            ? std::pair{&rules.clans_week_top_arenawins_awards, &clan.top_arenawins_week_place}
                            : std::pair{&rules.clans_week_top_tower_stones_awards, &clan.top_tower_stones_week_place};
  auto award = awardAt(*awards, place);
  if (!award) return;
  *news = place;
  clan.prestige_marks += award->prestige_marks;
  post(server, notice(ChatMessageType::top_win,
                      {.prestige_marks = award->prestige_marks, .topkey = nameOf(row.news), .place = place}));
  auto full = static_cast<uint64_t>(rules.clans_prestige_marks_limit);
  if (clan.prestige_marks < full) return;
  clan.prestige_marks -= full;
  clan.emblem_exp += rules.clans_emblem_exp_days * daySeconds;
  post(server, notice(ChatMessageType::prestige_marks, {.days = rules.clans_emblem_exp_days}));
}

void reward(GameServer& server, Period period, int64_t ended) {
  if (server.player.level() < global().tops_open_level) return;
  for (const auto& row : rows)
    if (row.rewarded == period)
      (ranksClans(row.board) ? rewardClan : rewardPlayer)(server, row, finalPlace(server, row.board, period, ended));
}

Standing standingNow(GameServer& server, Leaderboard board, Period period) {
  return {server.player, board, period, numberOf(period, server.now()), server.now()};
}

TopPack listOf(const Player& player, Leaderboard board, const Standing& standing) {
  TopPack top;
  for (int place = 0; int id : standing.others()) {
    auto score = standing.scoreAt(++place);
    if (place > listed) break;
    if (score > 0)
      top.list.push_back(ranksClans(board) ? entryOf(*clanWithMembers(player, id).clan, score)
                                           : entryOf(heroOf(otherPlayer(id)), score));
  }
  auto own = standing.ownScore();
  if (int place = standing.ownPlace())
    top.list.insert(top.list.begin() + (place - 1),
                    ranksClans(board) ? entryOf(*player.main.clan, own) : entryOf(player.main, own));
  if (top.list.size() > listed) top.list.pop_back();
  top.my_value = static_cast<uint64_t>(own);
  return top;
}
}  // namespace

TopPack board(GameServer& server, Leaderboard board, Period period) {
  auto top = listOf(server.player, board, standingNow(server, board, period));
  top.exp_time = period == Period::ever ? 0 : secondsLeft(period, server.now());
  top.season_exp = secondsLeft(Period::season, server.now());
  top.season_id = seasonNumber(numberOf(Period::season, server.now()));
  return top;
}

TopPack boardFor(GameServer& server, const Text& key, const List<BoardKey>& served) {
  auto found = std::ranges::find(served, enumOf(key, TopType::none), &BoardKey::key);
  if (found == served.end()) throw Refusal("bad_key", key);
  auto top = board(server, found->board, found->period);
  top.current_top = key;
  return top;
}

TopPack boardOfLast(GameServer& server, Leaderboard board, Period period, int64_t ownScore) {
  auto running = numberOf(period, server.now());
  Standing standing(server.player, board, period, running - 1, startOf(period, running));
  standing.setOwnScore(ownScore);
  return listOf(server.player, board, standing);
}

TopPack boardOfLastSeason(GameServer& server, Leaderboard board, int64_t ownScore) {
  auto top = boardOfLast(server, board, Period::season, ownScore);
  top.current_top = nameOf(TopType::season_prev);
  top.season_id = seasonNumber(numberOf(Period::season, server.now()) - 1);
  return top;
}

int finalPlace(GameServer& server, Leaderboard board, Period period, int64_t ended) {
  return Standing(server.player, board, period, ended, startOf(period, ended + 1)).ownPlace();
}

int scoreAtEnd(GameServer& server, Leaderboard board, Period period, int64_t ended) {
  return static_cast<int>(Standing(server.player, board, period, ended, startOf(period, ended + 1)).ownScore());
}

int scoreOfClan(const Player& player, int clanId, Leaderboard board, Period period, int64_t moment) {
  return static_cast<int>(Standing(player, board, period, numberOf(period, moment), moment).scoreOf(clanId));
}

int seasonNumber(int64_t number) { return static_cast<int>(std::max<int64_t>(number - seasonsBeforeTheFirst, 1)); }

// Remembers when the player came, because the others' all-time scores are counted from that date.
AS_TIME_PASSES {
  auto& joined = server.player.state<Placings>().joined;
  if (joined == 0) joined = now;
}

AT_END_OF(day) { reward(server, Period::day, ended); }
AT_END_OF(week) { reward(server, Period::week, ended); }

int placeNow(GameServer& server, Leaderboard board, Period period) {
  return standingNow(server, board, period).ownPlace();
}

// place BOARD N [PERIOD]: he has the score for that place, now and when the period ends; by default in the one that is
// rewarded.
ORDER("place") {
  auto board = words.choice<Leaderboard>();
  auto place = static_cast<int>(std::max<int64_t>(words.number(), 1));
  auto period = words.isOver() ? rowOf(board).rewarded : words.choice<Period>();
  auto& ordered = server.player.state<Placings>().ordered;
  std::erase_if(ordered, [&](const auto& each) { return each->board == board && each->period == period; });
  auto placing = ordered.emplace_back(make<Placing>(
      Placing{.board = board, .period = period, .number = numberOf(period, server.now()), .place = place}));
  auto standing = standingNow(server, board, period);
  placing->bonus = standing.scoreAt(place) - (place > listed) - standing.ownScore();
}
