// "/hunt": how far the player has come in the hunt, and the buffs of both sides.
#pragma once
#include "game/events/hunt/hunt_answers.h"
#include "game/net/server_data.h"

class HuntServerData : public ServerData<HuntServerData, HuntPack> {
 public:
  Text Url() const override { return "/hunt"; }
  void PostReceive(HuntPack& answer) override { answer.Init(); }
};
