// Two services that get events of the game. Analytics counts what players do. Attribution finds out which
// advertisement brought a player to the game.
//
//   Device& device = Device::current();
//   device.analytics.consents[ConsentType::analytics_storage] = true;      // after the player has agreed
//   device.analytics.log("purchase", {{"currency", "USD"}, {"value", 4.99}});
//
//   device.attribution.initialize(developerKey, storeId);
//   device.attribution.start();
//   device.attribution.log("level_reached", {{"level", "12"}});
#pragma once
#include <variant>

#include "engine/core/enum.h"
#include "engine/device/remembered.h"

struct AnalyticsParameter {
  Text name;
  std::variant<int64_t, double, Text> value;
  bool operator==(const AnalyticsParameter&) const = default;
};

struct AnalyticsEvent {
  Text name;
  List<AnalyticsParameter> parameters;
};

ENUM(ConsentType, ad_storage, analytics_storage, ad_user_data, ad_personalization);

struct Analytics {
  static constexpr size_t mostParameters = 25;      // the service drops any further ones

  bool isCollecting = true;
  Map<ConsentType, bool> consents;           // what the player has agreed to
  Remembered<AnalyticsEvent> events;

  void log(const Text& name, List<AnalyticsParameter> parameters);
  int count(std::string_view name) const;    // how many of the remembered events have this name
};

// The income from one advertisement.
struct AdRevenue {
  Text network, mediation, currency;
  double amount = 0;
  List<std::pair<Text, Text>> details;
};

struct Attribution {
  struct Event {
    Text name;
    Map<Text, Text> values;
  };
  bool isDebugging = false;
  bool isStarted = false;
  Text key, store;                           // the parameters that were passed to initialize()
  Text user;                                 // the player's id; set it as soon as it is known
  // The names of the mediation services that the attribution service knows. A mediation service chooses the
  // advertisement that pays best. The build for a phone fills this list. Without a phone, it is empty.
  List<Text> mediations;
  Remembered<Event> events;
  Remembered<AdRevenue> revenues;

  void initialize(const Text& developerKey, const Text& storeId) {
    key = developerKey;
    store = storeId;
  }
  void start() { isStarted = true; }
  void log(const Text& name, Map<Text, Text> values) { events.add({name, std::move(values)}); }
  void report(AdRevenue revenue) { revenues.add(std::move(revenue)); }
};
