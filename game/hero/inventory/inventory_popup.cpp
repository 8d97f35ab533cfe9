#include "game/hero/inventory/inventory_popup.h"

#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/template/styles.h"
#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/hero/inventory/inventory_select_item.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/hero/items/item_display.h"
#include "game/hero/items/item_rows.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/popups/popup_row.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/slots/gradient_slot.h"
#include "game/ui/slots/rarity_pad.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/row_container.h"
#include "game/ui/widgets/select_box.h"

DESCRIBE_COMPONENT(InventoryPopup);

namespace {
constexpr EquipmentType equipmentTypes[] = {EquipmentType::helmet, EquipmentType::armor, EquipmentType::boots};
constexpr JewelrySlotType jewelryTypes[] = {JewelrySlotType::ring_1, JewelrySlotType::bracelet_1,
                                            JewelrySlotType::necklace, JewelrySlotType::bracelet_2,
                                            JewelrySlotType::ring_2};
constexpr size_t countEmptySlots = 12;
constexpr size_t slotsAFrame = 30;
constexpr float popScale = 0.7f;
constexpr double popSeconds = 0.32;
}  // namespace

Ref<Popup> ConfirmSale(const ItemData& item, const Sprite& icon, SalePrice price, const Text& message,
                       std::function<void()> sell) {
  if (item.RarityType() != RarityType::legendary) {
    sell();
    return nullptr;
  }
  auto question = PopupManager::Open<ConfirmPopup>(true);
  if (!question) return nullptr;
  question->SetTitle(LocalizeKey::GetConfirmSellHeader());
  question->SetMessage(message);
  question->ShowItem(icon, item.RarityType());
  auto agree = [question, sell] {
    if (!question) return;
    sell();
    question->Close();
  };
  question->InitSell(agree, price.currency, price.amount);
  return question;
}

// --- Opening ---

void InventoryPopup::InitGadgetInventory(const Ptr<MainPack>& main, FigureType type,
                                         std::function<void(FigureType)> upgrade, ItemAction equip,
                                         NewItemAction seen) {
  _upgrageGadgetSlotAction = std::move(upgrade);
  _equipGadgetAction = std::move(equip);
  _clickNewItemAction = std::move(seen);
  Begin(main, {ResourceType::gadget_tokens, ResourceType::gadget_tokens_gold}, IconSetting::Icons().rowInfo.Damage,
        AppSettings::Global()->gadget_slot_upgrade_open_level);
  for (auto figure : figureTypes)
    if (auto page = InventoryPage::Of(figure); HasTab(*page))
      AddTab(page, [this, figure] { OnSelectMenuGadget(figure); });
  OnSelectMenuGadget(type);
}

void InventoryPopup::InitEquipmentInventory(const Ptr<MainPack>& main, EquipmentType type,
                                            std::function<void(EquipmentType)> upgrade, ItemAction equip,
                                            NewItemAction seen) {
  _upgrageArmorSlotAction = std::move(upgrade);
  _equipArmorAction = std::move(equip);
  _clickNewItemAction = std::move(seen);
  Begin(main, {ResourceType::equipment_tokens, ResourceType::equipment_tokens_gold},
        IconSetting::Icons().rowInfo.Health, AppSettings::Global()->equipment_type_upgrade_open_level);
  for (auto kind : equipmentTypes)
    if (auto page = InventoryPage::Of(kind); HasTab(*page)) AddTab(page, [this, kind] { OnSelectMenuEquipment(kind); });
  OnSelectMenuEquipment(type);
}

void InventoryPopup::InitJewelryInventory(const Ptr<MainPack>& main, JewelrySlotType type) {
  Begin(main, {ResourceType::jewelry_tokens}, IconSetting::Icons().rowInfo.Damage, 0);
  for (auto slot : jewelryTypes) AddTab(InventoryPage::Of(slot), [this, slot] { OnSelectMenuJewelry(slot); });
  for (const auto& tab : _tabs) tab.item->Show(tab.page->Worn(*main) != nullptr);
  OnSelectMenuJewelry(type);
}

void InventoryPopup::Begin(const Ptr<MainPack>& main, List<ResourceType> tokens, const Sprite& valueIcon,
                           int upgradeOpenLevel) {
  _main = main;
  resources = main->IsMy ? std::move(tokens) : List<ResourceType>();
  _selectBlock->setActive(main->IsMy);
  _footerUpgradeBlock->setActive(main->IsMy);
  _infoType->SetMyProfile(main->IsMy);

  _isUpgradeOpen = main->profile->level >= upgradeOpenLevel;
  _lockUpgradeSwitch->setActive(!_isUpgradeOpen);
  _lockUpgradeText->SetValue(upgradeOpenLevel);
  upgradeInventory->ShowPlayerUpgrade(main->IsMy);
  upgradeInventory->SetIcon(valueIcon);
  _selectBox->RemoveItems();
  _tabs.clear();
}

bool InventoryPopup::HasTab(const InventoryPage& page) const {
  return page.Worn(*_main) || (_main->IsMy && !page.Free(*_main).empty());
}

void InventoryPopup::AddTab(const Ptr<InventoryPage>& page, Done open) {
  auto item = _selectBox->CreateItem<InventorySelectItem>();
  page->ShowOn(*item);
  item->SelectAction.set(this, std::move(open));
  if (_main->IsMy) page->ListenOn(*item->Indicator());
  _tabs.push_back({page, item});
}

// --- Pages ---

void InventoryPopup::OnSelectMenuGadget(FigureType type) {
  upgradePopupRow->ColorTopBorder(GameSetting::Colors().skillColors.GetColor(type));
  ShowPage(InventoryPage::Of(type), {.equip = _equipGadgetAction,
                                     .sell = [this](const Item& gadget) { CallIfSet(_sellItemAction, gadget, Sold()); },
                                     .upgrade = [this, type] { CallIfSet(_upgrageGadgetSlotAction, type); }});
}

void InventoryPopup::OnSelectMenuEquipment(EquipmentType type) {
  ShowPage(InventoryPage::Of(type), {.equip = _equipArmorAction,
                                     .sell = [this](const Item& item) { SellEquipmentConfirm(item); },
                                     .upgrade = [this, type] { CallIfSet(_upgrageArmorSlotAction, type); }});
}

void InventoryPopup::OnSelectMenuJewelry(JewelrySlotType type) {
  Ref<InventoryPopup> screen = this;
  auto showAgain = [screen, type] {
    if (screen) screen->OnSelectMenuJewelry(type);
  };
  auto sell = [screen](const Item& jewel) {
    CallIfSet(screen->_sellItemAction, jewel, [screen, id = jewel->id](uint64_t tokens) {
      if (screen) screen->UpdateJewelryAfterSell(id, tokens);
    });
  };
  _isUpgradeOpen = _main->GetEquipJewelry(type) != nullptr;
  ShowPage(
      InventoryPage::Of(type),
      {.equip = [this, type, showAgain](const Item& jewel) { CallIfSet(_equipJewelryAction, jewel, type, showAgain); },
       .sell = sell,
       .upgrade = [this, type, showAgain] { CallIfSet(_clickSlotUpgradeAction, nameOf(type), showAgain); }});
}

void InventoryPopup::ShowPage(Ptr<InventoryPage> page, Actions actions) {
  _page = std::move(page);
  _actions = std::move(actions);
  auto tab = std::ranges::find_if(_tabs, [this](const Tab& each) { return each.page->Name() == _page->Name(); });
  _selectBox->ShowItem(tab == _tabs.end() ? nullptr : tab->item);

  _slotContainer->RemoveAll();
  _slotContainer->object().setPosition({});
  _waiting = _page->Free(*_main);
  AddWaitingSlots();

  auto worn = _page->Worn(*_main);
  ShowUpgrade(worn != nullptr);
  if (worn) Fill(_equipSlot, worn);
  else ShowEmpty(*_equipSlot);
  Select(worn ? Ref<ISlot>(_equipSlot) : ListExtensions::GetByIndex(_slotContainer->Slots(), 0));
  PadGrid();
}

void InventoryPopup::ShowUpgrade(bool isWorn) {
  upgradePopupRow->Header(LocalizeKey::GetHeaderUpgrade(_page->Name()));
  show(upgradeInventory, _isUpgradeOpen);
  if (!_isUpgradeOpen) return;
  upgradeInventory->InitSlotUpgrade(_page->Upgrade(*_main), isWorn);
  upgradeInventory->SetClickUpgrade(isWorn ? _actions.upgrade : Done());
  Hint::Add(upgradeInventory->UpgrageButton(), _page->EmptyHint(), !isWorn);
}

void InventoryPopup::update() {
  if (_waiting.empty()) return;
  AddWaitingSlots();
  PadGrid();
}

void InventoryPopup::AddWaitingSlots() {
  auto end = _waiting.begin() + static_cast<ptrdiff_t>(std::min(slotsAFrame, _waiting.size()));
  for (auto item = _waiting.begin(); item != end; ++item) Fill(_slotContainer->Create<GradientSlot>(), *item);
  _waiting.erase(_waiting.begin(), end);
}

// A tall phone's drawer has room for more rows.
void InventoryPopup::PadGrid() {
  if (!_waiting.empty()) return;           // these come first
  auto grid = _slotContainer->get<Grid>();
  auto rows = static_cast<size_t>(_slotContainer->object().above<ScrollView>()->viewSize().y /
                                  (grid->cell().y + grid->spacing().y));
  auto places = std::max(countEmptySlots, rows * static_cast<size_t>(grid->columns()));
  while (_slotContainer->Slots().size() < places) ShowEmpty(*_slotContainer->Create<GradientSlot>());
}

void InventoryPopup::Fill(const Ref<GradientSlot>& slot, const Item& item) {
  slot->SetEmpty(false);
  ShowItem(*slot, item, _page->IconOf(*item));
  slot->ShowNotification(item->is_new && _main->IsMy);
  slot->SelectAction.set(this, [this](const Ref<ISlot>& tapped) { Select(tapped); });
}

void InventoryPopup::ShowEmpty(GradientSlot& slot) {
  slot.ItemData = nullptr;
  slot.SetEmpty(true);
  slot.SetEmptyIcon(_page->EmptyIcon());
  slot.ShowNotification(false);
  slot.SelectAction.clear();
}

// --- The selected item ---

void InventoryPopup::Select(const Ref<ISlot>& tapped) {
  auto* slot = dynamic_cast<Slot*>(tapped.get());
  auto item = slot ? slot->ItemData : nullptr;
  bool isWorn = item && slot == _equipSlot.get();
  _slotContainer->ShowSelect(tapped);
  _equipSlot->SetSelect(isWorn);
  ShowButtons(item, isWorn);
  show(_detailsSwitch, item != nullptr);
  if (!item) return;
  ShowDetails(item);
  if (!item->is_new) return;
  slot->ShowNotification(false);
  CallIfSet(_clickNewItemAction, item->id);
}

void InventoryPopup::ShowButtons(const Item& item, bool isWorn) {
  _equipSwitch->setActive(isWorn);
  show(_sellButton, item && !isWorn);
  show(_equipButton, item && !isWorn);
  if (!item) return;
  auto price = _page->PriceOf(*item);
  _sellResPad->Init(price.currency, price.amount);
  setClick(_sellButton, this, [this, item] { CallIfSet(_actions.sell, item); });
  setClick(_equipButton, this, [this, item] { CallIfSet(_actions.equip, item); });
  Hint::Add(_equipButton, LocalizeKey::GetLockLevel(item->level), _main->profile->level < item->level);
}

// The item pops up under the lamp, and its bonuses follow. After an upgrade the same one is there already.
void InventoryPopup::ShowDetails(const Item& item) {
  bool comesUp = std::exchange(_shownId, item->id) != item->id;
  _rarytyPopup->Header(_page->NameOf(*item));
  _rarytyPopup->GetRarityPad()->SetRarity(item->RarityType());
  ShowItem(*_infoSlot, item, _page->IconOf(*item));
  _page->Describe(item, *_main, *_infoType, *_infoCompare);
  if (comesUp) {
    tween::killAll(_infoSlot);
    scaleTo(_infoSlot, 1, popSeconds).from(popScale).ease(Ease::back_out);
  }

  ShowBonuses(*_rowContainer, *item);
  size_t line = 0;
  for (const auto& row : _rowContainer->Infos()) {
    int level = _page->LockLevel(*item, line++, *_main);
    row->SetLockLevel(level > 0, level);
    if (!comesUp) continue;
    fadeTo(row->object().getOrAdd<Tint>(), 0, styleNumber("row_seconds"))
        .fromGoal()
        .delay(styleNumber("row_delay") * static_cast<double>(line));
  }
}

// --- Sales ---

void InventoryPopup::SellEquipmentConfirm(const Item& item) {
  auto sell = [screen = Ref<InventoryPopup>(this), item] {
    if (screen) CallIfSet(screen->_sellItemAction, item, Sold());
  };
  ConfirmSale(*item, GetArmorIconFromSetting(*item), SalePrice::Of(*item), LocalizeKey::GetConfirmSellEquipmentReview(),
              sell);
}

void InventoryPopup::UpdateMenuGadget(FigureType type, const Text& soldId, uint64_t tokens, uint64_t goldTokens) {
  UpdateMenu(*InventoryPage::Of(type), soldId, tokens, goldTokens);
}

void InventoryPopup::UpdateMenuEquipment(EquipmentType type, const Text& soldId, uint64_t tokens, uint64_t goldTokens) {
  UpdateMenu(*InventoryPage::Of(type), soldId, tokens, goldTokens);
}

// A page whose last item is sold loses its tab, and the screen goes with the last tab.
void InventoryPopup::UpdateMenu(const InventoryPage& page, const Text& soldId, uint64_t tokens, uint64_t goldTokens) {
  RemoveSold(soldId);
  PadGrid();
  if (HasTab(page)) {
    if (tokens || goldTokens)
      ResourceBar::FlyToResource(resources[tokens ? 0 : 1], _sellResPad->IconTransform(), std::max(tokens, goldTokens));
    return;
  }
  auto tab = std::ranges::find_if(_tabs, [&](const Tab& each) { return each.page->Name() == page.Name(); });
  if (tab != _tabs.end()) {
    _selectBox->RemoveItem(tab->item);
    _tabs.erase(tab);
  }
  if (_tabs.empty()) return Close();
  _tabs.front().item->Select();
}

void InventoryPopup::UpdateJewelryAfterSell(const Text& soldId, uint64_t tokens) {
  RemoveSold(soldId);
  ResourceBar::FlyToResource(ResourceType::jewelry_tokens, _sellResPad->IconTransform(), tokens);
}

// Its neighbour takes its place under the lamp.
void InventoryPopup::RemoveSold(const Text& id) {
  for (const auto& slot : _slotContainer->GetSlots<Slot>()) {
    if (!slot->ItemData || slot->ItemData->id != id) continue;
    _slotContainer->RemoveSlot(slot);
    auto next = _slotContainer->GetLastSlot();
    return Select(next ? next : Ref<ISlot>(_equipSlot));
  }
}
