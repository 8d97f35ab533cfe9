#include "server/events/maps.h"

#include "game/core/append_to.h"
#include "game/events/moon/moon_answers.h"
#include "server/battle/event_files.h"
#include "server/battle/state.h"
#include "server/events/run.h"

namespace {
constexpr int anomaliesPerEvent = 3;
constexpr int nodesPerAnomaly = 3;  // on the common path; on the other path, the anomaly changes at each node
// The keywords of the events, in the order of AnomalyType. After `none`, this enum has three anomalies for "moon",
// three for "mothership", and so on.
constexpr const char* eventsInOrder[] = {"moon", "mothership", "deep_mine", "zombie", "volcano", "bandits"};
constexpr auto tickets = ResourceType::event_tickets;

// Returns the nodes of the present event's map.
const List<Ptr<EventMapInfo>>& nodes(const Player& player) {
  return *config<EventMapsFile>().nodesOf(player.main.current_event->keyword);
}

// Writes the player's progress on the map, and the anomaly of each node, to the answer.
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

// Lets the player begin the event's map with this many new tickets, and fills the answer.
template <class Pack>
void beginMap(GameServer& server, int newTickets, Pack& answer) {
  server.player.state<EventMapState>() = {};
  answer.event_tickets_add = static_cast<uint64_t>(newTickets);
  stock(server.player, tickets) += answer.event_tickets_add;
  answer.exp_time = beginRun(server);
  tellMap(server.player, answer);
}
}  // namespace

// On the common path, each anomaly comes at three nodes in a row, and then the next one. On the path for players
// with the event pass, the anomaly changes at each node.
AnomalyType anomalyAt(const Text& event, const EventMapInfo& node) {
  auto eventIndex = std::ranges::find(eventsInOrder, event) - eventsInOrder;
  auto firstAnomaly = 1 + anomaliesPerEvent * eventIndex;

  int nodesBeforeChange = node.IsCommon() ? nodesPerAnomaly : 1;
  int changesBefore = (node.id - 1) / nodesBeforeChange;
  int indexInEvent = changesBefore % anomaliesPerEvent;
  return static_cast<AnomalyType>(firstAnomaly + indexInEvent);
}

// Tells the client for each node how many coins a victory brings. They depend only on the player's level.
static void tellCoins(GameServer& server, MoonPack& answer) {
  uint64_t coins = amountNow(server, AwardType::coins);
  for (const auto& node : nodes(server.player)) {
    auto* loot = answer.episodes_loot.Get(node->key);  // the field `common_1`, for example; null if there is none
    if (loot) loot->coins_dollar = coins;
  }
}

// Returns the map of the present event, and how much time the player has left for it. "moon" was the first event
// with a map, and so all requests for such maps have this name.
ENDPOINT("/moon", GameServer& server, const NoForm&, MoonPack& answer) {
  needEventOrEnding(server, GameEventType::eventmap);
  tellRun(server, answer);  // how much time is left
  tellMap(server.player, answer);
  answer.gloves_resource = stock(server.player, ResourceType::gloves_resource);
  answer.event_pass = eventPass(server.player);
  tellCoins(server, answer);
}

ENDPOINT("/moon/join", GameServer& server, const NoForm&, MoonJoinPack& answer) {
  needEvent(server, GameEventType::eventmap);
  if (hasTimeInEvent(server)) throw Refusal("already_joined");
  beginMap(server, global().moon_start_event_tickets, answer);
  answer.gloves_resource = stock(server.player, ResourceType::gloves_resource);
}

// Lets the player begin the event's map again and gives him new event tickets. This costs rubies, but is sometimes
// free with an event pass.
ENDPOINT("/moon/reset", GameServer& server, const NoForm&, MoonResetPack& answer) {
  needRun(server, GameEventType::eventmap);
  bool wasFree = payReset(server, global().moon_reset_price, global().moon_event_pass_reset_day_count, answer);
  int newTickets = wasFree ? global().moon_event_pass_free_event_tickets : global().moon_start_event_tickets;
  beginMap(server, newTickets, answer);
}

ENDPOINT("/moon/buy_event_tickets", GameServer& server, const NoForm&, MoonBuyResourcePack& answer) {
  needEvent(server, GameEventType::eventmap);
  payRubies(server.player, static_cast<uint64_t>(global().moon_event_tickets_buy_price), answer);
  answer.add_event_tickets = static_cast<uint64_t>(global().moon_event_tickets_buy_count);
  stock(server.player, tickets) += answer.add_event_tickets;
}

ENDPOINT("/moon/box_open", GameServer& server, const MoonBoxOpenPost& post, MoonBoxOpenPack& answer) {
  needEventOrEnding(server, GameEventType::eventmap);
  const auto& rules = global();
  openEventBox(server, post.method,
               {.prizes = rules.moon_boxes_loot,
                .price = rules.moon_box_open_ruby_price,
                .videosADay = rules.moon_box_ads_day_cnt},
               answer);
}

// The test order `nodes N [M]` lets the player join the present event with a map, and sets how many nodes he has
// won: N on the common path, and M on the path for players with the event pass.
ORDER("nodes", GameServer& server, OrderWords& words) {
  needEvent(server, GameEventType::eventmap);
  bool isTakingPart = hasTimeInEvent(server);
  if (!isTakingPart) {
    MoonJoinPack unusedAnswer;  // all events with a map use this record, not only "moon"
    beginMap(server, global().moon_start_event_tickets, unusedAnswer);
  }

  // On each path, the nodes have the ids 1, 2, 3 and so on. So the number of won nodes is the id of the last one.
  auto& state = server.player.state<EventMapState>();
  state.common_id = static_cast<int>(words.number());
  state.eventpass_id = words.isOver() ? 0 : static_cast<int>(words.number());
}
