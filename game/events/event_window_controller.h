// What the controllers of all events do alike: the end of their window and its leaderboards; and, for events with runs,
// joining, boxes and starting again.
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

  // `completeAction` is given none when the server doesn't answer.
  virtual Task<> OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> completeAction);
  Task<Ptr<TopPack>> GetTopByType(TopType type);  // asks once, until the standings have changed
  void OnClickTopReward();

 protected:
  // Before the window's Init. It may be one that is open already.
  void Bind(EventPopup& window);
  // Runs the close action, once: with the window, or when none could be opened.
  void Closed();
  void ClearTops();
  virtual Text TopPrefix() const;  // of a leaderboard's name in the analytics

  Done _closePopupAction;

 private:
  Keep<TopCache> _topPackages;
};

class EventRunController : public EventWindowController {
 public:
  virtual Task<> OnClickJoin(Done completeAction) = 0;
  // `showAction` runs when the prizes have been seen; not without an answer.
  Task<> OnClickOpenLootChest(ChestOpenType type, int index, Done showAction, Ref<EventChestPage> page,
                              bool fromBattle);
  void OnClickArtifactInfo();
  bool IsResetFree() const;

 protected:
  virtual Ptr<EventRunPack> Run() const = 0;
  // Asks the server, and merges its answer into the player's state.
  virtual Task<Ptr<EventBoxOpenPack>> OpenBox(ChestOpenType type, int index) = 0;
  virtual ReasonType BoxReason() const = 0;

  // Before the window's Init: joining, boxes, leaderboards, and the end of the run.
  void Bind(EventRunPopup& window);
  void Joined();
  // The box that a boss has left. Without a screen `completeAction` runs at once.
  void ShowBoxFromBattle(const Ref<EventChestPopup>& popup, const Done& completeAction);
  // Asks whether to start again: for nothing with a pass, else for rubies. The texts are "Popup.Confirm.reset_" + the
  // event's kind.
  void ConfirmReset(const Done& reset);

 private:
  void Bind(EventChestPage& page, bool fromBattle);
};
