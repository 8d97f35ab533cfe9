// The lighthouse: floor after floor, with keys, stones and a path of rewards.
#pragma once
#include <functional>

#include "game/core/enums.h"
#include "game/core/singleton.h"

struct BattleStepPack;
struct MainPack;

class TowerController : public Singleton<TowerController> {
 public:
  static bool IsAvailable() { return false; }              // LATER
  // Loads its content once the player has come far enough.
  void Initialization(const Ptr<MainPack>& /*main*/) {}
  // Its window. `resultClickBattle` learns whether a battle that was chosen there has begun; `closeAction` runs when the
  // window closes.
  void Open(const std::function<void(bool)>& /*resultClickBattle*/, const std::function<void()>& closeAction) {
    if (closeAction) closeAction();
  }
  // LATER: buys or claims keys.
  void ClickBuyTowerKey(ChestOpenType /*type*/, const std::function<void()>& /*complete*/, bool /*fromShop*/) {}
  // LATER: the chest of a floor that was won; `complete` runs when it closes.
  void OpenChestPopupFromBattle(const Ptr<BattleStepPack>& /*answer*/, const std::function<void()>& complete) { complete(); }
};
