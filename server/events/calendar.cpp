// The calendar event. It is announced for a day, runs for three weeks, and is then shown as ending for one more
// day. There is a gift for each of its 21 days, which the player can take on this day or later.
#include "game/core/append_to.h"
#include "game/events/calendar/calendar_request.h"
#include "game/events/event_run.h"
#include "server/common.h"
#include "server/timetable.h"

namespace {
constexpr int64_t days = 21;
constexpr int64_t firstAnnouncement = 18 * daySeconds;  // in seconds since 1970

// When each EventState begins, in seconds after the announcement. The last number is the end of the event. The
// first state, `none`, takes no time, because the next calendar is announced as soon as one has ended.
constexpr int64_t stateStarts[] = {0, 0, daySeconds, (1 + days) * daySeconds, (2 + days) * daySeconds};
constexpr int64_t eventLength = stateStarts[std::size(stateStarts) - 1];

constexpr Rhythm calendar{eventLength, firstAnnouncement};
}  // namespace

AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  auto& advent = *server.player.main.advent;
  bool isNewCalendar = calendar.number(before) != calendar.number(now);
  if (isNewCalendar) advent.collected.clear();

  int64_t elapsed = now - calendar.start(now);
  auto nextState = std::ranges::upper_bound(stateStarts, elapsed);         // the first state that hasn't begun yet
  advent.state = nameOf(static_cast<EventState>(nextState - stateStarts - 1));
  advent.day = static_cast<int32_t>(std::min(elapsed / daySeconds, days));
  advent.exp = secondsUntil(calendar.start(now) + *nextState, now);
  advent.exp_day = secondsLeft(Period::day, now);
}

// The test order `until calendar STATE` lets time pass until the calendar next reaches this EventState, for
// example `announce`.
MOMENT("calendar", GameServer& server, OrderWords& words) {
  auto state = words.choice<EventState>();
  int64_t stateStart = stateStarts[static_cast<int>(state)];
  return calendar.next(server.now() - stateStart) + stateStart;
}

// Writes the awards to the answer, which has a field for each kind.
static void tellAwards(const Awards& awards, CalendarAdventCollectPack& answer) {
  for (const auto& award : awards) {
    switch (award->AwardType) {
      case AwardType::coins: answer.coins_add += award->Value(); break;
      case AwardType::gadget_tokens: answer.gadgets_tokens_add += award->Value(); break;
      case AwardType::equipment_tokens: answer.equipment_tokens_add += award->Value(); break;
      case AwardType::ruby: answer.ruby_add += award->Value(); break;
      case AwardType::tickets: answer.arena_tickets_add += award->Value(); break;
      case AwardType::booster: answer.booster_add = award->keyword; break;
      case AwardType::gadget: answer.gagdet_item = award->data; break;  // the client misspells this name
      default: break;                      // the calendar has no other gifts
    }
  }
}

// Gives the player the calendar's gift for one day.
ENDPOINT("/main/advent_collect", GameServer& server, const CalendarAdventCollectPost& post,
         CalendarAdventCollectPack& answer) {
  auto& advent = *server.player.main.advent;
  needLevel(server.player, global().advent_open_level);
  if (advent.State() != EventState::inprogress) throw Refusal("not_open");

  int today = advent.day;                  // 1 is the first day of the calendar
  if (post.day < 1 || post.day > today) throw Refusal("not_open");

  bool isCollected = StringExtensions::ToInts(advent.collected, ',').has(post.day);
  if (isCollected) throw Refusal("collected");
  AppendTo(advent.collected, ',', std::to_string(post.day));
  tellAwards(grant(server, gift(server, "calendar", post.day)), answer);
}
