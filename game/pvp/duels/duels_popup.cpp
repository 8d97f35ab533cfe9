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
// Milliseconds. Chance keeps the members of all clans from asking at the same moment.
constexpr int second = 1000, firstTimeRefresh = 5000, limitTimeRefresh = 10000;
}  // namespace

Sprite DuelsPopup::Settings::Get(MenuType type) const {
  return type == MenuType::start ? start : type == MenuType::shop ? shop : type == MenuType::tops ? tops : Sprite();
}

void DuelsPopup::Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data) {
  _main = main;
  _data = data;
  if (_tabs.pages.empty()) InitMenu();
  _startPage->Init(main, data);
  _topsPage->Init(main, data);
  _shopPage->Init(*data);
  _tabs.Reopen(MenuType::start);
  InitTimers();
}

void DuelsPopup::UpdateShop() { _shopPage->ShowGoods(_data->shop_data); }

void DuelsPopup::InitMenu() {
  _tabs.pages = {{MenuType::start, _startPage}, {MenuType::shop, _shopPage}, {MenuType::tops, _topsPage}};
  for (auto type : {MenuType::start, MenuType::shop, MenuType::tops})
    _tabs.Add(*_selectBox, type, nameOf(type) + "_tab", [this, type] { SelectMenu(type); })
        .SetIcon(_settings.Get(type), true);
  SelectMenu(MenuType::start);
  if (auto dot = _tabs.IndicatorOf(MenuType::start)) dot->Add<DuelsBattleSignal, DuelsNewRivalSignal>();
}

// --- Timers: they go on while another screen covers the window ---

void DuelsPopup::InitTimers() {
  std::exchange(_destroyCancellation, {}).cancel();
  if (_data->Status() != DuelStatus::new_ && _data->Status() != DuelStatus::run) return;
  int64_t secondsLeft = _data->Status() == DuelStatus::run ? _data->TillEndTime() : _data->TillStartTime();
  run(secondsLeft > 0 ? WaitTimerDuels(secondsLeft * second) : WaitRefreshDuels());
}

Task<> DuelsPopup::WaitTimerDuels(int64_t delay) {
  if (!co_await Passes(delay)) co_return;
  Init(_main, _data);
  if (co_await Passes(firstTimeRefresh + RollDice(firstTimeRefresh))) OnRefresh();
}

// Until an answer fills the window anew.
Task<> DuelsPopup::WaitRefreshDuels() {
  int64_t interval = int64_t{AppSettings::Global()->duels_refresh_interval_sec} * second;
  while (co_await Passes(std::max<int64_t>(interval - limitTimeRefresh, limitTimeRefresh) +
                         RollDice(2 * limitTimeRefresh)))
    OnRefresh();
}

Task<bool> DuelsPopup::Passes(int64_t delay) {
  auto cancellation = _destroyCancellation;
  co_await whenAny(cancellation.command(), realMilliseconds(static_cast<double>(delay)));
  co_return !cancellation.isCancelled();
}

// --- Who answers the buttons ---

void DuelsPopup::SetClickBattle(Done action) { _startPage->BattleBlock().SetClickBattle(std::move(action)); }
void DuelsPopup::SetClickChangeRival(std::function<void(Done)> action) {
  _startPage->BattleBlock().SetClickChangeRival(std::move(action));
}
void DuelsPopup::SetClickSubHealth(std::function<void(Done)> action) {
  _startPage->BattleBlock().SetClickSubHealth(std::move(action));
}
void DuelsPopup::SetClickProfile(const std::function<void(Text)>& action) { _startPage->SetClickProfile(action); }
void DuelsPopup::SetClickStats(Done action) { _startPage->SetClickStats(std::move(action)); }
void DuelsPopup::SetClickPrevousStats(Done action) { _startPage->SetClickPrevousStats(std::move(action)); }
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
