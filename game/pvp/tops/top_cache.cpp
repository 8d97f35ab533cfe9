/*
 * Serves leaderboards from memory until they are over, and reports to analytics which one was
 * opened.
 */
#include "game/pvp/tops/top_cache.h"

#include "game/core/analytics/event_controller.h"
#include "game/pvp/tops/top_answers.h"

Task<Ptr<TopPack>> TopCache::Get(TopType type) {
  auto cached = _packs.find(type);
  bool isValid = cached != _packs.end() && !cached->second->IsOver();
  if (isValid) co_return cached->second;

  auto pack = co_await _fetch(type);
  // A failed request stores nothing, so the next call tries again.
  if (pack) _packs[type] = pack;
  co_return pack;
}

void ReportTopOpened(const Text& prefix, TopType type, const TopPack& pack, const Text& ownId) {
  auto ownEntry = pack.GetById(ownId);
  // Place 0 reports that `ownId` isn't in the list.
  int ownPlace = ownEntry ? ownEntry->Place : 0;
  EventController::TopAction.report(TopStatData::ActionType::open, prefix + nameOf(type), ownPlace);
}
