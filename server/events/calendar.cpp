// The calendar: each day's present can be had once, on that day or later.
#include "game/events/calendar/calendar_request.h"
#include "game/events/event_run.h"
#include "server/harbour.h"

ENDPOINT("/main/advent_collect", CalendarAdventCollectPost, CalendarAdventCollectPack) {
  auto& advent = *server.player.main.advent;
  if (server.player.level() < global().advent_open_level) throw Refusal("low_level");
  if (post.day < 1 || post.day > advent.day) throw Refusal("not_open");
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
