#include "server/common/leaderboards.h"

#include "game/core/find.h"
#include "server/common.h"
#include "server/common/chat.h"
#include "server/common/other_players.h"

namespace {
constexpr int lastPlace = 100;             // of a leaderboard
constexpr int ordinaryPlace = 50;          // somebody who plays as much as usual gets this place
// On a leaderboard of clans, the score of the player's clan is his own score and an invented one for the other
// members. In a full clan, the invented score is about that of the clan on this place. With place 4, this is about
// as much as the tokens of all members together in the clan's list.
constexpr int ownClansPlace = 4;
// The higher this number, the more the first places are ahead of the others. With 0.3, the first place has about
// three times the score of place 50.
constexpr double steepness = 0.3;
constexpr int64_t headStart = 60 * daySeconds;             // how long the others had played when the player began
constexpr int64_t seasonsBeforeTheFirst = 740;             // from 1970 to the game's first season

// The rules of one leaderboard.
struct BoardRow {
  Leaderboard board;
  Feat feat;                               // the score is the count of this feat
  double ordinaryDay;                      // the score that a day of ordinary play brings
  Period rewardPeriod;                     // at the end of this period, good places bring rewards
  TopType news;                            // tells the client for which leaderboard the reward is
};
constexpr BoardRow boardRows[] = {
    {Leaderboard::wins, Feat::win, 9, Period::day, TopType::wins_day},
    {Leaderboard::stars, Feat::star, 4, Period::day, TopType::stars_day},
    {Leaderboard::arena, Feat::rating, 50, Period::week, TopType::arena_week},
    {Leaderboard::boxes, Feat::box, 4, Period::day, TopType::none},  // is named after the event, see keywordOf
    {Leaderboard::pulls, Feat::pull, 6, Period::day, TopType::spin_spins_day},
    {Leaderboard::floors, Feat::floor, 3, Period::week, TopType::tower_lvl_week},
    {Leaderboard::stones, Feat::stone, 3, Period::week, TopType::tower_stones_week},
    {Leaderboard::crew_tokens, Feat::crew_tokens, 400, Period::week, TopType::tokens_week},
    {Leaderboard::crew_arena, Feat::arena_win, 25, Period::week, TopType::arenawins_week},
    {Leaderboard::crew_stones, Feat::stone, 25, Period::week, TopType::clan_stones_week},
    {Leaderboard::duels, Feat::duel_win, 5, Period::season, TopType::season}};

const BoardRow& rowOf(Leaderboard board) { return *std::ranges::find(boardRows, board, &BoardRow::board); }
// Returns whether this is a leaderboard of clans, not of players.
bool ranksClans(Leaderboard board) { return board >= Leaderboard::crew_tokens; }

// A place on a leaderboard that a test has given the player by the order `place`. The other players or clans get
// their final scores at once, so that they can't overtake him before the period ends.
struct OrderedPlace {
  RECORD(OrderedPlace);
  FIELD(board, Leaderboard) = Leaderboard::wins;
  FIELD(period, Period) = Period::day;
  FIELD(number, int64_t) = 0;              // the number of the period
  FIELD(place, int) = 0;                   // decides the order if others have the same score
  FIELD(bonus, int64_t) = 0;               // points that are added to the player's real score
};
DESCRIBE(OrderedPlace);
struct BoardsState {
  RECORD(BoardsState);
  FIELD(joined, int64_t) = 0;              // the date on which the player began to play
  FIELD(ordered, List<Ptr<OrderedPlace>>);
};
STATE(boards, BoardsState);

// Calculates the places and scores on one leaderboard in one period, as they are at this moment.
class Standings {
 public:
  Standings(const Player& player, Leaderboard board, Period period, int64_t number, int64_t moment)
      : player_(player), row_(rowOf(board)), period_(period) {
    const auto& state = player.state<BoardsState>();
    ordered_ = FindFirst(state.ordered, [&](const OrderedPlace& place) {
      return place.board == board && place.period == period && place.number == number;
    });

    bool isAllTime = period == Period::ever;
    bool haveFinalScores = ordered_ && !isAllTime;         // see OrderedPlace
    int64_t start = isAllTime ? state.joined - headStart : startOf(period, number);
    int64_t end = haveFinalScores ? startOf(period, number + 1) : moment;
    days_ = static_cast<double>(end - start) / daySeconds;

    // The seed differs for each leaderboard and period, so that each has its own order of players.
    seed_ = static_cast<uint64_t>(number * 100 + static_cast<int>(board) * 5 + static_cast<int>(period));
  }

  // Returns the score of the other player or clan on this place. The player and his clan aren't counted here.
  int64_t othersScore(int place) const {
    double factor = std::pow(static_cast<double>(ordinaryPlace) / place, steepness);
    return std::llround(row_.ordinaryDay * days_ * factor);
  }

  // Sets the score that the player or his clan had in a period that is over. Without this call, the present score
  // is used.
  void setOwnScore(int64_t score) { ownScore_ = score; }

  // Returns the score of the player, or of his clan if the leaderboard ranks clans.
  int64_t ownScore() const {
    if (ownScore_) return *ownScore_;
    if (ranksClans(row_.board) && !player_.main.HasClan()) return 0;

    int64_t bonus = ordered_ ? ordered_->bonus : 0;
    return std::max<int64_t>(realScore() + bonus, 0);
  }

  // Returns the place of the player or his clan, or 0 if it isn't among the first 100. If others have the same
  // score, the player comes first.
  int ownPlace() const {
    auto own = ownScore();
    if (own <= 0) return 0;

    int place = 1;
    while (place <= lastPlace && isBeforePlayer(place, own)) ++place;
    return place <= lastPlace ? place : 0;
  }

  // Returns the ids of the other players or clans in the order of their places. This order is random, but always
  // the same for one leaderboard and period.
  List<int> others() const {
    auto ids = ranksClans(row_.board) ? allClans() : allOtherPlayers();
    if (ranksClans(row_.board)) std::erase(ids, player_.main.clan->Id());
    Dice(seed_).shuffle(ids);
    return ids;
  }
  // Returns the score of another player or clan.
  int64_t scoreOf(int other) const {
    auto ids = others();
    auto index = std::ranges::find(ids, other) - ids.begin();
    return othersScore(static_cast<int>(index) + 1);
  }

 private:
  // Returns the score without the points that a test has ordered.
  int64_t realScore() const {
    const auto& main = player_.main;
    if (row_.board == Leaderboard::duels) return main.clan->rating;
    if (row_.board == Leaderboard::arena && period_ == Period::season) return main.profile->rating;

    auto score = static_cast<int64_t>(tally(player_, row_.feat, period_));
    if (!ranksClans(row_.board)) return score;

    int otherMembers = main.clan->users - 1;
    return score + othersScore(ownClansPlace) * otherMembers / global().clans_users_max_default;
  }

  // Returns whether the other player or clan on this place is better than the player.
  bool isBeforePlayer(int place, int64_t ownScore) const {
    auto score = othersScore(place);
    if (score != ownScore) return score > ownScore;
    return ordered_ && place < ordered_->place;
  }

  const Player& player_;
  const BoardRow& row_;
  Period period_;
  Ptr<OrderedPlace> ordered_;
  std::optional<int64_t> ownScore_;
  double days_;                            // for how many days the others have collected their scores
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
  writeLook(hero, *entry);
  return entry;
}

// --- Rewards ---

// Returns the award for this place, or null.
template <class Award>
Ptr<Award> awardAt(const List<Ptr<Award>>& awards, int place) {
  return FindFirst(awards, [place](const Award& award) { return award.Place() == place; });
}

// Returns the reward for a place on the leaderboards of wins and stars. One award can be for several places, for
// example from 4 to 10.
std::optional<TopWin> rewardOfRange(const List<Ptr<TopsAward>>& awards, int place) {
  auto award = FindFirst(awards, [place](const TopsAward& each) { return each.Place() <= place && place <= each.to; });
  if (!award) return {};
  return TopWin{.ruby = award->ruby, .stars = award->stars};
}

// Returns the reward for a place on the leaderboards of events.
std::optional<TopWin> rewardOfEvent(const List<Ptr<EventTopsAwards>>& awards, int place) {
  auto award = awardAt(awards, place);
  if (!award) return {};
  return TopWin{.stars = static_cast<uint64_t>(award->stars), .tal_pcs = static_cast<uint64_t>(award->tal_pcs)};
}

// Returns the reward for a place on the leaderboards of the arena and the tower.
std::optional<TopWin> rewardOfWeek(const List<Ptr<ArenaWeekTopAward>>& awards, int place) {
  auto award = awardAt(awards, place);
  if (!award) return {};
  return TopWin{.stars = static_cast<uint64_t>(award->stars), .tickets = static_cast<uint64_t>(award->tickets)};
}

// Returns the reward for a place on a leaderboard of players, or nothing if this place isn't rewarded.
std::optional<TopWin> rewardAt(Leaderboard board, int place) {
  switch (board) {
    case Leaderboard::wins:
    case Leaderboard::stars: return rewardOfRange(global().tops_awards, place);
    case Leaderboard::boxes: return rewardOfEvent(global().moon_day_tops_awards, place);
    case Leaderboard::pulls: return rewardOfEvent(global().spin_day_tops_awards, place);
    case Leaderboard::arena: return rewardOfWeek(global().arena_week_top_awards, place);
    default: return rewardOfWeek(global().tower_week_top_awards, place);  // `floors` and `stones`
  }
}

// Returns the name by which the client knows this leaderboard. That of opened boxes is named after the present
// event, for example "moon_boxop_day".
Text keywordOf(const BoardRow& row, const CurrentEvent& event) {
  if (row.board != Leaderboard::boxes) return nameOf(row.news);
  Text eventName = event.EventType() == GameEventType::hunt ? "hunt" : event.keyword;
  return eventName + "_boxop_day";
}

// Gives the player the contents of the reward. Returns how many talent points he has got.
uint64_t grantReward(GameServer& server, TopWin reward) {
  // The stars are added here, and not by grant(). Otherwise, they would also count for today's leaderboard of
  // stars, although the player has won nothing today.
  stock(server.player, ResourceType::star) += reward.stars;
  reward.stars = 0;

  auto awards = grant(server, reward.GetAwards());
  return takeOut(awards, AwardType::talent_pts);
}

// Tells the client to show this win.
void showWin(MainPack& main, const TopWin& win) { main.top_wins.push_back(make<TopWin>(win)); }

// Gives the player the reward for his place on a leaderboard.
void rewardPlayer(GameServer& server, const BoardRow& row, int place) {
  auto& main = server.player.main;
  std::optional<TopWin> reward = rewardAt(row.board, place);
  if (!reward) return;

  reward->keyword = keywordOf(row, *main.current_event);
  reward->type_ = nameOf(TopWin::TopBonusType::top_win);
  reward->place = place;
  showWin(main, *reward);

  // A reward can contain parts of talent points (`tal_pcs`). If they complete any points, the client shows these
  // as a further win.
  uint64_t newTalentPoints = grantReward(server, *reward);
  if (newTalentPoints > 0)
    showWin(main, {.type_ = nameOf(TopWin::TopBonusType::talent_point_add), .value = newTalentPoints});
}

// Lets the clan pay with its prestige marks if it has enough. For this, other players see its emblem for some
// days.
void exchangePrestigeMarks(GameServer& server) {
  const auto& rules = global();
  auto& clan = *server.player.main.clan;
  auto needed = static_cast<uint64_t>(rules.clans_prestige_marks_limit);
  if (clan.prestige_marks < needed) return;

  clan.prestige_marks -= needed;
  clan.emblem_exp += rules.clans_emblem_exp_days * daySeconds;  // the seconds until the emblem expires
  postToChat(server, notice(ChatMessageType::prestige_marks, {.days = rules.clans_emblem_exp_days}));
}

// Returns the awards for the places on one of the clans' leaderboards of the week.
const List<Ptr<ClanTopAward>>& clanAwards(Leaderboard board) {
  switch (board) {
    case Leaderboard::crew_tokens: return global().clans_week_top_tokens_awards;
    case Leaderboard::crew_arena: return global().clans_week_top_arenawins_awards;
    default: return global().clans_week_top_tower_stones_awards;
  }
}

// Returns the field that tells the client on which place the clan was in the last week.
int32_t& lastWeeksPlace(Clan& clan, Leaderboard board) {
  switch (board) {
    case Leaderboard::crew_tokens: return clan.top_tokens_week_place;
    case Leaderboard::crew_arena: return clan.top_arenawins_week_place;
    default: return clan.top_tower_stones_week_place;
  }
}

// Gives the player's clan the prestige marks for its place on a weekly leaderboard, and tells the clan's chat.
void rewardClan(GameServer& server, const BoardRow& row, int place) {
  auto& clan = *server.player.main.clan;
  auto award = awardAt(clanAwards(row.board), place);
  if (!award) return;

  lastWeeksPlace(clan, row.board) = place;
  clan.prestige_marks += award->prestige_marks;
  postToChat(server, notice(ChatMessageType::top_win,
                            {.prestige_marks = award->prestige_marks, .topkey = nameOf(row.news), .place = place}));
  exchangePrestigeMarks(server);
}

// Rewards the player and his clan for their places on all leaderboards of a period that has ended. `ended` is the
// number of this period.
void rewardPlaces(GameServer& server, Period period, int64_t ended) {
  if (server.player.level() < global().tops_open_level) return;

  for (const auto& row : boardRows) {
    if (row.rewardPeriod != period) continue;
    int place = finalPlace(server, row.board, period, ended);
    if (ranksClans(row.board)) rewardClan(server, row, place);
    else rewardPlayer(server, row, place);
  }
}

// --- Lists ---

// Returns the standings in the present period, as they are now.
Standings standingsNow(GameServer& server, Leaderboard board, Period period) {
  return {server.player, board, period, numberOf(period, server.now()), server.now()};
}

// Returns the final standings in the period with the number `ended`.
Standings standingsAtEnd(GameServer& server, Leaderboard board, Period period, int64_t ended) {
  return {server.player, board, period, ended, startOf(period, ended + 1)};
}

// Returns the first rows of a leaderboard, without the player or his clan.
List<Ptr<TopData>> rowsOfOthers(const Player& player, Leaderboard board, const Standings& standings) {
  List<Ptr<TopData>> list;
  int place = 0;
  for (int id : standings.others()) {
    ++place;
    if (place > lastPlace) break;
    auto score = standings.othersScore(place);
    if (score <= 0) break;  // all further places have no score either

    if (ranksClans(board)) list.push_back(entryOf(*clanWithMembers(player, id).clan, score));
    else list.push_back(entryOf(heroOf(otherPlayer(id)), score));
  }
  return list;
}

// Returns the leaderboard as the client shows it. The player or his clan is inserted into the list of the others.
TopPack listOf(const Player& player, Leaderboard board, const Standings& standings) {
  TopPack top;
  top.list = rowsOfOthers(player, board, standings);

  auto ownScore = standings.ownScore();
  int ownPlace = standings.ownPlace();     // 0 if the player isn't on the list
  if (ownPlace > 0) {
    auto own = ranksClans(board) ? entryOf(*player.main.clan, ownScore) : entryOf(player.main, ownScore);
    top.list.insert(top.list.begin() + (ownPlace - 1), own);
    if (top.list.size() > lastPlace) top.list.pop_back();  // the last one has lost this place to the player
  }

  top.my_value = static_cast<uint64_t>(ownScore);
  return top;
}
}  // namespace

TopPack board(GameServer& server, Leaderboard board, Period period) {
  auto top = listOf(server.player, board, standingsNow(server, board, period));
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
  auto last = numberOf(period, server.now()) - 1;
  auto standings = standingsAtEnd(server, board, period, last);
  standings.setOwnScore(ownScore);
  return listOf(server.player, board, standings);
}

TopPack boardOfLastSeason(GameServer& server, Leaderboard board, int64_t ownScore) {
  auto top = boardOfLast(server, board, Period::season, ownScore);
  top.current_top = nameOf(TopType::season_prev);
  top.season_id = seasonNumber(numberOf(Period::season, server.now()) - 1);
  return top;
}

TopPack boardOfAllTokens(const Player& player) {
  // allClans() doesn't contain a clan that the player has founded himself. So add his clan if it is missing.
  auto clans = allClans();
  int ownClan = player.main.clan->Id();
  bool isOwnClanMissing = player.main.HasClan() && !clans.has(ownClan);
  if (isOwnClanMissing) clans.push_back(ownClan);

  TopPack top;
  for (int id : clans) {
    auto clan = clanWithMembers(player, id).clan;
    top.list.push_back(entryOf(*clan, static_cast<int64_t>(clan->clan_tokens_all)));
  }
  std::ranges::sort(top.list, std::greater{}, &TopData::value);

  top.my_value = player.main.clan->clan_tokens_all;
  top.current_top = nameOf(TopType::all);  // tells the client which leaderboard this is
  return top;
}

int finalPlace(GameServer& server, Leaderboard board, Period period, int64_t ended) {
  return standingsAtEnd(server, board, period, ended).ownPlace();
}

int scoreAtEnd(GameServer& server, Leaderboard board, Period period, int64_t ended) {
  return static_cast<int>(standingsAtEnd(server, board, period, ended).ownScore());
}

int scoreOfClan(const Player& player, int clanId, Leaderboard board, Period period, int64_t moment) {
  Standings standings(player, board, period, numberOf(period, moment), moment);
  return static_cast<int>(standings.scoreOf(clanId));
}

int seasonNumber(int64_t number) { return static_cast<int>(std::max<int64_t>(number - seasonsBeforeTheFirst, 1)); }

// Remembers when the player began to play, because the all-time scores of the others are calculated from this
// date.
AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  auto& joined = server.player.state<BoardsState>().joined;
  if (joined == 0) joined = now;
}

AT_END_OF(day, GameServer& server, int64_t ended) { rewardPlaces(server, Period::day, ended); }
AT_END_OF(week, GameServer& server, int64_t ended) { rewardPlaces(server, Period::week, ended); }

int placeNow(GameServer& server, Leaderboard board, Period period) {
  return standingsNow(server, board, period).ownPlace();
}

// Returns how many points the player still needs for this place at the end of the present period.
static int64_t missingPoints(GameServer& server, Leaderboard board, Period period, int place) {
  bool hasEnd = period != Period::ever;
  auto standings = hasEnd ? standingsAtEnd(server, board, period, numberOf(period, server.now()))
                          : standingsNow(server, board, period);
  return standings.othersScore(place) - standings.ownScore();
}

// The test order `place BOARD N [PERIOD]` gives the player place N on a leaderboard until the present period ends,
// for example `place wins 3 day`. Without PERIOD, this is the period after which the leaderboard brings rewards.
ORDER("place", GameServer& server, OrderWords& words) {
  auto board = words.choice<Leaderboard>();
  auto place = static_cast<int>(std::max<int64_t>(words.number(), 1));
  auto period = words.isOver() ? rowOf(board).rewardPeriod : words.choice<Period>();

  // The player may still have a place from the last time that this test order was given. Remove it first, because
  // missingPoints() would count the points that came with that place.
  auto& orderedPlaces = server.player.state<BoardsState>().ordered;
  std::erase_if(orderedPlaces, [&](const auto& old) { return old->board == board && old->period == period; });
  orderedPlaces.push_back(make<OrderedPlace>(OrderedPlace{.board = board,
                                                          .period = period,
                                                          .number = numberOf(period, server.now()),
                                                          .place = place,
                                                          .bonus = missingPoints(server, board, period, place)}));
}
