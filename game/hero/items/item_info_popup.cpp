#include "game/hero/items/item_info_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localized_text.h"
#include "game/hero/inventory/inventory_page.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/hero/items/item_display.h"
#include "game/hero/items/item_rows.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_row.h"
#include "game/ui/slots/rarity_pad.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/widgets/row_container.h"

DESCRIBE_COMPONENT(ItemInfoPopup);

// Shows the item, and compares it with the one that the hero wears.
void ItemInfoPopup::Init(AwardType type, const Ptr<ItemData>& item) {
  if (!item) return;

  // The item is a gadget or a piece of equipment. The inventory has a page for each kind, which knows how to show
  // it.
  bool isEquipment = type == AwardType::equipment;
  auto page = isEquipment ? InventoryPage::Of(item->EquipmentType()) : InventoryPage::Of(item->FigureType());

  auto icon = page->IconOf(*item);
  if (icon) ShowItem(*_infoSlot, item, icon);
  page->ShowTypeAndValue(item, *MainServerData::Own(), *_infoType, *_infoCompare);
  _rarityHeader->Header(page->NameOf(*item));
  _rarityHeader->GetRarityPad()->SetRarity(item->RarityType());
  ShowPlace(*item);
  ShowLevelLock(*item);
  ShowBonuses(*_rowContainer, *item);
}

// Says which chests can hold the item. The free chest of the shop has no legendary items.
void ItemInfoPopup::ShowPlace(const ItemData& item) {
  bool isLegendary = item.RarityType() == RarityType::legendary;
  _placeText->setText(
      JsonLocalization::Localize(isLegendary ? "Popup.ItemInfo.place_label" : "Popup.ItemInfo.free_place_label"));
}

void ItemInfoPopup::ShowLevelLock(const ItemData& item) {
  show(_levelLockText, item.level > MainServerData::Own()->profile->level);
  _levelLockText->SetValue(item.level);
}
