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

void EventPopup::UpdateMenu() {
  auto state = _main->current_event->State();
  bool isTooLow = _main->profile->level < GameEventController::OpenLevel();
  ListenToState(state, isTooLow);
  _expTimeUpdate.stop();
  if (state == EventState::none) return Close();
  bool isWaiting = isTooLow || state == EventState::announce;
  show(_menuSwitch, !isWaiting);
  if (!isWaiting) _topsPage->Init(_main);
  _menuTypes = isWaiting ? ShowWaiting() : ShowPhase(state);
  InitMenu();
  if (_menuTypes.empty()) return _tabs.Select(MenuType::none);
  _tabs.Reopen(_menuTypes.front());
  SelectMenu(_tabs.Current());
}

void EventPopup::BeginAnew() {
  _tabs.Select(MenuType::none);
  UpdateMenu();
}

// When the announcement ends the window knows nothing of the event yet.
void EventPopup::ListenToState(EventState state, bool isTooLow) {
  auto& stateChanged = _main->current_event->StateTimerAction;
  stateChanged.remove(this);
  if (state == EventState::none || (isTooLow && state != EventState::ending)) return;
  stateChanged.add(this, [this, state] { state == EventState::announce ? OnRefresh() : UpdateMenu(); });
}

void EventPopup::InitMenu() {
  _tabs.RemoveAll();
  for (auto type : _menuTypes)
    _tabs.Add(*_selectBox, type, nameOf(type) + "Tab", [this, type] { SelectMenu(type); }).SetIcon(_settings.Get(type));
  AddIndicators();
}

void EventPopup::SetTimer(int expTime) {
  _expTimeUpdate.stop();
  _expTimeUpdate = Routine(WaitForExpiry(expTime));
}

Task<> EventPopup::WaitForExpiry(int expTime) {
  co_await realSeconds(expTime + 1.0);
  CallIfSet(_expTimeAction);
}
