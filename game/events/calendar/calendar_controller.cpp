/*
 * Decides whether the player can use the calendar, loads its content and runs its popup.
 * Initialization() must come before Open(), because it stores the data that the popup shows. A tap
 * on a box leads from the popup to OnClickBox(), which asks the server, updates that data, hands
 * out the awards and then calls back into the popup.
 */
#include "game/events/calendar/calendar_controller.h"

#include "game/awards/award_controler.h"
#include "game/config/app_settings.h"
#include "game/core/content/load_path.h"
#include "game/events/calendar/advent_calendar_popup.h"
#include "game/events/calendar/calendar_request.h"
#include "game/events/event_merges.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/popup_manager.h"

void CalendarController::Initialization(const Ptr<MainPack>& main) {
  _main = main;

  bool isLevelReached = main->profile->level >= AppSettings::Global()->advent_open_level;
  bool isRunning = main->advent->State() != EventState::none;
  _isAvailable = isLevelReached && isRunning;
  IndicatorController::IsAvailable.Calendar = &CalendarController::IsAvailable;  // for the red dot

  Download();
}

// Starts to download the pictures of the calendar, if the player can open it.
void CalendarController::Download() {
  if (_isAvailable) run(GetInfoTask(Key, /*cancellation=*/{}, /*handler=*/nullptr));
}

Task<Ptr<EventInfo>> CalendarController::GetInfoTask(Text key, Cancellation cancellation,
                                                     Ptr<AddressableHandler> handler) {
  return _asset->GetInfoTask(LoadPath::GAME_EVENTS_DIR + key, cancellation, handler);
}

void CalendarController::Open() {
  auto popup = PopupManager::Open<AdventCalendarPopup>(/*isOnce=*/true);
  if (!popup) return;

  auto openBox = [this](int day, std::function<void()> done) { run(OnClickBox(day, done)); };
  auto fill = [this, popup, openBox] { popup->Init(_main, openBox); };
  // The popup keeps `fill` for later refreshes; the first filling is the direct call below.
  // Scrolling comes last because it searches the boxes that Init() has collected.
  popup->SetRefresh(fill);
  fill();
  popup->ScrollToCurrent();
}

Task<> CalendarController::OnClickBox(int id, std::function<void()> completeAction) {
  auto answer = co_await CalendarAdventCollectServerData::Request(make<CalendarAdventCollectPost>(id));
  // Without an answer completeAction() isn't called, so the box stays active and can be tapped
  // again.
  if (!answer) co_return;

  // Must precede completeAction(), after which the popup reads the calendar's data again to show
  // or hide its timer.
  SetFromCalendarCollect(*_main, id, *answer);
  co_await TakeAwards(answer->Awards, CategoryType::collect, ReasonType::calendar_event);
  completeAction();
}
