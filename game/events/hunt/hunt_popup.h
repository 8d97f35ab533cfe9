// HuntPopup is the window of the hunt. HuntController opens it. Its pages are the list of bosses, the boxes, the
// leaderboard, and a page from which the player joins. HuntChestPopup shows the box that a player wins in a
// battle.
#pragma once
#include "game/events/event_chest.h"
#include "game/events/event_run_popup.h"

class HuntBattlePage;
struct HuntPack;

// The next three classes add nothing to their base classes. They only give the hunt's templates names of their
// own, so that they differ from those of the map events.
class HuntJoinPage : public EventJoinPage {
 public:
  COMPONENT(HuntJoinPage, EventJoinPage);
};

class HuntChestPage : public EventChestPage {
 public:
  COMPONENT(HuntChestPage, EventChestPage);
};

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
