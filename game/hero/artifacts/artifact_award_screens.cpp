#include "game/hero/artifacts/artifact_award_screens.h"

#include "engine/core/language.h"
#include "engine/ui/parts.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(ScreenArtifactPopup);
DESCRIBE_COMPONENT(ScreenArtifactPartsPopup);

void ScreenArtifactPopup::Fill(const Ptr<AwardItem>& award) {
  auto info = AppSettings::Artifacts()->GetById(static_cast<int>(award->Value()));
  if (!info) return;
  _shardItem->Init(info, award->level);
  _artifactItem->InitLevel(info, award->level);
  _resourceName->setText(upperCase(LocalizeKey::GetArtifactsName(info->id)));
}

void ScreenArtifactPartsPopup::Fill(const Ptr<AwardItem>& award) {
  AmountAwardScreen::Fill(award);
  auto data = MainServerData::Own()->EventArtifact();
  auto info = data ? AppSettings::Artifacts()->GetById(data->id) : nullptr;
  show(_artifactProgress, info != nullptr);
  if (!info) return;
  _shardItem->Init(info, data->NextLevel());
  _shardItemFromResPad->Init(info, data->NextLevel());
  _artifactProgress->ShowAdd(data, award->Value());
  _artifactName->setText(upperCase(LocalizeKey::GetArtifactsName(info->id)));
}
