// The requests of the duels' window: the running duel, its statistics, another or a weaker rival, the shop, and
// the season's leaderboard.
#include "game/pvp/duels/duels_answers.h"
#include "server/arena.h"
#include "server/common.h"
#include "server/common/chat.h"
#include "server/common/leaderboards.h"
#include "server/common/other_players.h"
#include "server/common/season_shop.h"
#include "server/duels/duel.h"
#include "server/timetable.h"

namespace {
constexpr size_t victoriesShown = 5;       // only the latest are shown
constexpr int64_t stampsInASecond = 1000;
// The window shows the result of a duel for this time. So a player who is in a battle when the duel ends can see
// the result afterwards.
constexpr int64_t resultShown = 15 * minuteSeconds;

// Returns a player as the duels' window shows him. `id` is the id of another player, or `thePlayer`.
Ptr<ClanUser> userOf(const Player& player, int id) {
  auto user = make<ClanUser>();
  if (id == thePlayer) {
    const auto& profile = *player.main.profile;
    user->id = profile.id;
    user->nick = profile.nick;
    user->level = profile.level;
    user->skin = profile.Skin();
  } else {
    auto other = otherPlayer(id);
    user->id = std::to_string(id);
    user->nick = other.nick;
    user->level = other.level;
    user->skin = other.skin;
  }
  return user;
}

// Returns the data about the player's attacks in this duel. Its list `ids` contains first the rivals that he has
// attacked, and then those that he can still attack.
Ptr<AttackData> attacksOf(const Player& player, const Duel& duel) {
  auto data = make<AttackData>();
  for (const auto& attack : duel.attacks) data->ids.push_back(std::to_string(attack.defender));
  for (int ahead = 0; ahead < duel.attacksLeft(); ++ahead) data->ids.push_back(std::to_string(duel.rival(ahead)));

  data->play_cnt = static_cast<int32_t>(duel.attacks.size());
  data->wins_cnt = static_cast<int32_t>(std::ranges::count(duel.attacks, true, &DuelAttack::is_won));
  data->rival_chg_cnt = duel.rival_changes;
  data->weaking_hd = duel.is_weakened;  // the next rival has less health and damage

  bool hasNextRival = duel.attacksLeft() > 0;
  data->no_next_rival = !hasNextRival;
  if (hasNextRival) data->rival_data = rivalOf(player, duel.rival());
  return data;
}

// Returns one victory as a row of texts: a stamp, the id of the winner's clan, and the id, name, level and skin of
// the attacker and of the defender. `index` is the victory's position among all victories of the duel.
List<Text> victoryRow(const Player& player, const Duel& duel, const DuelAttack& victory, size_t index) {
  // The client recognises a row by its stamp, so two victories in the same second must have different stamps.
  int64_t stamp = victory.date * stampsInASecond + static_cast<int64_t>(index);
  Text winnersClan = victory.is_ours ? player.main.clan->id : std::to_string(duel.opponent);
  List<Text> row{std::to_string(stamp), winnersClan};
  for (int id : {victory.attacker, victory.defender}) {
    auto user = userOf(player, id);
    row.insert(row.end(), {user->id, user->nick, std::to_string(user->level), user->skin});
  }
  return row;
}

// Returns the last victories of both clans. Lost attacks aren't shown, because only victories count.
List<List<Text>> lastVictories(const Player& player, const Duel& duel) {
  auto victories = duel.attacksUntil(player.now);
  std::erase_if(victories, [](const DuelAttack& attack) { return !attack.is_won; });

  List<List<Text>> rows;
  size_t first = victories.size() - std::min(victories.size(), victoriesShown);
  for (size_t i = first; i < victories.size(); ++i) rows.push_back(victoryRow(player, duel, victories[i], i));
  return rows;
}

// Returns the members with their attacks and victories. Members with the most victories come first.
List<Ptr<ClanUser>> scoresOf(const Player& player, const List<int>& members, const List<DuelAttack>& attacks) {
  List<Ptr<ClanUser>> users;
  for (int id : members) {
    auto user = userOf(player, id);
    for (const auto& attack : attacks) {
      if (attack.attacker != id) continue;
      ++user->play_cnt;
      if (attack.is_won) ++user->wins_cnt;
    }
    users.push_back(user);
  }
  std::ranges::sort(users, std::greater{},
                    [](const auto& user) { return std::tuple(user->wins_cnt, user->play_cnt, user->id); });
  return users;
}

SeasonShop seasonShopOf(Player& player) {
  SeasonShop seasonShop{.bought = player.state<DuelState>().bought, .currency = ResourceType::trophies};
  for (const auto& goods : global().duels_shop)
    seasonShop.listed.push_back(make<ShopDatum>(
        ShopDatum{.keyword = goods->keyword, .value = goods->value, .limit = goods->limit, .price = goods->price}));
  return seasonShop;
}

// Gives the player a random item. For such goods, `value` is a prize text, for example "gadget:rare".
Ptr<JsonDatum> giveItem(GameServer& server, const ShopDatum& goods) {
  auto datum = make<JsonDatum>();
  datum->key = goods.keyword;
  datum->data = writeJson(*give(server, goods.value).front()->data);
  return datum;
}

// Gives the tokens to the player's clan, and tells its chat.
void giveClanTokens(GameServer& server, const ShopDatum& goods) {
  ClanTextData purchase{.tokens = giveAmount(server, goods), .type_ = "duels"};
  postToChat(server, messageBy(server.player, thePlayer, ChatMessageType::tokens_buy, purchase));
}

// Gives the player parts of talent points. Returns how many points they complete.
uint64_t giveTalentParts(GameServer& server, const ShopDatum& goods) {
  auto awards = give(server, goods.keyword + ":" + goods.value);
  return takeOut(awards, AwardType::talent_pts);
}

// Gives the player what he has bought in the duels' shop, and writes it to the answer.
void handOverFromDuels(GameServer& server, const ShopDatum& goods, DuelsShopBuyPack& answer) {
  switch (goods.AwardType()) {
    case AwardType::gadget_tokens: answer.gadget_tokens_add = giveAmount(server, goods); break;
    case AwardType::equipment_tokens: answer.equipment_tokens_add = giveAmount(server, goods); break;
    case AwardType::gadget_random:
    case AwardType::equipment_random: answer.buy_data.push_back(giveItem(server, goods)); break;
    case AwardType::clan_tokens: giveClanTokens(server, goods); break;
    case AwardType::tal_pcs: answer.talent_points_add = giveTalentParts(server, goods); break;
    default: handOver(server, goods, answer);                // goods that the arena's shop sells, too
  }
}
}  // namespace

// Returns the duel that the window shows: the present one, or for some minutes the last one. May be null.
static Ptr<Duel> shownDuel(const DuelState& state, int64_t now) {
  if (state.current) return state.current;
  bool isJustOver = state.last && now < state.last->end() + resultShown;
  return isJustOver ? state.last : nullptr;
}

// Writes the two clans that the duels' window shows. Without a duel, it shows only the player's own clan.
static void tellClans(const Player& player, DuelsPack& answer) {
  auto duel = shownDuel(player.state<DuelState>(), player.now);
  if (!duel) {
    answer.my_clan = copyOf(*player.main.clan);
    return;
  }
  answer.my_clan = duel->ownClan(player, player.now);
  answer.opp_clan = duel->opponentClan(player, player.now);
}

// Writes what the duels' window shows about the running duel: the player's attacks, and the last victories of
// both clans.
static void tellRunningDuel(const Player& player, const Duel& duel, DuelsPack& answer) {
  answer.no_involvement = !duel.takes_part;
  if (duel.takes_part) answer.attack_data = attacksOf(player, duel);
  answer.activity_pool = lastVictories(player, duel);
}

// Writes when the next duel is announced, which the window shows if there is no duel.
static void tellNextDuel(const Player& player, DuelsPack& answer) {
  answer.duel_forbidden = !mayDuel(player.main);
  answer.till_renew = secondsUntil(nextAnnouncement(player.now), player.now);
}

// Writes the result of the last duel, and whether the player can look at its battles.
static void tellLastDuel(Player& player, DuelsPack& answer) {
  // In spite of its name, `no_duel` is the status of the last duel.
  bool hasLastDuel = player.state<DuelState>().last != nullptr;
  answer.no_duel = nameOf(hasLastDuel ? DuelStatus::fin : DuelStatus::none);
  answer.duel_finished = std::exchange(player.main.duel_finished, make<DuelFinishedData>());  // is shown once
}

// Returns an id for the client, which differs from duel to duel.
static int32_t idOf(const Duel& duel) {
  return static_cast<int32_t>(numberOf(Period::day, duel.start) * 1000 + duel.opponent);
}

ENDPOINT("/duels", GameServer& server, const NoForm&, DuelsPack& answer) {
  auto& player = server.player;
  const auto& summary = *player.main.duel;  // the state of the present or last duel; "/main" sends it, too
  answer.not_in_clan = !player.main.HasClan();
  answer.duel_status = summary.status;
  if (answer.not_in_clan) return;

  answer.season_exp = secondsLeft(Period::season, server.now());
  answer.till_start = summary.till_start;
  answer.till_end = summary.till_end;
  answer.shop_data = seasonShopOf(player).goods(player);
  tellClans(player, answer);
  tellLastDuel(player, answer);

  const auto& duel = player.state<DuelState>().current;
  if (!duel) return tellNextDuel(player, answer);

  answer.duel_id = idOf(*duel);

  // Before the duel begins, the duels' window shows only the two clans and `till_start`.
  if (duel->has_begun) tellRunningDuel(player, *duel, answer);
}

// Sends the statistics of the running duel, or of the last one if none is running.
ENDPOINT("/duels/stats", GameServer& server, const NoForm&, DuelsStatsPack& answer) {
  auto& player = server.player;
  if (!player.main.HasClan()) throw Refusal("no_clan");

  const auto& state = player.state<DuelState>();
  bool isRunning = state.current && state.current->has_begun;
  auto duel = isRunning ? state.current : state.last;
  if (!duel) duel = inventLastDuel(player);  // so that the window isn't empty

  answer.duel_status = nameOf(isRunning ? DuelStatus::run : DuelStatus::fin);
  answer.my_clan = duel->ownClan(player, server.now());
  answer.opp_clan = duel->opponentClan(player, server.now());

  auto ownMembers = duel->mates;
  if (duel->takes_part) ownMembers.push_back(thePlayer);
  auto attacks = duel->attacksUntil(server.now());         // without the simulated attacks that are still to come
  answer.my_clan_users = scoresOf(player, ownMembers, attacks);
  answer.opp_clan_users = scoresOf(player, duel->foes, attacks);
}

// Returns the price for another rival. It depends on how often the player has already changed his rival in this
// duel.
static uint64_t priceOfRivalChange(const Duel& duel) {
  AttackData attacks{.rival_chg_cnt = duel.rival_changes};
  auto price = attacks.ChangePrice(global().duels_rival_change_prices);
  if (!price) throw Refusal("no_price");   // the settings have no prices
  return static_cast<uint64_t>(*price);
}

ENDPOINT("/duels/rival_change", GameServer& server, const NoForm&, DuelsRivalChangePack& answer) {
  auto& duel = openDuel(server.player);
  payRubies(server.player, priceOfRivalChange(duel), answer);
  ++duel.rival_changes;                    // from now on, duel.rival() returns the next member of the other clan
  answer.rival_chg_cnt = duel.rival_changes;
  answer.next_rival_id = std::to_string(duel.rival());
  answer.rival_data = rivalOf(server.player, duel.rival());
}

// Weakens the rival of the player's next battle, for rubies: he has less health and damage.
ENDPOINT("/duels/buy_weak_hd", GameServer& server, const NoForm&, DuelsBuyWeakHdPack& answer) {
  auto& duel = openDuel(server.player);
  if (duel.is_weakened) return;

  payRubies(server.player, static_cast<uint64_t>(global().DuelsHealtPrice()), answer);
  duel.is_weakened = true;
  answer.done = true;
}

ENDPOINT("/duels/shop_buy", GameServer& server, const DuelsShopBuyPost& post, DuelsShopBuyPack& answer) {
  auto& player = server.player;
  if (!player.main.HasClan()) throw Refusal("no_clan");

  auto goods = seasonShopOf(player).sell(player, post.keyword);
  handOverFromDuels(server, *goods, answer);
  answer.buy_cnt = goods->buy_cnt;
  answer.trophies = static_cast<int64_t>(stock(player, ResourceType::trophies));
  answer.tal_pcs = stock(player, ResourceType::tal_pcs);
}

ENDPOINT("/duels/tops", GameServer& server, const TopPost& post, TopPack& answer) {
  bool isLastSeason = post.key == nameOf(TopType::season_prev);
  if (isLastSeason) {
    int ownRating = server.player.state<DuelState>().last_season_rating;
    answer = boardOfLastSeason(server, Leaderboard::duels, ownRating);
  } else {
    answer = boardFor(server, post.key, {{TopType::season, Leaderboard::duels, Period::season}});
  }
}
