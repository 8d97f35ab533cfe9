#include "game/events/event_popup.h"

#include "engine/ui/parts.h"
#include "game/events/game_event_controller.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/pvp/tops/event_tops_page.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/select_box.h"

DESCRIBE_COMPONENT(EventPopup);

void EventPopup::InitPages(const Ptr<MainPack>& main, const EventInfo& info, Map<MenuType, Ref<PopupPage>> pages) {
  _main = main;
  _settings = info.MenuSettings();
  _pages = std::move(pages);
  _pages[MenuType::tops] = _topsPage;
  UpdateMenu();
}

void EventPopup::UpdateMenu() {
  auto state = _main->current_event->State();
  bool isTooLow = _main->profile->level < GameEventController::OpenLevel();
  ListenToState(state, isTooLow);
  _expTimeUpdate.stop();
  if (state == EventState::none) return Close();
  for (const auto& [type, page] : _pages) page->Show(false);
  bool isWaiting = isTooLow || state == EventState::announce;
  show(_menuSwitch, !isWaiting);
  if (!isWaiting) _topsPage->Init(_main);
  _menuTypes = isWaiting ? ShowWaiting() : ShowPhase(state);
  InitMenu();
  if (!_menuTypes.empty()) SelectMenu(_menuTypes.front());
  if (PopupManager::GetLastPopup().get() == this) OnFront();
  else PopupManager::ShowResourceBar();
}

// When the announcement ends the window knows nothing of the event yet, so its controller opens it again.
void EventPopup::ListenToState(EventState state, bool isTooLow) {
  auto& stateChanged = _main->current_event->StateTimerAction;
  stateChanged.remove(this);
  if (state == EventState::none || (isTooLow && state != EventState::ending)) return;
  stateChanged.add(this, state == EventState::announce ? &EventPopup::ExpTimeAnnounce : &EventPopup::UpdateMenu);
}

void EventPopup::ExpTimeAnnounce() {
  if (auto action = _expTimeAnnounceAction; action && isAlive()) action();
}

void EventPopup::InitMenu() {
  _selectBox->RemoveItems();
  _menu.clear();
  for (auto type : _menuTypes) {
    auto item = _menu[type] = _selectBox->CreateItem();
    item->object().name = nameOf(type) + "Tab";
    item->SetIcon(_settings.Get(type));
    item->SelectAction.set([this, type] { SelectMenu(type); });
  }
  AddIndicators();
}

Ref<IndicatorComponent> EventPopup::IndicatorOf(MenuType type) const {
  auto found = _menu.find(type);
  return found == _menu.end() ? nullptr : found->second->Indicator();
}

void EventPopup::SelectMenu(MenuType type) {
  _currentSelect = type;
  _selectBox->ShowItem(_menu.contains(type) ? _menu[type] : nullptr);
  for (const auto& [kind, page] : _pages)
    if (kind != type) page->Show(false);
  if (_pages.contains(type)) _pages[type]->Show(true);
}

void EventPopup::OnFront() {
  if (_pages.contains(_currentSelect)) _pages[_currentSelect]->OnFront();
}

void EventPopup::SetTimer(int expTime) {
  _expTimeUpdate.stop();
  _expTimeUpdate = Routine(WaitForExpiry(expTime));
}

Task<> EventPopup::WaitForExpiry(int expTime) {
  co_await realSeconds(expTime + 1.0);
  if (auto action = _expTimeAction) action();
}
