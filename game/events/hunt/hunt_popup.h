// HuntPopup is the window of the hunt. HuntController opens it. Its pages are the list of bosses, the boxes, the
// leaderboard, and a page from which the player joins.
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

  // `pack` may be null while the event is only announced.
  void Init(const Ptr<HuntPack>& pack, const EventInfo& info);

 private:
  REQUIRED_FIELD(_battlePage, Ref<HuntBattlePage>);
};
