// Subscribes to the events of EventController and sends them to the analytics service.
#pragma once
#include "engine/device/analytics.h"
#include "game/core/singleton.h"
#include "game/player/global_stat_data.h"

class StatFirebase : public Singleton<StatFirebase> {
 public:
  // Call this first when the game starts. Events that are reported before this call are lost.
  static void Initialization() { Instance().AddListener(); }
  // Returns the values that are added to nearly every event.
  static GlobalStatData& GlobalStat();
  // Sends the saved statistics of a battle that was interrupted, and deletes them.
  static void CheckSaveStats();

 private:
  void AddListener();
  // Sends an event. With `addGlobal`, also sends the values of GlobalStat. The service limits the number of
  // parameters, so the last ones may be left out.
  void SendLogEvent(const Text& key, StatData& data, bool addGlobal = true);
  template <class Hook>
  void Listen(Hook& hook, const char* key, bool addGlobal = true);
  void Offer(OfferStatData& data);
  void SoftCurrency(ResourceStatData& data);
  void HardCurrency(ResourceStatData& data);
};

namespace FirebaseExtensions {
// Converts the first `limit` fields of a record to parameters of an event. Fields that are neither numbers nor
// texts become empty texts.
List<AnalyticsParameter> GetParameters(const StatData& data, size_t limit);
}  // namespace FirebaseExtensions
