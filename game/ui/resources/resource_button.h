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
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(ResourceButton, Component);

  // Makes `button` run `clickAction` only if the player can pay the price that `resourcePad` shows. Otherwise it
  // opens the shop. A second call for the same button replaces the price and the action. Returns null if `button`
  // or `resourcePad` is null.
  static Ref<ResourceButton> Create(Ref<Button> button, Ref<ResourcePad> resourcePad,
                                    std::function<void()> clickAction);
  void Init(Ref<Button> button, Ref<ResourcePad> resourcePad, std::function<void()> clickAction);
  // Switches the price check on or off. While it is off, the button always runs its action.
  void IsCheck(bool state);

  // Opens the shop at the goods that contain this resource. The shop's code subscribes to this action.
  static inline Action<ResourceType> OpenShopAction;
  // While OpenShopAction runs: the price that the player can't pay. 0 if he opened the shop in another way.
  static inline uint64_t UnpaidPrice = 0;

 private:
  void LowResource(bool isPriceTooHigh);
  void OnClick();
  bool LeadsToShop() const { return _isCheck && _isOpenShop; }

  Ref<Button> _button;
  Ref<ResourcePad> _resourcePad;
  std::function<void()> _clickAction;
  bool _isOpenShop = false;  // the player can't pay the price
  bool _isCheck = true;      // the price check is on
};
