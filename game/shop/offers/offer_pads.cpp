#include "game/shop/offers/offer_pads.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/big_digit_format.h"
#include "game/player/main_server_data.h"
#include "game/shop/offers/offer_template.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE(OfferProfitPadColors);
DESCRIBE_COMPONENT(OfferProfitPad);
DESCRIBE_COMPONENT(ItemProfitPad);
DESCRIBE_COMPONENT(ItemUpgradePad);
DESCRIBE_COMPONENT(DiscountPad);

namespace {
// The total damage of gadgets, or the total health of equipment: for the offered items, and for those that they
// would replace.
struct Comparison {
  AwardType kind = AwardType::none;  // `gadget`, `equipment`, or `none` if there are no items
  uint64_t offered = 0;
  uint64_t current = 0;

  // Adds an offered item, and the player's own item that it would replace. `slotBonus` belongs to the slot of these
  // items, so it counts for both.
  void Add(uint64_t offeredValue, uint64_t equippedValue, uint64_t slotBonus) {
    offered += offeredValue + slotBonus;
    current += equippedValue + slotBonus;
  }
};

// Compares the damage of the offered gadgets with that of the player's own.
Comparison CompareGadgets(const List<Ref<OfferTemplate>>& cells) {
  const auto& main = *MainServerData::Own();
  Comparison damage{.kind = AwardType::gadget};
  for (const auto& cell : cells) {
    const auto& gadget = cell->GetGadget();
    if (!gadget) continue;

    auto equipped = main.GetEquipGadget(gadget->FigureType());
    // The bonus belongs to the slot. So both gadgets have it: the player's own, and the offered one in its place.
    uint64_t slotBonus = main.profile->GetDamageUpgradeGadget(gadget->FigureType());
    damage.Add(gadget->damage, equipped ? equipped->damage : 0, slotBonus);
  }
  return damage;
}

// Compares the health of the offered equipment with that of the player's own.
Comparison CompareEquipment(const List<Ref<OfferTemplate>>& cells) {
  const auto& main = *MainServerData::Own();
  Comparison health{.kind = AwardType::equipment};
  for (const auto& cell : cells) {
    const auto& equipment = cell->GetEquipment();
    if (!equipment) continue;

    auto equipped = main.GetEquipEquipment(equipment->EquipmentType());
    // The bonus belongs to the slot. So both pieces have it: the player's own, and the offered one in its place.
    uint64_t slotBonus = main.profile->GetHealthUpgradeEquipment(equipment->EquipmentType());
    health.Add(equipment->health, equipped ? equipped->health : 0, slotBonus);
  }
  return health;
}

// Compares the offered items, which these cells show, with the player's own. Gadgets give damage, and equipment
// gives health, so there is no common sum. If the offer contains both, only the kind of the first item is compared.
Comparison CompareWithOwnItems(const List<Ref<OfferTemplate>>& offerCells) {
  for (const auto& cell : offerCells) {
    if (cell->GetGadget()) return CompareGadgets(offerCells);
    if (cell->GetEquipment()) return CompareEquipment(offerCells);
  }
  return {};
}

// Returns a number without its decimals. In spite of its name, GetPercent() adds no "%".
Text WholeNumber(const Decimal& value) { return BigDigitFormat::GetPercent(value); }

// Returns how much the player would get for the same price without the offer. Example: an offer brings 140 rubies
// at a price that usually buys 100. In spite of its name, PercentProfit is then 100 / 140. The result is 100.
uint64_t UsualAmount(const GoodsData& goods, uint64_t offeredAmount) {
  Decimal usualShare(goods.PercentProfit);
  return (Decimal(offeredAmount) * usualShare).whole();
}
}  // namespace

void OfferProfitPad::Show(OfferBonusType bonusType) {
  switch (bonusType) {
    case OfferBonusType::profit: SetLabel("Offer.Template.profit_label", _defaultColor); break;
    case OfferBonusType::discount: SetLabel("Offer.Template.dicount_label", _defaultColor); break;
    case OfferBonusType::health: SetLabel("Global.Health", _healthColor); break;
    case OfferBonusType::damage: SetLabel("Global.Damage", _damageColor); break;
    case OfferBonusType::none: break;
  }
  object().setActive(bonusType != OfferBonusType::none);
}

void OfferProfitPad::SetLabel(const Text& key, const OfferProfitPadColors& colors) {
  _labelText->Init(key, /*isUppercase=*/true);
  setColor(_labelText->get<Label>(), colors.textColor);
  _valueText->setColor(colors.textColor);
  _bg->setColor(colors.bgColor);
  _corner->setColor(colors.bgColorCorner);
}

void OfferProfitPad::SetProfit(const Text& text) { _valueText->setText("+" + text); }
void OfferProfitPad::SetDiscount(const Text& text) { _valueText->setText("-" + text + "%"); }

// Compares the offered items with the player's own, and shows the difference: "+20%". If there is none, hides the
// pad.
void ItemProfitPad::Init() {
  object().setActive(true);  // an earlier offer may have hidden the pad

  const auto& offerCells = _templates;  // an OfferTemplate is a cell of the offer, which shows an item
  auto [kind, offered, current] = CompareWithOwnItems(offerCells);
  bool hasItems = kind != AwardType::none;
  if (!hasItems) return;  // the pad keeps the texts of its template

  _titleText->setText(LocalizeKey::GetItemProfitLabel(kind));

  // Without own items, there is no percentage. So show the whole damage or health of the offered ones.
  bool wearsNone = current == 0;
  if (wearsNone) return _profitText->setText(WholeNumber(offered));

  auto percent = (Decimal(offered) - current) * 100 / current;
  bool isEqual = percent.truncated() == 0;
  if (isEqual) object().setActive(false);
  else ShowDifference(percent);
}

void ItemProfitPad::ShowDifference(const Decimal& percent) {
  Text sign = percent > 0 ? "+" : "";  // a negative number has its sign already
  _profitText->setText(sign + WholeNumber(percent) + "%");
  _backgrountImage->setColor(percent >= 0 ? _positiveColor : _negativeColor);
}

// Shows the damage or health of the player's own items and of the offered ones. The colour tells which is higher.
void ItemUpgradePad::Init() {
  object().setActive(true);

  const auto& offerCells = _templates;  // an OfferTemplate is a cell of the offer, which shows an item
  auto [kind, offered, current] = CompareWithOwnItems(offerCells);
  bool hasItems = kind != AwardType::none;
  if (!hasItems) return;  // the pad keeps the texts of its template

  const auto& icons = IconSetting::Icons().rowInfo;
  showSprite(_iconImage, kind == AwardType::gadget ? icons.Damage : icons.Health);
  SetValues(current, offered);

  if (offered > current) SetColor(_addColor);
  else if (offered < current) SetColor(_subColor);
  else SetColor(_equalColor);
}

void ItemUpgradePad::SetValues(uint64_t before, uint64_t after) {
  _beforeValueText->setText(BigDigitFormat::Get(before));
  _afterValueText->setText(BigDigitFormat::Get(after));
}

void ItemUpgradePad::SetColor(const Color& color) {
  setColor(_arrowImage, color);
  setColor(_backImage, color);
}

// Shows how much the player would get without the offer, for the same price. Calculates this from the offered
// amount, which OfferSet has already written on `_priceResPad`.
void DiscountPad::Init(const GoodsData& goods) {
  const auto& offeredPad = *_priceResPad;
  auto type = offeredPad.ResourceType();
  if (type == ResourceType::none) return;

  bool isInOffer = std::ranges::any_of(goods.infos, [type](const auto& info) { return info->ResourceType == type; });
  if (isInOffer) _discoundResPad->Init(type, UsualAmount(goods, offeredPad.Count()));
}
