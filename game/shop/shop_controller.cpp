#include "game/shop/shop_controller.h"

#include "game/shell/menu/main_popup.h"
#include "game/ui/popups/empty_popup.h"
#include "game/ui/resources/resource_button.h"

// The counters of the resource bar and the prices that are too high lead here.
void ShopController::Initialization() {
  ResourceButton::OpenShopAction.set([](ResourceType type) { ShopController::Instance().Init(type); });
}

void ShopController::InitPage(const Ref<MainPopup>& mainPopup, const std::function<void()>& complete) {
  mainPopup->InitShopPage();
  if (complete) complete();
}

void ShopController::Init(ResourceType /*type*/) { EmptyPopup::Open("shop"); }
