#include "game/shop/chests/shop_chest_premium.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/core/call.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ShopChestPremium);

void ShopChestPremium::Init(const Ptr<MainPack>& main) {
  _main = main;
  SetChest();
}

void ShopChestPremium::SetChest() {
  const auto& premium = _main->premium;
  bool hasPremium = premium && premium->HasPremium();
  show(_activePremiumSwich, hasPremium);
  show(_notActivePremiumSwich, !hasPremium);

  // Its price is how many there are a day.
  auto entry = AppSettings::Global()->GetChestByType(ChestType::premium);
  bool isAvailable = entry && std::cmp_less(premium ? premium->chest_day_cnt : 0, entry->Price());
  show(_timerSwitch, !isAvailable);
  show(_buttonPremiumSwitch, isAvailable);
  setClick(_openChestButton, this, [this] { CallIfSet(_clickOpenAction, ChestType::premium, false); });
  if (!isAvailable) _timerItem->Init(_main->profile->GetExpTime());
}

void ShopChestPremium::SetClickInfo(const ShopAction::ChestInfo& action) {
  _infoSquareButton->ClickDown([action] { CallIfSet(action, ChestType::premium); });
}
