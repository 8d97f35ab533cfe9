// EventPopup is the base class of the windows of all events. It has a row of tabs with a page for each,
// among them the leaderboard. Which tabs there are depends on the state of the event (EventState). A derived
// window looks like this:
//
//   void KitePopup::Init(const Ptr<KitePack>& kites, const EventInfo& info) {
//     _kites = kites;                                  // first, because InitPages() calls ShowPhase()
//     InitPages(MainServerData::Own(), info, {{MenuType::battle, _kitePage}});
//   }
//   List<MenuType> KitePopup::ShowPhase(EventState) {  // called at first, and whenever the event's state changes
//     _kitePage->Init(_kites);
//     return {MenuType::battle, MenuType::tops};       // the tabs
//   }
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

  // Fills the pages and creates the tabs again, for the state that the event has now. The selected tab stays the
  // same. If the event is over, the window closes.
  void UpdateMenu();
  // Call this instead of UpdateMenu() when the player has started a new run. It also selects the first tab.
  void ShowNewRun();
  virtual void SelectMenu(MenuType type) { _tabs.Select(type); }

  // Sets what happens at the end of the player's run, which can be before the end of the event.
  void SetExpTimeUpdate(std::function<void()> action) { _expTimeAction = std::move(action); }
  const Ref<EventTopsPage>& TopsPage() const { return _topsPage; }

  void OnFront() override { _tabs.OnFront(); }
  void OnClose() override { _expTimeUpdate.stop(); }
  void destroyed() override { _expTimeUpdate.stop(); }

 protected:
  // Call this in the Init of the derived window, after its data is stored. The leaderboard is added to `pages`.
  void InitPages(const Ptr<MainPack>& main, const EventInfo& info, Map<MenuType, Ref<PopupPage>> pages);
  // Fills the pages, and returns the tabs for this state.
  virtual List<MenuType> ShowPhase(EventState state) = 0;
  // Called instead of ShowPhase() if the player must wait, because the event hasn't begun or his level is too
  // low. The row of tabs is hidden then, and only the page of the first returned tab is shown.
  virtual List<MenuType> ShowWaiting() { return {}; }
  // Call this when the player has a run, which ends in `expTime` seconds. It starts the timer for
  // SetExpTimeUpdate(), and stops an earlier timer.
  void SetTimer(int expTime);
  virtual void AddIndicators() {}  // called when the tabs have been created
  Ref<IndicatorComponent> IndicatorOf(MenuType type) const { return _tabs.IndicatorOf(type); }

  // The tabs before the player has joined, during his run, and when the event is ending.
  FIELD(_menuJoinForProgress, List<MenuType>);
  FIELD(_menuProgress, List<MenuType>);
  FIELD(_menuEnding, List<MenuType>);
  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  REQUIRED_FIELD(_menuSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_topsPage, Ref<EventTopsPage>);
  Ptr<MainPack> _main;

 private:
  void SubscribeToState(EventState currentState, bool isLevelTooLow);
  void InitMenu();
  Task<> WaitForExpiry(int expTime);

  Settings _settings;
  List<MenuType> _menuTypes;
  Tabs<MenuType> _tabs;
  Routine _expTimeUpdate;  // a Routine, so that it also runs while another popup covers the window
  std::function<void()> _expTimeAction;
};
