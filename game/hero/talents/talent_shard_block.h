// TalentShardBlock shows how many shards (`tal_pcs`) the player has collected for the next talent point. It
// belongs to TalentPage.
#pragma once
#include "engine/scene/component.h"

class Button;
class ProgressBar;
struct MainPack;

class TalentShardBlock : public Component {
 public:
  COMPONENT(TalentShardBlock, Component);

  // Shows how many shards the player has. For another player, the block is hidden.
  void Init(const Ptr<MainPack>& main);
  // Sets what the info button does: it opens the popup that explains shards.
  void SetClickShardInfo(std::function<void()> action) { _clickInfoAction = std::move(action); }

 private:
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_infoButton, Ref<Button>);
  REQUIRED_FIELD(_talentButton, Ref<Button>);

  std::function<void()> _clickInfoAction;
};
