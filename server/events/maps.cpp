#include "server/events/maps.h"

#include "game/core/append_to.h"
#include "game/events/moon/moon_answers.h"
#include "server/battle/event_files.h"
#include "server/battle/state.h"
#include "server/events/run.h"

namespace {
constexpr int nodesPerAnomaly = 3, anomaliesPerEvent = 3;
constexpr const char* eventsByAnomalies[] = {"moon", "mothership", "deep_mine", "zombie", "volcano", "bandits"};
constexpr auto tickets = ResourceType::event_tickets;

const List<Ptr<EventMapInfo>>& nodes(const Player& player) {
  return *config<EventMapsFile>().nodesOf(player.main.current_event->keyword);
}

template <class Pack>
void tellMap(Player& player, Pack& answer) {
  answer.common_id = player.state<EventMapState>().common_id;
  answer.eventpass_id = player.state<EventMapState>().eventpass_id;
  answer.free_open = player.state<EventRun>().boxes_won;
  answer.box_free_cnt = player.state<EventRun>().boxes_opened;
  answer.reset_day_cnt = freeResetsUsed(player);
  answer.event_tickets = stock(player, tickets);
  for (const auto& node : nodes(player))
    AppendTo(answer.anomalies, ',',
             std::to_string(static_cast<int>(anomalyAt(player.main.current_event->keyword, *node))));
}

template <class Pack>
void beginWay(GameServer& server, int newTickets, Pack& answer) {
  server.player.state<EventMapState>() = {};
  stock(server.player, tickets) += answer.event_tickets_add = static_cast<uint64_t>(newTickets);
  answer.exp_time = beginRun(server);
  tellMap(server.player, answer);
}
}  // namespace

AnomalyType anomalyAt(const Text& event, const EventMapInfo& node) {
  auto first = anomaliesPerEvent * (std::ranges::find(eventsByAnomalies, event) - eventsByAnomalies);
  return static_cast<AnomalyType>(1 + first +
                                  (node.id - 1) / (node.IsCommon() ? nodesPerAnomaly : 1) % anomaliesPerEvent);
}

ENDPOINT("/moon", NoForm, MoonPack) {
  needEventOrEnding(server, GameEventType::eventmap);
  tellRun(server, answer);
  tellMap(server.player, answer);
  answer.gloves_resource = stock(server.player, ResourceType::gloves_resource);
  answer.event_pass = eventPass(server.player);
  for (const auto& node : nodes(server.player))
    if (auto* loot = answer.episodes_loot.Get(node->key)) loot->coins_dollar = amountNow(server, AwardType::coins);
}

ENDPOINT("/moon/join", NoForm, MoonJoinPack) {
  needEvent(server, GameEventType::eventmap);
  if (isRunOn(server)) throw Refusal("already_joined");
  beginWay(server, global().moon_start_event_tickets, answer);
  answer.gloves_resource = stock(server.player, ResourceType::gloves_resource);
}

// One that is paid for brings as many tickets as joining; the pass's free one brings the pass's.
ENDPOINT("/moon/reset", NoForm, MoonResetPack) {
  needRun(server, GameEventType::eventmap);
  int freeBefore = freeResetsUsed(server.player);
  payReset(server, global().moon_reset_price, global().moon_event_pass_reset_day_count, answer);
  bool wasFree = freeResetsUsed(server.player) > freeBefore;
  beginWay(server, wasFree ? global().moon_event_pass_free_event_tickets : global().moon_start_event_tickets, answer);
}

ENDPOINT("/moon/buy_event_tickets", NoForm, MoonBuyResourcePack) {
  needEvent(server, GameEventType::eventmap);
  payRubies(server.player, static_cast<uint64_t>(global().moon_event_tickets_buy_price), answer);
  stock(server.player, tickets) += answer.add_event_tickets =
      static_cast<uint64_t>(global().moon_event_tickets_buy_count);
}

ENDPOINT("/moon/box_open", MoonBoxOpenPost, MoonBoxOpenPack) {
  needEventOrEnding(server, GameEventType::eventmap);
  const auto& rules = global();
  openEventBox(server, post.method, rules.moon_boxes_loot, rules.moon_box_open_ruby_price, rules.moon_box_ads_day_cnt,
               answer);
}

// nodes N [M]: he has joined the map that is on, and won N nodes of its way and M of the pass's.
ORDER("nodes") {
  needEvent(server, GameEventType::eventmap);
  MoonJoinPack joined;
  if (!isRunOn(server)) beginWay(server, global().moon_start_event_tickets, joined);
  auto& state = server.player.state<EventMapState>();
  state.common_id = static_cast<int>(words.number());
  state.eventpass_id = words.isOver() ? 0 : static_cast<int>(words.number());
}
