// The season pass: the month's wins raise its level. Its Sail line is open while premium blows. Its Gold line opens
// when the player reaches a league, and stays open until the month ends.
#include "game/core/append_to.h"
#include "game/core/find.h"
#include "game/progress/pass/pass_requests.h"
#include "server/common.h"

namespace {
constexpr int leagueOfGoldLine = 4;
constexpr uint64_t rubiesForSecondLook = 50;       // in place of one that he has already
constexpr BattlePassType tiers[] = {BattlePassType::free, BattlePassType::advanced, BattlePassType::luxury};

struct PassState {
  RECORD(PassState);
  FIELD(wins, uint64_t) = 0;               // of this month, that have been looked at
};
STATE(pass, PassState);

BattlepassSettingData::Levels levelsOf(const MainPack& main) {
  return config<BattlepassSettingData>().GetListByTemplate(main.current_battlepass->Template());
}
bool isOpen(const Player& player) { return player.level() >= global().battlepass_open_level; }

Battlepass& passOf(GameServer& server) {
  if (!isOpen(server.player)) throw Refusal("level_too_low");
  return *server.player.main.battlepass;
}

Text& takenOf(Battlepass& pass, BattlePassType tier) {
  return tier == BattlePassType::free       ? pass.free_col_id
         : tier == BattlePassType::advanced ? pass.advanced_col_ids
                                            : pass.luxury_col_ids;
}

// As a prize is written; "jewelry_item:ring1" and "skin:diver" have no amount.
Text prizeOf(const PassPrize& prize) {
  return prize.text.contains(':') ? prize.text : fmt::format("{}:{}", prize.text, prize.amount);
}

bool isTaken(GameServer& server, int level, BattlePassType tier) {
  return StringExtensions::ToInts(takenOf(*server.player.main.battlepass, tier), ',').has(level);
}

// What he gets for it now.
PassPrize prizeNow(GameServer& server, const BattlepassTmplDefault& entry, BattlePassType tier) {
  auto prize = entry.Prize(tier);
  bool hasUse = prize.text.empty() || !useful(server.player, rollPreview(server, prizeOf(prize), 0)).empty();
  return hasUse ? prize : PassPrize{.text = nameOf(AwardType::ruby), .amount = rubiesForSecondLook};
}

// Nothing when that prize doesn't wait.
Awards take(GameServer& server, const BattlepassTmplDefault& entry, BattlePassType tier) {
  auto& pass = passOf(server);
  auto prize = prizeNow(server, entry, tier);
  if (entry.level > pass.level || !pass.Owns(tier) || prize.text.empty() || isTaken(server, entry.level, tier))
    return {};
  AppendTo(takenOf(pass, tier), ',', std::to_string(entry.level));
  return grant(server, roll(server, prizeOf(prize)));
}
}  // namespace

AT_END_OF(month) {
  server.player.main.battlepass = make<Battlepass>();
  server.player.state<PassState>() = {};
}

AS_TIME_PASSES {
  auto& player = server.player;
  auto& pass = *player.main.battlepass;
  uint64_t wins = tally(player, Feat::win, Period::month);
  auto newWins = static_cast<int>(wins - std::exchange(player.state<PassState>().wins, wins));
  pass.advanced_buy = hasPremium(player);

  // An arena season may end in the middle of the month and take the league away. The prizes that wait in the Gold line
  // stay his.
  bool isInGoldLeague = player.main.profile->league >= leagueOfGoldLine;
  if (isInGoldLeague) pass.luxury_buy = 1;

  if (!isOpen(player) || newWins <= 0) return;
  pass.win_cnt += newWins;
  pass.level = std::min(pass.level + pass.win_cnt / global().battlepass_levelup_wins,
                        static_cast<int>(levelsOf(player.main).size()));
  pass.win_cnt %= global().battlepass_levelup_wins;
}

// The file states no amount of coins: they grow with the player's level. A prize that isn't the file's is told with its
// whole amount.
ENDPOINT("/main/battlepass_list", NoForm, BattlepassListPack) {
  for (const auto& entry : levelsOf(server.player.main)) {
    auto told = answer.battlepass_list.emplace_back(make<BattlepassTmplDefault>(*entry));
    auto tell = [&](BattlePassType tier, Text& prize, uint64_t& amount) {
      amount = prize == "coins_dollar" ? coinsOfWin(server.player.level()) : 0;
      auto now = isTaken(server, entry->level, tier) ? entry->Prize(tier) : prizeNow(server, *entry, tier);
      if (now.text != prize) prize = now.text, amount = now.amount;
    };
    tell(BattlePassType::free, told->free_prize, told->free_amount);
    tell(BattlePassType::advanced, told->advanced_prize, told->advanced_amount);
    tell(BattlePassType::luxury, told->luxury_prize, told->luxury_amount);
  }
}

ENDPOINT("/main/battlepass_collect", BattlepassCollectPost, BattlepassCollectPack) {
  if (auto entry = FindFirst(levelsOf(server.player.main), &BattlepassTmplDefault::level, post.level))
    answer.prize_ret = take(server, *entry, enumOf<BattlePassType>(post.type_));
  if (answer.prize_ret.empty()) throw Refusal("nothing_to_claim");
}

ENDPOINT("/main/battlepass_collect_all", NoForm, BattlepassCollectAllPack) {
  Awards awards;
  for (const auto& entry : levelsOf(server.player.main))
    for (auto tier : tiers) append(awards, take(server, *entry, tier));
  if (awards.empty()) throw Refusal("nothing_to_claim");
  answer.prize_ret = addedUp(awards);
}

ENDPOINT("/main/battlepass_level_buy", NoForm, BattlepassLevelBuyPack) {
  auto& pass = passOf(server);
  if (pass.level >= std::ssize(levelsOf(server.player.main))) throw Refusal("highest_level");
  payRubies(server.player, global().battlepass_levelup_buy_ruby, answer);
  answer.new_level = ++pass.level;
}

// until theme phoenix: the next month of that theme.
MOMENT("theme") {
  auto theme = words.next();
  const auto& seasons = config<BattlepassSettingData>().battlepass;
  auto present = static_cast<size_t>(server.player.main.current_battlepass->season_id - 1);
  for (size_t ahead = 0; ahead < seasons.size(); ++ahead)
    if (seasons[(present + ahead) % seasons.size()]->set_keyword == theme)
      return startOf(Period::month, numberOf(Period::month, server.now()) + static_cast<int64_t>(ahead));
  throw Refusal("bad_order", "there is no theme " + theme);
}
