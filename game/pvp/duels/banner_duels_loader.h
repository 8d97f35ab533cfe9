// The two ways to the duels: a banner on the home page and the map while a duel is near or running, and their place in
// the map.
#pragma once
#include "game/events/banner_event.h"
#include "game/events/banner_loaders.h"

// It counts down to the duel's start or end, and then waits to be told what has come of it.
class DuelsBannerEvent : public BannerEvent {
 public:
  COMPONENT(DuelsBannerEvent, BannerEvent);

  void Init(const Ptr<MainPack>& main) override;
  void activated() override {}

 private:
  void PanelUpdate();
  void CountDown(int seconds, const Text& caption, const Text& captionAfter);
};

class BannerDuelsLoader : public EventLoader {
 public:
  COMPONENT(BannerDuelsLoader, EventLoader);

  void Init(const Ptr<MainPack>& main);

 private:
  Task<Template> Fetch(Text key, Ptr<AddressableHandler> handler) override;
  void OnJoinClanReset(int /*id*/) { OnDuelsReset(); }
  void OnDuelsReset();
};

class MapDuelsLoader : public MapPlaceLoader {
 public:
  COMPONENT(MapDuelsLoader, MapPlaceLoader);

  void Init(const Ptr<MainPack>& main);

 private:
  Task<Template> Fetch(Text key, Ptr<AddressableHandler> handler) override;
  void InitPlace(MapObjectInfo& place, const Ptr<MainPack>& main) override;
};
