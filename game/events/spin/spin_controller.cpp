#include "game/events/spin/spin_controller.h"

#include "engine/app/paint_ahead.h"
#include "game/awards/award_controler.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/core/analytics/stat_data.h"
#include "game/events/spin/spin_popup.h"
#include "game/events/spin/spin_server_data.h"
#include "game/player/main_server_data.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/timer_item.h"

namespace {
constexpr double lookAtPrizeSeconds = 0.5;

MainPack& Main() { return *MainServerData::Own(); }
}  // namespace

Task<> SpinController::Init(Ptr<EventInfo> info, Done closeAction) {
  _closePopupAction = closeAction;
  auto event = Main().current_event;
  if (event->State() == EventState::announce)
    Hint::Show(JsonLocalization::Localize("Hint.start_spin_event", {TimerItem::GetExpTimeBySecond(event->GetExpTime())}));
  if (!co_await OpenWindow(event->State() >= EventState::inprogress ? info : nullptr)) Closed();
}

Task<bool> SpinController::OpenWindow(Ptr<EventInfo> info) {
  auto open = PopupManager::Get<SpinPopup>();
  bool isOpen = static_cast<bool>(open);
  Loading loading(!isOpen);
  if (!info) co_return false;
  auto answer = co_await SpinServerData::Request(isOpen);
  if (isOpen && (!open || !answer)) co_return true;      // he has closed it, or it keeps what it has
  _data = answer;
  auto window = _data ? PopupManager::Open<SpinPopup>(true) : nullptr;
  if (!window) co_return false;
  Main().SetFromSpinData(*_data);
  Bind(*window);
  window->SetRefresh([this, info] { run(OpenWindow(info)); });
  window->Init(_data, *info);
  if (window) co_await paintAhead(window->object());
  co_return true;
}

Task<> SpinController::OnClickSpin(ChestOpenType type, float delay, ScrollAction scrollAction, Done completeAction) {
  double prizeTime = gameClock.game + (delay > 0 ? delay + lookAtPrizeSeconds : 0);
  auto answer = co_await SpinDoSpinServerData::Request(make<SpinDoSpinPost>(nameOf(type)));
  if (!answer) co_return;
  ClearTops();
  _data->SetFromSpin(*answer, type);
  Main().SetFromEventSpin(*answer, type);
  auto pull = [answer, scrollAction, prizeTime](this auto) -> Task<> {
    ScreenLock lock;
    bool isSingle = answer->win_keys.size() == 1;
    if (scrollAction) scrollAction(answer->win_keys.empty() ? 0 : answer->win_keys.back(), isSingle);
    if (isSingle && prizeTime > gameClock.game) co_await seconds(prizeTime - gameClock.game);
  };
  co_await TakeAwards(answer->prize_ret, ResourceStatData::GetCategoryByOpenType(type), ReasonType::event_spin, pull());
  if (completeAction) completeAction();
}

Task<> SpinController::OnClickSpinClaim(Done completeAction) {
  auto answer = co_await SpinClaimServerData::Request();
  if (!answer) co_return;
  _data->SetFromSpinClaim();
  Main().SetFromEventSpinClaim(*answer);
  List<Ptr<AwardItem>> pulls{make<AwardItem>(AwardType::free_spins, answer->add_free_spins)};
  co_await TakeAwards(pulls, CategoryType::collect, ReasonType::event_spin);
  if (completeAction) completeAction();
}

void SpinController::OnClickInfoAwards() {
  if (auto popup = PopupManager::Open<SpinInfoAwardsPopup>()) popup->Init(*_data, Main(), AppSettings::Global()->spin_draw_awards);
}

// The page is emptied first.
Task<> SpinController::OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> completeAction) {
  completeAction(nullptr);
  co_await EventWindowController::OnClickTopPage(type, completeAction);
}
