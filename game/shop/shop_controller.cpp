#include "game/shop/shop_controller.h"

#include "game/shell/main_popup.h"

void ShopController::InitPage(const Ref<MainPopup>& mainPopup, const std::function<void()>& complete) {
  mainPopup->InitShopPage();
  if (complete) complete();
}
