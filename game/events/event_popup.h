// EventPopup is the base class of the windows of all events. It has a row of tabs with a page for each, among
// them the leaderboard. Which tabs there are depends on the state of the event (EventState). A derived window
// looks like this:
//
//   void KitePopup::Init(const Ptr<KitePack>& kites, const EventInfo& info) {
//     _kites = kites;
//     InitPages(MainServerData::Own(), info, {{MenuType::battle, _kitePage}});   // calls ShowPhase()
//   }
//   List<MenuType> KitePopup::ShowPhase(EventState) {
//     _kitePage->Init(_kites);
//     return {MenuType::battle, MenuType::tops};   // the tabs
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

  // Shows the present state of the event, and keeps the selected tab. If the event is over, closes the window. Call
  // this when the player has joined the event, or when his time in the event (his "run") is over.
  void UpdateMenu();
  // Like UpdateMenu(), but also selects the first tab. Pages call this when the player has started a new run.
  void ShowNewRun();
  virtual void SelectMenu(MenuType type) { _tabs.Select(type); }

  const Ref<EventTopsPage>& TopsPage() const { return _topsPage; }
  // Sets what happens when the player's run is over. Only some events have runs; see event_run.h.
  void SetExpTimeUpdate(std::function<void()> action) { _expTimeAction = std::move(action); }

  // Requests the data of the event again, or closes the window if the event is over.
  void OnRefresh() override;
  void OnFront() override { _tabs.OnFront(); }
  void OnClose() override { _expTimeUpdate.stop(); }
  void destroyed() override { _expTimeUpdate.stop(); }

 protected:
  // Sets the page of each tab, and shows the present state of the event. The leaderboard is added automatically.
  void InitPages(const Ptr<MainPack>& main, const EventInfo& info, Map<MenuType, Ref<PopupPage>> pages);
  // Starts the timer for the end of the player's run, which expires in `expTime` seconds. Call this in
  // ShowPhase() if he has a run.
  void SetTimer(int expTime);

  // Fills the pages, and returns the tabs for this state of the event. UpdateMenu() calls this.
  virtual List<MenuType> ShowPhase(EventState state) = 0;
  // Fills the page for a player who can't take part yet, and returns a list with its tab. He only sees this page,
  // without the row of tabs. If the returned list is empty, he sees no page.
  virtual List<MenuType> ShowWaiting() { return {}; }
  virtual void AddIndicators() {}                 // runs when the tabs have been created

  Ref<IndicatorComponent> IndicatorOf(MenuType type) const { return _tabs.IndicatorOf(type); }

  // Tabs that the window's template sets, so that ShowPhase() can return them.
  FIELD(_menuProgress, List<MenuType>);           // for the state `inprogress`
  FIELD(_menuEnding, List<MenuType>);             // for the state `ending`

  Ptr<MainPack> _main;

 private:
  void SubscribeToState(EventState currentState, bool isLevelTooLow);
  void InitMenu();
  void OpenPage();
  Task<> WaitForExpiry(int expTime);

  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);     // the row of tabs
  REQUIRED_FIELD(_menuSwitch, Ref<SceneObject>);  // contains `_selectBox`
  REQUIRED_FIELD(_topsPage, Ref<EventTopsPage>);
  Settings _settings;
  List<MenuType> _menuTypes;
  Tabs<MenuType> _tabs;
  Routine _expTimeUpdate;                         // also runs while another popup covers the window
  std::function<void()> _expTimeAction;
};
