#include "game/hero/items/item_compare_pad.h"

#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/extensions.h"
#include "game/player/bonus_player.h"
#include "game/player/coins_per_hour.h"
#include "game/player/main_server_data.h"
#include "game/shop/offers/offer_data.h"
#include "game/shop/offers/offer_template.h"

DESCRIBE_COMPONENT(ItemComparePad);

namespace {
constexpr Color same{1, 1, 1, 1};
}  // namespace

Color Difference::ColorOf(const Decimal& difference) {
  return difference > 0 ? styleColor("leaf_light") : difference < 0 ? styleColor("ember_base") : same;
}

Text Difference::TextOf(const Decimal& difference) {
  if (difference == 0) return "0";
  return difference > 0 ? "+" + BigDigitFormat::Get(difference) : "-" + BigDigitFormat::Get(-difference);
}

void ItemComparePad::InitGadget(const Ptr<ItemData>& gadget, const Ptr<ItemData>& current, uint64_t slotDamage) {
  Compare(IconSetting::Icons().rowInfo.Damage, &ItemData::damage, *gadget, current, slotDamage);
}
void ItemComparePad::InitEquipment(const Ptr<ItemData>& item, const Ptr<ItemData>& current, uint64_t slotHealth) {
  Compare(IconSetting::Icons().rowInfo.Health, &ItemData::health, *item, current, slotHealth);
}
void ItemComparePad::InitJewelry(const Ptr<ItemData>& jewel, const Ptr<ItemData>& current, int slotLevel) {
  float percentByLevel = AppSettings::Global()->jewelry_slot_upgrade_damage_prcnt_from_level;
  auto damageOf = [&](const ItemData& item) {
    return item.damage + JewelrySlotDamage(item, slotLevel, percentByLevel);
  };
  SetIcon(IconSetting::Icons().rowInfo.Damage);
  SetValue(damageOf(*jewel));
  SetDiff(Decimal(damageOf(*jewel)) - (current ? damageOf(*current) : 0));
}

void ItemComparePad::CompareGadget(const Ptr<ItemData>& gadget, const MainPack& main) {
  auto figure = gadget->FigureType();
  InitGadget(gadget, main.GetEquipGadget(figure), main.profile->GetDamageUpgradeGadget(figure));
}
void ItemComparePad::CompareEquipment(const Ptr<ItemData>& item, const MainPack& main) {
  auto type = item->EquipmentType();
  InitEquipment(item, main.GetEquipEquipment(type), main.profile->GetHealthUpgradeEquipment(type));
}

void ItemComparePad::Compare(const Sprite& icon, uint64_t ItemData::* value, const ItemData& item,
                             const Ptr<ItemData>& current, uint64_t slotValue) {
  SetIcon(icon);
  SetValue(slotValue + item.*value);
  SetDiff(Decimal(item.*value) - (current ? (*current).*value : 0));
}

void ItemComparePad::InitTemplate(const Ptr<OfferData>& data) {
  if (!isAlive()) return;
  if (!_isHidden) object().setActive(true);
  const auto& main = *MainServerData::Own();
  if (_template) CompareOfferedItem(main);
  else if (data && data->offer) CompareOfferedUpgrade(*data, main);
}

void ItemComparePad::CompareOfferedItem(const MainPack& main) {
  if (auto gadget = _template->GetGadget()) {
    if (!_compareWithTemplate) return CompareGadget(gadget, main);
    InitGadget(gadget, _compareWithTemplate->GetGadget(), main.profile->GetDamageUpgradeGadget(gadget->FigureType()));
  } else if (auto item = _template->GetEquipment()) {
    if (!_compareWithTemplate) return CompareEquipment(item, main);
    InitEquipment(item, _compareWithTemplate->GetEquipment(),
                  main.profile->GetHealthUpgradeEquipment(item->EquipmentType()));
  }
}

void ItemComparePad::CompareOfferedUpgrade(const OfferData& data, const MainPack& main) {
  const auto& contents = data.offer->GetBuffer();
  if (awardType == AwardType::mainbase_mine_upg && contents && !contents->mainbase_mine_upg.empty())
    SetBaseMineUpg(*contents->mainbase_mine_upg.front(), main);
  if (awardType == AwardType::mainbase_capacity_upg && contents && !contents->mainbase_capacity_upg.empty())
    SetBaseCapacityUpg(*contents->mainbase_capacity_upg.front(), main);
  if (awardType != AwardType::damage_level && awardType != AwardType::health_level) return;

  uint64_t offered = data.offer->GetResourceCount(awardType);
  SetValue(offered);
  SetDiff(Decimal(offered) - (awardType == AwardType::damage_level ? main.profile->damage : main.profile->health));
  auto upgrade = data.info ? data.info->GetGoodsData().GetInfo<OfferGoods::UpgradeInfo>(awardType) : nullptr;
  if (upgrade && _localizedText) _localizedText->SetValue(upgrade->LevelCount);
}

void ItemComparePad::SetBaseCapacityUpg(const MainbaseCapacityUpg& upgrade, const MainPack& main) {
  auto base = main.GetGmDatumById(homePier);
  if (!base) return;
  SetValue(upgrade.capacity_next);
  SetDiff(Decimal(upgrade.capacity_next) - base->capacity);
}

void ItemComparePad::SetBaseMineUpg(const MainbaseMineUpg& upgrade, const MainPack& main) {
  auto base = main.GetGmDatumById(homePier);
  if (!base) return;
  auto next = CoinsPerHour(upgrade.am_sec_next);
  _valueText->setText(BigDigitFormat::Get(next) + LocalizeKey::EveryHourLabel());
  SetDiff(next - CoinsPerHour(base->am_sec));
}

void ItemComparePad::SetDiff(const Decimal& difference) {
  show(_diffValueBlock, difference != 0);
  Arrow(difference > 0 ? "up" : difference < 0 ? "down" : "");
  SetDiffColor(Difference::ColorOf(difference));
  setText(_diffValue, Difference::TextOf(difference));
}

void ItemComparePad::SetDiffArrow(const Decimal& otherMinusThis) {
  HideDiffValueBlock();
  show(_arrowUpSwitch, otherMinusThis < 0);
  show(_arrowDownSwitch, otherMinusThis > 0);
}

void ItemComparePad::HideDiffValueBlock() { show(_diffValueBlock, false); }

void ItemComparePad::SetDiffColor(const Color& color) {
  setColor(_diffImage, color);
  setColor(_diffValue, color);
}

void ItemComparePad::Arrow(std::string_view direction) {
  bool isUp = direction == "up", isDown = direction == "down";
  show(_diffImage, isUp || isDown);
  if (!_diffImage || !(isUp || isDown)) return;
  _diffImage->object().setScale(Vec2{1, isUp ? 1.f : -1.f});
  _diffImage->setColor(Difference::ColorOf(isUp ? 1 : -1));
}

void ItemComparePad::SetValue(uint64_t value) { _valueText->setText(BigDigitFormat::Get(value)); }
void ItemComparePad::SetIcon(const Sprite& sprite) { showSprite(_paramTypeImage, sprite); }
void ItemComparePad::SetGreenColor(bool state) { _valueText->setColor(state ? Difference::ColorOf(1) : same); }
void ItemComparePad::SetRedColor(bool state) { _valueText->setColor(state ? _redColor : same); }
