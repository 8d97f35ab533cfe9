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

  // Opens a popup with all artifacts of this player.
  static void Open(const Ptr<MainPack>& main);
  // Opens a popup with one artifact at its present level, and with its next levels.
  static void OnClickProgressInfo(const Ptr<MainPack>& main, int id);
  // Opens a popup with one artifact. If it belongs to another player, the popup also shows the level that the
  // player's own artifact has.
  static void OnClickArtifactInfo(const Ptr<MainPack>& main, int id);
};
