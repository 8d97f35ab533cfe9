#include "server/events/run.h"

#include "game/core/find.h"
#include "server/common/leaderboards.h"
#include "server/common/useful_prizes.h"
#include "server/events/hunt.h"
#include "server/events/maps.h"

STATE(run, EventRun);

namespace {
constexpr int levelOfOffsets = 25;  // the settings give the opponents' levels for a player of this level

// The names by which useToday() counts the videos for boxes and the free resets of an event.
constexpr const char* boxVideos = "event_box";
constexpr const char* freeResets = "event_reset";

// Each event with a map has material for its own pair of gloves. The player's stock holds only the material of the
// present event. The material for the other gloves is kept here until their event comes back.
struct Materials {
  RECORD(Materials);
  FIELD(gloves, int) = 0;         // the id of the gloves whose material is in the stock
  FIELD(put_by, List<uint64_t>);  // the material for the other gloves; the index is the id of the gloves
};
STATE(materials, Materials);

// Called when an event with other gloves begins. Puts aside the material for the old gloves, which is in the
// player's stock. Fills the stock with the material for the new gloves that he has kept from an earlier event.
void changeMaterial(Player& player, int newGloves) {
  auto& state = player.state<Materials>();
  int oldGloves = state.gloves;
  state.gloves = newGloves;
  if (oldGloves == newGloves) return;

  bool isFirstEvent = oldGloves == 0;
  if (isFirstEvent) return;                // the material in the stock already belongs to the new gloves

  auto& lastStockOf = state.put_by;
  size_t neededSize = std::max(oldGloves, newGloves) + 1;
  lastStockOf.resize(std::max(lastStockOf.size(), neededSize));

  auto& inStock = stock(player, ResourceType::gloves_resource);
  lastStockOf[oldGloves] = inStock;
  inStock = lastStockOf[newGloves];
}

// Gives the player a part of the event's artifact for each opened box, until the artifact is complete.
Awards grantArtifactParts(GameServer& server, int count) {
  auto parts = roll(server, fmt::format("artifact_part:{}", count));
  return grant(server, useful(server.player, parts));
}

// Returns the player's level and parts of the event's artifact.
ArtifactsData eventArtifact(const Player& player) {
  auto artifact = FindFirst(player.main.artifacts, &ArtifactsData::id, player.main.current_event->artifact_id);
  return artifact ? *artifact : ArtifactsData();
}

// The player's scores in the week of an event, from Monday to Sunday. The leaderboards of the event still show them
// on the following Monday.
struct EventScore {
  RECORD(EventScore);
  FIELD(boxes, uint64_t) = 0;  // opened boxes
  FIELD(pulls, uint64_t) = 0;  // spins
};
STATE(event_score, EventScore);

// Returns the leaderboard of the whole event on its last day. Events run from Thursday to Monday, so this is the
// day after the end of a week. The other players have the scores of that week.
TopPack boardOfEndingEvent(GameServer& server, Leaderboard kind, uint64_t scoreOfMonday) {
  // The player can still open boxes and spin on Monday, which counts for the event, too.
  const auto& untilSunday = server.player.state<EventScore>();
  uint64_t scoreUntilSunday = kind == Leaderboard::boxes ? untilSunday.boxes : untilSunday.pulls;
  auto score = static_cast<int64_t>(scoreUntilSunday + scoreOfMonday);

  auto top = boardOfLast(server, kind, Period::week, score);
  top.exp_time = server.player.main.current_event->exp_stamp;
  return top;
}

// Returns today's leaderboard of the event if `key` is the name of `todayKey`. Returns the leaderboard of the whole
// event if it is the name of `wholeEventKey`.
TopPack eventBoard(GameServer& server, Leaderboard kind, const Text& key, TopType todayKey, TopType wholeEventKey) {
  auto top = boardFor(server, key, {{todayKey, kind, Period::day}, {wholeEventKey, kind, Period::week}});

  bool isForWholeEvent = key == nameOf(wholeEventKey);
  bool isEnding = server.player.main.current_event->State() == EventState::ending;
  if (isForWholeEvent && isEnding) {
    uint64_t scoreOfMonday = top.my_value;  // the score of the new week, which has only this day
    top = boardOfEndingEvent(server, kind, scoreOfMonday);
    top.current_top = key;
  }
  top.list.resize(std::min<size_t>(top.list.size(), global().hunt_tops_limit));
  return top;
}
}  // namespace

// Returns the level from which players can take part in this kind of event.
static int openingLevel(GameEventType kind) {
  if (kind == GameEventType::hunt) return global().hunt_open_level;
  if (kind == GameEventType::spin) return global().spin_open_level;
  return global().moon_open_level;
}

void needEventOrEnding(GameServer& server, GameEventType kind) {
  const auto& event = *server.player.main.current_event;
  if (event.EventType() != kind || event.State() < EventState::inprogress) throw Refusal("no_event");
  needLevel(server.player, openingLevel(kind));
}

void needEvent(GameServer& server, GameEventType kind) {
  needEventOrEnding(server, kind);
  if (server.player.main.current_event->State() != EventState::inprogress) throw Refusal("no_event");
}

void needRun(GameServer& server, GameEventType kind) {
  needEvent(server, kind);
  if (!hasTimeInEvent(server)) throw Refusal("not_joined");
}

bool hasTimeInEvent(GameServer& server) { return server.now() < server.player.state<EventRun>().ends; }

int32_t beginRun(GameServer& server) {
  auto& ends = server.player.state<EventRun>().ends;
  ends = server.now() + global().hunt_expire_time_hours * hourSeconds;
  return secondsUntil(ends, server.now());
}

void tellRun(GameServer& server, EventRunPack& answer) {
  const auto& run = server.player.state<EventRun>();
  bool hasJoined = run.ends != 0;
  answer.not_joined = !hasJoined;
  answer.event_expired = hasJoined && !hasTimeInEvent(server);
  answer.exp_time = secondsUntil(run.ends, server.now());
  answer.box_exp = secondsLeft(Period::day, server.now());
  answer.free_open = run.boxes_won;        // all free boxes that the player has won, also those already opened
  answer.box_free_cnt = run.boxes_opened;
  answer.box_ads_cnt = usedToday(server.player, boxVideos);
  answer.box_ads_day_cnt = answer.box_ads_cnt;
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

bool payReset(GameServer& server, int price, int freeADay, PaidPack& answer) {
  bool isFree = hasEventPass(server.player) && freeResetsUsed(server.player) < freeADay;
  if (isFree) useToday(server.player, freeResets, freeADay);
  payRubies(server.player, isFree ? 0 : static_cast<uint64_t>(price), answer);
  return isFree;
}

int fightLevel(const Player& player, int offset) {
  int offsetNow = offset * player.level() / levelOfOffsets;
  return std::max(player.level() + offsetNow, 1);
}

uint64_t amountNow(GameServer& server, AwardType type) {
  auto awards = roll(server, nameOf(type) + ":0");  // for the amount 0, the level decides
  return awards[0]->Value();
}

Awards fightPrizes(GameServer& server, const Text& prizes) {
  auto awards = roll(server, prizes);
  std::erase_if(awards, [&](const auto& award) { return !isWonInEvent(server.player.main, *award); });
  return awards;
}

void openEventBox(GameServer& server, const Text& way, const EventBoxes& boxes, EventBoxOpenPack& answer) {
  auto& run = server.player.state<EventRun>();
  bool hasFreeBox = run.boxes_opened < run.boxes_won;      // both numbers count only free boxes
  auto openType = wayToOpen(way);

  BoxRules rules{.videosKey = boxVideos,
                 .prizes = boxes.prizes,
                 .price = boxes.price,
                 .videosADay = boxes.videosADay,
                 .pack = global().hunt_box_pack_count,  // for all events, in spite of its name
                 .hasFree = hasFreeBox};
  auto awards = openBox(server, rules, openType, answer);
  if (openType == ChestOpenType::free) ++run.boxes_opened;

  int boxCount = openType == ChestOpenType::pack ? rules.pack : 1;
  count(server, Feat::box, static_cast<uint64_t>(boxCount));
  append(awards, grantArtifactParts(server, boxCount));
  tellPrizes(server.player, awards, answer);
}

void tellPrizes(Player& player, Awards awards, EventBoxOpenPack& answer) {
  // The client finds a new level of the artifact, and new talent points, in fields of their own. So `awards` must
  // not contain them.
  takeOut(awards, AwardType::artifact);
  answer.talent_points_add = static_cast<int32_t>(takeOut(awards, AwardType::talent_pts));
  auto artifact = eventArtifact(player);
  answer.artifact = {artifact.lvl, artifact.val};
  answer.tal_pcs = static_cast<int64_t>(stock(player, ResourceType::tal_pcs));
  answer.prize_ret = addedUp(awards);
}

ENDPOINT("/hunt/tops", GameServer& server, const TopPost& post, TopPack& answer) {
  answer = eventBoard(server, Leaderboard::boxes, post.key, TopType::boxop_day, TopType::boxop_all);
}
ENDPOINT("/moon/tops", GameServer& server, const TopPost& post, TopPack& answer) {
  answer = eventBoard(server, Leaderboard::boxes, post.key, TopType::boxop_day, TopType::boxop_all);
}
ENDPOINT("/spin/tops", GameServer& server, const TopPost& post, TopPack& answer) {
  answer = eventBoard(server, Leaderboard::pulls, post.key, TopType::spins_day, TopType::spins_all);
}

// Saves the scores that the player had in the week of an event, because the event's leaderboards still show them on
// the Monday after it. `ended` is the week in which he has last played. If that was before last week, his scores of
// last week are 0.
AT_END_OF(week, GameServer& server, int64_t ended) {
  // tally() still returns the counts of the ended week here.
  auto& player = server.player;
  EventScore scoreOfEndedWeek{.boxes = tally(player, Feat::box, Period::week),
                              .pulls = tally(player, Feat::pull, Period::week)};

  int64_t lastWeek = numberOf(Period::week, server.now()) - 1;
  bool hasPlayedLastWeek = ended >= lastWeek;
  player.state<EventScore>() = hasPlayedLastWeek ? scoreOfEndedWeek : EventScore();
}

// Deletes the player's progress in the old event on Tuesday. Events run from Thursday to Monday.
AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  constexpr int64_t mondayToTuesday = daySeconds;
  auto weekFromTuesday = [](int64_t moment) { return numberOf(Period::week, moment - mondayToTuesday); };
  if (weekFromTuesday(before) == weekFromTuesday(now)) return;

  server.player.state<EventRun>() = {};
  server.player.state<EventMapState>() = {};
  server.player.state<HuntState>() = {};
}

void updateGlovesMaterial(Player& player) {
  const auto& event = *player.main.current_event;
  if (event.EventType() == GameEventType::eventmap) changeMaterial(player, event.GlovesId());
}

// Adds to each answer of "/main" whether the player can join the event.
FOR_MAIN(GameServer& server, MainPack& answer) {
  auto kind = answer.current_event->EventType();
  bool canJoinHunt = !hasTimeInEvent(server) && kind == GameEventType::hunt;
  bool canJoinMap = !hasTimeInEvent(server) && kind == GameEventType::eventmap;
  answer.hunt_event_data = make<MainEventData>(MainEventData{.not_joined = canJoinHunt});
  answer.moon_event_data = make<MainEventData>(MainEventData{.not_joined = canJoinMap});
}

// The test order `until run_over` lets time pass until the player's time for the event ends.
MOMENT("run_over", GameServer& server, OrderWords&) { return server.player.state<EventRun>().ends; }
