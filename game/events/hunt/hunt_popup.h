// The boathouse of the hunt: its window, and the screen of the box that a beaten boss leaves.
#pragma once
#include "game/events/event_chest.h"
#include "game/events/event_run_popup.h"

class HuntBattlePage;
struct HuntPack;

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

  // `pack` may be missing while the event is announced.
  void Init(const Ptr<HuntPack>& pack, const EventInfo& info);

 private:
  void InitBattlePage() override;

  REQUIRED_FIELD(_battlePage, Ref<HuntBattlePage>);
  Ptr<HuntPack> _data;
};
