#include "game/events/event_settings.h"

#include "game/config/app_settings.h"
#include "game/events/game_event_controller.h"

namespace {
// A level or a price that no player can reach. Used as the necessary level if there is no event, and as the price of
// a reset if the event has no resets.
constexpr int unreachable = INT32_MAX;

constexpr int defaultTopsLimit = 50;

const GlobalSettingData& Global() { return *AppSettings::Global(); }
bool IsSpinEvent() { return GameEventController::EventType() == GameEventType::spin; }

// Chooses the value for the current event: `hunt` for a hunt, `eventmap` for a map event, and otherwise `other`.
template <class T>
T ByKind(const T& hunt, const T& eventmap, const T& other = {}) {
  switch (GameEventController::EventType()) {
    case GameEventType::hunt: return hunt;
    case GameEventType::eventmap: return eventmap;
    default: return other;
  }
}
}  // namespace

int EventSettings::OpenLevel() {
  if (IsSpinEvent()) return Global().spin_open_level;
  return ByKind(Global().hunt_open_level, Global().moon_open_level, unreachable);
}

int EventSettings::ResetPrice() { return ByKind(Global().hunt_reset_price, Global().moon_reset_price, unreachable); }

int EventSettings::FreeResetsADay() {
  return ByKind(Global().hunt_event_pass_reset_day_count, Global().moon_event_pass_reset_day_count);
}

ResourceType EventSettings::ResourceEvent() {
  return ByKind(ResourceType::hunt_tokens, ResourceType::event_tickets, ResourceType::none);
}

int EventSettings::ResourceEventBuyCount() {
  return ByKind(Global().hunt_tokens_buy_count, Global().moon_event_tickets_buy_count);
}

int EventSettings::ResourceEventBuyPrice() {
  return ByKind(Global().hunt_tokens_buy_price, Global().moon_event_tickets_buy_price);
}

int EventSettings::BoxOpenAdsCount() {
  return ByKind(Global().hunt_box_open_ads_count, Global().moon_box_open_ads_count);
}

int EventSettings::BoxAdsDayCount() { return ByKind(Global().hunt_box_ads_day_cnt, Global().moon_box_ads_day_cnt); }

int EventSettings::BoxRefreshRubyPrice() {
  return ByKind(Global().hunt_box_refresh_ruby_price, Global().moon_box_refresh_ruby_price);
}

int EventSettings::BoxRubyPrice() {
  return ByKind(Global().hunt_box_open_ruby_price, Global().moon_box_open_ruby_price);
}

List<Text> EventSettings::BoxesLoot() { return ByKind(Global().hunt_boxes_loot, Global().moon_boxes_loot); }

int EventSettings::GlovesPartLimit(int lvl) {
  List<int> limits = ByKind(Global().hunt_gold_parts_limits, Global().moon_gloves_resource_limits);
  return ListExtensions::GetByIndex(limits, lvl);
}

int EventSettings::TopsLimit() { return ByKind(Global().hunt_tops_limit, Global().moon_tops_limit, defaultTopsLimit); }

List<Ptr<EventTopsAwards>> EventSettings::TopsAwards() {
  if (IsSpinEvent()) return Global().spin_day_tops_awards;
  return ByKind(Global().hunt_day_tops_awards, Global().moon_day_tops_awards);
}
