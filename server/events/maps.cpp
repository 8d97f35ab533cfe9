#include "server/events/maps.h"

#include "game/core/append_to.h"
#include "game/events/moon/moon_answers.h"
#include "server/battle/event_files.h"
#include "server/battle/state.h"
#include "server/events/run.h"

namespace {
constexpr int anomaliesPerEvent = 3;
constexpr int nodesPerAnomaly = 3;  // on the common path; on that of the event pass, the anomaly changes at each node
// The keywords of the events, in the order of AnomalyType: the first three anomalies after `none` belong to
// "moon", the next three to "mothership", and so on.
constexpr const char* eventsInOrder[] = {"moon", "mothership", "deep_mine", "zombie", "volcano", "bandits"};
constexpr auto tickets = ResourceType::event_tickets;

const List<Ptr<EventMapInfo>>& nodes(const Player& player) {
  return *config<EventMapsFile>().nodesOf(player.main.current_event->keyword);
}

template <class Pack>
void tellMap(Player& player, Pack& answer) {
  const auto& map = player.state<EventMapState>();
  const auto& run = player.state<EventRun>();
  answer.common_id = map.common_id;
  answer.eventpass_id = map.eventpass_id;
  answer.free_open = run.boxes_won;  // all free boxes that the player has won, also those already opened
  answer.box_free_cnt = run.boxes_opened;
  answer.reset_day_cnt = freeResetsUsed(player);
  answer.event_tickets = stock(player, tickets);

  for (const auto& node : nodes(player)) {
    auto anomaly = anomalyAt(player.main.current_event->keyword, *node);
    AppendTo(answer.anomalies, ',', std::to_string(static_cast<int>(anomaly)));
  }
}

template <class Pack>
void beginMap(GameServer& server, int newTickets, Pack& answer) {
  server.player.state<EventMapState>() = {};
  answer.event_tickets_add = static_cast<uint64_t>(newTickets);
  stock(server.player, tickets) += answer.event_tickets_add;
  answer.exp_time = beginRun(server);
  tellMap(server.player, answer);
}
}  // namespace

// For example, the common path of "moon" has the AnomalyTypes 1, 1, 1, 2, 2, 2, 3, 3, 3, 1 and so on. Its path
// for players with the event pass has 1, 2, 3, 1 and so on.
AnomalyType anomalyAt(const Text& event, const EventMapInfo& node) {
  auto eventIndex = std::ranges::find(eventsInOrder, event) - eventsInOrder;
  auto firstAnomaly = 1 + anomaliesPerEvent * eventIndex;

  int nodesBeforeChange = node.IsCommon() ? nodesPerAnomaly : 1;
  int changesBefore = (node.id - 1) / nodesBeforeChange;
  int indexInEvent = changesBefore % anomaliesPerEvent;
  return static_cast<AnomalyType>(firstAnomaly + indexInEvent);
}

// For each node, the client shows how many coins a victory brings. They depend only on the player's level.
static void tellCoins(GameServer& server, MoonPack& answer) {
  uint64_t coins = amountNow(server, AwardType::coins);
  for (const auto& node : nodes(server.player)) {
    auto* loot = answer.episodes_loot.Get(node->key);  // the field `common_1`, for example; null if there is none
    if (loot) loot->coins_dollar = coins;
  }
}

// "moon" is the name of the first event map, but these requests are for the maps of all events. The request
// "/moon" returns the map, and how much time the player has left for it.
ENDPOINT("/moon", NoForm, MoonPack) {
  needEventOrEnding(server, GameEventType::eventmap);
  tellRun(server, answer);  // how much time is left
  tellMap(server.player, answer);
  answer.gloves_resource = stock(server.player, ResourceType::gloves_resource);
  answer.event_pass = eventPass(server.player);
  tellCoins(server, answer);
}

ENDPOINT("/moon/join", NoForm, MoonJoinPack) {
  needEvent(server, GameEventType::eventmap);
  if (isRunOn(server)) throw Refusal("already_joined");
  beginMap(server, global().moon_start_event_tickets, answer);
  answer.gloves_resource = stock(server.player, ResourceType::gloves_resource);
}

// Lets the player begin the event's map again, for rubies or for free with an event pass. He also gets new event
// tickets.
ENDPOINT("/moon/reset", NoForm, MoonResetPack) {
  needRun(server, GameEventType::eventmap);
  bool wasFree = payReset(server, global().moon_reset_price, global().moon_event_pass_reset_day_count, answer);
  int newTickets = wasFree ? global().moon_event_pass_free_event_tickets : global().moon_start_event_tickets;
  beginMap(server, newTickets, answer);
}

ENDPOINT("/moon/buy_event_tickets", NoForm, MoonBuyResourcePack) {
  needEvent(server, GameEventType::eventmap);
  payRubies(server.player, static_cast<uint64_t>(global().moon_event_tickets_buy_price), answer);
  answer.add_event_tickets = static_cast<uint64_t>(global().moon_event_tickets_buy_count);
  stock(server.player, tickets) += answer.add_event_tickets;
}

ENDPOINT("/moon/box_open", MoonBoxOpenPost, MoonBoxOpenPack) {
  needEventOrEnding(server, GameEventType::eventmap);
  const auto& rules = global();
  openEventBox(server, post.method,
               {.prizes = rules.moon_boxes_loot,
                .price = rules.moon_box_open_ruby_price,
                .videosADay = rules.moon_box_ads_day_cnt},
               answer);
}

// nodes N [M]: lets the player join the present event map, and sets how many nodes he has won: N on the common
// path, and M on the path for players with an event pass.
ORDER("nodes") {
  needEvent(server, GameEventType::eventmap);
  if (!isRunOn(server)) {
    MoonJoinPack unusedAnswer;  // the client calls all event maps "moon"
    beginMap(server, global().moon_start_event_tickets, unusedAnswer);
  }

  // On each path, the nodes have the ids 1, 2, 3 and so on. The state holds the ids of the last ones he has won.
  auto& state = server.player.state<EventMapState>();
  state.common_id = static_cast<int>(words.number());
  state.eventpass_id = words.isOver() ? 0 : static_cast<int>(words.number());
}
