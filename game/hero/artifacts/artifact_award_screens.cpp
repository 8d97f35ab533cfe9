#include "game/hero/artifacts/artifact_award_screens.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(ScreenArtifactPopup);
DESCRIBE_COMPONENT(ScreenArtifactPartsPopup);

void ScreenArtifactPopup::Fill(const Ptr<AwardItem>& award) {
  int id = static_cast<int>(award->Value());
  auto info = AppSettings::Artifacts()->GetById(id);
  if (!info) return;

  _shardItem->Init(info, award->level);
  _artifactItem->InitLevel(info, award->level);
  _resourceName->setText(upperCase(LocalizeKey::GetArtifactsName(info->id)));
}

// Shows the new pieces, and how the progress bar of their artifact moves forward.
void ScreenArtifactPartsPopup::Fill(const Ptr<AwardItem>& award) {
  AmountAwardScreen::Fill(award);

  auto artifact = MainServerData::Own()->EventArtifact();
  auto info = artifact ? AppSettings::Artifacts()->GetById(artifact->id) : nullptr;
  show(_artifactProgress, info != nullptr);
  if (!info) return;

  // The player's state contains the new pieces already. The progress bar must start at the count before them.
  auto before = make<ArtifactsData>();
  before->id = artifact->id;
  before->lvl = award->LevelBefore;
  before->val = static_cast<int32_t>(award->AmountBefore.value_or(0));
  _artifactProgress->ShowAdd(before, award->Value());

  _shardItem->Init(info, before->NextLevel());
  _shardItemFromResPad->Init(info, before->NextLevel());
  _artifactName->setText(upperCase(LocalizeKey::GetArtifactsName(info->id)));
}
