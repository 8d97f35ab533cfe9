// Artifacts that a player has pieced together.
#pragma once
#include "engine/core/object.h"

struct MainPack;

class ArtifactController : public Object {
 public:
  void Open(const Ptr<MainPack>& /*player*/) {}
};
