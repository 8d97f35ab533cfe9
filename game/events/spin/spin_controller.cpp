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
constexpr double lookAtPrizeSeconds = 0.5;  // between the end of the animation and the screen of the prize

MainPack& Main() { return *MainServerData::Own(); }
SpinPack& Spin() { return *SpinServerData::Own(); }

Task<Ptr<SpinPack>> RequestSpinState(bool isSilent) {
  auto answer = co_await SpinServerData::Request(isSilent);
  if (answer) SetFromSpinData(Main(), *answer);
  co_return answer;
}

// Tells the player when the event begins.
void ShowStartHint(int secondsLeft) {
  Text time = TimerItem::GetExpTimeBySecond(secondsLeft);
  Hint::Show(JsonLocalization::Localize("Hint.start_spin_event", {time}));
}

// Lets `scrollAction` turn the roulette to the prize that the server has drawn. After a single spin, waits until
// `prizeTime` (by gameClock.game).
Task<> ShowDraw(Ptr<SpinDoSpinPack> answer, SpinController::ScrollAction scrollAction, double prizeTime) {
  ScreenLock lock;
  bool isSingle = answer->win_keys.size() == 1;
  int lastKey = answer->win_keys.empty() ? 0 : answer->win_keys.back();
  if (scrollAction) scrollAction(lastKey, isSingle);

  double secondsLeft = prizeTime - gameClock.game;
  if (isSingle && secondsLeft > 0) co_await seconds(secondsLeft);
}
}  // namespace

Task<> SpinController::Init(Ptr<EventInfo> info, Done closeAction) {
  _closePopupAction = closeAction;
  bool isOpened = co_await OpenPopup(info);
  if (!isOpened) CallCloseAction();
}

// Opens the window of the event. Returns false if the event hasn't begun or is over, or if the request fails.
Task<bool> SpinController::OpenPopup(Ptr<EventInfo> info) {
  auto event = Main().current_event;
  if (event->State() == EventState::announce) {
    ShowStartHint(event->GetExpTime());
    co_return false;
  }

  bool isOver = event->State() == EventState::none;
  if (!info || isOver) co_return false;

  auto fill = [this, info](SpinPopup& window, const Ptr<SpinPack>& spin) {
    Bind(window);
    window.Init(spin, *info);
  };
  auto window = co_await OpenWindow<SpinPopup>(RequestSpinState, fill);
  co_return window != nullptr;
}

// Requests a spin, turns the roulette, and then opens the screen with the prize. `delay` is how many seconds the
// roulette turns, or 0 for a pack of spins, which has no animation.
Task<> SpinController::OnClickSpin(ChestOpenType type, float delay, ScrollAction scrollAction, Done completeAction) {
  // The time counts from the tap, so that the player doesn't wait longer if the answer is slow.
  bool hasAnimation = delay > 0;
  double secondsToPrize = hasAnimation ? delay + lookAtPrizeSeconds : 0;
  double prizeTime = gameClock.game + secondsToPrize;

  auto answer = co_await SpinDoSpinServerData::Request(make<SpinDoSpinPost>(nameOf(type)));
  if (!answer) co_return;

  ClearTops();  // the prizes can change the player's place in the leaderboards
  Spin().SetFromSpin(*answer, type);        // the counts of the event
  SetFromEventSpin(Main(), *answer, type);  // the player's resources

  auto category = ResourceStatData::GetCategoryByOpenType(type);
  auto untilRouletteStops = ShowDraw(answer, scrollAction, prizeTime);  // the roulette begins to turn now

  // The player gets the prizes at once, but he sees them only when the roulette has stopped.
  co_await TakeAwards(answer->prize_ret, category, ReasonType::event_spin, /*first=*/std::move(untilRouletteStops));
  if (completeAction) completeAction();
}

// Claims the free spin that each player gets once a day, and shows it.
Task<> SpinController::OnClickSpinClaim(Done completeAction) {
  auto answer = co_await SpinClaimServerData::Request();
  if (!answer) co_return;

  // Store that the player has claimed today's spin. He only gets it by TakeAwards().
  Spin().SetFromSpinClaim();               // for the window of the event
  SetFromEventSpinClaim(Main(), *answer);  // for the red dots in the main menu

  List<Ptr<AwardItem>> awards{make<AwardItem>(AwardType::free_spins, answer->add_free_spins)};
  co_await TakeAwards(awards, CategoryType::collect, ReasonType::event_spin);
  if (completeAction) completeAction();
}

void SpinController::OnClickInfoAwards() {
  auto popup = PopupManager::Open<SpinInfoAwardsPopup>();
  if (popup) popup->Init(Spin(), Main(), AppSettings::Global()->spin_draw_awards);
}

Task<> SpinController::OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> completeAction) {
  completeAction(nullptr);  // empties the page while the request runs
  co_await EventWindowController::OnClickTopPage(type, completeAction);
}
