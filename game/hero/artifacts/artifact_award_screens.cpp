#include "game/hero/artifacts/artifact_award_screens.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(ScreenArtifactPopup);
DESCRIBE_COMPONENT(ScreenArtifactPartsPopup);

namespace {
// Returns the artifact as it was before the award, because the progress bar starts there. The player's state already
// contains the new pieces.
Ptr<ArtifactsData> ArtifactBefore(const AwardItem& award, int artifactId) {
  auto before = make<ArtifactsData>();
  before->id = artifactId;
  before->lvl = award.LevelBefore;
  before->val = static_cast<int32_t>(award.AmountBefore.value_or(0));
  return before;
}
}  // namespace

void ScreenArtifactPopup::Fill(const Ptr<AwardItem>& award) {
  int artifactId = static_cast<int>(award->Value());      // for an artifact, the value of the award is its id
  auto info = AppSettings::Artifacts()->GetById(artifactId);
  if (!info) return;

  // The screen first shows a piece of the artifact, and then the whole artifact in its place.
  _shardItem->Init(info, award->level);
  _artifactItem->InitLevel(info, award->level);
  _resourceName->setText(upperCase(LocalizeKey::GetArtifactsName(info->id)));
}

// Returns a text that says how to reach the next level, or "" at the highest level.
Text ScreenArtifactPopup::UseOf(const AwardItem& award) const {
  return award.level < highestArtifactLevel ? AwardScreen::UseOf(award) : "";
}

// Shows the new pieces, and how the progress bar of their artifact moves forward.
void ScreenArtifactPartsPopup::Fill(const Ptr<AwardItem>& award) {
  AmountAwardScreen::Fill(award);

  // Pieces are always for the artifact of the current event, so the award doesn't name it.
  auto artifact = MainServerData::Own()->EventArtifact();
  auto info = artifact ? AppSettings::Artifacts()->GetById(artifact->id) : nullptr;
  show(_artifactProgress, info != nullptr);
  if (!info) return;

  auto before = ArtifactBefore(*award, artifact->id);
  _artifactProgress->ShowAdd(before, award->Value());
  ShowNextLevel(info, before->NextLevel());
}

// Shows the artifact for which the player collects the pieces, and what it will do at its next level.
void ScreenArtifactPartsPopup::ShowNextLevel(const Ptr<ArtifactInfo>& artifact, int nextLevel) {
  for (const auto& picture : {_shardItem, _shardItemFromResPad}) picture->Init(artifact, nextLevel);
  _artifactName->setText(upperCase(LocalizeKey::GetArtifactsName(artifact->id)));

  auto effect = LocalizeKey::GetArtifactsInfo(artifact->id, artifact->GetParamByLevel(nextLevel));
  _effectText->setText(effect);
}

// Returns a text that says how many pieces are missing for the artifact, or for its next level.
Text ScreenArtifactPartsPopup::UseOf(const AwardItem& award) const {
  bool isOwned = award.LevelBefore > 0;
  Text missing = MissingText(isOwned ? "artifact_level" : "artifact_part");
  return missing.empty() ? AmountAwardScreen::UseOf(award) : missing;
}
