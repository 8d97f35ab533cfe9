// BattleBannerController opens the popups about battle banners, and asks the server to change the banner that the
// player's hero carries.
//
//   BattleBannerController::Instance->Open(main);                   // all banners of the player
//   BattleBannerController::OnClickInfo(main, bannerId);            // a single banner; works without Open()
#pragma once
#include <functional>

#include "engine/task/task.h"

struct MainPack;

class BattleBannerController : public Object {
 public:
  static inline Ref<BattleBannerController> Instance;

  BattleBannerController() { Instance = this; }

  // Opens a popup with the banners that the player owns. If he has none, a hint says how to get one.
  void Open(const Ptr<MainPack>& main) { run(OpenBanners(main)); }

  // Opens a popup that shows one banner beside this player's hero, and the banner's perk at each number of stars.
  static void OnClickInfo(const Ptr<MainPack>& main, int id);

  // Makes the hero carry this banner, and calls `completeAction` if the server has accepted the change. The popup
  // with the player's banners calls this function.
  Task<> OnClickEquip(int id, std::function<void()> completeAction);
  void OnClickPerks();                                    // lists the perks of all banners that the player owns

 private:
  Task<> OpenBanners(Ptr<MainPack> main);

  Ptr<MainPack> _main;
};
