// The screens on which the player receives an artifact's next level, or pieces of the running event's artifact.
#pragma once
#include "game/awards/award_screen.h"
#include "game/hero/artifacts/artifact_items.h"

class ScreenArtifactPopup : public AwardScreen {
 public:
  COMPONENT(ScreenArtifactPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_artifactItem, Ref<ArtifactItem>);
  REQUIRED_FIELD(_shardItem, Ref<ArtifactShardItem>);
};

class ScreenArtifactPartsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenArtifactPartsPopup, AmountAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_artifactName, Ref<Label>);
  REQUIRED_FIELD(_shardItem, Ref<ArtifactShardItem>);
  REQUIRED_FIELD(_shardItemFromResPad, Ref<ArtifactShardItem>);
  REQUIRED_FIELD(_artifactProgress, Ref<ArtifactProgressItem>);
};
