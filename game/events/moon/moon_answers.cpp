/*
 * Keeps the player's state in the event. Init() stamps the times of a loaded pack, and the answers
 * to a join or a reset are copied into it, with their common part in BeginRun(). EpisodesLoot
 * finds its loot by field name.
 */
#include "game/events/moon/moon_answers.h"

#include "engine/core/clock.h"
#include "game/core/countdown.h"
#include "game/core/field_named.h"
#include "game/core/string_extensions.h"

DESCRIBE(EpisodesLoot);
DESCRIBE(MoonPack);
DESCRIBE(MoonJoinPack);
DESCRIBE(MoonResetPack);
DESCRIBE(MoonBuyResourcePack);
DESCRIBE(MoonBoxOpenPost);
DESCRIBE(MoonBoxOpenPack);

LootData* EpisodesLoot::Get(std::string_view key) { return FieldNamed<LootData>(*this, key); }

uint64_t EpisodesLoot::GetCoinsByKey(std::string_view key) const {
  const auto* loot = FieldNamed<LootData>(*this, key);
  // A key without a matching field counts as no coins.
  return loot ? loot->coins_dollar : 0;
}

void MoonPack::Init() {
  StampTime();
  // GetBoxExpTime() counts box_exp from here. A join or reset copies no box_exp, and so leaves
  // this time alone.
  _startBoxTime = gameClock.real;
}

int32_t MoonPack::GetBoxExpTime() const { return SecondsLeft(box_exp, _startBoxTime); }

int32_t MoonPack::GetAnomaliesByIndex(int index) const {
  List<int> types = StringExtensions::ToInts(anomalies, ',');
  return ListExtensions::GetByIndex(types, index);
}

// A template, because the two answers are separate types with the same field names.
template <class Pack>
void MoonPack::BeginRun(const Pack& answer) {
  exp_time = answer.exp_time;
  common_id = answer.common_id;
  eventpass_id = answer.eventpass_id;
  reset_day_cnt = answer.reset_day_cnt;
  event_tickets = answer.event_tickets;
  anomalies = answer.anomalies;
  StampTime();
}

void MoonPack::SetFromJoin(const MoonJoinPack& join) {
  not_joined = false;
  event_expired = false;
  gloves_resource = join.gloves_resource;
  BeginRun(join);
}

void MoonPack::SetFromReset(const MoonResetPack& reset) {
  free_open = reset.free_open;
  box_free_cnt = reset.box_free_cnt;
  BeginRun(reset);
}
