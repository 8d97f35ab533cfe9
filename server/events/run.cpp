#include "server/events/run.h"

#include "game/core/find.h"
#include "server/battle/state.h"
#include "server/common/leaderboards.h"
#include "server/common/useful_prizes.h"

STATE(run, EventRun);

namespace {
constexpr int offsetsLevel = 25;
constexpr const char *boxVideos = "event_box", *freeResets = "event_reset";

// The maps' material belongs to one pair of gloves; that of the other pairs waits here, by their number.
struct Materials {
  RECORD(Materials);
  FIELD(gloves, int) = 0;
  FIELD(put_by, List<uint64_t>);
};
STATE(materials, Materials);

void changeMaterial(Player& player, int gloves) {
  auto& state = player.state<Materials>();
  int before = std::exchange(state.gloves, gloves);
  if (before == gloves || before == 0) return;
  auto& inUse = stock(player, ResourceType::gloves_resource);
  state.put_by.resize(std::max<size_t>(state.put_by.size(), std::max(before, gloves) + 1));
  state.put_by[before] = std::exchange(inUse, state.put_by[gloves]);
}

ArtifactsData eventArtifact(const Player& player) {
  auto artifact = FindFirst(player.main.artifacts, &ArtifactsData::id, player.main.current_event->artifact_id);
  return artifact ? *artifact : ArtifactsData();
}

// What he had done by last Sunday.
struct EventScore {
  RECORD(EventScore);
  FIELD(boxes, uint64_t) = 0;
  FIELD(pulls, uint64_t) = 0;
};
STATE(event_score, EventScore);

// The whole event's board counts the week in which it is in progress. On its last day, a Monday, that week is over.
TopPack eventBoard(GameServer& server, Leaderboard kind, const Text& key, TopType day, TopType all) {
  auto top = boardFor(server, key, {{day, kind, Period::day}, {all, kind, Period::week}});
  if (const auto& event = *server.player.main.current_event;
      key == nameOf(all) && event.State() == EventState::ending) {
    const auto& before = server.player.state<EventScore>();
    auto score = (kind == Leaderboard::boxes ? before.boxes : before.pulls) + top.my_value;
    top = boardOfLast(server, kind, Period::week, static_cast<int64_t>(score));
    top.current_top = key;
    top.exp_time = event.exp_stamp;
  }
  top.list.resize(std::min<size_t>(top.list.size(), global().hunt_tops_limit));
  return top;
}
}  // namespace

void needEventOrEnding(GameServer& server, GameEventType kind) {
  const auto& event = *server.player.main.current_event;
  if (event.EventType() != kind || event.State() < EventState::inprogress) throw Refusal("no_event");
  const auto& rules = global();
  int level = kind == GameEventType::hunt   ? rules.hunt_open_level
              : kind == GameEventType::spin ? rules.spin_open_level
                                            : rules.moon_open_level;
  needLevel(server.player, level);
}

void needEvent(GameServer& server, GameEventType kind) {
  needEventOrEnding(server, kind);
  if (server.player.main.current_event->State() != EventState::inprogress) throw Refusal("no_event");
}

void needRun(GameServer& server, GameEventType kind) {
  needEvent(server, kind);
  if (!isRunOn(server)) throw Refusal("not_joined");
}

bool isRunOn(GameServer& server) { return server.now() < server.player.state<EventRun>().ends; }

int32_t beginRun(GameServer& server) {
  auto& ends = server.player.state<EventRun>().ends;
  ends = server.now() + global().hunt_expire_time_hours * hourSeconds;
  return secondsUntil(ends, server.now());
}

void tellRun(GameServer& server, EventRunPack& answer) {
  const auto& run = server.player.state<EventRun>();
  answer.not_joined = run.ends == 0;
  answer.event_expired = run.ends != 0 && !isRunOn(server);
  answer.exp_time = secondsUntil(run.ends, server.now());
  answer.box_exp = secondsLeft(Period::day, server.now());
  answer.free_open = run.boxes_won;
  answer.box_free_cnt = run.boxes_opened;
  answer.box_ads_cnt = answer.box_ads_day_cnt = usedToday(server.player, boxVideos);
  answer.reset_day_cnt = freeResetsUsed(server.player);
  answer.box_loot_dynamic = {.coins_dollar = amountNow(server, AwardType::coins),
                             .gadget_tokens_gold_dollar = amountNow(server, AwardType::gadget_tokens_gold),
                             .equipment_tokens_gold_dollar = amountNow(server, AwardType::equipment_tokens_gold)};
}

bool hasEventPass(const Player& player) { return player.main.current_event->event_pass[0] > 0; }
List<int32_t> eventPass(const Player& player) {
  return hasEventPass(player) ? player.main.current_event->event_pass : List<int32_t>{0, 0};
}
int freeResetsUsed(const Player& player) { return usedToday(player, freeResets); }

void payReset(GameServer& server, int price, int freeADay, PaidPack& answer) {
  bool isFree = hasEventPass(server.player) && freeResetsUsed(server.player) < freeADay;
  if (isFree) useToday(server.player, freeResets, freeADay);
  payRubies(server.player, isFree ? 0 : static_cast<uint64_t>(price), answer);
}

int fightLevel(const Player& player, int offset) {
  return std::max(player.level() + offset * player.level() / offsetsLevel, 1);
}

uint64_t amountNow(GameServer& server, AwardType type) { return roll(server, nameOf(type) + ":0")[0]->Value(); }

Awards fightPrizes(GameServer& server, const Text& prizes) {
  auto awards = roll(server, prizes);
  std::erase_if(awards, [&](const auto& award) { return !isWonInEvent(server.player.main, *award); });
  return awards;
}

void openEventBox(GameServer& server, const Text& way, List<Text> prizes, int price, int videosADay,
                  EventBoxOpenPack& answer) {
  auto& player = server.player;
  auto& run = player.state<EventRun>();
  auto type = enumOf(way, ChestOpenType::opened);
  BoxRules rules{.name = boxVideos, .prizes = std::move(prizes), .price = price, .videosADay = videosADay};
  rules.pack = global().hunt_box_pack_count;
  rules.hasFree = run.boxes_opened < run.boxes_won;
  auto awards = openBox(server, rules, type, answer);
  run.boxes_opened += type == ChestOpenType::free;
  int boxes = type == ChestOpenType::pack ? rules.pack : 1;
  count(server, Feat::box, static_cast<uint64_t>(boxes));
  append(awards, grant(server, useful(player, roll(server, fmt::format("artifact_part:{}", boxes)))));
  tellPrizes(player, awards, answer);
}

void tellPrizes(Player& player, Awards awards, EventBoxOpenPack& answer) {
  // The client makes these two awards itself.
  takeOut(awards, AwardType::artifact);
  answer.talent_points_add = static_cast<int32_t>(takeOut(awards, AwardType::talent_pts));
  answer.artifact = {eventArtifact(player).lvl, eventArtifact(player).val};
  answer.tal_pcs = static_cast<int64_t>(stock(player, ResourceType::tal_pcs));
  answer.prize_ret = addedUp(awards);
}

ENDPOINT("/hunt/tops", TopPost, TopPack) {
  answer = eventBoard(server, Leaderboard::boxes, post.key, TopType::boxop_day, TopType::boxop_all);
}
ENDPOINT("/moon/tops", TopPost, TopPack) {
  answer = eventBoard(server, Leaderboard::boxes, post.key, TopType::boxop_day, TopType::boxop_all);
}
ENDPOINT("/spin/tops", TopPost, TopPack) {
  answer = eventBoard(server, Leaderboard::pulls, post.key, TopType::spins_day, TopType::spins_all);
}

AT_END_OF(week) {
  auto& player = server.player;
  player.state<EventScore>() = {};
  if (ended + 1 < numberOf(Period::week, server.now())) return;
  player.state<EventScore>() = {.boxes = tally(player, Feat::box, Period::week),
                                .pulls = tally(player, Feat::pull, Period::week)};
}

// Events run from Thursday to Monday; what was won in one is forgotten before the next begins.
AS_TIME_PASSES {
  constexpr int64_t tuesday = daySeconds;
  if (numberOf(Period::week, before - tuesday) == numberOf(Period::week, now - tuesday)) return;
  server.player.state<EventRun>() = {};
  server.player.state<EventMapState>() = {};
  server.player.state<HuntState>() = {};
}

void updateGlovesMaterial(Player& player) {
  const auto& event = *player.main.current_event;
  if (event.EventType() == GameEventType::eventmap) changeMaterial(player, event.GlovesId());
}

FOR_MAIN {
  auto kind = answer.current_event->EventType();
  bool isWaiting = !isRunOn(server);
  answer.hunt_event_data = make<MainEventData>(MainEventData{.not_joined = isWaiting && kind == GameEventType::hunt});
  answer.moon_event_data =
      make<MainEventData>(MainEventData{.not_joined = isWaiting && kind == GameEventType::eventmap});
}

MOMENT("run_over") { return server.player.state<EventRun>().ends; }
