// What the window of the duels asks: the duel, its statistics, another or a weaker rival, the trophy shop, the season's
// clans.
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
constexpr size_t boutsTold = 5;
constexpr int64_t stampsInASecond = 1000;
constexpr int64_t scoreKept = 15 * minuteSeconds;  // after the end, for those who come out of a last battle

// 0 is the player.
Ptr<ClanUser> userOf(const Player& player, int id) {
  const auto& own = *player.main.profile;
  auto who = id ? otherPlayer(id) : OtherPlayer{.nick = own.nick, .level = own.level, .skin = own.Skin()};
  auto user = make<ClanUser>();
  user->id = id ? std::to_string(id) : own.id;
  user->nick = who.nick;
  user->level = who.level;
  user->skin = who.skin;
  return user;
}

Ptr<AttackData> attacksOf(const Player& player, const Duel& duel) {
  auto told = make<AttackData>();
  for (const auto& attack : duel.attacks) told->ids.push_back(std::to_string(attack.defender));
  for (int ahead = 0; ahead < duel.attacksLeft(); ++ahead) told->ids.push_back(std::to_string(duel.rival(ahead)));
  told->play_cnt = static_cast<int32_t>(duel.attacks.size());
  told->wins_cnt = static_cast<int32_t>(std::ranges::count(duel.attacks, true, &Bout::is_won));
  told->rival_chg_cnt = duel.rival_changes;
  told->weaking_hd = duel.is_weakened;
  told->no_next_rival = duel.attacksLeft() < 1;
  if (!told->no_next_rival) told->rival_data = rivalOf(player, duel.rival());
  return told;
}

// Only victories, as only they count. No two have the same stamp.
List<List<Text>> latestBouts(const Player& player, const Duel& duel) {
  auto bouts = duel.boutsUntil(player.now);
  std::erase_if(bouts, [](const Bout& bout) { return !bout.is_won; });
  List<List<Text>> told;
  for (size_t i = bouts.size() - std::min(bouts.size(), boutsTold); i < bouts.size(); ++i) {
    const auto& bout = bouts[i];
    List<Text> texts{std::to_string(bout.date * stampsInASecond + static_cast<int64_t>(i)),
                     bout.is_ours ? player.main.clan->id : std::to_string(duel.opponent)};
    for (const auto& user : {userOf(player, bout.attacker), userOf(player, bout.defender)})
      texts.insert(texts.end(), {user->id, user->nick, std::to_string(user->level), user->skin});
    told.push_back(texts);
  }
  return told;
}

// Those with the most victories first.
List<Ptr<ClanUser>> scoresOf(const Player& player, const List<int>& members, const List<Bout>& bouts) {
  List<Ptr<ClanUser>> users;
  for (int id : members) {
    auto& user = *users.emplace_back(userOf(player, id));
    for (const auto& bout : bouts) {
      user.play_cnt += bout.attacker == id;
      user.wins_cnt += bout.attacker == id && bout.is_won;
    }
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

// Its value is the prize: "gadget:rare".
Ptr<JsonDatum> anyItem(GameServer& server, const ShopDatum& goods) {
  auto datum = make<JsonDatum>();
  datum->key = goods.keyword;
  datum->data = writeJson(*give(server, goods.value).front()->data);
  return datum;
}

void handOverForCups(GameServer& server, const ShopDatum& goods, DuelsShopBuyPack& answer) {
  switch (goods.AwardType()) {
    case AwardType::gadget_tokens: answer.gadget_tokens_add = giveAmount(server, goods); break;
    case AwardType::equipment_tokens: answer.equipment_tokens_add = giveAmount(server, goods); break;
    case AwardType::gadget_random:
    case AwardType::equipment_random: answer.buy_data.push_back(anyItem(server, goods)); break;
    case AwardType::clan_tokens:
      post(server, messageBy(server.player, 0, ChatMessageType::tokens_buy,
                             {.tokens = giveAmount(server, goods), .type_ = "duels"}));
      break;
    case AwardType::tal_pcs: {
      auto awards = give(server, goods.keyword + ":" + goods.value);
      answer.talent_points_add = takeOut(awards, AwardType::talent_pts);
      break;
    }
    default: handOver(server, goods, answer);
  }
}
}  // namespace

ENDPOINT("/duels", NoForm, DuelsPack) {
  auto& player = server.player;
  auto& main = player.main;
  const auto& state = player.state<DuelState>();
  answer.not_in_clan = !main.HasClan();
  answer.duel_status = main.duel->status;
  if (answer.not_in_clan) return;
  answer.no_duel = nameOf(state.last ? DuelStatus::fin : DuelStatus::none);
  answer.season_exp = secondsLeft(Period::season, server.now());
  answer.till_start = main.duel->till_start;
  answer.till_end = main.duel->till_end;
  answer.duel_finished = std::exchange(main.duel_finished, make<DuelFinishedData>());
  answer.shop_data = seasonShopOf(player).goods(player);

  const auto& duel = state.current;
  auto shown = !duel && state.last && server.now() < state.last->end() + scoreKept ? state.last : duel;
  answer.my_clan = shown ? shown->side(player, true, server.now()) : copyOf(*main.clan);
  if (shown) answer.opp_clan = shown->side(player, false, server.now());
  if (!duel) {
    answer.duel_forbidden = !mayDuel(main);
    answer.till_renew = secondsUntil(nextAnnouncement(server.now()), server.now());
    return;
  }
  answer.duel_id = static_cast<int32_t>(numberOf(Period::day, duel->start) * 1000 + duel->opponent);
  if (!duel->has_begun) return;
  answer.no_involvement = !duel->takes_part;
  if (duel->takes_part) answer.attack_data = attacksOf(server.player, *duel);
  answer.activity_pool = latestBouts(player, *duel);
}

// Of the running duel, else of the last.
ENDPOINT("/duels/stats", NoForm, DuelsStatsPack) {
  auto& player = server.player;
  const auto& state = player.state<DuelState>();
  if (!player.main.HasClan()) throw Refusal("no_clan");
  auto duel = state.current && state.current->has_begun ? state.current : state.last ? state.last : earlierDuel(player);
  auto bouts = duel->boutsUntil(server.now());
  auto ours = duel->mates;
  if (duel->takes_part) ours.push_back(0);
  answer.duel_status = nameOf(duel == state.current ? DuelStatus::run : DuelStatus::fin);
  answer.my_clan = duel->side(player, true, server.now());
  answer.opp_clan = duel->side(player, false, server.now());
  answer.my_clan_users = scoresOf(player, ours, bouts);
  answer.opp_clan_users = scoresOf(player, duel->foes, bouts);
}

ENDPOINT("/duels/rival_change", NoForm, DuelsRivalChangePack) {
  auto& duel = openDuel(server.player);
  auto price = AttackData{.rival_chg_cnt = duel.rival_changes}.ChangePrice(global().duels_rival_change_prices);
  if (!price) throw Refusal("no_price");
  payRubies(server.player, static_cast<uint64_t>(*price), answer);
  answer.rival_chg_cnt = ++duel.rival_changes;
  answer.next_rival_id = std::to_string(duel.rival());
  answer.rival_data = rivalOf(server.player, duel.rival());
}

ENDPOINT("/duels/buy_weak_hd", NoForm, DuelsBuyWeakHdPack) {
  if (std::exchange(openDuel(server.player).is_weakened, true)) return;
  payRubies(server.player, static_cast<uint64_t>(global().DuelsHealtPrice()), answer);
  answer.done = true;
}

ENDPOINT("/duels/shop_buy", DuelsShopBuyPost, DuelsShopBuyPack) {
  auto& player = server.player;
  if (!player.main.HasClan()) throw Refusal("no_clan");
  auto goods = seasonShopOf(player).sell(player, post.keyword);
  handOverForCups(server, *goods, answer);
  answer.buy_cnt = goods->buy_cnt;
  answer.trophies = static_cast<int64_t>(stock(player, ResourceType::trophies));
  answer.tal_pcs = stock(player, ResourceType::tal_pcs);
}

ENDPOINT("/duels/tops", TopPost, TopPack) {
  if (post.key == nameOf(TopType::season_prev))
    answer = boardOfLastSeason(server, Leaderboard::duels, server.player.state<DuelState>().last_season_rating);
  else answer = boardFor(server, post.key, {{TopType::season, Leaderboard::duels, Period::season}});
}
