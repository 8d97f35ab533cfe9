#include "game/shop/chests/shop_chest_premium.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/core/call.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ShopChestPremium);

namespace {
// Returns how many of these chests a player can open each day. The configuration has this number in the field for
// the price, because the chests are free.
uint64_t DailyLimit() {
  auto config = AppSettings::Global()->GetChestByType(ChestType::premium);
  return config ? config->Price() : 0;
}
}  // namespace

void ShopChestPremium::Init(const Ptr<MainPack>& main) {
  _main = main;
  SetChest();
}

// Shows the button that opens a chest. If the player has opened all chests of today, shows the time until
// tomorrow.
void ShopChestPremium::SetChest() {
  const auto& premium = _main->premium;
  bool hasPremium = premium && premium->HasPremium();
  show(_activePremiumSwich, hasPremium);  // contains the button and the timer
  show(_notActivePremiumSwich, !hasPremium);
  if (!hasPremium) ShowWayToPremium();

  int openedToday = premium ? premium->chest_day_cnt : 0;
  bool isAvailable = std::cmp_less(openedToday, DailyLimit());
  show(_timerSwitch, !isAvailable);
  show(_buttonPremiumSwitch, isAvailable);
  int secondsToTomorrow = _main->profile->GetExpTime();
  if (!isAvailable) _timerItem->Init(secondsToTomorrow);

  setClick(_openChestButton, this, [this] { CallIfSet(_clickOpenAction, ChestType::premium, /*isPack=*/false); });
}

// The last stage of each location brings premium. Says how many stages the player must still win for it.
void ShopChestPremium::ShowWayToPremium() {
  const auto& campaign = _main->campaign_data;
  if (!campaign) return;

  int nextStage = _main->profile->level;
  int stagesLeft = campaign->StepCount() - campaign->WonStages(nextStage);
  Text key = stagesLeft == 1 ? "Popup.Shop.premium_locked_single" : "Popup.Shop.premium_locked_review";
  _lockedText->setText(JsonLocalization::Localize(key, {stagesLeft}));
}

void ShopChestPremium::SetClickInfo(const ShopAction::ChestInfo& action) {
  _infoSquareButton->ClickDown([action] { CallIfSet(action, ChestType::premium); });
}
