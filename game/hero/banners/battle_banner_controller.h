// The banner that the hero carries into battle. An answer may come when its screen is gone.
#pragma once
#include <functional>

#include "engine/task/task.h"

struct MainPack;

class BattleBannerController : public Object {
 public:
  static inline Ref<BattleBannerController> Instance;

  BattleBannerController() { Instance = this; }

  // The player's banners, if he has any.
  void Open(const Ptr<MainPack>& main) { run(OpenBanners(main)); }
  // One banner in the hands of this player.
  static void OnClickInfo(const Ptr<MainPack>& main, int id);

  Task<> OnClickEquip(int id, std::function<void()> completeAction);
  void OnClickPerks();

 private:
  Task<> OpenBanners(Ptr<MainPack> main);

  Ptr<MainPack> _main;
};
