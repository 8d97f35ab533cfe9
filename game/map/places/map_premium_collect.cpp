#include "game/map/places/map_premium_collect.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/map_setting_data.h"
#include "game/core/big_digit_format.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(MapPremiumCollect);

namespace {
constexpr double coinsUpdateSeconds = 5;

// Counts the coins in all bases of the player. Counts them in the same way as the server: in whole coins, and no
// more than the capacity of each base.
uint64_t CountCoinsOnMap() {
  uint64_t total = 0;
  for (const auto& mine : MainServerData::Own()->gm_data) {
    auto place = AppSettings::Map()->GetById(mine->glo_id);
    auto kind = place ? place->MapType() : MapType::none;
    bool isBase = kind == MapType::main_baza || kind == MapType::baza;
    if (!isBase) continue;

    total += std::min(mine->GetAmount().whole(), mine->capacity);
  }
  return total;
}
}  // namespace

// Shows how many coins all bases contain. If the player has premium, also shows the button that claims them, or the
// countdown until he can use the button again.
void MapPremiumCollect::Init() {
  const auto& premium = MainServerData::Own()->premium;
  bool hasPremium = premium && premium->HasPremium();
  double secondsToWait = SecondsUntilNextCollect();
  bool isWaiting = hasPremium && secondsToWait > 0;
  bool canCollect = hasPremium && !isWaiting;

  if (isWaiting) {
    _timerItem->SetEndTimeAction([this] { Init(); });
    _timerItem->Init(secondsToWait);
  }

  show(_collectButton, canCollect);
  show(_timerSwitch, isWaiting);
  show(_coinsLabel, !hasPremium);

  if (isActive()) StartShowingCoins();
}

// Returns the seconds until the player can claim all coins again. The result is 0 or less if he can claim them now.
double MapPremiumCollect::SecondsUntilNextCollect() const {
  double lastCollectTime = EngineCollectTime;
  float secondsBetweenCollects = _timerDelay;
  return lastCollectTime + secondsBetweenCollects - gameClock.real;
}

// Shows the present number of coins at once, and then updates it regularly.
void MapPremiumCollect::StartShowingCoins() {
  stopRoutines();
  start(CountCoins());
}

// Updates the number of coins regularly. When this component is hidden or destroyed, the task is stopped.
Task<> MapPremiumCollect::CountCoins() {
  while (true) {
    ShowCoins();
    co_await realSeconds(coinsUpdateSeconds);
  }
}

void MapPremiumCollect::ShowCoins() { _coinsText->setText(BigDigitFormat::Get(CountCoinsOnMap())); }

void MapPremiumCollect::SetClickCollect(std::function<void()> action) {
  setClick(_collectButton, this, std::move(action));
}

void MapPremiumCollect::UpdateAfterCollect(uint64_t coins) {
  EngineCollectTime = gameClock.real;
  if (coins != 0) ResourceBar::FlyToResource(ResourceType::coins, _coinsIcon, coins);
  Init();
}
