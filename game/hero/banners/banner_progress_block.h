// BannerProgressBlock shows how many spins the player still needs until the banner of the current event gets its
// next star. It belongs to the page of spin events.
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
