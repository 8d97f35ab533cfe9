#include "game/map/places/map_premium_collect.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/big_digit_format.h"
#include "game/map/places/map_object_parts.h"
#include "game/player/coins_per_hour.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(MapPremiumCollect);

namespace {
constexpr double coinsUpdateSeconds = 5;

struct CoinsOnMap {
  uint64_t total = 0;
  Decimal perHour = 0;       // how many coins all bases produce in an hour; a full base produces none
  bool canClaim = false;     // whether at least one base is so full that the map shows its coins
};

// Counts the coins in all bases of the player. Counts them in the same way as the server: in whole coins, and no
// more than the capacity of each base.
CoinsOnMap CountCoinsOnMap() {
  CoinsOnMap result;
  for (const auto& mine : MainServerData::Own()->gm_data) {
    auto place = AppSettings::Map()->GetById(mine->glo_id);
    auto kind = place ? place->MapType() : MapType::none;
    bool isBase = kind == MapType::main_baza || kind == MapType::baza;
    if (!isBase) continue;

    uint64_t coins = std::min(mine->GetAmount().whole(), mine->capacity);
    result.total += coins;
    if (coins < mine->capacity) result.perHour = result.perHour + CoinsPerHour(mine->am_sec);
    if (MapResourceCollect::HasEnoughCoins(*mine)) result.canClaim = true;
  }
  return result;
}

// Returns the text beside the number of coins, for example "wait in your buildings". While no base is full
// enough, the text says how many more coins come in an hour.
Text HintFor(const CoinsOnMap& coins) {
  if (coins.canClaim) return JsonLocalization::Localize("Popup.Main.Map.coins_waiting_label");
  return JsonLocalization::Localize("Popup.Main.Map.coins_growing_label", {BigDigitFormat::Get(coins.perHour)});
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
  show(_notPremiumSwitch, !hasPremium);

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

// Runs until the block is hidden or destroyed, which stops its tasks.
Task<> MapPremiumCollect::CountCoins() {
  while (true) {
    ShowCoins();
    co_await realSeconds(coinsUpdateSeconds);
  }
}

void MapPremiumCollect::ShowCoins() {
  auto coins = CountCoinsOnMap();
  _coinsText->setText(BigDigitFormat::Get(coins.total));
  setText(_hintText, HintFor(coins));
}

void MapPremiumCollect::SetClickCollect(std::function<void()> action) {
  setClick(_collectButton, this, std::move(action));
}

void MapPremiumCollect::UpdateAfterCollect(uint64_t coins) {
  EngineCollectTime = gameClock.real;
  if (coins != 0) ResourceBar::FlyToResource(ResourceType::coins, _coinsIcon, coins);
  Init();
}
