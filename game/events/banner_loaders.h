// Empty places on the home page and the map. Each fetches the look of its event, puts the banner or the map's object
// into itself and hands its taps on.
#pragma once
#include "engine/core/action.h"
#include "engine/template/template.h"
#include "game/core/content/addressable_handler.h"

class Button;
class CircleLoading;
class Label;
class MapObjectInfo;
struct MainPack;

class EventLoader : public Component {
 public:
  COMPONENT(EventLoader, Component);

  Action<> clickBannerAction;
  void SetClick(std::function<void()> action) { clickBannerAction.set(std::move(action)); }

 protected:
  // What is there stays for as long as `key` is the same; an empty one takes it away.
  void Place(const Ptr<MainPack>& main, const Text& key);
  // None when the download fails. Unless a loader says otherwise it is the current event's banner.
  virtual Task<Template> Fetch(Text key, Ptr<AddressableHandler> handler);
  virtual void InitPlaced(const Ptr<MainPack>& main);
  virtual bool ShowsSomething() const { return _placed || _loads > 0; }    // else its neighbours close the gap

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_loading, Ref<CircleLoading>);
  Ref<SceneObject> _placed;

 private:
  Task<> Load(Ptr<MainPack> main, Text key);

  Text _key;
  int _loads = 0;                          // under way
};

// While the player's level is too low it shows a lock.
class BannerEventLoader : public EventLoader {
 public:
  COMPONENT(BannerEventLoader, EventLoader);
  void Init(const Ptr<MainPack>& main);

 private:
  bool ShowsSomething() const override;

  REQUIRED_FIELD(_lockLevelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_lockLevelText, Ref<Label>);
  REQUIRED_FIELD(_lockButton, Ref<Button>);
};

class BannerCalendarLoader : public EventLoader {
 public:
  COMPONENT(BannerCalendarLoader, EventLoader);
  void Init(const Ptr<MainPack>& main);

 private:
  Task<Template> Fetch(Text key, Ptr<AddressableHandler> handler) override;
};

// It holds a place in the map instead of a banner.
class MapPlaceLoader : public EventLoader {
 public:
  COMPONENT(MapPlaceLoader, EventLoader);
  const Ref<SceneObject>& MapObject() const { return _placed; }

 private:
  void InitPlaced(const Ptr<MainPack>& main) final;
  virtual void InitPlace(MapObjectInfo& place, const Ptr<MainPack>& main) = 0;
};

class MapEventLoader : public MapPlaceLoader {
 public:
  COMPONENT(MapEventLoader, MapPlaceLoader);
  void Init(const Ptr<MainPack>& main);

 private:
  Task<Template> Fetch(Text key, Ptr<AddressableHandler> handler) override;
  void InitPlace(MapObjectInfo& place, const Ptr<MainPack>& main) override;
};
