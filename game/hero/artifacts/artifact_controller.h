// Artifacts, which a player pieces together in events: opens the popups about them.
#pragma once
#include "engine/core/object.h"

struct MainPack;

class ArtifactController : public Object {
 public:
  static inline Ref<ArtifactController> Instance;

  ArtifactController() { Instance = this; }

  static void Open(const Ptr<MainPack>& main);                             // all of them
  static void OnClickProgressInfo(const Ptr<MainPack>& main, int id);      // the levels that one has yet to reach
  static void OnClickArtifactInfo(const Ptr<MainPack>& main, int id);      // one as it is now
};
