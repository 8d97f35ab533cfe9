// The arena: three rivals at a time, a rating that climbs the leagues, a shop for ring medals, and seasons that begin
// it all anew.
#include "server/arena.h"

#include "game/config/files/leagues_setting_data.h"
#include "game/core/append_to.h"
#include "game/core/find.h"
#include "game/pvp/arena/arena_answers.h"
#include "server/clans/membership.h"
#include "server/common.h"
#include "server/common/leaderboards.h"
#include "server/common/other_players.h"
#include "server/common/season_shop.h"

namespace {
constexpr size_t rivalsAtATime = 3;
constexpr int levelsApart = 3;
constexpr const char *lost = "1", *won = "2", *healthUpVideos = "arena_health_up";

struct ArenaTables {
  RECORD(ArenaTables);
  FIELD(goods, List<Ptr<ShopDatum>>);
  FIELD(season_tickets_per_league, int) = 0;
  Text FileName() const { return "arena"; }
};
DESCRIBE(ArenaTables);

struct Challenge {
  RECORD(Challenge);
  FIELD(id, int) = 0;
  FIELD(result, Text);
};
DESCRIBE(Challenge);

struct ArenaState {
  RECORD(ArenaState);
  FIELD(rivals, List<Ptr<Challenge>>);
  FIELD(free_change, int64_t) = 0;         // from this date on new rivals cost nothing
  FIELD(best_rating, int) = -1;            // the steps up to here have paid in this season
  FIELD(streak, int) = 0;
  FIELD(is_health_up, bool) = false;       // for the next battle
  FIELD(may_boost, bool) = false;          // the last battle was won without a tailwind
  FIELD(last_loss, LastBattleLose);
  FIELD(last_season_rating, int) = 0;
  FIELD(bought, List<Text>);               // in this season, once for each purchase
};
STATE(arena, ArenaState);

const List<Ptr<LeagueData>>& steps() { return config<LeaguesSettingData>().items; }

// The step in which this rating stands.
const LeagueData& stepAt(int rating) {
  return **std::find_if(steps().rbegin(), steps().rend(),
                        [rating](const auto& step) { return step->rating_need <= rating; });
}

// Whoever has a league has been paid for the steps below his rating.
int paidUpTo(const Player& player) {
  const auto& profile = *player.main.profile;
  return std::max(player.state<ArenaState>().best_rating, profile.league > 0 ? profile.rating : -1);
}

void requireLeague(const Player& player) {
  if (player.main.profile->league == 0) throw Refusal("no_league");
}

// --- Rivals ---

// Near the player's level, but no weaker and no stronger than his league asks.
void pickRivals(GameServer& server) {
  auto& player = server.player;
  auto& state = player.state<ArenaState>();
  const auto& step = stepAt(player.main.profile->rating);
  int level = std::clamp(player.level(), step.opp_min_level, step.opp_max_level);
  auto ids = allOtherPlayers();
  std::erase_if(ids, [&](int id) { return FindFirst(state.rivals, &Challenge::id, id) != nullptr; });
  player.dice.shuffle(ids);
  std::multimap<int, int> byDistance;
  for (int id : ids) byDistance.emplace(std::max(std::abs(otherPlayer(id).level - level), levelsApart), id);
  state.rivals.clear();
  for (auto next = byDistance.begin(); state.rivals.size() < rivalsAtATime; ++next)
    state.rivals.push_back(make<Challenge>(Challenge{.id = next->second}));
  state.free_change = server.now() + global().arena_change_rivals_free_time;
}

void setResult(Player& player, int rival, const char* result) {
  if (auto challenge = FindFirst(player.state<ArenaState>().rivals, &Challenge::id, rival)) challenge->result = result;
}

// --- Rating ---

// Every step pays once in a season. Returns what has been paid.
List<Ptr<LeagueAward>> gainRating(GameServer& server, int gain) {
  auto& profile = *server.player.main.profile;
  int paid = paidUpTo(server.player);
  profile.rating += gain;
  count(server, Feat::rating, static_cast<uint64_t>(gain));
  List<Ptr<LeagueAward>> awards;
  for (const auto& step : steps()) {
    if (step->rating_need <= paid || step->rating_need > profile.rating) continue;
    give(server, step->award_key + ":" + step->award_value);
    awards.push_back(make<LeagueAward>(LeagueAward{.key = step->award_key, .val = step->award_value}));
  }
  server.player.state<ArenaState>().best_rating = std::max(paid, profile.rating);
  return awards;
}

// Returns the leagues that he has newly reached.
List<int32_t> climbLeagues(GameServer& server) {
  auto& profile = *server.player.main.profile;
  List<int32_t> reached;
  while (profile.league < stepAt(profile.rating).IdLeague) reached.push_back(++profile.league);
  return reached;
}

void tellResult(Player& player, int change, int medals, BattleStepPack& answer) {
  stock(player, ResourceType::valor_marks) += static_cast<uint64_t>(medals);
  answer.rating = player.main.profile->rating;
  answer.rating_add = change;
  answer.valor_marks_add = medals;
  answer.rating_boosters = static_cast<int32_t>(stock(player, ResourceType::rating_booster));
}

SeasonShop seasonShopOf(Player& player) {
  return {config<ArenaTables>().goods, player.state<ArenaState>().bought, ResourceType::valor_marks};
}
}  // namespace

Ptr<Rival> rivalOf(const Player& player, int id, const Text& result) {
  auto hero = sheetOf(player, id);
  return make<Rival>(Rival{.profile = hero.profile,
                           .tal_data = hero.tal_data,
                           .gadgets = hero.gadgets,
                           .equipment = hero.equipment,
                           .jewelry = hero.jewelry,
                           .gloves = hero.gloves,
                           .banners = hero.banners,
                           .result = result,
                           .clan = hero.clan});
}

// Sailors end at a highest level, but the player's level and his rating in the last league don't. So players keep up
// with both.
int trainedLevel(const Player& player, int ownLevel) {
  static const int highestLevel = otherPlayer(otherPlayerOfLevel(INT_MAX)).level;
  int level = ownLevel * std::max(player.level(), highestLevel) / highestLevel;

  const auto& lastLeague = *config<LeaguesSettingData>().GetById(steps().back()->IdLeague);
  int winsInLastLeague = std::max(player.main.profile->rating - lastLeague.rating_need, 0) / lastLeague.rating_win;
  return level + winsInLastLeague;
}

// Grandma Tackle asks for no ticket, and is there only for those without a league.
bool enterArena(GameServer& server, int rival) {
  auto& player = server.player;
  auto& state = player.state<ArenaState>();
  needLevel(player, global().arena_open_level);
  auto challenge = FindFirst(state.rivals, &Challenge::id, rival);
  bool isFought = rival == grandmaTackle ? player.main.profile->league > 0 : challenge && !challenge->result.empty();
  if (!isOtherPlayer(rival) || isFought) throw Refusal("invalid_rival", std::to_string(rival));
  if (rival != grandmaTackle) pay(player, ResourceType::tickets, static_cast<uint64_t>(global().arena_play_tickets));
  count(server, Feat::arena_battle);
  state.may_boost = false;
  return std::exchange(state.is_health_up, false);
}

// The first league brings the first tickets, which the client shows by itself.
void winInArena(GameServer& server, int rival, BattleStepPack& answer) {
  auto& player = server.player;
  auto& state = player.state<ArenaState>();
  auto& tailwinds = stock(player, ResourceType::rating_booster);
  answer.rb_used = tailwinds > 0;
  tailwinds -= answer.rb_used;
  state.may_boost = !answer.rb_used;
  if (player.main.profile->league == 0)
    stock(player, ResourceType::tickets) += static_cast<uint64_t>(global().arena_init_tickets);
  int gain =
      stepAt(player.main.profile->rating).rating_win + (answer.rb_used ? global().arena_rating_booster_value : 0);
  answer.pvp_awards = gainRating(server, gain);
  answer.new_leagues = climbLeagues(server);
  tellResult(player, gain, global().pvp_battle_valor_marks_win, answer);
  setResult(player, rival, won);
  count(server, Feat::arena_win);
  reach(server, Feat::arena_streak, static_cast<uint64_t>(++state.streak));
}

void loseInArena(GameServer& server, int rival, BattleStepPack& answer) {
  auto& player = server.player;
  auto& state = player.state<ArenaState>();
  auto& rating = player.main.profile->rating;
  int change = std::max(stepAt(rating).rating_lose, -rating);
  state.best_rating = paidUpTo(player);
  state.streak = 0;
  rating += change;
  tellResult(player, change, global().pvp_battle_valor_marks_lose, answer);
  state.last_loss = {.valor_marks_add = answer.valor_marks_add, .rating = rating, .rating_add = change};
  setResult(player, rival, lost);
}

ENDPOINT("/arena", NoForm, ArenaPack) {
  auto& player = server.player;
  const auto& state = player.state<ArenaState>();
  answer.no_league = player.main.profile->league == 0;
  if (!answer.no_league && state.rivals.empty()) pickRivals(server);
  answer.tickets = stock(player, ResourceType::tickets);
  answer.valor_marks = stock(player, ResourceType::valor_marks);
  answer.rating_boosters = stock(player, ResourceType::rating_booster);
  for (const auto& challenge : state.rivals) answer.rivals.push_back(rivalOf(player, challenge->id, challenge->result));
  for (const auto& step : steps())
    if (step->rating_need <= paidUpTo(player)) AppendTo(answer.collect_ids, ',', step->id);
  answer.shop_data = seasonShopOf(player).goods(player);
  answer.chg_exp = secondsUntil(state.free_change, server.now());
  answer.last_battle_lose = state.last_loss;
  answer.season = seasonNumber(numberOf(Period::season, server.now()));
  answer.season_exp = secondsLeft(Period::season, server.now());
  answer.add_hd_flag = state.is_health_up;
  answer.add_hd_ads_cnt = usedToday(player, healthUpVideos);
}

ENDPOINT("/arena/change_rivals", ArenaChangeRivalsPost, ArenaChangeRivalsPack) {
  auto& player = server.player;
  const auto& state = player.state<ArenaState>();
  requireLeague(player);
  if (post.currency == nameOf(ResourceType::ruby))
    payRubies(player, static_cast<uint64_t>(global().arena_change_rivals_price), answer);
  else if (post.currency != nameOf(ResourceType::free)) throw Refusal("bad_currency", post.currency);
  else if (server.now() < state.free_change && FindFirst(state.rivals, &Challenge::result, "")) return;
  pickRivals(server);
  answer.done = true;
  answer.chg_exp = secondsUntil(state.free_change, server.now());
}

ENDPOINT("/arena/buy_add_hd", NoForm, ArenaAddHealthPack) {
  auto& player = server.player;
  requireLeague(player);
  if (std::exchange(player.state<ArenaState>().is_health_up, true)) return;
  if (global().ArenaHealtType() == ResourceType::ads) useToday(player, healthUpVideos, global().ArenaHealtPrice());
  else payRubies(player, static_cast<uint64_t>(global().ArenaHealtPrice()), answer);
  answer.done = true;
}

// Bought right after a victory, one of the tailwinds still counts for it.
ENDPOINT("/arena/buy_rating_booster", ArenaBuyRatingBoosterPost, ArenaBuyRatingBoosterPack) {
  auto& player = server.player;
  auto& tailwinds = stock(player, ResourceType::rating_booster);
  payRubies(player, static_cast<uint64_t>(global().arena_rating_booster_buy_price), answer);
  tailwinds += answer.rating_boosters_add = static_cast<uint64_t>(global().arena_rating_booster_buy_cnt);
  answer.rb_used = post.from_game == 1 && std::exchange(player.state<ArenaState>().may_boost, false);
  if (answer.rb_used) {
    --tailwinds;
    answer.rating_add = global().arena_rating_booster_value;
    answer.awards = gainRating(server, answer.rating_add);
    climbLeagues(server);
  }
  answer.rating = player.main.profile->rating;
  answer.rating_boosters = static_cast<int32_t>(tailwinds);
}

ENDPOINT("/arena/shop_buy", ArenaShopBuyPost, ArenaShopBuyPack) {
  auto& player = server.player;
  auto goods = seasonShopOf(player).sell(player, post.keyword);
  count(server, Feat::medals_spent, static_cast<uint64_t>(goods->price));
  handOver(server, *goods, answer);
  answer.buy_cnt = goods->buy_cnt;
  answer.valor_marks = static_cast<int64_t>(stock(player, ResourceType::valor_marks));
}

ENDPOINT("/tops/arena", TopPost, TopPack) {
  if (post.key == nameOf(TopType::season_prev))
    answer = boardOfLastSeason(server, Leaderboard::arena, server.player.state<ArenaState>().last_season_rating);
  else
    answer = boardFor(
        server, post.key,
        {{TopType::week, Leaderboard::arena, Period::week}, {TopType::season, Leaderboard::arena, Period::season}});
}

// Those who have come far begin the next season in a high league, all others in the first.
AT_END_OF(season) {
  auto& player = server.player;
  auto& profile = *player.main.profile;
  if (profile.league == 0) return;
  auto tickets = static_cast<uint64_t>(profile.league * config<ArenaTables>().season_tickets_per_league);
  player.main.last_arena_season = make<LastArenaSeason>(LastArenaSeason{
      .season = seasonNumber(ended), .league = profile.league, .rating = profile.rating, .tickets = tickets});
  stock(player, ResourceType::tickets) += tickets;
  auto& state = player.state<ArenaState>();
  state = {.is_health_up = state.is_health_up, .last_season_rating = profile.rating};
  profile.league =
      profile.league >= GlobalSettingData::StartLeagueProgress ? GlobalSettingData::StartLeagueProgress : 1;
  profile.rating = config<LeaguesSettingData>().GetById(profile.league)->rating_need;
}

// rating N: he has that rating, and its league.
ORDER("rating") {
  auto& profile = *server.player.main.profile;
  profile.rating = static_cast<int>(std::max<int64_t>(words.number(), 0));
  profile.league = stepAt(profile.rating).IdLeague;
}
