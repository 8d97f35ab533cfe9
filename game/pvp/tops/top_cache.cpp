#include "game/pvp/tops/top_cache.h"

#include "game/core/analytics/event_controller.h"
#include "game/pvp/tops/top_answers.h"

Task<Ptr<TopPack>> TopCache::Get(TopType type) {
  if (auto kept = _packs.find(type); kept != _packs.end() && !kept->second->IsOver()) co_return kept->second;
  auto pack = co_await _fetch(type);
  if (pack) _packs[type] = pack;
  co_return pack;
}

void ReportTopOpened(const Text& prefix, TopType type, const TopPack& pack, const Text& ownId) {
  auto own = pack.GetById(ownId);
  EventController::TopAction.report(TopStatData::ActionType::open, prefix + nameOf(type), own ? own->Place : 0);
}
