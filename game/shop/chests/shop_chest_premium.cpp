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

  // In the configuration, the price of this chest is how many of them a player can open each day.
  auto config = AppSettings::Global()->GetChestByType(ChestType::premium);
  int openedToday = premium ? premium->chest_day_cnt : 0;
  bool isAvailable = config && std::cmp_less(openedToday, config->Price());
  show(_timerSwitch, !isAvailable);
  show(_buttonPremiumSwitch, isAvailable);
  if (!isAvailable) _timerItem->Init(_main->profile->GetExpTime());

  setClick(_openChestButton, this, [this] { CallIfSet(_clickOpenAction, ChestType::premium, /*isPack=*/false); });
}

void ShopChestPremium::SetClickInfo(const ShopAction::ChestInfo& action) {
  _infoSquareButton->ClickDown([action] { CallIfSet(action, ChestType::premium); });
}
