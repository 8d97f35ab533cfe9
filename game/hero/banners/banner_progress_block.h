// BannerProgressBlock shows how many spins the player still needs for the next star of a battle banner. A battle
// banner is a flag that the hero carries, and its stars make its perk stronger. Each spin event has one such
// banner, and this block is on the event's page.
//
//   _bannerProgress->Init(main, spins);                           // `spins` is the state of the event
//   _bannerProgress->AddProgressValue(spins.banner_spins + 1);    // the new total after a spin
#pragma once
#include "engine/scene/component.h"

class BattleBannerSlot;
class ProgressBar;
struct BannerData;
struct MainPack;
struct SpinPack;

class BannerProgressBlock : public Component {
 public:
  COMPONENT(BannerProgressBlock, Component);

  void Init(const Ptr<MainPack>& main, const SpinPack& data);

  // Moves the progress bar to `count`, the new total of spins. Does nothing if the banner has all its stars.
  void AddProgressValue(uint64_t count);

 private:
  void ShowSpins(const BannerData& banner, uint64_t spinsMade);

  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_slot, Ref<BattleBannerSlot>);

  Ptr<MainPack> _main;
};
