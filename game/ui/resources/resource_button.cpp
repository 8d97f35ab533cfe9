#include "game/ui/resources/resource_button.h"

#include "engine/core/scope.h"
#include "engine/ui/button.h"
#include "game/core/call.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE_COMPONENT(ResourceButton);

// Adds a price check to the button, or changes the one that the button has already.
Ref<ResourceButton> ResourceButton::Create(Ref<Button> button, Ref<ResourcePad> resourcePad,
                                           std::function<void()> clickAction) {
  if (!button || !resourcePad) return nullptr;

  auto priceCheck = button->object().getOrAdd<ResourceButton>();
  priceCheck->Init(button, resourcePad, std::move(clickAction));
  return priceCheck;
}

void ResourceButton::Init(Ref<Button> button, Ref<ResourcePad> resourcePad, std::function<void()> clickAction) {
  if (_resourcePad) _resourcePad->LowResourceAction.remove(this, &ResourceButton::LowResource);
  _button = button;
  _resourcePad = resourcePad;
  _clickAction = std::move(clickAction);

  _button->onClick.set(this, [this] { OnClick(); });
  _resourcePad->LowResourceAction.add(this, &ResourceButton::LowResource);
  _resourcePad->InitChangeResource();  // compares the price now, and after each change of the player's resources
}

void ResourceButton::IsCheck(bool state) {
  _isCheck = state;
  if (_button) _button->setDimmed(LeadsToShop());
}

// The pad with the price calls this function after each change of the player's resources.
void ResourceButton::LowResource(bool isPriceTooHigh) {
  _isOpenShop = isPriceTooHigh;
  _button->setDimmed(LeadsToShop());
}

// Runs the action of the button, or opens the shop if the player can't pay the price.
void ResourceButton::OnClick() {
  if (!LeadsToShop()) return CallIfSet(_clickAction);

  UnpaidPrice = _resourcePad->Count();  // so that the shop can say how much is missing
  AtScopeExit forgetPrice([] { UnpaidPrice = 0; });
  OpenShopAction(_resourcePad->ResourceType());
}
