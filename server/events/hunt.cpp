#include "server/events/hunt.h"

#include "game/core/append_to.h"
#include "game/core/find.h"
#include "game/events/hunt/hunt_answers.h"
#include "server/battle/event_files.h"
#include "server/battle/state.h"
#include "server/events/run.h"

namespace {
constexpr size_t perksOnOffer = 3;
constexpr auto tokens = ResourceType::hunt_tokens;
constexpr const char* dailyTokens = "hunt_tokens";

// Those of which there may be one more.
template <class Buff>
List<Text> withRoom(const List<Ptr<Buff>>& buffs, const List<Text>& held) {
  List<Text> names;
  for (const auto& buff : buffs)
    if (stacks(held, buff->keyword) < buff->stack_count) names.push_back(buff->keyword);
  return names;
}

Text joined(const List<Text>& names) {
  Text text;
  for (const auto& name : names) AppendTo(text, ';', name);
  return text;
}

// "damage:2;health:1", in the order in which they came.
Text counted(const List<Text>& stacked) {
  List<Text> entries;
  for (const auto& name : stacked)
    if (auto entry = fmt::format("{}:{}", name, stacks(stacked, name)); !entries.has(entry)) entries.push_back(entry);
  return joined(entries);
}

void offerPerks(Player& player) {
  auto& round = player.state<HuntState>();
  round.offer = withRoom(config<HuntFile>().hunt_my_buffs, round.picks);
  player.dice.shuffle(round.offer);
  round.offer.resize(std::min(round.offer.size(), perksOnOffer));
  round.taken.clear();
}

HuntState& roundOn(GameServer& server) {
  needRun(server, GameEventType::hunt);
  return server.player.state<HuntState>();
}

// Returns what is left.
int64_t payTokens(Player& player, int price) {
  pay(player, tokens, static_cast<uint64_t>(price));
  return static_cast<int64_t>(stock(player, tokens));
}

uint64_t tokensToClaim(const Player& player) {
  return hasEventPass(player) && usedToday(player, dailyTokens) == 0
             ? static_cast<uint64_t>(global().hunt_event_pass_free_tokens)
             : 0;
}

BossesLoot bossCoins(GameServer& server) {
  BossesLoot loot;
  for (int number = 1; auto* boss = loot.Get(number); ++number)
    boss->coins_dollar = amountNow(server, AwardType::coins);
  return loot;
}

template <class Pack>
void tellRound(Player& player, Pack& answer) {
  const auto& round = player.state<HuntState>();
  auto tricks = round.tricks;
  tricks.insert(tricks.end(), round.switched_off.begin(), round.switched_off.end());
  std::ranges::sort(tricks);
  answer.boss_id = round.champion;
  answer.boss_buffs = joined(tricks);
  answer.null_buffs = joined(round.switched_off);
  answer.rnd_buffs = joined(round.offer);
  answer.weakings = counted(round.weakenings);
  answer.tokens_buff = tokensToClaim(player);
  answer.gold_parts = static_cast<decltype(answer.gold_parts)>(stock(player, ResourceType::gold_parts));
  answer.reset_day_cnt = freeResetsUsed(player);
}

template <class Pack>
void beginRound(GameServer& server, Pack& answer) {
  server.player.state<HuntState>() = {};
  callBoss(server.player, 1);
  answer.exp_time = beginRun(server);
  answer.bosses_loot = bossCoins(server);
  tellRound(server.player, answer);
}
}  // namespace

void callBoss(Player& player, int number) {
  const auto& file = config<HuntFile>();
  auto& round = player.state<HuntState>();
  round = {.champion = number, .picks = round.picks};
  auto boss = file.GetById(number);
  if (!boss) return;
  for (int i = 0; i < boss->buffs_count; ++i)
    round.tricks.push_back(player.dice.pick(withRoom(file.hunt_boss_buffs, round.tricks)));
  offerPerks(player);
}

ENDPOINT("/hunt", NoForm, HuntPack) {
  needEventOrEnding(server, GameEventType::hunt);
  auto& player = server.player;
  const auto& round = player.state<HuntState>();
  tellRun(server, answer);
  tellRound(player, answer);
  answer.my_buffs = counted(round.picks);
  for (int place : round.taken) AppendTo(answer.rnd_select, ',', std::to_string(place));
  answer.no_attempt = round.has_tried;
  answer.boss_dynamic_loot = bossCoins(server);
  answer.hunt_tokens = stock(player, tokens);
  answer.oxygen = stock(player, ResourceType::event_tickets);
  answer.event_pass = eventPass(player);
}

ENDPOINT("/hunt/join", NoForm, HuntJoinPack) {
  needEvent(server, GameEventType::hunt);
  if (isRunOn(server)) throw Refusal("already_joined");
  beginRound(server, answer);
}

ENDPOINT("/hunt/reset", NoForm, HuntResetPack) {
  needRun(server, GameEventType::hunt);
  payReset(server, global().hunt_reset_price, global().hunt_event_pass_reset_day_count, answer);
  beginRound(server, answer);
}

// One of an offer is free; with a pass two before the first boss.
ENDPOINT("/hunt/select_buff", HuntSelectBuffPost, HuntSelectBuffPack) {
  auto& round = roundOn(server);
  auto place = static_cast<int>(std::ranges::find(round.offer, post.key) - round.offer.begin());
  if (place == std::ssize(round.offer) || round.taken.has(place)) throw Refusal("not_on_offer", post.key);
  int freePicks = hasEventPass(server.player) && round.champion == 1 ? 2 : 1;
  answer.hunt_tokens =
      payTokens(server.player, std::ssize(round.taken) < freePicks ? 0 : global().hunt_buffs_buy_price);
  round.taken.push_back(place);
  round.picks.push_back(post.key);
  answer.buff_cnt = stacks(round.picks, post.key);
}

ENDPOINT("/hunt/change_buffs", NoForm, HuntChangeBuffPack) {
  auto& round = roundOn(server);
  if (round.offer.empty() || !round.taken.empty()) throw Refusal("not_on_offer");
  answer.hunt_tokens = payTokens(server.player, global().hunt_buffs_change_price);
  offerPerks(server.player);
  answer.rnd_buffs = joined(round.offer);
}

ENDPOINT("/hunt/buy_weakings", HuntBuyWeakingPost, HuntBuyWeakingPack) {
  auto& round = roundOn(server);
  auto rules = global().GetBossWeakingByKey(post.weaking);
  if (!rules) throw Refusal("unknown_key", post.weaking);
  bool switchesOff = post.weaking == nameOf(DebuffBossType::null_buff);
  answer.done = switchesOff ? !round.tricks.empty() : stacks(round.weakenings, post.weaking) < rules->stack_count;
  if (!answer.done) return;
  answer.hunt_tokens = payTokens(server.player, rules->price);
  if (switchesOff) {
    auto trick = round.tricks.begin() + server.player.dice.below(round.tricks.size());
    round.switched_off.push_back(answer.null_buff = *trick);
    round.tricks.erase(trick);
  } else {
    round.weakenings.push_back(post.weaking);
  }
  answer.weakings = counted(round.weakenings);
}

ENDPOINT("/hunt/buy_battle", NoForm, HuntBuyBattlePack) {
  answer.hunt_tokens =
      payTokens(server.player, std::exchange(roundOn(server).has_tried, false) ? global().hunt_play_attempt_tokens : 0);
  answer.done = true;
}

// Tokens and bells are kept from one hunt to the next, so they are on sale at any time.
ENDPOINT("/hunt/buy_tokens", NoForm, HuntBuyTokensPack) {
  payRubies(server.player, static_cast<uint64_t>(global().hunt_tokens_buy_price), answer);
  stock(server.player, tokens) += answer.add_hunt_tokens = static_cast<uint64_t>(global().hunt_tokens_buy_count);
}

ENDPOINT("/hunt/buy_trophy", HuntBuyTrophyPost, HuntBuyTrophyPack) {
  auto bundle = FindFirst(global().hunt_trophy_list, &ShopResource::key, post.key);
  if (!bundle) throw Refusal("unknown_key", post.key);
  payRubies(server.player, bundle->Price(), answer);
  stock(server.player, ResourceType::hunt_trophy) += answer.add_hunt_trophy = bundle->Amount();
}

ENDPOINT("/hunt/claim_tokens", NoForm, HuntClaimTokenPack) {
  needRun(server, GameEventType::hunt);
  if (!hasEventPass(server.player)) throw Refusal("no_event_pass");
  stock(server.player, tokens) += answer.add_hunt_tokens = tokensToClaim(server.player);
  useToday(server.player, dailyTokens, 1);
}

ENDPOINT("/hunt/box_open", HuntBoxOpenPost, HuntBoxOpenPack) {
  needEventOrEnding(server, GameEventType::hunt);
  const auto& rules = global();
  answer.hunt_gold_parts = static_cast<int64_t>(stock(server.player, ResourceType::gold_parts));
  openEventBox(server, post.method, rules.hunt_boxes_loot, rules.hunt_box_open_ruby_price, rules.hunt_box_ads_day_cnt,
               answer);
}

// The boxes are the same for all bosses.
ENDPOINT("/hunt/get_boss_boxes", HuntGetBossBoxesPost, HuntGetBossBoxesPack) {
  needEventOrEnding(server, GameEventType::hunt);
  EventRunPack run;
  tellRun(server, run);
  answer.hunt_tokens = stock(server.player, tokens);
  answer.hunt_gold_parts = stock(server.player, ResourceType::gold_parts);
  answer.hunt_box_ads_day_cnt = run.box_ads_day_cnt;
  answer.hunt_box_data = {.free_cnt = run.box_free_cnt, .ads_cnt = run.box_ads_cnt};
}

// champion N: he has joined, and the N-th is next as after a win, with tricks, and perks on offer.
ORDER("champion") {
  carryOut(server, "hunt 1");
  callBoss(server.player, static_cast<int>(words.number()));
}
