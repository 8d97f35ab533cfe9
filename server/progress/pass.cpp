// The season pass, which lasts a month. Won battles raise its level, and each level has a prize in three tiers.
// The tier `advanced` is open while the player has premium. The tier `luxury` opens when the player reaches a
// league of the arena, and stays open until the month ends.
#include "game/core/append_to.h"
#include "game/core/find.h"
#include "game/progress/pass/pass_requests.h"
#include "server/common.h"

namespace {
constexpr int leagueForLuxury = 4;                  // opens the tier `luxury`
constexpr uint64_t rubiesForUselessPrize = 50;
constexpr BattlePassType tiers[] = {BattlePassType::free, BattlePassType::advanced, BattlePassType::luxury};

struct PassState {
  RECORD(PassState);
  FIELD(wins, uint64_t) = 0;  // won battles of this month that the pass has already counted
};
STATE(pass, PassState);

// Returns the levels of the present season pass with their prizes.
BattlepassSettingData::Levels levelsOf(const MainPack& main) {
  return config<BattlepassSettingData>().GetListByTemplate(main.current_battlepass->Template());
}

bool isOpen(const Player& player) { return player.level() >= global().battlepass_open_level; }

// Returns the player's season pass. Throws a Refusal if his level is too low for it.
Battlepass& passOf(GameServer& server) {
  if (!isOpen(server.player)) throw Refusal("level_too_low");
  return *server.player.main.battlepass;
}

// Returns the levels whose prize in this tier the player has taken, for example "1,2,3".
Text& takenLevels(Battlepass& pass, BattlePassType tier) {
  if (tier == BattlePassType::free) return pass.free_col_id;
  if (tier == BattlePassType::advanced) return pass.advanced_col_ids;
  return pass.luxury_col_ids;
}

// Returns the prize as text for roll(), for example "ruby:5". Some prizes, such as "skin:diver", have no amount.
Text textForRoll(const PassPrize& prize) {
  bool isComplete = prize.text.contains(':');
  return isComplete ? prize.text : fmt::format("{}:{}", prize.text, prize.amount);
}

// Returns whether the player has taken the prize of this level and tier.
bool isTaken(GameServer& server, int level, BattlePassType tier) {
  return StringExtensions::ToInts(takenLevels(*server.player.main.battlepass, tier), ',').has(level);
}

// Returns whether the player has no use for the prize, for example because he already has this skin. He then gets
// rubies instead.
bool isUseless(GameServer& server, const PassPrize& prize) {
  if (prize.text.empty()) return false;    // there is no prize to replace

  auto awards = rollPreview(server, textForRoll(prize), /*seed=*/0);
  return useful(server.player, awards).empty();
}

PassPrize rubiesInstead() { return {.text = nameOf(AwardType::ruby), .amount = rubiesForUselessPrize}; }

// Gives the player the prize of a level. Returns an empty list if he can't take it.
Awards takePrize(GameServer& server, const BattlepassTmplDefault& entry, BattlePassType tier) {
  auto& pass = passOf(server);
  auto prize = entry.Prize(tier);
  if (isUseless(server, prize)) prize = rubiesInstead();

  bool canTake = entry.level <= pass.level && pass.Owns(tier) && !isTaken(server, entry.level, tier);
  if (!canTake || prize.text.empty()) return {};

  AppendTo(takenLevels(pass, tier), ',', std::to_string(entry.level));
  return grant(server, roll(server, textForRoll(prize)));
}

// Returns a prize for the list that the client shows. The amount is 0 if the client's settings contain it.
PassPrize listedPrize(GameServer& server, const BattlepassTmplDefault& entry, BattlePassType tier) {
  auto prize = entry.Prize(tier);

  // If the player has no use for a prize, he gets rubies instead. But a prize that he has already taken stays in
  // the list. It only seems useless because he owns it now.
  bool getsRubies = !isTaken(server, entry.level, tier) && isUseless(server, prize);
  if (getsRubies) return rubiesInstead();

  // The prize `coins_dollar` is as many coins as one won battle brings at the player's level. So the amount isn't
  // in the client's settings, unlike all other amounts.
  bool dependsOnLevel = prize.text == "coins_dollar";
  prize.amount = dependsOnLevel ? coinsOfWin(server.player.level()) : 0;
  return prize;
}
}  // namespace

// Counts new wins for the season pass, which rises by one level after a certain number of them.
static void addWins(MainPack& main, int newWins) {
  auto& pass = *main.battlepass;
  int winsPerLevel = global().battlepass_levelup_wins;
  int lastLevel = static_cast<int>(levelsOf(main).size());
  pass.win_cnt += newWins;
  pass.level = std::min(pass.level + pass.win_cnt / winsPerLevel, lastLevel);
  pass.win_cnt %= winsPerLevel;
}

AT_END_OF(month, GameServer& server, int64_t ended) {
  server.player.main.battlepass = make<Battlepass>();
  server.player.state<PassState>() = {};
}

// Returns how many battles the player has won since the last call. Both counts begin at 0 each month.
static int takeNewWins(Player& player) {
  uint64_t& countedWins = player.state<PassState>().wins;
  uint64_t winsOfMonth = tally(player, Feat::win, Period::month);
  auto newWins = static_cast<int>(winsOfMonth - countedWins);
  countedWins = winsOfMonth;
  return newWins;
}

AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  auto& player = server.player;
  auto& pass = *player.main.battlepass;

  // Nobody buys the advanced prizes, in spite of the field's name. They are open while the player has premium.
  pass.advanced_buy = hasPremium(player);

  // The luxury prizes stay open until the month ends, even if the player falls back to a lower league.
  bool isInLeague = player.main.profile->league >= leagueForLuxury;
  if (isInLeague) pass.luxury_buy = 1;

  // Wins before the pass is open for the player don't count, not even later.
  int newWins = takeNewWins(player);
  if (isOpen(player) && newWins > 0) addWins(player.main, newWins);
}

// Sends the prizes of all levels.
ENDPOINT("/main/battlepass_list", GameServer& server, const NoForm&, BattlepassListPack& answer) {
  for (const auto& entry : levelsOf(server.player.main)) {
    auto freePrize = listedPrize(server, *entry, BattlePassType::free);
    auto advancedPrize = listedPrize(server, *entry, BattlePassType::advanced);
    auto luxuryPrize = listedPrize(server, *entry, BattlePassType::luxury);

    auto level = answer.battlepass_list.emplace_back(make<BattlepassTmplDefault>(*entry));
    level->free_prize = freePrize.text;
    level->free_amount = freePrize.amount;
    level->advanced_prize = advancedPrize.text;
    level->advanced_amount = advancedPrize.amount;
    level->luxury_prize = luxuryPrize.text;
    level->luxury_amount = luxuryPrize.amount;
  }
}

ENDPOINT("/main/battlepass_collect", GameServer& server, const BattlepassCollectPost& post,
         BattlepassCollectPack& answer) {
  auto entry = FindFirst(levelsOf(server.player.main), &BattlepassTmplDefault::level, post.level);
  if (entry) answer.prize_ret = takePrize(server, *entry, enumOf<BattlePassType>(post.type_));
  if (answer.prize_ret.empty()) throw Refusal("nothing_to_claim");
}

ENDPOINT("/main/battlepass_collect_all", GameServer& server, const NoForm&, BattlepassCollectAllPack& answer) {
  Awards awards;
  for (const auto& entry : levelsOf(server.player.main)) {
    for (auto tier : tiers) append(awards, takePrize(server, *entry, tier));
  }
  if (awards.empty()) throw Refusal("nothing_to_claim");
  answer.prize_ret = addedUp(awards);
}

ENDPOINT("/main/battlepass_level_buy", GameServer& server, const NoForm&, BattlepassLevelBuyPack& answer) {
  auto& pass = passOf(server);
  if (pass.level >= std::ssize(levelsOf(server.player.main))) throw Refusal("highest_level");
  payRubies(server.player, global().battlepass_levelup_buy_ruby, answer);
  ++pass.level;
  answer.new_level = pass.level;
}

// The test order `until theme THEME` lets time pass until a month begins whose season pass has this theme, for
// example `phoenix`. If the present month has it, no time passes.
MOMENT("theme", GameServer& server, OrderWords& words) {
  auto theme = words.next();
  auto passes = config<BattlepassSettingData>().battlepass;

  // `season_id` is 1 in the month of the first pass. After the last pass in the settings, the first comes again.
  auto monthsSinceFirstPass = static_cast<size_t>(server.player.main.current_battlepass->season_id - 1);
  auto presentPass = static_cast<std::ptrdiff_t>(monthsSinceFirstPass % passes.size());
  std::ranges::rotate(passes, passes.begin() + presentPass);  // now the present month's pass is the first

  auto pass = std::ranges::find(passes, theme, &BattlepassSeason::set_keyword);
  if (pass == passes.end()) throw Refusal("bad_order", "there is no theme " + theme);

  int64_t monthsAhead = pass - passes.begin();
  return startOf(Period::month, numberOf(Period::month, server.now()) + monthsAhead);
}
