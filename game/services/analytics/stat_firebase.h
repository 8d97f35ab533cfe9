// Turns what features report in EventController into events of the analytics service.
#pragma once
#include "engine/device/analytics.h"
#include "game/core/singleton.h"
#include "game/player/global_stat_data.h"

class StatFirebase : public Singleton<StatFirebase> {
 public:
  // The first thing of every start, so that the steps of the start are counted, too.
  static void Initialization() { Instance().AddListener(); }
  // What goes with nearly every event.
  static GlobalStatData& GlobalStat();
  // Sends what a battle that was cut short has left behind, once.
  static void CheckSaveStats();
  void AddListener();
  // `addGlobal`: what goes with nearly every event fills the places that the record leaves.
  void SendLogEvent(const Text& key, StatData& data, bool addGlobal = true);

 private:
  template <class Hook>
  void Listen(Hook& hook, const char* key, bool addGlobal = true);
  void Offer(OfferStatData& data);
  void SoftCurrency(ResourceStatData& data);
  void HardCurrency(ResourceStatData& data);
};

namespace FirebaseExtensions {
// The record's fields in their order: whole and real numbers, texts; anything else is sent as an empty text.
List<AnalyticsParameter> GetParameters(const StatData& data, size_t limit);
}  // namespace FirebaseExtensions
