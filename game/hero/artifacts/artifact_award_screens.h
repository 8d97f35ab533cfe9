// The award screens for artifacts. TakeAwards() gives an award to the player, and opens its screen (see
// game/awards/award_controler.h):
//
//   co_await TakeAwards(answer->awards, CategoryType::reward, ReasonType::battle_win);
#pragma once
#include "game/awards/award_screen.h"
#include "game/hero/artifacts/artifact_items.h"

// Shows an artifact that has reached its next level.
class ScreenArtifactPopup : public AwardScreen {
 public:
  COMPONENT(ScreenArtifactPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  Text UseOf(const AwardItem& award) const override;

  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_artifactItem, Ref<ArtifactItem>);
  REQUIRED_FIELD(_shardItem, Ref<ArtifactShardItem>);
};

// Shows new pieces for the artifact of the current event, and how many more pieces its next level needs.
class ScreenArtifactPartsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenArtifactPartsPopup, AmountAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void ShowNextLevel(const Ptr<ArtifactInfo>& artifact, int nextLevel);
  Text UseOf(const AwardItem& award) const override;

  REQUIRED_FIELD(_artifactName, Ref<Label>);
  REQUIRED_FIELD(_effectText, Ref<Label>);                 // what the artifact does at the level to come
  REQUIRED_FIELD(_shardItem, Ref<ArtifactShardItem>);
  REQUIRED_FIELD(_shardItemFromResPad, Ref<ArtifactShardItem>);  // the same picture beside the number of pieces
  REQUIRED_FIELD(_artifactProgress, Ref<ArtifactProgressItem>);
};
