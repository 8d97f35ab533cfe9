// HuntPopup is the window of the hunt, which HuntController opens. Its pages are the list of bosses, the boxes, the
// leaderboard, and a page on which the player joins the hunt.
#pragma once
#include "game/events/event_chest.h"
#include "game/events/event_run_popup.h"

class HuntBattlePage;
struct HuntPack;

// Shows the box that a player wins in a battle.
class HuntChestPopup : public EventChestPopup {
 public:
  COMPONENT(HuntChestPopup, EventChestPopup);
};

class HuntPopup : public EventRunPopup {
 public:
  COMPONENT(HuntPopup, EventRunPopup);

  // Shows the event. `pack` is the player's state in it, and may be null while the event is only announced.
  void Init(const Ptr<HuntPack>& pack, const EventInfo& info);

 private:
  REQUIRED_FIELD(_battlePage, Ref<HuntBattlePage>);
};
