// ShopController opens the shop, which is a page of the main menu, and the popups that sell a single resource. It
// also sends all purchases that the player makes there, and shows what he has bought.
//
// To sell the player a resource that he lacks, call Init():
//
//   ShopController::Init(ResourceType::coins);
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
  static void Initialization();  // call this once at the start of the game

  // Opens the popup that sells this resource. If the shop doesn't sell it, a hint tells how the player gets it.
  static void Init(ResourceType type) { Instance().InitPopup(type); }
  // Opens the shop's page in the main menu, and loads its data if necessary. `complete` runs even if that fails.
  void InitPage(const Ref<MainPopup>& mainPopup, const Done& complete);
  // Makes the shop load its data again when it opens next.
  static void Clear();

  // Opens the popup with the jewelry box that the player has won in a battle. `complete` runs when it is closed,
  // or at once if it can't be opened.
  void OpenJewelryChestPopupFromBattle(const Ptr<BattleStepPack>& answer, const Done& complete);

  // These functions buy or claim something. `currency` and `buyType` say how the player pays. `complete` runs when
  // he has seen what he gets. If the request fails, only OnClickBuyTickets runs `complete`. `key` is the
  // key of the bundle that he buys, such as ShopTokensOffer::key.
  //
  // The last bools are for analytics:
  //
  //   fromShop      the player buys on the shop's page, and not in a popup
  //   isShop        he buys tickets in a popup of the shop, and not in the arena
  //   fromBattle    he has won the jewelry box in a battle
  Task<> OnClickBuyChest(ChestType type, bool isPack, bool fromShop);  // isPack: several chests at once
  Task<> OnClickBuyBooster(BoosterType type, uint64_t price, Done complete);
  Task<> OnClickBuyCoins(Text key, bool fromShop);
  Task<> OnClickBuyTokens(Text key, ResourceType buyType, bool fromShop);
  Task<> OnClickBuyJewelryTokens(Text key);
  Task<> OnClickBuyEnergy(ResourceType currency);
  Task<> OnClickBuyTickets(ResourceType currency, Done complete, bool isShop);  // for `ruby` or `free`
  Task<> OnClickClaimStar();  // claims the stars that the player has earned by spending rubies
  Task<> OnClickChestJewelry(Text type, Done complete, bool fromBattle);  // `type` names a ChestOpenType

 private:
  static bool CanShowDots(const MainPack& main);
  void InitPopup(ResourceType type);
  Task<Ptr<ShopPack>> LoadData(bool isSilent);
  Task<> FillPage(Ref<ShopPopupPage> page, Done complete);
  void ConnectButtons(ShopPopupPage& page);
  void KeepPageFresh(const Ref<ShopPopupPage>& page);
  Task<> OpenShopPopup(ResourceType type, uint64_t unpaidPrice);
  void FillPopup(ShopPopup& popup, const Ptr<ShopPack>& shop, ResourceType type);
  void RememberPopup(const Ref<ShopPopup>& popup);
  void KeepPopupFresh(const Ref<ShopPopup>& popup, ResourceType type);

  bool _isLoaded = false;    // the shop's data has been loaded since the last answer to "/main"
  Ref<ShopPopupPage> _page;  // null if the shop hasn't been opened
  Ref<ShopPopup> _popup;     // the popup that was opened last, if it is still open
};
