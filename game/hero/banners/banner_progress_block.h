// How many pulls at the fair the next star of its banner still needs.
#pragma once
#include "engine/scene/component.h"

class BattleBannerSlot;
class ProgressBar;
struct MainPack;
struct SpinPack;

class BannerProgressBlock : public Component {
 public:
  COMPONENT(BannerProgressBlock, Component);

  void Init(const Ptr<MainPack>& main, const SpinPack& data);
  // The bar runs to this many pulls, unless the banner has all its stars.
  void AddProgressValue(uint64_t count);

 private:
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_slot, Ref<BattleBannerSlot>);

  Ptr<MainPack> _main;
};
