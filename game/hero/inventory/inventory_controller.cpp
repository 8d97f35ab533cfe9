#include "game/hero/inventory/inventory_controller.h"

#include "game/config/app_settings.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/content/info_cache.h"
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

// What a sale has brought.
Text Gain(ResourceType plain, uint64_t tokens, ResourceType golden, uint64_t goldTokens) {
  auto type = tokens ? plain : goldTokens ? golden : ResourceType::none;
  return fmt::format("{}:{}", nameOf(type), tokens ? tokens : goldTokens);
}

void ReportSale(AwardType kind, const ItemData& item, const Text& gain) {
  auto id = nameOf(kind) + "_" + ItemController::GetKey(item.keyword, item.RarityType());
  EventController::InventoryAction.report(CategoryType::sell, kind, id, ReasonType::sell_button, item.level, gain,
                                          item.RarityType());
}

List<Task<>> MissingRewardInfos(const Ptr<AddressableHandler>& handler) {
  List<Task<>> loads;
  for (const auto& collection : AppSettings::Global()->jewelry_collection_list) {
    auto gloves = collection->IsGloves() ? AppSettings::Gloves()->GetById(collection->gloves_id) : nullptr;
    if (gloves && !gloves->keyword.empty() && !GloveInfo::GetGloves(gloves->keyword))
      loads.push_back(WithoutResult(GloveInfo::GetGlovesTask(gloves->keyword, {}, handler)));
    if (collection->IsBanner() && !BannerInfo::GetBanner(collection->banner_id))
      loads.push_back(WithoutResult(BannerInfo::GetInfoTask(collection->banner_id, {}, handler)));
  }
  return loads;
}

Task<> OpenCollections(Ptr<MainPack> main) {
  auto popup = PopupManager::Open<JewelryCollectionsPopup>(true);
  if (!popup) co_return;
  auto handler = make<AddressableHandler>();
  if (auto loads = MissingRewardInfos(handler); !loads.empty()) co_await LoadBehindOverlay(std::move(loads), handler);
  if (!popup) co_return;
  popup->Init(main);
  popup->SetClickShop([] { MainController::Instance().OpenShopJewelry(); });
}
}  // namespace

// --- Opening ---

// Not when the screen from which the player came has gone while the looks were loaded.
Task<bool> InventoryController::Open(Task<> infos, bool isOnce) {
  auto from = PopupManager::GetLastPopup();
  bool hasOrigin = static_cast<bool>(from);
  {
    WaitScreen waiting;
    co_await WhateverComes(std::move(infos));
  }
  if (hasOrigin && !from) co_return false;
  _popup = PopupManager::Open<InventoryPopup>(isOnce);
  co_return static_cast<bool>(_popup);
}

Task<> InventoryController::OpenGadgets(FigureType type, Ptr<MainPack> main) {
  if (!co_await Open(ItemController::InitGadgetsTask(main->gadgets, false), false)) co_return;
  if (!main->IsMy) co_return _popup->InitGadgetInventory(main, type, {}, {}, {});
  auto upgrade = [this](FigureType figure) { run(OnClickGadgetSlotUpgrade(figure)); };
  auto equip = [this](const Item& gadget) { run(OnClickGadgetEquip(gadget)); };
  _popup->InitGadgetInventory(main, type, upgrade, equip, [](const Text& id) { run(OnClickNewGadget(id)); });
  _popup->SetClickItemSell([this](const Item& gadget, const Sold&) { SellGadgetConfirm(gadget); });
}

Task<> InventoryController::OpenEquipment(EquipmentType type, Ptr<MainPack> main) {
  if (!co_await Open(ItemController::InitEquipmentsTask(main->equipment, false), false)) co_return;
  if (!main->IsMy) co_return _popup->InitEquipmentInventory(main, type, {}, {}, {});
  auto upgrade = [this](EquipmentType slot) { run(OnClickEquipmentUpgrade(slot)); };
  auto equip = [this](const Item& armor) { run(OnClickArmorEquip(armor)); };
  _popup->InitEquipmentInventory(main, type, upgrade, equip, [](const Text& id) { run(OnClickNewEquipment(id)); });
  _popup->SetClickItemSell([this](const Item& item, const Sold&) { run(OnClickEquipmentSell(item)); });
}

Task<> InventoryController::OpenJewelry(JewelrySlotType slot, Ptr<MainPack> main) {
  if (!co_await Open(JewelryInfo::InitTask(main->jewelry), true)) co_return;
  if (main->IsMy) {
    _popup->SetClickNewItem([](const Text& id) { run(OnClickNewJewelry(id)); });
    _popup->SetClickJewelryEquip(
        [](const Item& item, JewelrySlotType to, const Done& done) { run(OnClickEquipJewelry(item, to, done)); });
    _popup->SetClickItemSell(SellJewelryConfirm);
    _popup->SetClickSlotUpgrade([](const Text& type, const Done& done) { run(OnClickJewelrySlotUpgrade(type, done)); });
  }
  _popup->InitJewelryInventory(main, slot);
}

void InventoryController::OpenJewelryCollection(const Ptr<MainPack>& main) { run(OpenCollections(main)); }

// --- Wearing ---

Task<> InventoryController::OnClickGadgetEquip(Item gadget) {
  auto popup = _popup;
  auto answer = co_await EquipGadgetSendServerData::Request(make<ItemPost>(gadget->id));
  if (!answer || answer->prev_gadget_id.empty()) co_return;
  Own().EquipGadget(answer->prev_gadget_id, gadget->id);
  if (popup) popup->OnSelectMenuGadget(gadget->FigureType());
}

Task<> InventoryController::OnClickArmorEquip(Item armor) {
  auto popup = _popup;
  auto answer = co_await EquipArmorSendServerData::Request(make<ItemPost>(armor->id));
  if (!answer || answer->prev_equipment_id.empty()) co_return;
  Own().EquipArmor(answer->prev_equipment_id, armor->id);
  if (popup) popup->OnSelectMenuEquipment(armor->EquipmentType());
}

Task<> InventoryController::OnClickEquipJewelry(Item item, JewelrySlotType slotType, Done complete) {
  auto answer = co_await EquipJewelrySendServerData::Request(make<EquipJewelryPost>(item->id, slotType));
  if (!answer) co_return;
  Own().EquipJewelry(answer->prev_jewelry_id, item->id, slotType);
  Own().CalculateJwelrySlot();             // what a slot adds is a share of the jewel in it
  if (complete) complete();
}

// --- New items that have been seen ---

Task<> InventoryController::OnClickNewGadget(Text id) {
  auto answer = co_await GadgetClearNewSendServerData::Request(make<ItemPost>(id));
  if (!answer || !answer->done) co_return;
  Own().ClearGadgetNew(id);
}

Task<> InventoryController::OnClickNewEquipment(Text id) {
  auto answer = co_await EquipmentClearNewSendServerData::Request(make<ItemPost>(id));
  if (!answer || !answer->done) co_return;
  Own().ClearEquipmentNew(id);
}

Task<> InventoryController::OnClickNewJewelry(Text id) {
  auto answer = co_await JewelryClearNewSendServerData::Request(make<ItemPost>(id));
  if (!answer || !answer->done) co_return;
  Own().ClearJewelryNew(id);
}

// --- Selling. The lists may have been loaded anew since the screen was filled: items are found by their id. ---

void InventoryController::SellGadgetConfirm(const Item& gadget) {
  ConfirmSale(*gadget, GadgetIcon(*gadget), SalePrice::Of(*gadget), LocalizeKey::GetConfirmSellGadgetReview(),
              [this, gadget] { run(OnClickGadgetSell(gadget)); });
}

void InventoryController::SellJewelryConfirm(const Item& item, const Sold& completeAction) {
  ConfirmSale(*item, GetJwerlryIcon(*item), SalePrice::OfJewel(*item), LocalizeKey::GetConfirmSellJewelryReview(),
              [item, completeAction] { run(OnClickJewelrySell(item, completeAction)); });
}

Task<> InventoryController::OnClickGadgetSell(Item item) {
  auto popup = _popup;
  auto answer = co_await SellGadgetSendServerData::Request(make<ItemPost>(item->id));
  if (!answer) co_return;
  SellGadget(Own(), Own().GetGadget(item->id), *answer);
  uint64_t tokens = answer->gadget_tokens_add, golden = answer->gadget_tokens_gold_add;
  if (popup) popup->UpdateMenuGadget(item->FigureType(), item->id, tokens, golden);
  ReportSale(AwardType::gadget, *item,
             Gain(ResourceType::gadget_tokens, tokens, ResourceType::gadget_tokens_gold, golden));
}

Task<> InventoryController::OnClickEquipmentSell(Item item) {
  auto popup = _popup;
  auto answer = co_await SellArmorSendServerData::Request(make<ItemPost>(item->id));
  if (!answer) co_return;
  SellEquipment(Own(), Own().GetEquipment(item->id), *answer);
  uint64_t tokens = answer->equipment_tokens_add, golden = answer->equipment_tokens_gold_add;
  if (popup) popup->UpdateMenuEquipment(item->EquipmentType(), item->id, tokens, golden);
  ReportSale(AwardType::equipment, *item,
             Gain(ResourceType::equipment_tokens, tokens, ResourceType::equipment_tokens_gold, golden));
}

Task<> InventoryController::OnClickJewelrySell(Item item, Sold completeAction) {
  auto answer = co_await SellJewelrySendServerData::Request(make<ItemPost>(item->id));
  if (!answer) co_return;
  FromSellJewelry(Own(), Own().GetJewelry(item->id), *answer);
  ReportSale(AwardType::jewelry, *item,
             fmt::format("{}:{}", nameOf(ResourceType::jewelry_tokens), answer->jewelry_tokens_add));
  if (completeAction) completeAction(answer->jewelry_tokens_add);
}

// --- Upgrades of slots ---

Task<> InventoryController::OnClickGadgetSlotUpgrade(FigureType type) {
  auto popup = _popup;
  auto form = SlotForm<UpgradeGadgetSlotPost>(AppSettings::Global()->GetFigureKeyword(type));
  if (auto answer = co_await UpgradeGadgetSlotServerData::Request(form)) SetFromUpgradeGadgetSlot(Own(), type, *answer);
  if (popup) popup->OnSelectMenuGadget(type);
}

Task<> InventoryController::OnClickEquipmentUpgrade(EquipmentType type) {
  auto popup = _popup;
  auto form = SlotForm<UpgradeArmorSlotPost>(nameOf(type));
  if (auto answer = co_await UpgradeArmorSlotServerData::Request(form)) SetFromUpgradeArmorSlot(Own(), type, *answer);
  if (popup) popup->OnSelectMenuEquipment(type);
}

Task<> InventoryController::OnClickJewelrySlotUpgrade(Text type, Done completeAction) {
  auto answer = co_await UpgradeJewelrySlotServerData::Request(SlotForm<UpgradeJewelrySlotPost>(type));
  if (!answer) co_return;
  SetFromUpgradeJewelrySlot(Own(), enumOfNameOrNumber(type, JewelrySlotType::none), *answer);
  if (completeAction) completeAction();
}
