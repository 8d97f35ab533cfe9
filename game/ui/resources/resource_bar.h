// The resource bar at the top of the screen. It has a counter for each resource. It shows only the counters
// that the popup or page on top has asked for (Popup::resources). The counters update themselves when the
// player's state changes.
//
// To let 25 coins fly from a button to their counter, first add them to the player's state:
//
//   main->AddResource(ResourceType::coins, 25, category, reason);
//   ResourceBar::FlyToResource(ResourceType::coins, button->object(), 25);
//
// If the bar has no counter for a resource, the functions only log a warning.
#pragma once
#include "engine/template/template.h"
#include "game/config/assets/resource_settings.h"
#include "game/ui/resources/resource_counter.h"

class Popup;

class ResourceBar : public Component {
 public:
  using Settings = ResourceBarSettings;
  COMPONENT(ResourceBar, Component);

  // Returns the object in the scene, or null before the scene has been loaded.
  static const Ref<ResourceBar>& Instance() { return _instance; }

  // Creates the counters. Call it once, after the game's built-in settings have been loaded.
  static void Initialization();
  // Adds a counter to the bar, with a button that opens the shop. In spite of its name, this function doesn't
  // change the shop. Does nothing if the bar already has a counter for the resource.
  static void AddResourceToShop(ResourceType type);

  static bool HasPad(ResourceType type);
  // Returns the counter for a resource, or null if the bar has none.
  static Ref<ResourceCounter> GetResourcePad(ResourceType type);

  // Let icons fly from an object to the counter of a resource. The player's state must contain `qty` already: the
  // counter subtracts it at first, and adds it again as the icons arrive. The task ends when the last icon has
  // arrived.
  static void FlyToResource(ResourceType type, Ref<SceneObject> from, uint64_t qty);
  static Task<> FlyToResourceTask(ResourceType type, Ref<SceneObject> from, uint64_t qty);
  // Lets icons fly from an object to any other object `to`. `flyReciever`, for example a progress bar around
  // `to`, gets a part of the amount whenever an icon arrives. It may be null. `complete` runs at the end, or at
  // once if no icons can fly.
  static void FlyTarget(ResourceType type, Ref<SceneObject> from, Ref<SceneObject> to, uint64_t qty,
                        Ref<IFlyReciever> flyReciever, std::function<void()> complete);

  // Returns whether the shop is closed for a resource at the moment, so that the button of its counter does
  // nothing. The shop's code sets this function.
  static inline std::function<bool(ResourceType)> IsShopBarred = [](ResourceType) { return false; };

  void created() override { _instance = this; }
  void update() override;

 private:
  void Build();
  void AddPad(ResourceType type, bool isShop);
  void OpenShop(ResourceType type);
  void SetPadWidth(float width);

  Task<> Fly(ResourceType type, Ref<SceneObject> from, uint64_t qty);
  void Launch(ResourceType type, const Ref<SceneObject>& from, const Ref<SceneObject>& to, uint64_t qty,
              const Ref<IFlyReciever>& flyReciever, std::function<void()> complete);
  Task<> DelayHide(ResourceType type, Ref<Popup> popupAtStart);

  FIELD(_shopType, List<ResourceType>);          // counters with a button that leads to the shop
  FIELD(_viewType, List<ResourceType>);          // counters without this button
  FIELD(resourcePadPrefab, TemplateOf<ResourceCounter>);
  REQUIRED_FIELD(listBox, Ref<SceneObject>);     // holds the counters
  REQUIRED_FIELD(boxPoolFly, Ref<SceneObject>);  // holds the flying icons
  FIELD(_flyPrefab, TemplateOf<Image>);
  FIELD(_usualWidth, float) = 256;               // the width of a counter
  FIELD(_widthInFullRow, float) = 322;           // the width on the home page, whose counters fill the whole row

  Map<ResourceType, Ref<ResourceCounter>> _pads;
  List<ResourceType> _shopPads;  // the counters that lead to the shop
  float _padWidth = 0;           // the present width of the counters
  List<ResourceType> _flyType;   // the resource of each flight that runs or has just ended

  static inline Ref<ResourceBar> _instance;
};
