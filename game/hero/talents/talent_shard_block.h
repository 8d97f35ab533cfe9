// How many shards the next talent point still needs.
#pragma once
#include "engine/scene/component.h"

class Button;
class ProgressBar;
struct MainPack;

class TalentShardBlock : public Component {
 public:
  COMPONENT(TalentShardBlock, Component);

  void Init(const Ptr<MainPack>& main);          // hidden for another player
  void SetClickShardInfo(std::function<void()> action) { _clickInfoAction = std::move(action); }

 private:
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_infoButton, Ref<Button>);
  REQUIRED_FIELD(_talentButton, Ref<Button>);

  std::function<void()> _clickInfoAction;
};
