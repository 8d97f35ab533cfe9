// ArtifactController opens the popups about artifacts. A player gets artifacts by collecting their pieces in
// events.
//
//   ArtifactController::Open(main);                               // all artifacts of this player
//   ArtifactController::OnClickProgressInfo(main, artifactId);    // a single artifact
#pragma once
#include "engine/core/object.h"

struct MainPack;

class ArtifactController : public Object {
 public:
  static inline Ref<ArtifactController> Instance;

  ArtifactController() { Instance = this; }

  // Opens the popup with all artifacts.
  static void Open(const Ptr<MainPack>& main);
  // Shows one artifact at its present level, and what its next levels bring.
  static void OnClickProgressInfo(const Ptr<MainPack>& main, int id);
  // Shows one artifact at its present level, without the next levels.
  static void OnClickArtifactInfo(const Ptr<MainPack>& main, int id);
};
