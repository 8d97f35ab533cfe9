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
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/big_digit_format.h"
#include "game/core/call.h"
#include "game/hero/inventory/inventory_select_item.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/hero/items/item_display.h"
#include "game/hero/items/item_rows.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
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
constexpr size_t minSlots = 12;            // empty slots are added up to this number
constexpr size_t slotsPerFrame = 30;       // with more slots, the frame would take too long
constexpr float popScale = 0.7f;
constexpr double popSeconds = 0.32;

// The widths of the equip button and of the sell button. If the selected item is better than the worn one, the
// equip button is wider. If the item is worse, the sell button is wider.
constexpr float widthOfBetterChoice = 674;
constexpr float widthOfWorseChoice = 270;
constexpr float widthOfEqualChoice = 472;

void SetWidth(Button& button, float width) { button.object().setSize({width, button.object().size().y}); }

// Fades in the row of a bonus. Each row starts a little later than the one above it.
void FadeInRow(RowInfo& row, size_t index) {
  double delay = styleNumber("row_delay") * static_cast<double>(index + 1);
  fadeTo(row.object().getOrAdd<Tint>(), 0, styleNumber("row_seconds")).fromGoal().delay(delay);
}
}  // namespace

// --- Opening ---

// Shows the gadgets of a player, with a tab for each element. The tab for `type` is open at first.
void InventoryPopup::InitGadgetInventory(const Ptr<MainPack>& main, FigureType type,
                                         std::function<void(FigureType)> upgrade, ItemAction equip,
                                         NewItemAction seen) {
  _upgrageGadgetSlotAction = std::move(upgrade);
  _equipGadgetAction = std::move(equip);
  _clickNewItemAction = std::move(seen);

  ItemKind gadgets{.upgradeCurrencies = {ResourceType::gadget_tokens, ResourceType::gadget_tokens_gold},
                   .valueIcon = IconSetting::Icons().rowInfo.Damage,
                   .upgradeOpenLevel = InventoryPage::Of(type)->UpgradeOpenLevel()};
  InitItems(main, gadgets);

  for (auto figure : figureTypes) {
    auto page = InventoryPage::Of(figure);
    if (HasItems(*page)) AddTab(page, [this, figure] { OnSelectMenuGadget(figure); });
  }
  OnSelectMenuGadget(type);
}

// Shows the equipment of a player, with tabs for helmets, armour and boots. The tab for `type` is open at first.
void InventoryPopup::InitEquipmentInventory(const Ptr<MainPack>& main, EquipmentType type,
                                            std::function<void(EquipmentType)> upgrade, ItemAction equip,
                                            NewItemAction seen) {
  _upgrageArmorSlotAction = std::move(upgrade);
  _equipArmorAction = std::move(equip);
  _clickNewItemAction = std::move(seen);

  ItemKind equipment{.upgradeCurrencies = {ResourceType::equipment_tokens, ResourceType::equipment_tokens_gold},
                     .valueIcon = IconSetting::Icons().rowInfo.Health,
                     .upgradeOpenLevel = InventoryPage::Of(type)->UpgradeOpenLevel()};
  InitItems(main, equipment);

  for (auto tabType : equipmentTypes) {
    auto page = InventoryPage::Of(tabType);
    if (HasItems(*page)) AddTab(page, [this, tabType] { OnSelectMenuEquipment(tabType); });
  }
  OnSelectMenuEquipment(type);
}

// Shows the jewelry of a player, with a tab for each slot in which the hero wears a jewel. The tab for `type` is
// open at first.
void InventoryPopup::InitJewelryInventory(const Ptr<MainPack>& main, JewelrySlotType type) {
  ItemKind jewelry{.upgradeCurrencies = {ResourceType::jewelry_tokens},
                   .valueIcon = IconSetting::Icons().rowInfo.Damage,
                   .upgradeOpenLevel = InventoryPage::Of(type)->UpgradeOpenLevel()};
  InitItems(main, jewelry);

  // The server puts each new jewel into an empty slot. So if a slot is empty, the player has no jewel for it, and
  // it needs no tab.
  for (auto slot : jewelryTypes) {
    auto page = InventoryPage::Of(slot);
    if (page->Worn(*main)) AddTab(page, [this, slot] { OnSelectMenuJewelry(slot); });
  }
  OnSelectMenuJewelry(type);
}

// Prepares the parts of the popup that are the same for all pages.
void InventoryPopup::InitItems(const Ptr<MainPack>& main, const ItemKind& kind) {
  _main = main;
  resources = main->IsMy ? kind.upgradeCurrencies : List<ResourceType>();      // shown in the resource bar
  _selectBlock->setActive(main->IsMy);
  _footerUpgradeBlock->setActive(main->IsMy);
  _infoType->SetMyProfile(main->IsMy);

  bool isUpgradeUnlocked = main->profile->level >= kind.upgradeOpenLevel;
  _showsUpgrade = isUpgradeUnlocked;
  _lockUpgradeSwitch->setActive(!isUpgradeUnlocked);
  _lockUpgradeText->SetValue(kind.upgradeOpenLevel);
  upgradeInventory->ShowPlayerUpgrade(main->IsMy);
  upgradeInventory->SetIcon(kind.valueIcon);

  _selectBox->RemoveItems();
  _tabs.clear();
}

// Returns true if the page has an item to show. Of another player's items, only the worn ones are shown.
bool InventoryPopup::HasItems(const InventoryPage& page) const {
  if (page.Worn(*_main)) return true;
  return _main->IsMy && !page.Free(*_main).empty();
}

void InventoryPopup::AddTab(const Ptr<InventoryPage>& page, Done open) {
  auto item = _selectBox->CreateItem<InventorySelectItem>();
  page->ShowIconOn(*item);
  item->SetName(LocalizeKey::GetSlotType(page->Name()));
  item->SelectAction.set(this, std::move(open));
  if (_main->IsMy) page->ShowNewsOn(*item->Indicator());
  _tabs.push_back({page, item});
}

List<InventoryPopup::Tab>::iterator InventoryPopup::FindTab(const InventoryPage& page) {
  Text name = page.Name();
  return std::ranges::find_if(_tabs, [&](const Tab& tab) { return tab.page->Name() == name; });
}

// --- Pages ---

void InventoryPopup::OnSelectMenuGadget(FigureType type) {
  upgradePopupRow->ColorTopBorder(GameSetting::Colors().skillColors.GetColor(type));

  auto sell = [this](const Item& gadget) { CallIfSet(_sellItemAction, gadget, /*sold=*/nullptr); };
  auto upgrade = [this, type] { CallIfSet(_upgrageGadgetSlotAction, type); };
  ShowPage(InventoryPage::Of(type), {.equip = _equipGadgetAction, .sell = sell, .upgrade = upgrade});
}

void InventoryPopup::OnSelectMenuEquipment(EquipmentType type) {
  auto sell = [this](const Item& item) { SellEquipmentConfirm(item); };
  auto upgrade = [this, type] { CallIfSet(_upgrageArmorSlotAction, type); };
  ShowPage(InventoryPage::Of(type), {.equip = _equipArmorAction, .sell = sell, .upgrade = upgrade});
}

void InventoryPopup::OnSelectMenuJewelry(JewelrySlotType type) {
  _showsUpgrade = _main->GetEquipJewelry(type) != nullptr;  // an empty slot for jewelry can't be upgraded

  // Shows the page again when the server has changed the slot.
  auto showAgain = [popup = Ref<InventoryPopup>(this), type] {
    if (popup) popup->OnSelectMenuJewelry(type);
  };
  auto equip = [this, type, showAgain](const Item& jewel) { CallIfSet(_equipJewelryAction, jewel, type, showAgain); };
  auto upgrade = [this, type, showAgain] { CallIfSet(_clickSlotUpgradeAction, nameOf(type), showAgain); };
  auto sell = [this](const Item& jewel) { SellJewel(jewel); };
  ShowPage(InventoryPage::Of(type), {.equip = equip, .sell = sell, .upgrade = upgrade});
}

// Shows the page of one slot of the hero, and selects the item that the hero wears there.
void InventoryPopup::ShowPage(Ptr<InventoryPage> page, Actions actions) {
  _page = std::move(page);
  _actions = std::move(actions);
  auto tab = FindTab(*_page);
  _selectBox->ShowItem(tab == _tabs.end() ? nullptr : tab->item);

  ShowFirstItems();
  ShowUpgrade();
  ShowWornItem();
  SelectDefaultItem();
  AddEmptySlots();  // comes last, so that SelectDefaultItem() doesn't select an empty slot
}

// Creates slots for the first items that the hero doesn't wear. update() creates the other slots later.
void InventoryPopup::ShowFirstItems() {
  _slotContainer->RemoveAll();
  _slotContainer->object().setPosition({});      // scrolls back to the first item
  _itemsWithoutSlot = _page->Free(*_main);
  AddNextSlots();
}

void InventoryPopup::ShowWornItem() {
  auto wornItem = _page->Worn(*_main);
  if (wornItem) FillSlot(_equipSlot, wornItem);
  else ShowEmpty(*_equipSlot);
}

// Selects the item that the hero wears. If he wears none, selects the first of the other items.
void InventoryPopup::SelectDefaultItem() {
  auto firstOtherSlot = ListExtensions::GetByIndex(_slotContainer->Slots(), 0);  // null if there are no other items
  bool wearsItem = _page->Worn(*_main) != nullptr;
  Select(wearsItem ? Ref<ISlot>(_equipSlot) : firstOtherSlot);
}

// Shows the level of the hero's slot, and the button that upgrades it.
void InventoryPopup::ShowUpgrade() {
  upgradePopupRow->Header(LocalizeKey::GetHeaderUpgrade(_page->Name()));
  setText(_bonusText, JsonLocalization::Localize("Popup.Inventory.any_" + _page->Name() + "_label"));
  show(upgradeInventory, _showsUpgrade);
  if (_showsUpgrade) ShowUpgradeButton();
}

// If the hero wears nothing in the slot, the button only gives a hint.
void InventoryPopup::ShowUpgradeButton() {
  DimUpgradeIfBetterItem();
  bool isSlotEmpty = !_page->Worn(*_main);
  upgradeInventory->InitSlotUpgrade(_page->NextUpgrade(*_main), /*isWorn=*/!isSlotEmpty);
  upgradeInventory->SetClickUpgrade(isSlotEmpty ? nullptr : _actions.upgrade);
  Hint::Add(upgradeInventory->UpgrageButton(), _page->EmptyHint(), /*isLock=*/isSlotEmpty);
}

// Makes the upgrade button less bright if the player has a better item, which he should wear before he upgrades the
// slot.
void InventoryPopup::DimUpgradeIfBetterItem() {
  bool hasBetterItem = _page->BestGain(*_main) > 0;
  upgradeInventory->UpgrageButton()->get<Image>()->setSprite(hasBetterItem ? _otherFrame : _upgradeFrame);
}

// Creates the slots that are still missing, some in each frame.
void InventoryPopup::update() {
  if (_itemsWithoutSlot.empty()) return;
  AddNextSlots();
  AddEmptySlots();
}

// Creates slots for the next items. A player may have many items, so their slots are created over several frames.
void InventoryPopup::AddNextSlots() {
  size_t count = std::min(slotsPerFrame, _itemsWithoutSlot.size());
  for (size_t i = 0; i < count; ++i) FillSlot(_slotContainer->Create<GradientSlot>(), _itemsWithoutSlot[i]);
  _itemsWithoutSlot.erase(_itemsWithoutSlot.begin(), _itemsWithoutSlot.begin() + static_cast<ptrdiff_t>(count));
}

// Adds empty slots until the visible part of the grid is full. Does nothing until all items have a slot, because
// the empty slots come last.
void InventoryPopup::AddEmptySlots() {
  if (!_itemsWithoutSlot.empty()) return;

  auto grid = _slotContainer->get<Grid>();
  float visibleHeight = _slotContainer->object().above<ScrollView>()->viewSize().y;
  auto visibleRows = static_cast<size_t>(visibleHeight / (grid->cell().y + grid->spacing().y));
  size_t slotsNeeded = std::max(minSlots, visibleRows * static_cast<size_t>(grid->columns()));
  while (_slotContainer->Slots().size() < slotsNeeded) ShowEmpty(*_slotContainer->Create<GradientSlot>());
}

void InventoryPopup::FillSlot(const Ref<GradientSlot>& slot, const Item& item) {
  slot->SetEmpty(false);
  ShowItem(*slot, item, _page->IconOf(*item));
  slot->ShowNotification(item->is_new && _main->IsMy);
  ShowGain(*slot, *item);
  slot->SelectAction.set(this, [this](const Ref<ISlot>& tapped) { Select(tapped); });
}

// Marks an item that is better than the worn one, and says how much more damage or health it has.
void InventoryPopup::ShowGain(GradientSlot& slot, const ItemData& item) {
  uint64_t gain = _page->GainOf(item, *_main);
  ShowBetterMark(slot, gain > 0);
  if (gain == 0) return;

  slot.object().find("gainText")->get<Label>()->setText("+" + BigDigitFormat::Get(gain));
}

void InventoryPopup::ShowEmpty(GradientSlot& slot) {
  slot.ItemData = nullptr;
  slot.SetEmpty(true);
  slot.SetEmptyIcon(_page->EmptyIcon());
  slot.ShowNotification(false);
  ShowBetterMark(slot, false);
  slot.SelectAction.clear();
}

// --- The selected item ---

// Marks this slot as selected, and shows the details of its item. If `selected` is null or has no item, the popup
// shows no details.
void InventoryPopup::Select(const Ref<ISlot>& selected) {
  auto* slot = dynamic_cast<Slot*>(selected.get());
  auto item = slot ? slot->ItemData : nullptr;
  bool isWorn = item && slot == _equipSlot.get();
  _slotContainer->ShowSelect(selected);
  _equipSlot->SetSelect(isWorn);

  ShowButtons(item, isWorn);
  show(_detailsSwitch, item != nullptr);
  if (!item) return;

  ShowDetails(item);
  if (item->is_new) MarkAsSeen(*slot);
}

// Removes the red dot of a new item, and tells the server that the player has seen the item.
void InventoryPopup::MarkAsSeen(Slot& slot) {
  slot.ShowNotification(false);
  CallIfSet(_clickNewItemAction, slot.ItemData->id);
}

// Shows the buttons to wear and to sell the selected item. For a worn item, texts take their place: they say that
// the hero wears it, and whether the player has a better one.
void InventoryPopup::ShowButtons(const Item& item, bool isWorn) {
  _equipSwitch->setActive(isWorn);  // the texts
  if (isWorn) ShowBestGain();

  bool hasButtons = item && !isWorn;
  show(_sellButton, hasButtons);
  show(_equipButton, hasButtons);
  if (!hasButtons) return;

  auto price = _page->PriceOf(*item);
  _sellResPad->Init(price.currency, price.amount);
  setClick(_sellButton, this, [this, item] { CallIfSet(_actions.sell, item); });
  SetEquipButton(item);
}

// Says that the player has a stronger item than the worn one, and how much stronger it is.
void InventoryPopup::ShowBestGain() {
  uint64_t bestGain = _page->BestGain(*_main);
  show(_betterText, bestGain > 0);
  setText(_betterText, JsonLocalization::Localize("Popup.Inventory.better_label", {BigDigitFormat::Get(bestGain)}));
}

// Sets the look of `button`, which is the equip button or the sell button. The better choice is wide and bright,
// and the other button is narrow. If neither is better, both have the same width.
void InventoryPopup::Highlight(Button& button, bool isBetterChoice, bool isOtherButtonBetter) {
  button.get<Image>()->setSprite(isBetterChoice ? _betterFrame : _otherFrame);
  for (const auto& text : button.object().all<Label>(/*alsoHidden=*/true))
    text->setOutline(isBetterChoice ? _betterOutline : _otherOutline);

  if (isBetterChoice) SetWidth(button, widthOfBetterChoice);
  else SetWidth(button, isOtherButtonBetter ? widthOfWorseChoice : widthOfEqualChoice);
}

void InventoryPopup::SetEquipButton(const Item& item) {
  setClick(_equipButton, this, [this, item] { CallIfSet(_actions.equip, item); });

  auto worn = _page->Worn(*_main);
  bool shouldEquip = IsBetter(*item, worn, _main->profile->level);
  bool shouldSell = worn && _page->ValueOf(*item, *_main) < _page->ValueOf(*worn, *_main);
  Highlight(*_equipButton, /*isBetterChoice=*/shouldEquip, /*isOtherButtonBetter=*/shouldSell);
  Highlight(*_sellButton, /*isBetterChoice=*/shouldSell, /*isOtherButtonBetter=*/shouldEquip);

  bool isLevelTooLow = _main->profile->level < item->level;
  Hint::Add(_equipButton, LocalizeKey::GetLockLevel(item->level), /*isLock=*/isLevelTooLow);
}

// Shows the name, the rarity, the values and the bonuses of the selected item.
void InventoryPopup::ShowDetails(const Item& item) {
  // The details are also shown again after an upgrade of the slot. The animation only runs for another item.
  bool isOtherItem = _shownId != item->id;
  _shownId = item->id;

  auto& titleRow = *_rarytyPopup;
  titleRow.Header(_page->NameOf(*item));
  titleRow.GetRarityPad()->SetRarity(item->RarityType());
  ShowItem(*_infoSlot, item, _page->IconOf(*item));
  _page->ShowTypeAndValue(item, *_main, *_infoType, *_infoCompare);

  if (isOtherItem) {
    tween::killAll(_infoSlot);
    scaleTo(_infoSlot, 1, popSeconds).from(popScale).ease(Ease::back_out);
  }
  ShowItemBonuses(*item, /*isAnimated=*/isOtherItem);
}

// Lists the bonuses of the item. Some work only from a certain level of the slot on.
void InventoryPopup::ShowItemBonuses(const ItemData& item, bool isAnimated) {
  ShowBonuses(*_rowContainer, item);

  size_t index = 0;
  for (const auto& row : _rowContainer->Infos()) {
    int lockLevel = _page->LockLevel(item, index, *_main);
    bool isLocked = lockLevel > 0;
    row->SetLockLevel(isLocked, lockLevel);
    if (isAnimated) FadeInRow(*row, index);
    ++index;
  }
}

// --- Sales ---

void InventoryPopup::SellEquipmentConfirm(const Item& item) {
  auto sell = [popup = Ref<InventoryPopup>(this), item] {
    if (popup) CallIfSet(popup->_sellItemAction, item, /*sold=*/nullptr);
  };
  ConfirmSale(*item, GetArmorIconFromSetting(*item), SalePrice::Of(*item), LocalizeKey::GetConfirmSellEquipmentReview(),
              sell);
}

// Sells a jewel, and removes it from the page when the server has answered.
void InventoryPopup::SellJewel(const Item& jewel) {
  auto showSale = [popup = Ref<InventoryPopup>(this), id = jewel->id](uint64_t tokens) {
    if (popup) popup->UpdateJewelryAfterSell(id, tokens);
  };
  CallIfSet(_sellItemAction, jewel, showSale);
}

void InventoryPopup::UpdateMenuGadget(FigureType type, const Text& soldId, uint64_t tokens, uint64_t goldTokens) {
  UpdateMenu(*InventoryPage::Of(type), soldId, tokens, goldTokens);
}

void InventoryPopup::UpdateMenuEquipment(EquipmentType type, const Text& soldId, uint64_t tokens, uint64_t goldTokens) {
  UpdateMenu(*InventoryPage::Of(type), soldId, tokens, goldTokens);
}

// Removes the sold item. If its page is empty now, another page opens at once. Otherwise the received tokens fly to
// their counter.
void InventoryPopup::UpdateMenu(const InventoryPage& page, const Text& soldId, uint64_t tokens, uint64_t goldTokens) {
  RemoveSold(soldId);
  AddEmptySlots();

  bool isPageEmpty = !HasItems(page);
  if (isPageEmpty) RemoveTab(page);
  else FlyTokens(tokens, goldTokens);
}

// Shows how the tokens for a sold item fly from the sell button to their counter. An item brings either plain or
// golden tokens.
void InventoryPopup::FlyTokens(uint64_t tokens, uint64_t goldTokens) {
  uint64_t gain = std::max(tokens, goldTokens);
  if (gain == 0) return;

  // `resources` contains first the plain tokens, and then the golden ones.
  auto tokenType = tokens > 0 ? resources.front() : resources.back();
  ResourceBar::FlyToResource(tokenType, _sellResPad->IconTransform(), gain);
}

// Removes the tab of a page that has no items any more, and opens the first of the other pages.
void InventoryPopup::RemoveTab(const InventoryPage& page) {
  auto tab = FindTab(page);
  if (tab != _tabs.end()) {
    _selectBox->RemoveItem(tab->item);
    _tabs.erase(tab);
  }
  if (_tabs.empty()) Close();
  else _tabs.front().item->Select();
}

void InventoryPopup::UpdateJewelryAfterSell(const Text& soldId, uint64_t tokens) {
  RemoveSold(soldId);
  ResourceBar::FlyToResource(ResourceType::jewelry_tokens, _sellResPad->IconTransform(), tokens);
}

// Removes the slot of the sold item, and selects the next item.
void InventoryPopup::RemoveSold(const Text& id) {
  auto slots = _slotContainer->GetSlots<Slot>();
  auto soldSlot =
      std::ranges::find_if(slots, [&id](const auto& slot) { return slot->ItemData && slot->ItemData->id == id; });
  if (soldSlot == slots.end()) return;

  _slotContainer->RemoveSlot(*soldSlot);
  ShowUpgrade();  // the player may have sold his last better item
  SelectNextItem();
}

// Selects the item that has taken the place of the removed one. If there is none, selects the last item, or the
// worn one if no other is left.
void InventoryPopup::SelectNextItem() {
  auto nextSlot = _slotContainer->GetLastSlot();  // "last" means the place that was selected last
  Select(nextSlot ? nextSlot : Ref<ISlot>(_equipSlot));
}
