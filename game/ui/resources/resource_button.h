// Adds a price check to a button. If the player can't pay the price, the button is dimmed and leads to the shop
// instead of running its action.
//
//   ResourceButton::Create(_buyButton, _pricePad, [this] { Buy(); });
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;
class ResourcePad;

class ResourceButton : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(ResourceButton, Component);

  bool IsCheck = true;  // if it is false, the button always runs its action

  // `resourcePad` shows the price. Calling it again for the same button replaces the price and the action. Returns
  // null if the button or the pad is missing.
  static Ref<ResourceButton> Create(Ref<Button> button, Ref<ResourcePad> resourcePad,
                                    std::function<void()> clickAction);
  void Init(Ref<Button> button, Ref<ResourcePad> resourcePad, std::function<void()> clickAction);

  // Opens the place in the shop where the player gets more of a resource. The shop adds its function here.
  static inline Action<ResourceType> OpenShopAction;

  void update() override;

 private:
  void LowResource(bool state);
  void OnClick();

  Ref<Button> _button;
  Ref<ResourcePad> _resourcePad;
  std::function<void()> _clickAction;
  bool _isOpenShop = false;  // the player can't pay the price
  bool _wasCheck = true;     // IsCheck when the button was last dimmed or undimmed
};
