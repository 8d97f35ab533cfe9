// The strip of counters at the top of the screen. They belong to what is in front (Popup::Counters) and follow the
// player's state by themselves, so nobody sets them. Gains fly into their counter, which appears for that when it isn't
// there. They always stand in the template's order. A resource without a counter is passed over; the log tells of it.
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

  // Makes the counters, once the packed settings are there.
  static void Initialization();
  // One more with a way to the shop; nothing when it exists.
  static void AddResourceToShop(ResourceType type);

  static bool HasPad(ResourceType type);
  static Ref<ResourceCounter> GetResourcePad(ResourceType type);

  // Icons of a gain, which the player's stock holds already, fly from a part of the screen into the counter.
  static void FlyToResource(ResourceType type, Ref<SceneObject> from, uint64_t qty);
  static Task<> FlyToResourceTask(ResourceType type, Ref<SceneObject> from, uint64_t qty);
  // The same between any two parts, into a progress bar for example.
  static void FlyTarget(ResourceType type, Ref<SceneObject> from, Ref<SceneObject> to, uint64_t qty,
                        Ref<IFlyReciever> flyReciever, std::function<void()> complete);

  // Whether this counter leads nowhere just now; the shop sets it.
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

  FIELD(_shopType, List<ResourceType>);  // with a button that leads to the shop
  FIELD(_viewType, List<ResourceType>);
  FIELD(resourcePadPrefab, TemplateOf<ResourceCounter>);
  REQUIRED_FIELD(listBox, Ref<SceneObject>);
  REQUIRED_FIELD(boxPoolFly, Ref<SceneObject>);
  FIELD(_flyPrefab, TemplateOf<Image>);

  Map<ResourceType, Ref<ResourceCounter>> _pads;
  List<ResourceType> _flyType;  // one entry for each flight that is under way or has just ended
};
