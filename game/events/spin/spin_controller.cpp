#include "game/events/spin/spin_controller.h"

#include "game/awards/award_controler.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/core/analytics/stat_data.h"
#include "game/events/event_merges.h"
#include "game/events/spin/spin_popup.h"
#include "game/events/spin/spin_server_data.h"
#include "game/player/main_server_data.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/popups/open_window.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/timer_item.h"

namespace {
constexpr double lookAtPrizeSeconds = 0.5;

MainPack& Main() { return *MainServerData::Own(); }
SpinPack& Spin() { return *SpinServerData::Own(); }
}  // namespace

Task<> SpinController::Init(Ptr<EventInfo> info, Done closeAction) {
  _closePopupAction = closeAction;
  auto event = Main().current_event;
  if (event->State() == EventState::announce)
    Hint::Show(
        JsonLocalization::Localize("Hint.start_spin_event", {TimerItem::GetExpTimeBySecond(event->GetExpTime())}));
  auto ask = [](this auto, bool isSilent) -> Task<Ptr<SpinPack>> {
    auto answer = co_await SpinServerData::Request(isSilent);
    if (answer) SetFromSpinData(Main(), *answer);
    co_return answer;
  };
  auto fill = [this, info](SpinPopup& window, const Ptr<SpinPack>& fair) {
    Bind(window);
    window.Init(fair, *info);
  };
  if (!info || event->State() < EventState::inprogress || !co_await OpenWindow<SpinPopup>(ask, fill)) Closed();
}

Task<> SpinController::OnClickSpin(ChestOpenType type, float delay, ScrollAction scrollAction, Done completeAction) {
  double prizeTime = gameClock.game + (delay > 0 ? delay + lookAtPrizeSeconds : 0);
  auto answer = co_await SpinDoSpinServerData::Request(make<SpinDoSpinPost>(nameOf(type)));
  if (!answer) co_return;
  ClearTops();
  Spin().SetFromSpin(*answer, type);
  SetFromEventSpin(Main(), *answer, type);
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
  Spin().SetFromSpinClaim();
  SetFromEventSpinClaim(Main(), *answer);
  List<Ptr<AwardItem>> pulls{make<AwardItem>(AwardType::free_spins, answer->add_free_spins)};
  co_await TakeAwards(pulls, CategoryType::collect, ReasonType::event_spin);
  if (completeAction) completeAction();
}

void SpinController::OnClickInfoAwards() {
  if (auto popup = PopupManager::Open<SpinInfoAwardsPopup>())
    popup->Init(Spin(), Main(), AppSettings::Global()->spin_draw_awards);
}

// The page is emptied first.
Task<> SpinController::OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> completeAction) {
  completeAction(nullptr);
  co_await EventWindowController::OnClickTopPage(type, completeAction);
}
