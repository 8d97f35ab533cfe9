// The resource bar at the top of the screen. It has a counter for each resource, and shows those that belong to the
// popup or page in front (Popup::Counters). The counters follow the player's state by themselves.
//
//   ResourceBar::FlyToResource(ResourceType::coins, button->object(), 25);      // 25 coins fly from a button to the
//   bar
//
// If the bar has no counter for a resource, the functions do nothing but log a warning.
#pragma once
#include "engine/template/template.h"
#include "game/config/assets/resource_settings.h"
#include "game/ui/resources/resource_counter.h"

class Popup;

class ResourceBar : public Component {
 public:
  using Settings = ResourceBarSettings;
  COMPONENT(ResourceBar, Component);

  static inline Ref<ResourceBar> Instance;

  // Creates the counters. Call it when the installed settings have been loaded.
  static void Initialization();
  // Adds a counter with a button that leads to the shop. Does nothing if the counter exists.
  static void AddResourceToShop(ResourceType type);

  static bool HasPad(ResourceType type);
  // Returns null if there is no such counter.
  static Ref<ResourceCounter> GetResourcePad(ResourceType type);

  // Let icons fly from an object to a counter. Meanwhile the counter is visible in any case. The player must own the
  // amount already: the counter hides it until the icons land. The task ends when the last icon has landed.
  static void FlyToResource(ResourceType type, Ref<SceneObject> from, uint64_t qty);
  static Task<> FlyToResourceTask(ResourceType type, Ref<SceneObject> from, uint64_t qty);
  // Lets icons fly from an object to any other, for example to a progress bar. `complete` runs in any case.
  static void FlyTarget(ResourceType type, Ref<SceneObject> from, Ref<SceneObject> to, uint64_t qty,
                        Ref<IFlyReciever> flyReciever, std::function<void()> complete);

  // Returns whether the button of a counter does nothing at the moment. The shop sets this function.
  static inline std::function<bool(ResourceType)> IsShopBarred = [](ResourceType) { return false; };

  void created() override { Instance = this; }
  void update() override;

 private:
  void Build();
  void AddPad(ResourceType type, bool isShop);
  void OpenShop(ResourceType type);

  Task<> Fly(ResourceType type, Ref<SceneObject> from, uint64_t qty);
  void Launch(ResourceType type, const Ref<SceneObject>& from, const Ref<SceneObject>& to, uint64_t qty,
              const Ref<IFlyReciever>& flyReciever, std::function<void()> complete);
  Task<> DelayHide(ResourceType type, Ref<Popup> front);

  FIELD(_shopType, List<ResourceType>);          // counters with a button that leads to the shop
  FIELD(_viewType, List<ResourceType>);          // counters without this button
  FIELD(resourcePadPrefab, TemplateOf<ResourceCounter>);
  REQUIRED_FIELD(listBox, Ref<SceneObject>);     // holds the counters
  REQUIRED_FIELD(boxPoolFly, Ref<SceneObject>);  // holds the flying icons
  FIELD(_flyPrefab, TemplateOf<Image>);

  Map<ResourceType, Ref<ResourceCounter>> _pads;
  List<ResourceType> _flyType;  // has an entry for each flight that runs or has just ended
};
