// What the windows of all events share: a strip of tabs that follows the event's phase, a page for each tab, and the
// timer of the player's own run.
#pragma once
#include "game/events/event_info.h"
#include "game/player/event_data.h"
#include "game/ui/widgets/tabs.h"

class EventTopsPage;
class IndicatorComponent;
struct MainPack;

class EventPopup : public Popup {
 public:
  using MenuType = EventMenuType;
  using Settings = EventMenuSettings;
  COMPONENT(EventPopup, Popup);

  // Tabs and pages anew, for the phase that the event is in; closes the window when there is none any more. He stays on
  // his tab.
  void UpdateMenu();
  // The same for a new run, which opens at its beginning.
  void BeginAnew();
  virtual void SelectMenu(MenuType type) { _tabs.Select(type); }

  // The action runs a second after that time, unless the timer is set again.
  void SetTimer(int expTime);
  void SetExpTimeUpdate(std::function<void()> action) { _expTimeAction = std::move(action); }
  const Ref<EventTopsPage>& TopsPage() const { return _topsPage; }

  void OnFront() override { _tabs.OnFront(); }
  void OnClose() override { _expTimeUpdate.stop(); }
  void destroyed() override { _expTimeUpdate.stop(); }

 protected:
  // For a window's Init, once it holds the event's state. The leaderboard is among the pages by itself.
  void InitPages(const Ptr<MainPack>& main, const EventInfo& info, Map<MenuType, Ref<PopupPage>> pages);
  // Fills the pages of a phase, and gives its tabs.
  virtual List<MenuType> ShowPhase(EventState state) = 0;
  // The same, without the strip, while the event is only announced or the player's level is too low.
  virtual List<MenuType> ShowWaiting() { return {}; }
  virtual void AddIndicators() {}
  Ref<IndicatorComponent> IndicatorOf(MenuType type) const { return _tabs.IndicatorOf(type); }

  FIELD(_menuJoinForProgress, List<MenuType>);
  FIELD(_menuProgress, List<MenuType>);
  FIELD(_menuEnding, List<MenuType>);
  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  REQUIRED_FIELD(_menuSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_topsPage, Ref<EventTopsPage>);
  Ptr<MainPack> _main;

 private:
  void ListenToState(EventState state, bool isTooLow);
  void InitMenu();
  Task<> WaitForExpiry(int expTime);

  Settings _settings;
  List<MenuType> _menuTypes;
  Tabs<MenuType> _tabs;
  Routine _expTimeUpdate;  // goes on while another screen hides the window
  std::function<void()> _expTimeAction;
};
