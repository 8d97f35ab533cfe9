// MoonPopup is the window of the map events, which MoonController opens. Its pages are the map, the boxes, the
// leaderboard, and a page on which the player joins the event.
#pragma once
#include "game/events/event_chest.h"
#include "game/events/event_run_popup.h"

class EventMapPanel;
class GlovesProgressBlock;
class ListScroller;
class ResourcePad;
struct MoonPack;

// Shows the box that a player wins in a battle.
class MoonChestPopup : public EventChestPopup {
 public:
  COMPONENT(MoonChestPopup, EventChestPopup);
};

// The page with the map. It also shows the player's progress with the event's gloves, and sells tickets.
class MoonBattlePage : public PopupPage {
 public:
  COMPONENT(MoonBattlePage, PopupPage);

  void Init(const Ptr<MoonPack>& data, const Ptr<MainPack>& main);

  void OnOpen() override;
  void OnRefresh() override;

 private:
  void ShowResetButton();
  void ShowTicketsForSale();
  bool IsComplete() const;
  void ShowCompleteBlock(int secondsLeft);
  void ShowRewardsOfNewRun();
  std::function<void()> CallBackReset() const;
  void ScrollToCurrent();

  REQUIRED_FIELD(_scrollRect, Ref<ListScroller>);
  REQUIRED_FIELD(_mapPanel, Ref<EventMapPanel>);
  REQUIRED_FIELD(_glovesProgress, Ref<GlovesProgressBlock>);
  REQUIRED_FIELD(_expTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_resetButton, Ref<Button>);
  REQUIRED_FIELD(_resetPricePad, Ref<ResourcePad>);          // the price on _resetButton
  REQUIRED_FIELD(_resetFreeSwitch, Ref<SceneObject>);        // replaces the price if the restart is free

  // ---- The tickets for sale ----

  REQUIRED_FIELD(_addResourceEventPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_addResourceText, Ref<Label>);
  REQUIRED_FIELD(_buyResourceEventPad, Ref<ResourcePad>);    // the price
  REQUIRED_FIELD(_buyResourceEventButton, Ref<Button>);

  // ---- The block that covers the map when the player has won at all places ----

  // The block itself, and a dark plate on the button that sells tickets. The plate makes the player look at the
  // button for a new start instead.
  REQUIRED_FIELD(_missionCompleteSwitch, List<Ref<SceneObject>>);
  FIELD(_bonusWords, List<Ref<SceneObject>>);                // texts on the map, which would show through
  REQUIRED_FIELD(_resetCompleteBlockButton, Ref<Button>);
  REQUIRED_FIELD(_resetResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_freeRestartSwitch, Ref<SceneObject>);      // replaces the price if the restart is free
  REQUIRED_FIELD(_resetCompleteBlockTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_runRewards, Ref<HuntRewardBlock>);         // what a new run can bring

  Ptr<MoonPack> _data;
  Ptr<MainPack> _main;
};

class MoonPopup : public EventRunPopup {
 public:
  COMPONENT(MoonPopup, EventRunPopup);

  // Shows the event. `pack` is the player's state in it, and may be null while the event is only announced.
  void Init(const Ptr<MoonPack>& pack, const EventInfo& info);

 private:
  REQUIRED_FIELD(_battlePage, Ref<MoonBattlePage>);
};
