#include "game/hero/inventory/inventory_controller.h"

#include "game/config/app_settings.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/content/info_cache.h"
#include "game/core/without_result.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/hero_merges.h"
#include "game/hero/inventory/inventory_popup.h"
#include "game/hero/inventory/item_requests.h"
#include "game/hero/items/item_controller.h"
#include "game/hero/items/item_display.h"
#include "game/hero/jewelry/jewelry_collections.h"
#include "game/hero/jewelry/jewelry_info.h"
#include "game/hero/load_infos.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/popups/popup_manager.h"

namespace {
MainPack& Own() { return *MainServerData::Own(); }

template <class Post>
Ptr<Post> SlotForm(const Text& slot) {
  auto form = make<Post>();
  form->slot_type = slot;
  return form;
}

// Returns what the player got for a sold item, as analytics expects it: "gadget_tokens:120".
Text SaleText(ResourceType type, uint64_t amount) { return fmt::format("{}:{}", nameOf(type), amount); }

// Returns what the player got for a sold item, for example "gadget_tokens:120". An item brings either plain or
// golden tokens.
Text SaleText(ResourceType plainType, uint64_t plainTokens, ResourceType goldenType, uint64_t goldenTokens) {
  if (plainTokens > 0) return SaleText(plainType, plainTokens);
  if (goldenTokens > 0) return SaleText(goldenType, goldenTokens);
  return SaleText(ResourceType::none, 0);
}

void ReportSale(AwardType kind, const ItemData& item, const Text& gain) {
  auto id = nameOf(kind) + "_" + ItemController::GetKey(item.keyword, item.RarityType());
  EventController::InventoryAction.report(CategoryType::sell, kind, id, ReasonType::sell_button, item.level, gain,
                                          item.RarityType());
}

// Returns tasks that load the pictures of all gloves and banners that are rewards for collections. Pictures that
// have been loaded before are left out.
List<Task<>> MissingRewardInfos(const Ptr<AddressableHandler>& handler) {
  List<Task<>> loads;
  for (const auto& collection : AppSettings::Global()->jewelry_collection_list) {
    auto gloves = collection->IsGloves() ? AppSettings::Gloves()->GetById(collection->gloves_id) : nullptr;
    bool needsGloves = gloves && !gloves->keyword.empty() && !GloveInfo::GetGloves(gloves->keyword);
    if (needsGloves) loads.push_back(WithoutResult(GloveInfo::GetGlovesTask(gloves->keyword, {}, handler)));

    bool needsBanner = collection->IsBanner() && !BannerInfo::GetBanner(collection->banner_id);
    if (needsBanner) loads.push_back(WithoutResult(BannerInfo::GetInfoTask(collection->banner_id, {}, handler)));
  }
  return loads;
}

// Opens the popup with the jewelry collections, and fills it when the pictures of the rewards have been loaded.
Task<> OpenCollections(Ptr<MainPack> main) {
  auto popup = PopupManager::Open<JewelryCollectionsPopup>(/*isOnce=*/true);
  if (!popup) co_return;

  auto handler = make<AddressableHandler>();
  co_await LoadBehindOverlay(MissingRewardInfos(handler), handler);
  if (!popup) co_return;      // the player has closed the popup during the download

  popup->Init(main);
  popup->SetClickShop([] { MainController::Instance().OpenShopJewelry(); });
}
}  // namespace

// --- Opening ---

// Loads the pictures of the items (`infos`), and then opens the inventory. If the player has meanwhile closed the
// popup from which he came, the inventory stays closed, and this returns false. If `reusesPopup` is true, an
// inventory that is open already is used again.
Task<bool> InventoryController::Open(Task<> infos, bool reusesPopup) {
  auto popupBelow = PopupManager::GetLastPopup();
  bool hadPopupBelow = static_cast<bool>(popupBelow);
  {
    WaitScreen waiting;
    co_await LoadIfPossible(std::move(infos));
  }
  bool isClosedMeanwhile = hadPopupBelow && !popupBelow;
  if (isClosedMeanwhile) co_return false;

  _popup = PopupManager::Open<InventoryPopup>(/*isOnce=*/reusesPopup);
  co_return static_cast<bool>(_popup);
}

// Opens the inventory of the player `main` at his gadgets for this element. The gadgets of another player can only
// be looked at.
Task<> InventoryController::OpenGadgets(FigureType type, Ptr<MainPack> main) {
  auto infos = ItemController::InitGadgetsTask(main->gadgets, ItemController::withoutModels);
  bool isOpen = co_await Open(std::move(infos), /*reusesPopup=*/false);
  if (!isOpen) co_return;

  if (!main->IsMy) {
    _popup->InitGadgetInventory(main, type, /*upgrade=*/{}, /*equip=*/{}, /*seen=*/{});
    co_return;
  }

  auto upgrade = [this](FigureType figure) { run(OnClickGadgetSlotUpgrade(figure)); };
  auto equip = [this](const Item& gadget) { run(OnClickGadgetEquip(gadget)); };
  auto seen = [](const Text& id) { run(OnClickNewGadget(id)); };
  auto sell = [this](const Item& gadget, const Sold& /*unused*/) { SellGadgetConfirm(gadget); };
  _popup->InitGadgetInventory(main, type, upgrade, equip, seen);
  _popup->SetClickItemSell(sell);
}

// Opens the inventory of the player `main` at his equipment of this type. The items of another player can only be
// looked at.
Task<> InventoryController::OpenEquipment(EquipmentType type, Ptr<MainPack> main) {
  auto infos = ItemController::InitEquipmentsTask(main->equipment, ItemController::withoutModels);
  bool isOpen = co_await Open(std::move(infos), /*reusesPopup=*/false);
  if (!isOpen) co_return;

  if (!main->IsMy) {
    _popup->InitEquipmentInventory(main, type, /*upgrade=*/{}, /*equip=*/{}, /*seen=*/{});
    co_return;
  }

  auto upgrade = [this](EquipmentType slot) { run(OnClickEquipmentUpgrade(slot)); };
  auto equip = [this](const Item& armor) { run(OnClickArmorEquip(armor)); };
  auto seen = [](const Text& id) { run(OnClickNewEquipment(id)); };
  // This sells the item at once. For legendary equipment, the popup has already asked whether the player is sure.
  auto sell = [this](const Item& item, const Sold& /*unused*/) { run(OnClickEquipmentSell(item)); };
  _popup->InitEquipmentInventory(main, type, upgrade, equip, seen);
  _popup->SetClickItemSell(sell);
}

// Opens the inventory of the player `main` at this slot for jewelry. If an inventory is open already, it changes to
// this slot. The jewels of another player can only be looked at.
Task<> InventoryController::OpenJewelry(JewelrySlotType slot, Ptr<MainPack> main) {
  auto infos = JewelryInfo::InitTask(main->jewelry);
  bool isOpen = co_await Open(std::move(infos), /*reusesPopup=*/true);
  if (!isOpen) co_return;

  if (main->IsMy) SetJewelryActions(*_popup);
  _popup->InitJewelryInventory(main, slot);
}

void InventoryController::SetJewelryActions(InventoryPopup& popup) {
  popup.SetClickNewItem([](const Text& id) { run(OnClickNewJewelry(id)); });
  popup.SetClickJewelryEquip(
      [](const Item& item, JewelrySlotType to, const Done& done) { run(OnClickEquipJewelry(item, to, done)); });
  popup.SetClickItemSell(SellJewelryConfirm);
  popup.SetClickSlotUpgrade([](const Text& type, const Done& done) { run(OnClickJewelrySlotUpgrade(type, done)); });
}

void InventoryController::OpenJewelryCollection(const Ptr<MainPack>& main) { run(OpenCollections(main)); }

// --- Wearing items ---

// Makes the hero wear this gadget, and shows the change in the inventory.
Task<> InventoryController::OnClickGadgetEquip(Item gadget) {
  auto popup = _popup;  // when the server answers, `_popup` may be another one
  auto answer = co_await EquipGadgetSendServerData::Request(make<ItemPost>(gadget->id));
  bool isRefused = !answer || answer->prev_gadget_id.empty();  // if the hero wore no gadget, the id is "0"
  if (isRefused) co_return;

  Own().EquipGadget(answer->prev_gadget_id, gadget->id);
  if (popup) popup->OnSelectMenuGadget(gadget->FigureType());
}

// Makes the hero wear this piece of equipment, and shows the change in the inventory.
Task<> InventoryController::OnClickArmorEquip(Item armor) {
  auto popup = _popup;  // when the server answers, `_popup` may be another one
  auto answer = co_await EquipArmorSendServerData::Request(make<ItemPost>(armor->id));
  bool isRefused = !answer || answer->prev_equipment_id.empty();  // if the slot was empty, the id is "0"
  if (isRefused) co_return;

  Own().EquipArmor(answer->prev_equipment_id, armor->id);
  if (popup) popup->OnSelectMenuEquipment(armor->EquipmentType());
}

// Puts the jewel into this slot of the hero.
Task<> InventoryController::OnClickEquipJewelry(Item item, JewelrySlotType slotType, Done complete) {
  auto answer = co_await EquipJewelrySendServerData::Request(make<EquipJewelryPost>(item->id, slotType));
  if (!answer) co_return;

  Own().EquipJewelry(answer->prev_jewelry_id, item->id, slotType);
  Own().CalculateJwelrySlot();  // the damage that a slot adds depends on the jewel in it
  if (complete) complete();
}

// --- Marking new items as seen ---

Task<> InventoryController::OnClickNewGadget(Text id) {
  auto answer = co_await GadgetClearNewSendServerData::Request(make<ItemPost>(id));
  bool isAccepted = answer && answer->done;
  if (!isAccepted) co_return;

  Own().ClearGadgetNew(id);
}

Task<> InventoryController::OnClickNewEquipment(Text id) {
  auto answer = co_await EquipmentClearNewSendServerData::Request(make<ItemPost>(id));
  bool isAccepted = answer && answer->done;
  if (!isAccepted) co_return;

  Own().ClearEquipmentNew(id);
}

Task<> InventoryController::OnClickNewJewelry(Text id) {
  auto answer = co_await JewelryClearNewSendServerData::Request(make<ItemPost>(id));
  bool isAccepted = answer && answer->done;
  if (!isAccepted) co_return;

  Own().ClearJewelryNew(id);
}

// --- Selling items ---

void InventoryController::SellGadgetConfirm(const Item& gadget) {
  ConfirmSale(*gadget, GadgetIcon(*gadget), SalePrice::Of(*gadget), LocalizeKey::GetConfirmSellGadgetReview(),
              [this, gadget] { run(OnClickGadgetSell(gadget)); });
}

void InventoryController::SellJewelryConfirm(const Item& item, const Sold& completeAction) {
  ConfirmSale(*item, GetJwerlryIcon(*item), SalePrice::OfJewel(*item), LocalizeKey::GetConfirmSellJewelryReview(),
              [item, completeAction] { run(OnClickJewelrySell(item, completeAction)); });
}

Task<> InventoryController::OnClickGadgetSell(Item item) {
  auto popup = _popup;  // when the server answers, `_popup` may be another one
  auto answer = co_await SellGadgetSendServerData::Request(make<ItemPost>(item->id));
  if (!answer) co_return;

  SellGadget(Own(), item, *answer);  // removes the gadget, and adds the tokens

  uint64_t tokens = answer->gadget_tokens_add;
  uint64_t goldenTokens = answer->gadget_tokens_gold_add;
  if (popup) popup->UpdateMenuGadget(item->FigureType(), item->id, tokens, goldenTokens);
  ReportSale(AwardType::gadget, *item,
             SaleText(ResourceType::gadget_tokens, tokens, ResourceType::gadget_tokens_gold, goldenTokens));
}

Task<> InventoryController::OnClickEquipmentSell(Item item) {
  auto popup = _popup;  // when the server answers, `_popup` may be another one
  auto answer = co_await SellArmorSendServerData::Request(make<ItemPost>(item->id));
  if (!answer) co_return;

  SellEquipment(Own(), item, *answer);  // removes the item, and adds the tokens

  uint64_t tokens = answer->equipment_tokens_add;
  uint64_t goldenTokens = answer->equipment_tokens_gold_add;
  if (popup) popup->UpdateMenuEquipment(item->EquipmentType(), item->id, tokens, goldenTokens);
  ReportSale(AwardType::equipment, *item,
             SaleText(ResourceType::equipment_tokens, tokens, ResourceType::equipment_tokens_gold, goldenTokens));
}

Task<> InventoryController::OnClickJewelrySell(Item item, Sold completeAction) {
  auto answer = co_await SellJewelrySendServerData::Request(make<ItemPost>(item->id));
  if (!answer) co_return;

  FromSellJewelry(Own(), item, *answer);  // removes the jewel, and adds the tokens
  ReportSale(AwardType::jewelry, *item, SaleText(ResourceType::jewelry_tokens, answer->jewelry_tokens_add));
  if (completeAction) completeAction(answer->jewelry_tokens_add);
}

// --- Upgrading slots ---

Task<> InventoryController::OnClickGadgetSlotUpgrade(FigureType type) {
  auto popup = _popup;  // when the server answers, `_popup` may be another one
  auto form = SlotForm<UpgradeGadgetSlotPost>(AppSettings::Global()->GetFigureKeyword(type));
  auto answer = co_await UpgradeGadgetSlotServerData::Request(form);
  if (answer) SetFromUpgradeGadgetSlot(Own(), type, *answer);
  if (popup) popup->OnSelectMenuGadget(type);  // shows the page again, also if the upgrade has failed
}

Task<> InventoryController::OnClickEquipmentUpgrade(EquipmentType type) {
  auto popup = _popup;  // when the server answers, `_popup` may be another one
  auto form = SlotForm<UpgradeArmorSlotPost>(nameOf(type));
  auto answer = co_await UpgradeArmorSlotServerData::Request(form);
  if (answer) SetFromUpgradeArmorSlot(Own(), type, *answer);
  if (popup) popup->OnSelectMenuEquipment(type);  // shows the page again, also if the upgrade has failed
}

Task<> InventoryController::OnClickJewelrySlotUpgrade(Text slotName, Done completeAction) {
  auto form = SlotForm<UpgradeJewelrySlotPost>(slotName);
  auto answer = co_await UpgradeJewelrySlotServerData::Request(form);
  if (!answer) co_return;

  auto slot = enumOf(slotName, JewelrySlotType::none);
  SetFromUpgradeJewelrySlot(Own(), slot, *answer);
  if (completeAction) completeAction();
}
