#include "game/pvp/duels/duels_popup.h"

#include "game/config/app_settings.h"
#include "game/core/roll_dice.h"
#include "game/player/indicators/indicator_component.h"
#include "game/pvp/duels/duels_activity_pool_block.h"
#include "game/pvp/duels/duels_answers.h"
#include "game/pvp/duels/duels_battle_block.h"
#include "game/pvp/duels/duels_controller.h"
#include "game/pvp/duels/duels_pages.h"
#include "game/pvp/duels/duels_start_page.h"

DESCRIBE(DuelsPopup::Settings);
DESCRIBE_COMPONENT(DuelsPopup);

namespace {
constexpr int millisecondsPerSecond = 1000;

// When a duel starts or ends, the popups of all players request the new state. The two functions below return
// partly random times for these requests, so that the server doesn't get all of them at once.

// Returns the time until the first request: 5 to 10 seconds.
int64_t MillisecondsUntilFirstRefresh() {
  constexpr int shortestWait = 5000;
  return shortestWait + RollDice(shortestWait);
}

// Returns how long to wait before the next request if the answer still contained the old state. It is the
// interval from the settings, but up to 10 seconds shorter or longer.
int64_t MillisecondsUntilNextRefresh() {
  constexpr int spread = 10000;
  int64_t interval = int64_t{AppSettings::Global()->duels_refresh_interval_sec} * millisecondsPerSecond;
  int64_t shortestWait = std::max<int64_t>(interval - spread, spread);
  return shortestWait + RollDice(2 * spread);
}
}  // namespace

Sprite DuelsPopup::Settings::Get(MenuType type) const {
  switch (type) {
    case MenuType::start: return start;
    case MenuType::shop: return shop;
    case MenuType::tops: return tops;
    default: return {};
  }
}

void DuelsPopup::Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data) {
  _main = main;
  _data = data;

  bool isFirstInit = _tabs.pages.empty();
  if (isFirstInit) InitMenu();

  _startPage->Init(main, data);
  _topsPage->Init(main, data);
  _shopPage->Init(*data);
  _tabs.Reopen(/*first=*/MenuType::start);  // keeps the open tab; if no tab is open, opens the first one
  InitTimers();
}

void DuelsPopup::UpdateShop() { _shopPage->ShowGoods(_data->shop_data); }

void DuelsPopup::InitMenu() {
  _tabs.pages = {{MenuType::start, _startPage}, {MenuType::shop, _shopPage}, {MenuType::tops, _topsPage}};
  for (auto type : {MenuType::start, MenuType::shop, MenuType::tops}) {
    auto& tab = _tabs.Add(*_selectBox, type, nameOf(type) + "_tab", [this, type] { SelectMenu(type); });
    tab.SetIcon(_settings.Get(type), /*nativeSize=*/true);
  }
  SelectMenu(MenuType::start);

  // The start tab has a red dot while the player can fight, or if he has a new rival.
  auto redDot = _tabs.IndicatorOf(MenuType::start);
  if (redDot) redDot->Add<DuelsBattleSignal, DuelsNewRivalSignal>();
}

// --- Timers. They also run while another popup covers this one. ---

// Cancels the tasks that InitTimers() has started before. Later tasks use a new Cancellation.
void DuelsPopup::StopTimers() {
  auto oldTimers = std::exchange(_destroyCancellation, {});
  oldTimers.cancel();
}

// Starts a task that waits until the duel starts or ends. If that should have happened already, starts a task that
// requests the new state.
void DuelsPopup::InitTimers() {
  StopTimers();

  bool isRunning = _data->Status() == DuelStatus::run;
  bool isAnnounced = _data->Status() == DuelStatus::new_;
  if (!isRunning && !isAnnounced) return;

  int64_t secondsLeft = isRunning ? _data->TillEndTime() : _data->TillStartTime();
  if (secondsLeft > 0) run(WaitTimerDuels(secondsLeft * millisecondsPerSecond));
  else run(WaitRefreshDuels());
}

// Waits until the duel starts or ends, and then shows that. A little later, requests the new state from the server.
Task<> DuelsPopup::WaitTimerDuels(int64_t milliseconds) {
  bool isCancelled = co_await WaitOrCancel(milliseconds);
  if (isCancelled) co_return;

  Init(_main, _data);  // the pages now show that the time is over

  isCancelled = co_await WaitOrCancel(MillisecondsUntilFirstRefresh());
  if (!isCancelled) OnRefresh();
}

// Requests the state of the duel at intervals. When an answer arrives, Init() cancels this task, and starts a new
// one if the answer still contains the old state.
Task<> DuelsPopup::WaitRefreshDuels() {
  while (true) {
    bool isCancelled = co_await WaitOrCancel(MillisecondsUntilNextRefresh());
    if (isCancelled) co_return;
    OnRefresh();
  }
}

// Waits for the given time, and returns false. If the popup closes or gets new data meanwhile, returns true at
// once.
Task<bool> DuelsPopup::WaitOrCancel(int64_t milliseconds) {
  auto cancellation = _destroyCancellation;
  co_await whenAny(cancellation.command(), realMilliseconds(static_cast<double>(milliseconds)));
  co_return cancellation.isCancelled();
}

// --- Callbacks ---

void DuelsPopup::SetClickBattle(std::function<void()> action) { _startPage->SetClickBattle(std::move(action)); }
void DuelsPopup::SetClickChangeRival(std::function<void(Done)> action) {
  _startPage->SetClickChangeRival(std::move(action));
}
void DuelsPopup::SetClickSubHealth(std::function<void(Done)> action) {
  _startPage->SetClickSubHealth(std::move(action));
}
void DuelsPopup::SetClickProfile(const std::function<void(Text)>& action) { _startPage->SetClickProfile(action); }
void DuelsPopup::SetClickStats(std::function<void()> action) { _startPage->SetClickStats(std::move(action)); }
void DuelsPopup::SetClickPrevousStats(std::function<void()> action) {
  _startPage->SetClickPrevousStats(std::move(action));
}
void DuelsPopup::SetClickTop(std::function<void(TopType, TopReceiver)> action) {
  _topsPage->SetClickTop(std::move(action));
}
void DuelsPopup::SetClickShopBuy(std::function<void(AwardType, Done)> action) {
  _shopPage->SetClickBuyShop(std::move(action));
}
void DuelsPopup::SetClickTopReward(std::function<void(TopType, int)> action) {
  _topsPage->SetClickTopReward(std::move(action));
}

void DuelsPopup::SetClickClan(const std::function<void(Text)>& action) {
  _startPage->SetClickClan(action);
  _topsPage->SetClickClan(action);
}
