/*
 * Fills the screens that present a won item or a hero upgrade. For an item, Fill() picks the
 * gadget or the equipment path, which compares it with the worn one, shows its values and then
 * waits for its picture. The comparison leaves its result in _comparePad, and both ShowValues()
 * and UseOf() read it from there, so it has to run first. Level screens need no comparison, as the
 * award itself carries the old and new values.
 */
#include "game/hero/items/item_award_screens.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/awards/award_anims.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localized_text.h"
#include "game/core/big_digit_format.h"
#include "game/hero/inventory/item_sale.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/hero/items/item_controller.h"
#include "game/hero/items/item_display.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/item_pads.h"
#include "game/ui/slots/rarity_pad.h"
#include "game/ui/slots/rarity_switcher.h"
#include "game/ui/slots/slot_skill_icon.h"
#include "game/ui/widgets/row_container.h"

DESCRIBE_COMPONENT(ItemAwardScreen);
DESCRIBE_COMPONENT(ScreenEquipmentPopup);
DESCRIBE_COMPONENT(ScreenAirstrikePopup);
DESCRIBE_COMPONENT(LevelAwardScreen);
DESCRIBE_COMPONENT(ScreenHealthUpgradePopup);
DESCRIBE_COMPONENT(ScreenDamageUpgradePopup);

namespace {
// Returns a text for an item that is weaker than the worn one. It says what the player gets if he sells the item.
Text UseOfWorseItem(const ItemData& item) {
  bool isJewel = item.JewelryType() != JewelryType::none;
  auto price = isJewel ? SalePrice::OfJewel(item) : SalePrice::Of(item);
  // OfJewel() turns a negative setting into 0, so this also covers jewels without a valid price.
  if (price.amount == 0) return JsonLocalization::Localize("Popup.Reward.worse_item");

  Text currency = JsonLocalization::Localize("Resource." + nameOf(price.currency) + "_name");
  return JsonLocalization::Localize("Popup.Reward.worse_item_price", {price.amount, currency});
}
}  // namespace

// Returns a reference to a member, so it is valid only as long as the screen. Rarities without a
// case get the common card.
const Sprite& ItemAwardScreen::GetCard(RarityType rarity) const {
  switch (rarity) {
    case RarityType::legendary: return _legendaryCard;
    case RarityType::rare: return _rareCard;
    default: return _commonCard;
  }
}

Text ItemAwardScreen::UseOf(const AwardItem& award) const {
  // With no worn item the pad compares with 0, so an item with 120 damage counts as better by 120.
  // Against a worn one with 150 the result is -30, and the sale text appears. A tie keeps the base
  // text.
  Decimal gainOverWornItem = _comparePad->ShownDifference();
  if (gainOverWornItem > 0) return JsonLocalization::Localize("Popup.Reward.better_item");
  if (gainOverWornItem < 0) return UseOfWorseItem(*award.data);
  return AwardScreen::UseOf(award);
}

void ItemAwardScreen::ShowValues(const ItemData& item, const Text& name) {
  // A tie still gets the fanfare, since 0 isn't below 0.
  bool isWorseThanWornItem = _comparePad->ShownDifference() < 0;
  ShowTriumph(!isWorseThanWornItem);

  _cardImage->setSprite(GetCard(item.RarityType()));
  _nameText->setText(upperCase(name));
  _raritySwitcher->Set(item.RarityType());
  _rarityPad->SetRarity(item.RarityType());
  _levelPad->SetLevel(item.level, /*postfix=*/true);
  ShowBonuses(*_rowContainer, item);
  _weapon_Anim->Init();  // starts the opening animation
}

void ItemAwardScreen::ShowTriumph(bool isTriumph) {
  show(_fanfare, isTriumph);
  show(_spare, !isTriumph);
}

void ScreenEquipmentPopup::Fill(const Ptr<AwardItem>& award) {
  const auto& item = award->data;
  bool isEquipment = award->AwardType == AwardType::equipment;
  show(_figurePad, item && !isEquipment);  // the element of a gadget
  show(_equipmentPad, item && isEquipment);  // the type of a piece of equipment
  if (!item) return;

  if (isEquipment) run(ShowEquipment(item));
  else run(ShowGadget(item));
}

// Takes the pointer by value, so that the coroutine holds its own reference to the item while it
// waits.
Task<> ScreenEquipmentPopup::ShowGadget(Ptr<ItemData> item) {
  SetHeader("Popup.Reward.gadget_header");      // the template has the header for equipment
  _figurePad->Set(item->FigureType());
  _comparePad->CompareGadget(item, *MainServerData::Own());
  ShowValues(*item, GadgetName(*item));

  auto info = co_await ItemController::GetGadgetTask(item->keyword, item->RarityType(), untilDestroyed());
  if (info) showSprite(_iconImage, info->Icon);
}

Task<> ScreenEquipmentPopup::ShowEquipment(Ptr<ItemData> item) {
  _equipmentPad->Set(item->EquipmentType());
  _comparePad->CompareEquipment(item, *MainServerData::Own());
  ShowValues(*item, EquipmentName(*item));

  // The result isn't used: the icon is looked up by the item itself once the wait is over.
  co_await ItemController::GetSkinTask(item->keyword, item->RarityType(), untilDestroyed());
  showSprite(_iconImage, GetArmorIconFromSetting(*item));
}

void LevelAwardScreen::Fill(const Ptr<AwardItem>& award) {
  _localizedText->SetValue(award->Value());
  if (award->data) ShowGain(*award->data, award->AwardType);
}

// Shows the hero's health or damage before and after the upgrade: "1800 > 1870".
void LevelAwardScreen::ShowGain(const ItemData& values, AwardType type) {
  // Each type other than health_level is shown as damage.
  bool isHealth = type == AwardType::health_level;
  uint64_t before = isHealth ? values.old_health : values.old_damage;
  uint64_t after = isHealth ? values.health : values.damage;

  // An old value of 0 counts as unknown, so 0 and 1870 show no gain, while 1800 and 1870 do.
  bool isBeforeKnown = before > 0;
  bool hasGain = isBeforeKnown && after > before;
  show(_gainSwitch, hasGain);
  setText(_oldText, BigDigitFormat::Get(before));
  setText(_newText, BigDigitFormat::Get(after));
}
