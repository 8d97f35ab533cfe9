/*
 * Opens the artifact popups and fills each one right after it opens, skipping this if the popup
 * manager returns none. A click in the list of all artifacts leads on to the popup of a single
 * one.
 */
#include "game/hero/artifacts/artifact_controller.h"

#include "game/config/app_settings.h"
#include "game/hero/artifacts/artifact_popups.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"

void ArtifactController::Open(const Ptr<MainPack>& main) {
  auto popup = PopupManager::Open<ArtifactPopup>(/*isOnce=*/true);
  if (!popup) return;

  popup->Init(main, AppSettings::Artifacts());
  // The handler keeps its own copy of `main`, so a later click still shows the player whose list
  // was opened.
  popup->SetClickProgressInfo([main](int id) { OnClickProgressInfo(main, id); });
}

void ArtifactController::OnClickProgressInfo(const Ptr<MainPack>& main, int id) {
  auto info = AppSettings::Artifacts()->GetById(id);
  // Checked before opening, so that an unknown id doesn't leave an unfilled popup on the screen.
  if (!main || !info) return;

  auto popup = PopupManager::Open<ArtifactProgressPopup>(/*isOnce=*/true);
  if (popup) popup->Init(main, info);
}

void ArtifactController::OnClickArtifactInfo(const Ptr<MainPack>& main, int id) {
  auto info = AppSettings::Artifacts()->GetById(id);
  if (!main || !info) return;

  auto popup = PopupManager::Open<ArtifactInfoPopup>(/*isOnce=*/true);
  if (!popup) return;

  popup->Init(main->GetArtifacts(info->id), info);

  bool belongsToOtherPlayer = !main->IsMy;
  if (belongsToOtherPlayer) {
    // Here `main` is the other player's state, so the artifact to compare with comes from the
    // player's own state, under the same id.
    auto ownArtifact = MainServerData::Own()->GetArtifacts(info->id);
    popup->CompareWithOwn(*info, *ownArtifact, /*otherPlayer=*/main->profile->nick);
  }
}
