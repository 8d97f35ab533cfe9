// The calendar: announced for a day, open for three weeks, and ending for a day. Each day's present can be had once, on
// that day or later.
#include "game/core/append_to.h"
#include "game/events/calendar/calendar_request.h"
#include "game/events/event_run.h"
#include "server/common.h"
#include "server/timetable.h"

namespace {
constexpr int64_t windows = 21, firstAnnouncement = 18 * daySeconds;

// By EventState, when each state begins, and when the last one ends.
constexpr int64_t starts[] = {0, 0, daySeconds, (1 + windows) * daySeconds, (2 + windows) * daySeconds};
constexpr Rhythm calendar{starts[std::size(starts) - 1], firstAnnouncement};
}  // namespace

AS_TIME_PASSES {
  auto& advent = *server.player.main.advent;
  if (calendar.number(before) != calendar.number(now)) advent.collected.clear();
  auto since = now - calendar.start(now);
  auto next = std::ranges::upper_bound(starts, since);
  advent.state = nameOf(static_cast<EventState>(next - starts - 1));
  advent.day = static_cast<int32_t>(std::min(since / daySeconds, windows));
  advent.exp = secondsUntil(calendar.start(now) + *next, now);
  advent.exp_day = secondsLeft(Period::day, now);
}

// until calendar announce
MOMENT("calendar") {
  auto since = starts[static_cast<int>(words.choice<EventState>())];
  return calendar.next(server.now() - since) + since;
}

ENDPOINT("/main/advent_collect", CalendarAdventCollectPost, CalendarAdventCollectPack) {
  auto& advent = *server.player.main.advent;
  needLevel(server.player, global().advent_open_level);
  if (advent.State() != EventState::inprogress || post.day < 1 || post.day > advent.day) throw Refusal("not_open");
  if (StringExtensions::ToInts(advent.collected, ',').has(post.day)) throw Refusal("collected");
  AppendTo(advent.collected, ',', std::to_string(post.day));
  auto awards = grant(server, gift(server, "calendar", post.day));
  answer.coins_add = takeOut(awards, AwardType::coins);
  answer.gadgets_tokens_add = takeOut(awards, AwardType::gadget_tokens);
  answer.equipment_tokens_add = takeOut(awards, AwardType::equipment_tokens);
  answer.ruby_add = takeOut(awards, AwardType::ruby);
  answer.arena_tickets_add = takeOut(awards, AwardType::tickets);
  for (const auto& award : awards) {
    if (award->AwardType == AwardType::booster) answer.booster_add = award->keyword;
    if (award->AwardType == AwardType::gadget) answer.gagdet_item = award->data;
  }
}
