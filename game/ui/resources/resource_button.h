// Guards a price: while the player hasn't enough of the resource, the button offers to get more instead of doing its
// work.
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

  bool IsCheck = true;                           // off: it always does its work

  // On the button's own object; binding it again replaces the action. None without a button or a price.
  static Ref<ResourceButton> Create(Ref<Button> button, Ref<ResourcePad> resourcePad,
                                    std::function<void()> clickAction);
  void Init(Ref<Button> button, Ref<ResourcePad> resourcePad, std::function<void()> clickAction);

  // The way to more of a resource; the shop joins.
  static inline Action<ResourceType> OpenShopAction;

  void update() override;

 private:
  void LowResource(bool state);
  void OnClick();

  Ref<Button> _button;
  Ref<ResourcePad> _resourcePad;
  std::function<void()> _clickAction;
  bool _isOpenShop = false;
  bool _wasCheck = true;                         // when the button was last dimmed or lit
};
