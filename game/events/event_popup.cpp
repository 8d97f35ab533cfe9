#include "game/events/event_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/call.h"
#include "game/events/game_event_controller.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/pvp/tops/event_tops_page.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(EventPopup);

void EventPopup::InitPages(const Ptr<MainPack>& main, const EventInfo& info, Map<MenuType, Ref<PopupPage>> pages) {
  _main = main;
  _settings = info.MenuSettings();
  _tabs.pages = std::move(pages);
  _tabs.pages[MenuType::tops] = _topsPage;
  UpdateMenu();
}

// Shows the tabs for the current state of the event, or closes the window if the event is over.
void EventPopup::UpdateMenu() {
  auto state = _main->current_event->State();
  bool isLevelTooLow = _main->profile->level < GameEventController::OpenLevel();
  SubscribeToState(state, isLevelTooLow);
  _expTimeUpdate.stop();  // ShowPhase() starts the timer again if the player has a run
  if (state == EventState::none) return Close();

  bool isWaiting = isLevelTooLow || state == EventState::announce;  // the player can't take part yet
  show(_menuSwitch, !isWaiting);
  if (!isWaiting) _topsPage->Init(_main);

  // Both functions fill the pages for the present state, and return the tabs that the player can open.
  _menuTypes = isWaiting ? ShowWaiting() : ShowPhase(state);
  InitMenu();
  OpenPage();
}

void EventPopup::OnRefresh() {
  bool isOver = _main->current_event->State() == EventState::none;
  if (isOver) return Close();

  Popup::OnRefresh();  // requests the data of the event again
}

// Updates the open page. If no page is open, or if the open page has lost its tab, opens the first page.
void EventPopup::OpenPage() {
  if (_menuTypes.empty()) return _tabs.Select(MenuType::none);

  auto firstPage = _menuTypes.front();
  _tabs.Reopen(/*first=*/firstPage);
  SelectMenu(_tabs.Current());  // derived windows override this to do more when a tab opens
}

void EventPopup::ShowNewRun() {
  _tabs.Select(MenuType::none);
  UpdateMenu();
}

// Subscribes to the end of the event's current state, so that the window then shows the next state.
void EventPopup::SubscribeToState(EventState currentState, bool isLevelTooLow) {
  auto& stateEnded = _main->current_event->StateTimerAction;
  stateEnded.remove(this);

  bool isEventOver = currentState == EventState::none;
  if (isEventOver) return;

  // A player whose level is too low sees the same lock in all states. So there is nothing to update, except after
  // the last state (`ending`): the event is over then, and the window closes.
  bool showsSameLockNext = isLevelTooLow && currentState != EventState::ending;
  if (showsSameLockNext) return;

  // After the state `announce`, the event begins. OnRefresh() requests its data, which don't exist before.
  if (currentState == EventState::announce) stateEnded.add(this, &EventPopup::OnRefresh);
  else stateEnded.add(this, &EventPopup::UpdateMenu);
}

void EventPopup::InitMenu() {
  _tabs.RemoveAll();
  for (auto type : _menuTypes) {
    auto& tab = _tabs.Add(*_selectBox, type, nameOf(type) + "Tab", [this, type] { SelectMenu(type); });
    tab.SetIcon(_settings.Get(type));
  }
  AddIndicators();
}

void EventPopup::SetTimer(int expTime) {
  _expTimeUpdate.stop();
  _expTimeUpdate = Routine(WaitForExpiry(expTime));
}

Task<> EventPopup::WaitForExpiry(int expTime) {
  constexpr double extraSeconds = 1;  // so that the run is also over for the server
  co_await realSeconds(expTime + extraSeconds);
  CallIfSet(_expTimeAction);
}
