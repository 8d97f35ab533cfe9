#include "game/hero/items/item_compare_pad.h"

#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/big_digit_format.h"
#include "game/player/coins_per_hour.h"
#include "game/player/jewelry_slot.h"
#include "game/player/main_server_data.h"
#include "game/shop/offers/offer_data.h"
#include "game/shop/offers/offer_template.h"

DESCRIBE_COMPONENT(ItemComparePad);

namespace {
constexpr Color unchangedColor{1, 1, 1, 1};
}  // namespace

Color Difference::ColorOf(const Decimal& difference) {
  if (difference > 0) return styleColor("leaf_light");
  if (difference < 0) return styleColor("ember_base");
  return unchangedColor;
}

Text Difference::TextOf(const Decimal& difference) {
  if (difference > 0) return "+" + BigDigitFormat::Get(difference);
  if (difference < 0) return "-" + BigDigitFormat::Get(-difference);
  return "0";
}

// --- Items ---

void ItemComparePad::CompareGadget(const Ptr<ItemData>& gadget, const MainPack& main) {
  auto figure = gadget->FigureType();
  InitGadget(gadget, main.GetEquipGadget(figure), main.profile->GetDamageUpgradeGadget(figure));
}

void ItemComparePad::CompareEquipment(const Ptr<ItemData>& item, const MainPack& main) {
  auto type = item->EquipmentType();
  InitEquipment(item, main.GetEquipEquipment(type), main.profile->GetHealthUpgradeEquipment(type));
}

void ItemComparePad::InitGadget(const Ptr<ItemData>& gadget, const Ptr<ItemData>& current, uint64_t slotDamage) {
  ShowDamageType();
  Compare(&ItemData::damage, *gadget, current, slotDamage);
}

void ItemComparePad::InitEquipment(const Ptr<ItemData>& item, const Ptr<ItemData>& current, uint64_t slotHealth) {
  ShowHealthType();
  Compare(&ItemData::health, *item, current, slotHealth);
}

// Shows the damage of the jewel in a slot of this level, and the difference to the jewel `current`.
void ItemComparePad::InitJewelry(const Ptr<ItemData>& jewel, const Ptr<ItemData>& current, int slotLevel) {
  float percentPerLevel = AppSettings::Global()->jewelry_slot_upgrade_damage_prcnt_from_level;
  auto damageInSlot = [&](const ItemData& item) {
    return item.damage + JewelrySlotDamage(item, slotLevel, percentPerLevel);
  };

  uint64_t damage = damageInSlot(*jewel);
  uint64_t currentDamage = current ? damageInSlot(*current) : 0;
  ShowDamageType();
  SetValue(damage);
  SetDiff(Decimal(damage) - currentDamage);
  SetCurrent(/*isWorn=*/current != nullptr, currentDamage);
  SetBefore(currentDamage);
}

void ItemComparePad::ShowDamageType() {
  SetIcon(IconSetting::Icons().rowInfo.Damage);
  setText(_paramTypeText, JsonLocalization::Localize("Global.Damage"));
}

void ItemComparePad::ShowHealthType() {
  SetIcon(IconSetting::Icons().rowInfo.Health);
  setText(_paramTypeText, JsonLocalization::Localize("Global.Health"));
}

// Shows the damage or the health of an item, and the difference to the item `current`. `field` is the value to
// compare: ItemData::damage or ItemData::health. The shown value includes `slotValue`, the bonus of the slot.
void ItemComparePad::Compare(uint64_t ItemData::* field, const ItemData& item, const Ptr<ItemData>& current,
                             uint64_t slotValue) {
  uint64_t value = item.*field;
  uint64_t currentValue = current ? (*current).*field : 0;
  SetValue(slotValue + value);
  SetDiff(Decimal(value) - currentValue);

  // Each template has only one of the two labels that these functions fill.
  uint64_t currentInSlot = slotValue + currentValue;
  SetCurrent(/*isWorn=*/current != nullptr, currentInSlot);  // "Equipped now: 327"
  SetBefore(currentInSlot);                                  // "327", in front of the value
}

// --- Offers ---

// Shows one thing that an offer contains: an item, or an upgrade of the hero or of the main base. For an item,
// `_template` is the cell of the offer's popup that contains the item. For an upgrade, `_template` isn't set.
void ItemComparePad::InitTemplate(const Ptr<OfferData>& data) {
  if (!isAlive()) return;
  if (!_isHidden) object().setActive(true);

  const auto& main = *MainServerData::Own();
  if (_template) CompareOfferedItem(main);
  else if (data && data->offer) CompareOfferedUpgrade(*data, main);
}

// Compares the offered item with the item in `_compareWithTemplate`. If this field isn't set, compares it with the
// item that the hero wears.
void ItemComparePad::CompareOfferedItem(const MainPack& main) {
  if (_template->GetGadget()) CompareOfferedGadget(_template->GetGadget(), main);
  else if (_template->GetEquipment()) CompareOfferedEquipment(_template->GetEquipment(), main);
}

void ItemComparePad::CompareOfferedGadget(const Ptr<ItemData>& gadget, const MainPack& main) {
  auto figure = gadget->FigureType();
  auto other = _compareWithTemplate ? _compareWithTemplate->GetGadget() : main.GetEquipGadget(figure);
  InitGadget(gadget, other, main.profile->GetDamageUpgradeGadget(figure));
}

void ItemComparePad::CompareOfferedEquipment(const Ptr<ItemData>& item, const MainPack& main) {
  auto type = item->EquipmentType();
  auto other = _compareWithTemplate ? _compareWithTemplate->GetEquipment() : main.GetEquipEquipment(type);
  InitEquipment(item, other, main.profile->GetHealthUpgradeEquipment(type));
}

// Shows the offered upgrade of the type `awardType`, and how much it adds to the player's present value. The offer
// may also contain other upgrades.
void ItemComparePad::CompareOfferedUpgrade(const OfferData& data, const MainPack& main) {
  switch (awardType) {
    case AwardType::damage_level: return CompareOfferedLevels(data, main.profile->damage);
    case AwardType::health_level: return CompareOfferedLevels(data, main.profile->health);
    case AwardType::mainbase_mine_upg: return CompareOfferedMining(*data.offer, main);
    case AwardType::mainbase_capacity_upg: return CompareOfferedCapacity(*data.offer, main);
    default: return;
  }
}

// Shows how many more coins the player's main base brings after the offered upgrade.
void ItemComparePad::CompareOfferedMining(const Offer& offer, const MainPack& main) {
  const auto& contents = offer.GetBuffer();
  bool hasUpgrade = contents && !contents->mainbase_mine_upg.empty();
  if (hasUpgrade) SetBaseMineUpg(*contents->mainbase_mine_upg.front(), main);
}

// Shows how many more coins the player's main base can store after the offered upgrade.
void ItemComparePad::CompareOfferedCapacity(const Offer& offer, const MainPack& main) {
  const auto& contents = offer.GetBuffer();
  bool hasUpgrade = contents && !contents->mainbase_capacity_upg.empty();
  if (hasUpgrade) SetBaseCapacityUpg(*contents->mainbase_capacity_upg.front(), main);
}

// Shows the hero's damage or health after the upgrade, the gain, and the number of added levels.
void ItemComparePad::CompareOfferedLevels(const OfferData& data, uint64_t currentValue) {
  uint64_t valueAfter = data.offer->GetResourceCount(awardType);  // for these upgrades, the new total
  SetValue(valueAfter);
  SetDiff(Decimal(valueAfter) - currentValue);
  SetBefore(currentValue);

  auto upgrade = data.info ? data.info->GetGoodsData().GetInfo<OfferGoods::UpgradeInfo>(awardType) : nullptr;
  if (upgrade && _localizedText) _localizedText->SetValue(upgrade->LevelCount);
}

void ItemComparePad::SetBaseCapacityUpg(const MainbaseCapacityUpg& upgrade, const MainPack& main) {
  auto currentMine = main.GetGmDatumById(homePier);  // the main base
  if (!currentMine) return;

  SetValue(upgrade.capacity_next);
  SetDiff(Decimal(upgrade.capacity_next) - currentMine->capacity);
  SetBefore(currentMine->capacity);
}

void ItemComparePad::SetBaseMineUpg(const MainbaseMineUpg& upgrade, const MainPack& main) {
  auto currentMine = main.GetGmDatumById(homePier);  // the main base
  if (!currentMine) return;

  auto coinsAfter = CoinsPerHour(upgrade.am_sec_next);
  _valueText->setText(BigDigitFormat::Get(coinsAfter) + LocalizeKey::EveryHourLabel());
  auto coinsBefore = CoinsPerHour(currentMine->am_sec);
  SetDiff(coinsAfter - coinsBefore);
  SetBefore(coinsBefore);
}

// --- The parts of the pad ---

// Shows a difference as a number with an arrow: green and up for a gain, red and down for a loss.
void ItemComparePad::SetDiff(const Decimal& difference) {
  _shownDifference = difference;
  show(_diffValueBlock, difference != 0);
  Arrow(difference);
  SetDiffColor(Difference::ColorOf(difference));
  setText(_diffValue, Difference::TextOf(difference));
}

// Shows the value of the worn item, with which the pad compares another item. It stands below the difference that
// SetDiff() shows.
void ItemComparePad::SetCurrent(bool isWorn, uint64_t value) {
  show(_currentText, isWorn);
  setText(_currentText, JsonLocalization::Localize("Popup.Inventory.own_value_label", {BigDigitFormat::Get(value)}));
}

// Shows the present value in front of the value after the upgrade.
void ItemComparePad::SetBefore(const Decimal& value) { setText(_beforeText, BigDigitFormat::Get(value)); }

void ItemComparePad::SetDiffArrow(const Decimal& otherMinusShown) {
  HideDiffValueBlock();
  show(_arrowUpSwitch, otherMinusShown < 0);
  show(_arrowDownSwitch, otherMinusShown > 0);

  Text difference = BigDigitFormat::Get(std::max(otherMinusShown, -otherMinusShown));
  for (const auto& text : _arrowTexts) text->SetValue(difference);
}

void ItemComparePad::HideDiffValueBlock() { show(_diffValueBlock, false); }

void ItemComparePad::SetDiffColor(const Color& color) {
  setColor(_diffImage, color);
  setColor(_diffValue, color);
}

// Shows a green arrow up for a gain, or a red arrow down for a loss. Without a difference, there is no arrow.
void ItemComparePad::Arrow(const Decimal& difference) {
  show(_diffImage, difference != 0);
  if (!_diffImage || difference == 0) return;

  float height = difference > 0 ? 1 : -1;      // the picture points up, and is turned upside down by -1
  _diffImage->object().setScale(Vec2{1, height});
  _diffImage->setColor(Difference::ColorOf(difference));
}

void ItemComparePad::SetValue(uint64_t value) { _valueText->setText(BigDigitFormat::Get(value)); }
void ItemComparePad::SetIcon(const Sprite& sprite) { showSprite(_paramTypeImage, sprite); }

void ItemComparePad::SetGreenColor(bool state) {
  _valueText->setColor(state ? Difference::ColorOf(1) : unchangedColor);
}
void ItemComparePad::SetRedColor(bool state) { _valueText->setColor(state ? _redColor : unchangedColor); }
