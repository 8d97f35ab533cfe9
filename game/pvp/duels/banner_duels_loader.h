// The two buttons that open the clan duels: a banner on the home page and on the map, and a place on the map.
// The banner is shown only while a duel runs or is about to begin. The place is always there for a player who
// is in a clan.
//
// The home page and the map contain the loaders of these buttons, and call Init() when they open.
#pragma once
#include "game/events/banner_event.h"
#include "game/events/banner_loaders.h"

// The banner of the clan duels. It shows the time until the duel starts or ends. After that, it shows a text that
// asks the player to wait, until Init gets the new state.
class DuelsBannerEvent : public BannerEvent {
 public:
  COMPONENT(DuelsBannerEvent, BannerEvent);

  void Init(const Ptr<MainPack>& main) override;
  void activated() override {}  // BannerEvent would start the guide about events here

 private:
  void PanelUpdate() override;
  void CountDown(int seconds, const Text& caption, const Text& captionAfter);
  void ShowWithoutTime(const Text& caption);
};

// Loads the banner, and updates it when the player joins or leaves a clan.
class BannerDuelsLoader : public EventLoader {
 public:
  COMPONENT(BannerDuelsLoader, EventLoader);

  void Init(const Ptr<MainPack>& main);

 private:
  Task<Template> Fetch(Text key, Ptr<AddressableHandler> handler) override;
  void OnJoinClanReset(int /*id*/) { OnDuelsReset(); }
  void OnDuelsReset();
};

// Loads the place of the clan duels on the map.
class MapDuelsLoader : public MapPlaceLoader {
 public:
  COMPONENT(MapDuelsLoader, MapPlaceLoader);

  void Init(const Ptr<MainPack>& main);

 private:
  Task<Template> Fetch(Text key, Ptr<AddressableHandler> handler) override;
  void InitPlace(MapObjectInfo& place, const Ptr<MainPack>& main) override;
};
