#include "game/events/hunt/hunt_popup.h"

#include "game/events/hunt/hunt_answers.h"
#include "game/events/hunt/hunt_battle_page.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(HuntJoinPage);
DESCRIBE_COMPONENT(HuntChestPage);
DESCRIBE_COMPONENT(HuntChestPopup);
DESCRIBE_COMPONENT(HuntPopup);

void HuntPopup::Init(const Ptr<HuntPack>& pack, const EventInfo& info) {
  _data = pack;
  InitRun(pack, MainServerData::Own(), info, _battlePage);
}

void HuntPopup::InitBattlePage() { _battlePage->Init(_data, _main); }
