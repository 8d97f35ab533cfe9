// Subscribes to the events of EventController and sends them to the analytics service.
#pragma once
#include "engine/device/analytics.h"
#include "game/core/singleton.h"
#include "game/player/global_stat_data.h"

class StatFirebase : public Singleton<StatFirebase> {
 public:
  // Call this before anything else at the start of the game, so that the steps of the start are counted as well.
  static void Initialization() { Instance().AddListener(); }
  // Returns the values that are added to nearly every event.
  static GlobalStatData& GlobalStat();
  // Sends the saved statistics of a battle that was interrupted, and deletes them.
  static void CheckSaveStats();
  void AddListener();
  // With `addGlobal`, adds the values of GlobalStat, as far as the service allows more parameters.
  void SendLogEvent(const Text& key, StatData& data, bool addGlobal = true);

 private:
  template <class Hook>
  void Listen(Hook& hook, const char* key, bool addGlobal = true);
  void Offer(OfferStatData& data);
  void SoftCurrency(ResourceStatData& data);
  void HardCurrency(ResourceStatData& data);
};

namespace FirebaseExtensions {
// Returns the fields of a record in their order, at most `limit` of them. Fields that are neither numbers nor texts
// become empty texts.
List<AnalyticsParameter> GetParameters(const StatData& data, size_t limit);
}  // namespace FirebaseExtensions
