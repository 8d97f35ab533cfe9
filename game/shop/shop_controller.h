// The shop: its page in the main menu, and the windows that sell one resource.
#pragma once
#include <functional>

#include "game/core/enums.h"
#include "game/core/singleton.h"

class MainPopup;
struct BattleStepPack;

class ShopController : public Singleton<ShopController> {
 public:
  void Initialization();
  // Opens the shop's page, fetches what it sells when that is old, and runs `complete` in any case.
  void InitPage(const Ref<MainPopup>& mainPopup, const std::function<void()>& complete);
  // Opens the window that sells this resource.
  void Init(ResourceType type);
  // LATER: the jewel box that a battle has won; `complete` runs when it closes.
  void OpenJewelryChestPopupFromBattle(const Ptr<BattleStepPack>& /*answer*/, const std::function<void()>& complete) { complete(); }
};
