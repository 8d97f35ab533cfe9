// The arena, where the player fights against the heroes of other players. He can choose from three rivals at a
// time. Victories raise his rating. Each league is divided into steps, and a higher rating brings him to the next
// step. A season takes four weeks. After that, everybody begins again with a lower rating.
#include "server/arena.h"

#include <set>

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
constexpr int similarLevels = 3;           // rivals whose level differs by up to 3 are equally likely
constexpr const char *resultLost = "1", *resultWon = "2";  // values of Challenge::result; the client reads them
constexpr const char* healthUpVideos = "arena_health_up";  // useToday() counts videos for more health by this name

struct ArenaTables {
  RECORD(ArenaTables);
  FIELD(goods, List<Ptr<ShopDatum>>);  // of the arena's shop
  FIELD(season_tickets_per_league, int) = 0;
  Text FileName() const { return "arena"; }
};
DESCRIBE(ArenaTables);

// A rival whom the player can choose in the arena, and how the battle against this rival has ended.
struct Challenge {
  RECORD(Challenge);
  FIELD(id, int) = 0;                      // of the rival
  FIELD(result, Text);                     // `resultLost` or `resultWon`; empty before the battle
};
DESCRIBE(Challenge);

struct ArenaState {
  RECORD(ArenaState);
  FIELD(rivals, List<Ptr<Challenge>>);
  FIELD(free_change, int64_t) = 0;         // the date from which the player can get new rivals for free
  FIELD(best_rating, int) = -1;            // this season's highest rating up to the last defeat; -1 before the first
  FIELD(streak, int) = 0;                  // victories in a row
  FIELD(is_health_up, bool) = false;       // the player has bought more health for the next battle
  FIELD(may_boost, bool) = false;          // he can still buy a rating booster for the battle that he has just won
  FIELD(last_loss, LastBattleLose);
  FIELD(last_season_rating, int) = 0;
  FIELD(bought, List<Text>);  // the goods that the player has bought in this season, one entry for each purchase
};
STATE(arena, ArenaState);

// Returns the steps of all leagues, the lowest first. In spite of its name, a LeagueData is only one step of a
// league.
const List<Ptr<LeagueData>>& steps() { return config<LeaguesSettingData>().items; }

// Returns the highest step that a player with this rating has reached. A step begins at the rating `rating_need`.
// That is 0 for the lowest step, so there always is a result.
const LeagueData& stepAt(int rating) {
  return **std::find_if(steps().rbegin(), steps().rend(),
                        [rating](const auto& step) { return step->rating_need <= rating; });
}

// Returns the highest rating that the player has had in this season, or -1 if he has never won a battle. He has
// already got the awards of all steps up to this rating.
int highestRating(const Player& player) {
  // Within a season, the rating only falls by a defeat. So loseInArena() saves the highest rating before each defeat
  // (`best_rating`). Since then, the player can have reached a higher one.
  const auto& profile = *player.main.profile;
  int reached = profile.league > 0 ? profile.rating : -1;
  return std::max(player.state<ArenaState>().best_rating, reached);
}

// Returns the ids of the steps whose award the player has got in this season, for example "1_1,1_2".
Text awardedLeagueSteps(const Player& player) {
  Text ids;
  for (const auto& step : steps())
    if (step->rating_need <= highestRating(player)) AppendTo(ids, ',', step->id);
  return ids;
}

void requireLeague(const Player& player) {
  if (player.main.profile->league == 0) throw Refusal("no_league");
}

// --- Rivals ---

// Returns the `rivalsAtATime` players whose levels are the nearest to `level`. A difference of up to
// `similarLevels` levels doesn't matter. Among players who are equally near, the first ones in the list are
// chosen. Each rival has another level, because heroes of the same level are equally strong, and the player should
// have a real choice.
List<int> nearestRivals(const List<int>& players, int level) {
  std::multimap<int, int> idsByDistance;   // keeps the order of ids with the same distance
  for (int id : players) {
    int distance = std::abs(otherPlayer(id).level - level);
    idsByDistance.emplace(std::max(distance, similarLevels), id);
  }

  List<int> nearest;
  std::set<int> levels;                    // of the players in `nearest`
  for (const auto& [distance, id] : idsByDistance) {
    if (nearest.size() == rivalsAtATime) break;

    bool hasNewLevel = levels.insert(otherPlayer(id).level).second;
    if (hasNewLevel) nearest.push_back(id);
  }
  return nearest;
}

// Replaces the present rivals by other players of about the same level as the player.
void pickRivals(GameServer& server) {
  auto& player = server.player;
  auto& state = player.state<ArenaState>();

  // Each step of a league has a lowest and a highest level for rivals.
  const auto& step = stepAt(player.main.profile->rating);
  int wantedLevel = std::clamp(player.level(), step.opp_min_level, step.opp_max_level);

  auto candidates = allOtherPlayers();
  std::erase_if(candidates, [&](int id) { return FindFirst(state.rivals, &Challenge::id, id) != nullptr; });
  player.dice.shuffle(candidates);

  state.rivals.clear();
  for (int id : nearestRivals(candidates, wantedLevel)) state.rivals.push_back(make<Challenge>(Challenge{.id = id}));
  state.free_change = server.now() + global().arena_change_rivals_free_time;
}

// Saves the result of a battle if the rival is one of those in the player's list.
void setResult(Player& player, int rival, const char* result) {
  auto challenge = FindFirst(player.state<ArenaState>().rivals, &Challenge::id, rival);
  if (challenge) challenge->result = result;
}

// --- Rating ---

// Raises the player's rating by `gain`. Gives him the award of each step that he reaches for the first time in
// this season, and returns these awards.
List<Ptr<LeagueAward>> gainRating(GameServer& server, int gain) {
  auto& profile = *server.player.main.profile;
  int awardedUpTo = highestRating(server.player);  // must be read before the rating rises
  profile.rating += gain;
  count(server, Feat::rating, static_cast<uint64_t>(gain));

  List<Ptr<LeagueAward>> awards;
  for (const auto& step : steps()) {
    bool isNew = awardedUpTo < step->rating_need && step->rating_need <= profile.rating;
    if (!isNew) continue;
    give(server, step->award_key + ":" + step->award_value);
    awards.push_back(make<LeagueAward>(LeagueAward{.key = step->award_key, .val = step->award_value}));
  }
  return awards;
}

// Moves the player up to the league that belongs to his rating. Returns the leagues that he has newly reached.
List<int32_t> climbLeagues(GameServer& server) {
  auto& profile = *server.player.main.profile;
  List<int32_t> reached;
  while (profile.league < stepAt(profile.rating).IdLeague) {
    ++profile.league;
    reached.push_back(profile.league);
  }
  return reached;
}

// Uses up one of the player's rating boosters after a victory, and returns how much rating it adds. If he has
// none, returns 0, but he can still buy one right after the battle.
int useRatingBooster(Player& player, BattleStepPack& answer) {
  auto& boosters = stock(player, ResourceType::rating_booster);
  answer.rb_used = boosters > 0;
  player.state<ArenaState>().may_boost = !answer.rb_used;
  if (!answer.rb_used) return 0;

  --boosters;
  return global().arena_rating_booster_value;
}

// Gives the player the medals (`valor_marks`) for a battle. Writes the medals and his new rating to the answer.
void giveMedals(Player& player, int ratingChange, int medals, BattleStepPack& answer) {
  stock(player, ResourceType::valor_marks) += static_cast<uint64_t>(medals);
  answer.rating = player.main.profile->rating;
  answer.rating_add = ratingChange;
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

// Returns the level at which the hero of another player fights against `player`. If `player` has a higher level
// than all others, their levels rise in proportion.
int trainedLevel(const Player& player, int levelOfOther) {
  static const int highestLevel = otherPlayer(otherPlayerOfLevel(INT_MAX)).level;
  int level = levelOfOther * std::max(player.level(), highestLevel) / highestLevel;

  // In the last league, each victory makes the rivals one level stronger.
  const auto& lastLeague = *config<LeaguesSettingData>().GetById(steps().back()->IdLeague);
  int ratingInLastLeague = std::max(player.main.profile->rating - lastLeague.rating_need, 0);
  int winsInLastLeague = ratingInLastLeague / lastLeague.rating_win;
  return level + winsInLastLeague;
}

// Returns whether the player can fight against this rival. He can fight once against each rival in his list. Until
// he has a league, he can fight against Grandma Tackle, the rival for beginners. Tests can also choose a player who
// isn't in the list, as often as they like: `do battle pvp 30`.
static bool canFight(const Player& player, int rival) {
  if (!isOtherPlayer(rival)) return false;
  if (rival == grandmaTackle) return player.main.profile->league == 0;

  auto challenge = FindFirst(player.state<ArenaState>().rivals, &Challenge::id, rival);
  bool isFought = challenge && !challenge->result.empty();
  return !isFought;
}

void enterArena(GameServer& server, int rival) {
  auto& player = server.player;
  needLevel(player, global().arena_open_level);
  if (!canFight(player, rival)) throw Refusal("invalid_rival", std::to_string(rival));

  // Beginners fight against Grandma Tackle. They have no tickets yet, so these battles are free.
  bool isForBeginners = rival == grandmaTackle;
  if (!isForBeginners) pay(player, ResourceType::tickets, static_cast<uint64_t>(global().arena_play_tickets));
  count(server, Feat::arena_battle);
  player.state<ArenaState>().may_boost = false;  // too late to buy a rating booster for the previous battle
}

bool useUpBoughtHealth(Player& player) { return std::exchange(player.state<ArenaState>().is_health_up, false); }

// Gives the player his first tickets if this is his first victory. Call this before the victory brings him his
// first league. The answer doesn't contain these tickets, because the client adds them itself.
static void giveFirstTickets(Player& player) {
  bool isFirstVictory = player.main.profile->league == 0;
  if (isFirstVictory) stock(player, ResourceType::tickets) += static_cast<uint64_t>(global().arena_init_tickets);
}

// Raises the player's rating after a victory, and gives him the awards and leagues that he reaches with the new
// rating.
void winInArena(GameServer& server, int rival, BattleStepPack& answer) {
  auto& player = server.player;
  int gain = stepAt(player.main.profile->rating).rating_win + useRatingBooster(player, answer);
  giveFirstTickets(player);

  answer.pvp_awards = gainRating(server, gain);
  answer.new_leagues = climbLeagues(server);
  giveMedals(player, gain, global().pvp_battle_valor_marks_win, answer);
  setResult(player, rival, resultWon);

  int& streak = player.state<ArenaState>().streak;
  ++streak;
  count(server, Feat::arena_win);
  reach(server, Feat::arena_streak, static_cast<uint64_t>(streak));
}

// Lowers the player's rating after a defeat, and ends his streak of victories.
void loseInArena(GameServer& server, int rival, BattleStepPack& answer) {
  auto& player = server.player;
  auto& state = player.state<ArenaState>();
  auto& rating = player.main.profile->rating;
  state.best_rating = highestRating(player);  // before the rating falls
  state.streak = 0;

  int change = std::max(stepAt(rating).rating_lose, -rating);  // the rating never falls below 0
  rating += change;
  giveMedals(player, change, global().pvp_battle_valor_marks_lose, answer);
  state.last_loss = {.valor_marks_add = answer.valor_marks_add, .rating = rating, .rating_add = change};
  setResult(player, rival, resultLost);
}

// Writes the number of the present season to the answer, and the seconds until it ends.
static void tellSeason(int64_t now, ArenaPack& answer) {
  int64_t seasonsSince1970 = numberOf(Period::season, now);
  answer.season = seasonNumber(seasonsSince1970);
  answer.season_exp = secondsLeft(Period::season, now);
}

// Writes the rivals to the answer, and when the player can change them for free.
static void tellRivals(const Player& player, int64_t now, ArenaPack& answer) {
  const auto& state = player.state<ArenaState>();
  for (const auto& rival : state.rivals) answer.rivals.push_back(rivalOf(player, rival->id, rival->result));

  int32_t secondsToFreeChange = secondsUntil(state.free_change, now);
  answer.chg_exp = secondsToFreeChange;
}

// Tells the client about the offer of more health for the next battle.
static void tellHealthOffer(const Player& player, ArenaPack& answer) {
  bool isBought = player.state<ArenaState>().is_health_up;
  int videosWatchedToday = usedToday(player, healthUpVideos);
  answer.add_hd_flag = isBought;
  answer.add_hd_ads_cnt = videosWatchedToday;
}

ENDPOINT("/arena", GameServer& server, const NoForm&, ArenaPack& answer) {
  auto& player = server.player;
  const auto& state = player.state<ArenaState>();
  answer.no_league = player.main.profile->league == 0;
  if (!answer.no_league && state.rivals.empty()) pickRivals(server);
  tellSeason(server.now(), answer);

  answer.tickets = stock(player, ResourceType::tickets);
  answer.valor_marks = stock(player, ResourceType::valor_marks);
  answer.rating_boosters = stock(player, ResourceType::rating_booster);
  answer.collect_ids = awardedLeagueSteps(player);
  answer.shop_data = seasonShopOf(player).goods(player);
  answer.last_battle_lose = state.last_loss;
  tellRivals(player, server.now(), answer);
  tellHealthOffer(player, answer);
}

// Returns whether the player can get new rivals for free: a certain time after the last change, or when he has
// fought against all rivals.
static bool areNewRivalsFree(const ArenaState& state, int64_t now) {
  bool hasRivalsLeft = FindFirst(state.rivals, &Challenge::result, "") != nullptr;
  return now >= state.free_change || !hasRivalsLeft;
}

// Replaces the rivals by new ones, for rubies or for free.
ENDPOINT("/arena/change_rivals", GameServer& server, const ArenaChangeRivalsPost& post, ArenaChangeRivalsPack& answer) {
  auto& player = server.player;
  const auto& state = player.state<ArenaState>();
  requireLeague(player);

  if (post.currency == nameOf(ResourceType::ruby)) {
    payRubies(player, static_cast<uint64_t>(global().arena_change_rivals_price), answer);
  } else if (post.currency == nameOf(ResourceType::free)) {
    if (!areNewRivalsFree(state, server.now())) return;  // `answer.done` stays false
  } else {
    throw Refusal("bad_currency", post.currency);
  }

  pickRivals(server);                      // also sets `free_change`
  answer.done = true;
  answer.chg_exp = secondsUntil(state.free_change, server.now());
}

// Sells more health for the next battle, for a video or for rubies.
ENDPOINT("/arena/buy_add_hd", GameServer& server, const NoForm&, ArenaAddHealthPack& answer) {
  auto& player = server.player;
  auto& state = player.state<ArenaState>();
  requireLeague(player);
  if (state.is_health_up) return;  // already bought, so `answer.done` stays false

  // The settings have one number for both ways to pay: the price in rubies, or how many videos a day are allowed.
  int priceOrDailyLimit = global().ArenaHealtPrice();
  bool isForVideo = global().ArenaHealtType() == ResourceType::ads;
  if (isForVideo) useToday(player, healthUpVideos, priceOrDailyLimit);
  else payRubies(player, static_cast<uint64_t>(priceOrDailyLimit), answer);

  state.is_health_up = true;
  answer.done = true;
}

// Uses a rating booster for the last victory, after the battle.
static void boostLastVictory(GameServer& server, ArenaBuyRatingBoosterPack& answer) {
  server.player.state<ArenaState>().may_boost = false;
  --stock(server.player, ResourceType::rating_booster);
  answer.rating_add = global().arena_rating_booster_value;
  answer.awards = gainRating(server, answer.rating_add);
  climbLeagues(server);
}

// Sells rating boosters. If the player has just won without a booster, one of the new boosters is used at once and
// raises the rating for this victory.
ENDPOINT("/arena/buy_rating_booster", GameServer& server, const ArenaBuyRatingBoosterPost& post,
         ArenaBuyRatingBoosterPack& answer) {
  auto& player = server.player;
  auto& boosters = stock(player, ResourceType::rating_booster);
  payRubies(player, static_cast<uint64_t>(global().arena_rating_booster_buy_price), answer);
  answer.rating_boosters_add = static_cast<uint64_t>(global().arena_rating_booster_buy_cnt);
  boosters += answer.rating_boosters_add;

  bool isAfterBattle = post.from_game == 1;
  answer.rb_used = isAfterBattle && player.state<ArenaState>().may_boost;
  if (answer.rb_used) boostLastVictory(server, answer);  // takes one of `boosters`

  answer.rating = player.main.profile->rating;
  answer.rating_boosters = static_cast<int32_t>(boosters);
}

ENDPOINT("/arena/shop_buy", GameServer& server, const ArenaShopBuyPost& post, ArenaShopBuyPack& answer) {
  auto& player = server.player;
  auto goods = seasonShopOf(player).sell(player, post.keyword);
  count(server, Feat::medals_spent, static_cast<uint64_t>(goods->price));
  handOver(server, *goods, answer);
  answer.buy_cnt = goods->buy_cnt;
  answer.valor_marks = static_cast<int64_t>(stock(player, ResourceType::valor_marks));
}

ENDPOINT("/tops/arena", GameServer& server, const TopPost& post, TopPack& answer) {
  bool isLastSeason = post.key == nameOf(TopType::season_prev);
  if (isLastSeason) {
    int ownRating = server.player.state<ArenaState>().last_season_rating;
    answer = boardOfLastSeason(server, Leaderboard::arena, ownRating);
  } else {
    answer = boardFor(
        server, post.key,
        {{TopType::week, Leaderboard::arena, Period::week}, {TopType::season, Leaderboard::arena, Period::season}});
  }
}

// Gives the player tickets for his league at the end of a season. `ended` is the number of this season.
static void rewardSeason(Player& player, int64_t ended) {
  const auto& profile = *player.main.profile;
  auto tickets = static_cast<uint64_t>(profile.league * config<ArenaTables>().season_tickets_per_league);
  player.main.last_arena_season = make<LastArenaSeason>(LastArenaSeason{
      .season = seasonNumber(ended), .league = profile.league, .rating = profile.rating, .tickets = tickets});
  stock(player, ResourceType::tickets) += tickets;
}

// Resets the arena for a new season. The player keeps the extra health that he has bought for his next battle.
static void resetArena(Player& player) {
  auto& state = player.state<ArenaState>();
  state = {.is_health_up = state.is_health_up, .last_season_rating = player.main.profile->rating};
}

// Sets the league and the rating with which the player begins the new season. That is `highLeague` if he has
// reached it, and otherwise the first league.
static void enterStartLeague(Profile& profile) {
  constexpr int highLeague = GlobalSettingData::StartLeagueProgress;
  profile.league = profile.league >= highLeague ? highLeague : 1;
  profile.rating = config<LeaguesSettingData>().GetById(profile.league)->rating_need;
}

AT_END_OF(season, GameServer& server, int64_t ended) {
  auto& player = server.player;
  bool hasNeverWon = player.main.profile->league == 0;
  if (hasNeverWon) return;

  rewardSeason(player, ended);
  resetArena(player);
  enterStartLeague(*player.main.profile);
}

// The test order `rating N` gives the player this rating, and the league that belongs to it.
ORDER("rating", GameServer& server, OrderWords& words) {
  auto& profile = *server.player.main.profile;
  profile.rating = static_cast<int>(std::max<int64_t>(words.number(), 0));
  profile.league = stepAt(profile.rating).IdLeague;
}
