// The banner that the hero carries into battle.
#pragma once
#include "engine/core/object.h"

struct MainPack;

class BattleBannerController : public Object {
 public:
  void Open(const Ptr<MainPack>& /*main*/) {}
  void OnClickInfo(const Ptr<MainPack>& /*player*/, int /*bannerId*/) {}
};
