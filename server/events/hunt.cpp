#include "server/events/hunt.h"

#include "game/core/append_to.h"
#include "game/core/find.h"
#include "game/events/hunt/hunt_answers.h"
#include "server/battle/event_files.h"
#include "server/battle/state.h"
#include "server/events/run.h"

namespace {
constexpr size_t offeredBuffs = 3;
constexpr auto huntTokens = ResourceType::hunt_tokens;
constexpr const char* freeTokens = "hunt_tokens";  // useToday() counts by this name that the player has claimed them

// Returns the names of the buffs that somebody with the buffs `owned` can still get. Each buff has its own limit.
template <class Buff>
List<Text> addableBuffs(const List<Ptr<Buff>>& buffs, const List<Text>& owned) {
  List<Text> names;
  for (const auto& buff : buffs) {
    if (countOf(owned, buff->keyword) < buff->stack_count) names.push_back(buff->keyword);
  }
  return names;
}

// Returns the names as one text: "damage;health".
Text joined(const List<Text>& names) {
  Text text;
  for (const auto& name : names) AppendTo(text, ';', name);
  return text;
}

// Returns each name with its number, for example "damage:2;health:1".
Text countedNames(const List<Text>& names) {
  List<Text> entries;
  for (const auto& name : names) {
    auto entry = fmt::format("{}:{}", name, countOf(names, name));
    if (!entries.has(entry)) entries.push_back(entry);
  }
  return joined(entries);
}

// Offers the player three random buffs, from which he can choose.
void offerBuffs(Player& player) {
  auto& hunt = player.state<HuntState>();
  hunt.offer = addableBuffs(config<HuntFile>().hunt_my_buffs, hunt.picks);
  player.dice.shuffle(hunt.offer);
  hunt.offer.resize(std::min(hunt.offer.size(), offeredBuffs));
  hunt.taken.clear();
}

// Returns the player's state in the hunt. Throws a Refusal unless he has joined the hunt and has time left.
HuntState& runningHunt(GameServer& server) {
  needRun(server, GameEventType::hunt);
  return server.player.state<HuntState>();
}

// Takes tokens from the player, and writes to the answer how many are left.
template <class Pack>
void payTokens(Player& player, int price, Pack& answer) {
  pay(player, huntTokens, static_cast<uint64_t>(price));
  answer.hunt_tokens = static_cast<int64_t>(stock(player, huntTokens));
}

// Returns how many free tokens the player can claim now. They are for players with an event pass, once a day.
uint64_t tokensToClaim(const Player& player) {
  bool canClaim = hasEventPass(player) && usedToday(player, freeTokens) == 0;
  return canClaim ? static_cast<uint64_t>(global().hunt_event_pass_free_tokens) : 0;
}

// Returns the coins that each boss brings at the player's level.
BossesLoot coinsOfBosses(GameServer& server) {
  BossesLoot loot;
  for (int number = 1; auto* boss = loot.Get(number); ++number)
    boss->coins_dollar = amountNow(server, AwardType::coins);
  return loot;
}

// Writes the player's state in the hunt to the answer.
template <class Pack>
void tellHunt(Player& player, Pack& answer) {
  const auto& hunt = player.state<HuntState>();

  // The client needs all buffs of the boss, also those that are switched off. The list is sorted, so that a buff
  // keeps its place on the screen when it is switched off.
  auto bossBuffs = hunt.tricks;
  bossBuffs.insert(bossBuffs.end(), hunt.switched_off.begin(), hunt.switched_off.end());
  std::ranges::sort(bossBuffs);

  answer.boss_id = hunt.champion;
  answer.boss_buffs = joined(bossBuffs);
  answer.null_buffs = joined(hunt.switched_off);
  answer.rnd_buffs = joined(hunt.offer);
  answer.weakings = countedNames(hunt.weakenings);
  answer.tokens_buff = tokensToClaim(player);
  answer.gold_parts = static_cast<decltype(answer.gold_parts)>(stock(player, ResourceType::gold_parts));
  answer.reset_day_cnt = freeResetsUsed(player);
}

// Begins the hunt with the first boss, and fills the answer.
template <class Pack>
void beginHunt(GameServer& server, Pack& answer) {
  server.player.state<HuntState>() = {};
  prepareBoss(server.player, 1);
  answer.exp_time = beginRun(server);
  answer.bosses_loot = coinsOfBosses(server);
  tellHunt(server.player, answer);
}
}  // namespace

// Gives the boss random buffs. Saved data calls them `tricks`.
static void giveBossBuffs(Player& player, int count) {
  auto& bossBuffs = player.state<HuntState>().tricks;
  for (int i = 0; i < count; ++i) {
    auto choices = addableBuffs(config<HuntFile>().hunt_boss_buffs, bossBuffs);
    bossBuffs.push_back(player.dice.pick(choices));
  }
}

void prepareBoss(Player& player, int number) {
  // The player keeps his own buffs (`picks`). Everything else was about the previous boss.
  auto& hunt = player.state<HuntState>();
  hunt = {.champion = number, .picks = hunt.picks};

  auto boss = config<HuntFile>().GetById(number);
  if (!boss) return;                       // the player has beaten the last boss

  giveBossBuffs(player, boss->buffs_count);
  offerBuffs(player);
}

ENDPOINT("/hunt", GameServer& server, const NoForm&, HuntPack& answer) {
  needEventOrEnding(server, GameEventType::hunt);
  auto& player = server.player;
  const auto& hunt = player.state<HuntState>();
  tellRun(server, answer);
  tellHunt(player, answer);
  answer.my_buffs = countedNames(hunt.picks);
  for (int index : hunt.taken) AppendTo(answer.rnd_select, ',', std::to_string(index));
  answer.no_attempt = hunt.has_tried;
  answer.boss_dynamic_loot = coinsOfBosses(server);
  answer.hunt_tokens = stock(player, huntTokens);
  answer.oxygen = stock(player, ResourceType::event_tickets);
  answer.event_pass = eventPass(player);
}

ENDPOINT("/hunt/join", GameServer& server, const NoForm&, HuntJoinPack& answer) {
  needEvent(server, GameEventType::hunt);
  if (hasTimeInEvent(server)) throw Refusal("already_joined");
  beginHunt(server, answer);
}

ENDPOINT("/hunt/reset", GameServer& server, const NoForm&, HuntResetPack& answer) {
  needRun(server, GameEventType::hunt);
  payReset(server, global().hunt_reset_price, global().hunt_event_pass_reset_day_count, answer);
  beginHunt(server, answer);
}

// Returns how many of the offered buffs are free. That is one, or two before the first boss if the player has an
// event pass.
static int freeBuffs(const Player& player, const HuntState& hunt) {
  bool isFirstBoss = hunt.champion == 1;
  return isFirstBoss && hasEventPass(player) ? 2 : 1;
}

// Lets the player take one of the offered buffs.
ENDPOINT("/hunt/select_buff", GameServer& server, const HuntSelectBuffPost& post, HuntSelectBuffPack& answer) {
  auto& hunt = runningHunt(server);
  auto index = static_cast<int>(std::ranges::find(hunt.offer, post.key) - hunt.offer.begin());
  bool isOffered = index < std::ssize(hunt.offer);
  if (!isOffered || hunt.taken.has(index)) throw Refusal("not_on_offer", post.key);

  auto takenFromOffer = std::ssize(hunt.taken);
  bool isFree = takenFromOffer < freeBuffs(server.player, hunt);
  payTokens(server.player, isFree ? 0 : global().hunt_buffs_buy_price, answer);

  hunt.taken.push_back(index);             // the buff's position in the offer
  hunt.picks.push_back(post.key);          // all buffs of the player, by their names
  answer.buff_cnt = countOf(hunt.picks, post.key);
}

// Replaces the offered buffs by others. That is possible only while the player hasn't chosen one.
ENDPOINT("/hunt/change_buffs", GameServer& server, const NoForm&, HuntChangeBuffPack& answer) {
  auto& hunt = runningHunt(server);
  if (hunt.offer.empty() || !hunt.taken.empty()) throw Refusal("not_on_offer");

  payTokens(server.player, global().hunt_buffs_change_price, answer);
  offerBuffs(server.player);
  answer.rnd_buffs = joined(hunt.offer);
}

// Switches off a random buff of the boss. If he has none left, `answer.done` stays false, and the player pays
// nothing. Saved data calls the boss's buffs `tricks`.
static void switchBossBuffOff(Player& player, HuntState& hunt, int price, HuntBuyWeakingPack& answer) {
  if (hunt.tricks.empty()) return;

  payTokens(player, price, answer);
  auto buff = hunt.tricks.begin() + player.dice.below(hunt.tricks.size());
  answer.null_buff = *buff;
  answer.done = true;
  hunt.switched_off.push_back(*buff);
  hunt.tricks.erase(buff);
}

// Lowers the boss's health or damage. This is possible only a few times. After that, `answer.done` stays false,
// and the player pays nothing.
static void lowerBossStrength(Player& player, HuntState& hunt, const HuntBossWeaking& rules,
                              HuntBuyWeakingPack& answer) {
  if (countOf(hunt.weakenings, rules.keyword) >= rules.stack_count) return;

  payTokens(player, rules.price, answer);
  hunt.weakenings.push_back(rules.keyword);
  answer.done = true;
}

// Sells a weakening of the boss. `null_buff` switches off one of his buffs. All others lower his health or damage.
ENDPOINT("/hunt/buy_weakings", GameServer& server, const HuntBuyWeakingPost& post, HuntBuyWeakingPack& answer) {
  auto& hunt = runningHunt(server);
  auto rules = global().GetBossWeakingByKey(post.weaking);
  if (!rules) throw Refusal("unknown_key", post.weaking);

  bool switchesBuffOff = post.weaking == nameOf(DebuffBossType::null_buff);
  if (switchesBuffOff) switchBossBuffOff(server.player, hunt, rules->price, answer);
  else lowerBossStrength(server.player, hunt, *rules, answer);
  if (answer.done) answer.weakings = countedNames(hunt.weakenings);
}

// Lets the player fight against the same boss again. This costs tokens only if he has already used his attempt.
ENDPOINT("/hunt/buy_battle", GameServer& server, const NoForm&, HuntBuyBattlePack& answer) {
  auto& hunt = runningHunt(server);
  int price = hunt.has_tried ? global().hunt_play_attempt_tokens : 0;
  hunt.has_tried = false;
  payTokens(server.player, price, answer);
  answer.done = true;
}

// Sells tokens. This also works when no hunt is on, because the player keeps them.
ENDPOINT("/hunt/buy_tokens", GameServer& server, const NoForm&, HuntBuyTokensPack& answer) {
  payRubies(server.player, static_cast<uint64_t>(global().hunt_tokens_buy_price), answer);
  answer.add_hunt_tokens = static_cast<uint64_t>(global().hunt_tokens_buy_count);
  stock(server.player, huntTokens) += answer.add_hunt_tokens;
}

// Sells trophies. This also works when no hunt is on.
ENDPOINT("/hunt/buy_trophy", GameServer& server, const HuntBuyTrophyPost& post, HuntBuyTrophyPack& answer) {
  auto bundle = FindFirst(global().hunt_trophy_list, &ShopResource::key, post.key);
  if (!bundle) throw Refusal("unknown_key", post.key);
  payRubies(server.player, bundle->Price(), answer);
  answer.add_hunt_trophy = bundle->Amount();
  stock(server.player, ResourceType::hunt_trophy) += answer.add_hunt_trophy;
}

ENDPOINT("/hunt/claim_tokens", GameServer& server, const NoForm&, HuntClaimTokenPack& answer) {
  needRun(server, GameEventType::hunt);
  if (!hasEventPass(server.player)) throw Refusal("no_event_pass");

  answer.add_hunt_tokens = tokensToClaim(server.player);
  useToday(server.player, freeTokens, /*limit=*/1);  // throws a Refusal if he has already claimed them today
  stock(server.player, huntTokens) += answer.add_hunt_tokens;
}

ENDPOINT("/hunt/box_open", GameServer& server, const HuntBoxOpenPost& post, HuntBoxOpenPack& answer) {
  needEventOrEnding(server, GameEventType::hunt);
  const auto& rules = global();
  answer.hunt_gold_parts = static_cast<int64_t>(stock(server.player, ResourceType::gold_parts));
  openEventBox(server, post.method,
               {.prizes = rules.hunt_boxes_loot,
                .price = rules.hunt_box_open_ruby_price,
                .videosADay = rules.hunt_box_ads_day_cnt},
               answer);
}

// Sends how many boxes the player has already opened for free and for videos. The client asks for the boxes of one
// boss, but all bosses share the same ones.
ENDPOINT("/hunt/get_boss_boxes", GameServer& server, const HuntGetBossBoxesPost& post, HuntGetBossBoxesPack& answer) {
  needEventOrEnding(server, GameEventType::hunt);
  EventRunPack run;
  tellRun(server, run);
  answer.hunt_tokens = stock(server.player, huntTokens);
  answer.hunt_gold_parts = stock(server.player, ResourceType::gold_parts);
  answer.hunt_box_ads_day_cnt = run.box_ads_day_cnt;
  answer.hunt_box_data = {.free_cnt = run.box_free_cnt, .ads_cnt = run.box_ads_cnt};
}

// The test order `champion N` lets the player take part in the hunt, with the Nth boss as the next. As after a won
// battle, the boss has new buffs, and the player is offered buffs for himself.
ORDER("champion", GameServer& server, OrderWords& words) {
  carryOut(server, "hunt 1");
  prepareBoss(server.player, static_cast<int>(words.number()));
}
