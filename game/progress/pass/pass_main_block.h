// The battle pass on the home page. Hidden while no season runs for the player.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"

struct MainPack;

class PassMainBlock : public Component {
 public:
  COMPONENT(PassMainBlock, Component);

  Action<> clickAction;

  void Init(const Ptr<MainPack>& /*main*/) { object().setActive(false); }
};
