// The shop: its page in the main menu, the popups that sell one resource, and every purchase made in them.
#pragma once
#include "engine/task/task.h"
#include "game/core/singleton.h"
#include "game/shop/shop_actions.h"

class MainPopup;
class ShopPopup;
class ShopPopupPage;
struct BattleStepPack;
struct MainPack;
struct ShopPack;

class ShopController : public Singleton<ShopController> {
 public:
  using Done = ShopAction::Done;

  ShopController();

  static void Initialization();
  // What it sells is asked for anew the next time.
  static void Clear();
  // Leads to more of a resource: a popup that sells it, or a hint where it is won.
  static void Init(ResourceType type) { Instance().InitPopup(type); }

  // Opens the shop's page, fetches what it sells when that is old, and runs `complete` in any case.
  void InitPage(const Ref<MainPopup>& mainPopup, const Done& complete);
  void InitPopup(ResourceType type);
  // The jewel box that a battle has won; `complete` runs when it closes.
  void OpenJewelryChestPopupFromBattle(const Ptr<BattleStepPack>& answer, const Done& complete);

  // Purchases, to be started with run(). `complete` runs once the goods have been shown; without an answer only that of
  // tickets does.
  Task<> OnClickBuyChest(ChestType type, bool isPack, bool fromShop);
  Task<> OnClickBuyBooster(BoosterType type, uint64_t price, Done complete);
  Task<> OnClickBuyCoins(Text key, bool fromShop);
  Task<> OnClickBuyTokens(Text key, ResourceType buyType, bool fromShop);
  Task<> OnClickBuyJewelryTokens(Text key);
  Task<> OnClickBuyEnergy(ResourceType currency);
  Task<> OnClickBuyTickets(ResourceType currency, Done complete, bool isShop);  // ruby or free
  Task<> OnClickClaimStar();
  Task<> OnClickChestJewelry(Text type, Done complete, bool fromBattle);

 private:
  Task<Ptr<ShopPack>> LoadData(bool isSilent);
  Task<> FillPage(Ref<ShopPopupPage> page, Done complete);
  Task<> OpenShopPopup(ResourceType type);

  bool _isKnown = false;  // what it sells, since "/main"
  Ref<ShopPopupPage> _page;
  Ref<ShopPopup> _popup;
};
