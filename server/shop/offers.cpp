// Offers have no price and no request that buys them, so they only come after the order `offers on`. Then, from level
// 12, the timed ones take turns, one at a time; two come once, until they are waved away; a spin event has its stall.
// "/main" repeats all that live.
#include "game/config/files/map_setting_data.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/core/find.h"
#include "game/shop/offers/offer_answers.h"
#include "server/common.h"
#include "server/hero.h"
#include "server/map/mines.h"

namespace {
constexpr int timedFromLevel = 12, onceFromLevel = 25;
constexpr uint64_t bundleTimes = 10;       // what a prize of its kind would be

struct Offers {
  RECORD(Offers);
  FIELD(ordered, int) = 0;                 // in place of the one whose turn it is
  FIELD(ordered_end, int64_t) = 0;
  FIELD(come, bool) = false;               // by themselves
  FIELD(skipped, List<int>);
};
STATE(offers, Offers);

// "7 days"
int64_t secondsOf(const Text& text) { return StringExtensions::ToInt(text.substr(0, text.find(' '))) * daySeconds; }

// The first gadget that he wears, stronger by so many percent.
void addSharpened(const MainPack& main, int percent, OfferBuffer& buffer) {
  auto worn = FindFirst(main.gadgets, &ItemData::is_wearing, true);
  if (!worn) return;
  auto& sharp = *buffer.items.emplace_back(make<ItemData>(*worn));
  sharp.what = nameOf(AwardType::gadget);
  sharp.damage += sharp.damage * static_cast<uint64_t>(percent) / 100;
}

// The Home Pier, so many levels higher.
void addPier(const MainPack& main, const OfferGoods::MapBaseInfo& goods, OfferBuffer& buffer) {
  auto now = main.GetGmDatumById(homePier);
  if (!now) return;
  auto pier = *now;
  bool isMine = goods.awardType == AwardType::mainbase_mine_upg;
  int level = (isMine ? pier.mine_upg_lvl : pier.capacity_upg_lvl) += goods.Level;
  updateMine(pier, main);
  if (isMine)
    buffer.mainbase_mine_upg = {make<MainbaseMineUpg>(MainbaseMineUpg{.level = level, .am_sec_next = pier.am_sec})};
  else
    buffer.mainbase_capacity_upg = {
        make<MainbaseCapacityUpg>(MainbaseCapacityUpg{.level = level, .capacity_next = pier.capacity})};
}

// The hero, so many levels of damage or of health higher.
void addLevels(Profile hero, const OfferGoods::UpgradeInfo& goods, OfferBuffer& buffer) {
  bool isDamage = goods.awardType == AwardType::damage_level;
  auto& level = isDamage ? hero.damage_level : hero.health_level;
  auto reached = StringExtensions::ToUlong(level) + static_cast<uint64_t>(goods.LevelCount);
  level = std::to_string(reached);
  updateHero(hero);
  (isDamage ? buffer.damage_level
            : buffer.health_level) = {{.health = hero.health, .damage = hero.damage, .new_level = reached}};
}

// What the configuration leaves to the player's level; the same whenever it is asked for.
Text contentsOf(GameServer& server, const OfferInfo& info, int64_t end) {
  using namespace OfferGoods;
  OfferBuffer buffer;
  const Map<AwardType, List<OfferToken>*> tokens{{AwardType::gadget_tokens, &buffer.gadget_tokens},
                                                 {AwardType::gadget_tokens_gold, &buffer.gadget_tokens_gold},
                                                 {AwardType::equipment_tokens, &buffer.equipment_tokens},
                                                 {AwardType::equipment_tokens_gold, &buffer.equipment_tokens_gold}};
  for (const auto& goods : info.GetGoodsData().infos) {
    auto type = goods->awardType;
    auto rolled = [&](const Text& detail) { return rollPreview(server, nameOf(type) + detail, end + info.id)[0]; };
    if (auto* item = dynamic_cast<ItemInfo*>(goods.get()))
      buffer.items.push_back(rolled(":" + nameOf(item->RarityType))->data);
    else if (auto* empower = dynamic_cast<EmpowerInfo*>(goods.get()))
      addSharpened(server.player.main, empower->Percent, buffer);
    else if (auto* pier = dynamic_cast<MapBaseInfo*>(goods.get())) addPier(server.player.main, *pier, buffer);
    else if (auto* levels = dynamic_cast<UpgradeInfo*>(goods.get()))
      addLevels(*server.player.main.profile, *levels, buffer);
    else if (type == AwardType::coins) buffer.coins.push_back({.coins = bundleTimes * rolled("")->Value()});
    else if (tokens.contains(type))
      tokens.at(type)->push_back({.tokens = static_cast<uint32_t>(bundleTimes * rolled("")->Value())});
  }
  return writeJson(buffer);
}

void offer(GameServer& server, const OfferInfo& info, int64_t end, MainPack& answer) {
  auto& made = *answer.offers.emplace_back(make<Offer>());
  made.off_type = nameOf(OfferType::trigger);
  made.off_id = info.id;
  made.exp_time = end;
  made.time_left = secondsUntil(end, server.now());
  made.buffer = contentsOf(server, info, end);
}

// They follow each other in their order; the first comes again when its cooldown is over.
std::pair<Ptr<OfferInfo>, int64_t> timedAt(int64_t now) {
  const auto& all = config<OfferTriggerSettingData>().items;
  int64_t end = now - now % (secondsOf(all[0]->expire) + secondsOf(all[0]->cooldown));
  for (const auto& info : all)
    if (!info->IsOff() && (end += secondsOf(info->expire)) > now) return {info, end};
  return {};
}

void offerEventShop(MainPack& answer) {
  const auto& event = *answer.current_event;
  if (event.EventType() != GameEventType::spin || event.State() != EventState::inprogress) return;
  const auto& seasonShop = global().spin_event_offers_hunt;
  for (size_t i = 0; auto* place : {&answer.event_offers.offer_1, &answer.event_offers.offer_2}) {
    const auto& info = *seasonShop[i++];
    *place = make<EventOffersItem>(EventOffersItem{.key = info.key, .goods = info.goods});
  }
}
}  // namespace

FOR_MAIN {
  const auto& file = config<OfferTriggerSettingData>();
  const auto& state = server.player.state<Offers>();
  int level = state.come ? server.player.level() : 0;
  if (state.ordered_end > server.now()) offer(server, *file.GetById(state.ordered), state.ordered_end, answer);
  else if (auto [info, end] = timedAt(server.now()); info && level >= timedFromLevel) offer(server, *info, end, answer);
  for (const auto& info : file.items) {
    bool isDue = level == onceFromLevel || state.ordered == info->id;
    if (secondsOf(info->expire) == 0 && isDue && !state.skipped.has(info->id)) offer(server, *info, 0, answer);
  }
  if (level >= global().spin_open_level) offerEventShop(answer);
}

ENDPOINT("/main/offer_skip", SkipOfferPost, ReceiveData) {
  if (!config<OfferTriggerSettingData>().GetById(post.off_id)) throw Refusal("unknown_offer");
  if (auto& skipped = server.player.state<Offers>().skipped; !skipped.has(post.off_id)) skipped.push_back(post.off_id);
}

// For testers: what he has waved away comes again.
ENDPOINT("/main/o_trigger", NoForm, ReceiveData) { server.player.state<Offers>().skipped.clear(); }

// offer ID: now.
ORDER("offer") {
  auto info = config<OfferTriggerSettingData>().GetById(static_cast<int>(words.number()));
  if (!info) throw Refusal("unknown_offer");
  auto& state = server.player.state<Offers>();
  state.ordered = info->id;
  state.ordered_end = server.now() + secondsOf(info->expire);
  std::erase(state.skipped, info->id);
}

// offers on, offers off: whether they come by themselves.
ORDER("offers") { server.player.state<Offers>().come = words.next() == "on"; }

// until offer_over -60
MOMENT("offer_over") { return std::max(server.player.state<Offers>().ordered_end, timedAt(server.now()).second); }
