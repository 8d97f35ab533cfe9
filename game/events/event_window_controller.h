// The base classes of the controllers of all events. EventWindowController connects the window of an event with
// its leaderboards. EventRunController is for the hunt and the map events, which the player plays in runs; see
// event_run.h.
//
// A derived controller opens its window by OpenWindow() from game/ui/popups/open_window.h:
//
//   Task<> KiteController::Init(Ptr<EventInfo> info, Done closeAction) {
//     _closePopupAction = closeAction;                // runs when the window closes
//     auto fill = [this, info](KitePopup& window, const Ptr<KitePack>& kites) {
//       Bind(window);                                 // connects the buttons
//       window.Init(kites, *info);
//     };
//     auto window = co_await OpenWindow<KitePopup>(KiteServerData::Request, fill);
//     if (!window) CallCloseAction();                 // there is no window that could close
//   }
#pragma once
#include <functional>

#include "engine/task/task.h"
#include "game/core/singleton.h"
#include "game/events/event_run.h"

class EventChestPage;
class EventChestPopup;
class EventPopup;
class EventRunPopup;
class TopCache;
struct TopPack;

class EventWindowController : public Object {
 public:
  using Done = std::function<void()>;

  EventWindowController();
  ~EventWindowController() override;

 protected:
  // Connects the buttons of the window. Call this before each call of the window's Init.
  void Bind(EventPopup& window);
  // Calls `_closePopupAction`, but only once. Call this if the window can't be opened. A window that was opened
  // calls the action itself when it closes.
  void CallCloseAction();
  // Forgets the cached leaderboards. Call this after everything that may change the player's place in them.
  void ClearTops();
  // Runs when the player opens a leaderboard. Passes the leaderboard to `completeAction`, or null if the request
  // fails, and reports to analytics that it was opened.
  virtual Task<> OnClickTopPage(TopType type, std::function<void(Ptr<TopPack> top)> completeAction);
  virtual Text TopPrefix() const;  // the beginning of a leaderboard's name in analytics

  Done _closePopupAction;  // set by the derived controller when it opens the window

 private:
  // Returns a leaderboard, or null if the request fails. The leaderboard is cached until ClearTops() is called.
  Task<Ptr<TopPack>> GetTopByType(TopType type);
  void OnClickTopReward();  // shows what the players in the leaderboards win

  Keep<TopCache> _topPackages;
};

class EventRunController : public EventWindowController {
 public:
  bool IsResetFree() const;  // whether the player can start his run again without paying

 protected:
  // Starts the player's run. `completeAction` runs when the answer has arrived, and also if the request fails.
  virtual Task<> OnClickJoin(Done completeAction) = 0;
  virtual Ptr<EventRunPack> CurrentRun() const = 0;
  // Requests the prizes, and merges the answer into the player's state. Returns null if the request fails.
  virtual Task<Ptr<EventBoxOpenPack>> OpenBox(ChestOpenType type, int index) = 0;
  virtual ReasonType BoxReason() const = 0;  // for analytics

  // Connects the buttons of the window, as EventWindowController::Bind() does. Also connects the boxes, the button
  // to join, and the timer for the end of the run.
  void Bind(EventRunPopup& window);
  // Tells the main menu whether the server has allowed the battle that the player wants to start. If so, the menu
  // closes. If not, the client's state is out of date, so the menu closes all popups and loads the state again.
  void TellMenuAboutBattle(bool isAllowed);
  // Hides the bubble on the map that asks the player to join the event. Call this when he has joined.
  void UpdateMapBubble();
  // Fills the popup with the free box that the player has won in a battle. `completeAction` runs when the popup
  // closes, or at once if `popup` is null.
  void ShowBoxFromBattle(const Ref<EventChestPopup>& popup, const Done& completeAction);
  // Asks the player whether he wants to start his run again, and tells him the price. If he agrees,
  // `reset` is called.
  void ConfirmReset(const Done& reset);

  std::function<void(bool isAllowed)> _resultClickBattle;  // set by the derived controller

 private:
  // Connects the buttons on `page`. `fromBattle` is for analytics: it is true if the player has just won the box
  // in a battle.
  void BindBoxes(EventChestPage& page, bool fromBattle);
  // Opens a box on `page`, and shows its prizes. `showAction` runs when the player has seen them, but not if the
  // request fails.
  Task<> OnClickOpenLootChest(ChestOpenType type, int index, Done showAction, Ref<EventChestPage> page,
                              bool fromBattle);
  void OnClickArtifactInfo();
  Task<> ShowPrizes(List<Ptr<AwardItem>> prizes, ChestOpenType type, Ref<EventChestPage> page);
};
