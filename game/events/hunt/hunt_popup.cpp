#include "game/events/hunt/hunt_popup.h"

#include "game/events/hunt/hunt_answers.h"
#include "game/events/hunt/hunt_battle_page.h"

// HuntJoinPage and HuntChestPage add nothing to their base classes. They exist because the hunt's templates use
// these names for their elements.
class HuntJoinPage : public EventJoinPage {
 public:
  COMPONENT(HuntJoinPage, EventJoinPage);
};

class HuntChestPage : public EventChestPage {
 public:
  COMPONENT(HuntChestPage, EventChestPage);
};

DESCRIBE_COMPONENT(HuntJoinPage);
DESCRIBE_COMPONENT(HuntChestPage);
DESCRIBE_COMPONENT(HuntChestPopup);
DESCRIBE_COMPONENT(HuntPopup);

void HuntPopup::Init(const Ptr<HuntPack>& pack, const EventInfo& info) {
  auto fillBattlePage = [this, pack] { _battlePage->Init(pack, _main); };
  InitRun(pack, info, _battlePage, fillBattlePage);
}
