// The strip of counters at the top of the screen. The top dialog names the ones it wants (PopupManager::ShowResources), and
// gains fly into their counter, which appears for that when it isn't there. They stand in the order in which they were made,
// whatever the order of the dialog. A resource without a counter is passed over; the log tells of it.
#pragma once
#include "engine/template/template.h"
#include "game/config/assets/resource_settings.h"
#include "game/ui/resources/charge_resource_pad.h"

class ResourceBar : public Component {
 public:
  using Settings = ResourceBarSettings;
  COMPONENT(ResourceBar, Component);

  static inline Ref<ResourceBar> Instance;

  // Makes the counters, once the packed settings are there.
  static void Initialization();
  // One more with a way to the shop; nothing when it exists.
  static void AddResourceToShop(ResourceType type);

  static void Set(ResourceType type);                      // shows what the player has
  static void Change(ResourceType type);                   // runs to what the player has now
  static void Refresh();                                   // the same for all that are shown, at once
  static void Hide();                                      // all but those that something flies to
  static bool IsActive(ResourceType type);
  static bool HasPad(ResourceType type);
  static Ref<ChargeResourcePad> GetResourcePad(ResourceType type);

  // Icons of a gain fly from a part of the screen into the counter. `viewSub` is what the player's stock holds of it already:
  // a counter that only appears now begins without it.
  static void FlyToResource(ResourceType type, Ref<SceneObject> from, uint64_t qty, uint64_t viewSub = 0);
  static Task<> FlyToResourceTask(ResourceType type, Ref<SceneObject> from, uint64_t qty, uint64_t viewSub = 0);
  // The same between any two parts, into a progress bar for example.
  static void FlyTarget(ResourceType type, Ref<SceneObject> from, Ref<SceneObject> to, uint64_t qty, Ref<IFlyReciever> flyReciever,
                        std::function<void()> complete);

  // Whether this counter leads nowhere just now; the shop sets it.
  static inline std::function<bool(ResourceType)> IsShopBarred = [](ResourceType) { return false; };

  void created() override { Instance = this; }

 private:
  void Build();
  void AddPad(ResourceType type, bool isShop);
  void OpenShop(ResourceType type);

  Ref<ChargeResourcePad> Ask(ResourceType type);           // shown from now on, until the next Hide
  void ShowEnergy();
  void HideAll();
  Task<> Fly(ResourceType type, Ref<SceneObject> from, uint64_t qty, uint64_t viewSub);
  void ShowForFlight(ChargeResourcePad& pad, uint64_t viewSub);
  void Launch(ResourceType type, const Ref<SceneObject>& from, const Ref<SceneObject>& to, uint64_t qty,
              const Ref<IFlyReciever>& flyReciever, std::function<void()> complete);
  Task<> DelayHide(ResourceType type);

  FIELD(_shopType, List<ResourceType>);                    // with a button that leads to the shop
  FIELD(_viewType, List<ResourceType>);
  FIELD(resourcePadPrefab, TemplateOf<ChargeResourcePad>);
  REQUIRED_FIELD(listBox, Ref<SceneObject>);
  REQUIRED_FIELD(boxPoolFly, Ref<SceneObject>);
  FIELD(_flyPrefab, TemplateOf<Image>);

  Map<ResourceType, Ref<ChargeResourcePad>> _pads;
  List<ResourceType> _currentBarType;                      // asked for since the last Hide
  List<ResourceType> _flyType;                             // one entry for each flight that is under way or has just ended
};
