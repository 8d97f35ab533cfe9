// Placeholders in the main menu for content that has to be downloaded first, such as the banner of an event. They
// download the content, create it inside themselves, and pass on its taps. EventLoader is their base class.
// Example:
//
//   Ref<BannerEventLoader> loader = …;
//   loader->SetClick([] { GameEventController::Open(nullptr); });
//   loader->Init(main);                // again whenever the player's state has changed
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

  // Sets the action for a tap on the banner or the map object.
  void SetClick(std::function<void()> action) { clickBannerAction.set(std::move(action)); }
  Action<> clickBannerAction;    // runs at a tap; other components can add their own actions to it

 protected:
  // Shows the content that belongs to this key, for example the banner of the event `key`. Shows nothing if the
  // key is empty.
  void Place(const Ptr<MainPack>& main, const Text& key);
  // Downloads the content. Returns an empty template if that fails. If a derived class doesn't override this, the
  // content is the banner of the current event.
  virtual Task<Template> Fetch(Text key, Ptr<AddressableHandler> handler);
  // Fills the content with data. Called when the content has been created, and again by each later Place().
  virtual void InitPlaced(const Ptr<MainPack>& main);
  // If this returns false, the loader is hidden, so that it takes no space in the menu.
  virtual bool ShowsSomething() const { return _placed || _activeLoads > 0; }

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_loading, Ref<CircleLoading>);
  FIELD(_isSign, bool) = false;  // the banner has no title and no countdown
  Ref<SceneObject> _placed;      // the content; null until it has been created

 private:
  Task<> Load(Ptr<MainPack> main, Text key);
  void CreateContent(const Template& prefab, const Ptr<MainPack>& main);
  void RemovePlaced();

  Text _key;                     // the key of the content that should be shown
  int _activeLoads = 0;          // downloads that haven't ended yet
};

// The banner of the current event. While the player's level is too low, a lock is shown instead.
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

// Downloads the banner of the calendar, and shows it.
class BannerCalendarLoader : public EventLoader {
 public:
  COMPONENT(BannerCalendarLoader, EventLoader);
  void Init(const Ptr<MainPack>& main);

 private:
  Task<Template> Fetch(Text key, Ptr<AddressableHandler> handler) override;
};

// The base class of loaders on the map. Their content is a MapObjectInfo instead of a banner.
class MapPlaceLoader : public EventLoader {
 public:
  COMPONENT(MapPlaceLoader, EventLoader);
  const Ref<SceneObject>& MapObject() const { return _placed; }

 private:
  void InitPlaced(const Ptr<MainPack>& main) final;
  virtual void InitPlace(MapObjectInfo& place, const Ptr<MainPack>& main) = 0;
};

// The current event's place on the map.
class MapEventLoader : public MapPlaceLoader {
 public:
  COMPONENT(MapEventLoader, MapPlaceLoader);
  void Init(const Ptr<MainPack>& main);

 private:
  Task<Template> Fetch(Text key, Ptr<AddressableHandler> handler) override;
  void InitPlace(MapObjectInfo& place, const Ptr<MainPack>& main) override;
};
