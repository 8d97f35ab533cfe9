#include "game/shop/offers/offer_pads.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/extensions.h"
#include "game/player/main_server_data.h"
#include "game/shop/offers/offer_template.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE(OfferProfitPadColors);
DESCRIBE_COMPONENT(OfferProfitPad);
DESCRIBE_COMPONENT(ItemProfitPad);
DESCRIBE_COMPONENT(ItemUpgradePad);
DESCRIBE_COMPONENT(DiscountPad);

namespace {
// Damage of gadgets or health of equipment, with what their slots add.
struct Comparison {
  AwardType kind = AwardType::none;
  uint64_t offered = 0, current = 0;

  void Add(AwardType itemKind, uint64_t slot, uint64_t ItemData::* value, const ItemData& item,
           const Ptr<ItemData>& worn) {
    if (kind == AwardType::none) kind = itemKind;
    if (kind != itemKind) return;
    offered += slot + item.*value;
    current += slot + (worn ? (*worn).*value : 0);
  }
};

// The first item decides which kind is compared.
Comparison Compare(const List<Ref<OfferTemplate>>& cells) {
  const auto& main = *MainServerData::Own();
  Comparison sums;
  for (const auto& cell : cells) {
    if (const auto& gadget = cell->GetGadget()) {
      auto figure = gadget->FigureType();
      sums.Add(AwardType::gadget, main.profile->GetDamageUpgradeGadget(figure), &ItemData::damage, *gadget,
               main.GetEquipGadget(figure));
    } else if (const auto& item = cell->GetEquipment()) {
      auto type = item->EquipmentType();
      sums.Add(AwardType::equipment, main.profile->GetHealthUpgradeEquipment(type), &ItemData::health, *item,
               main.GetEquipEquipment(type));
    }
  }
  return sums;
}
}  // namespace

void OfferProfitPad::Show(OfferBonusType bonusType) {
  switch (bonusType) {
    case OfferBonusType::profit: Praise("Offer.Template.profit_label", _defaultColor); break;
    case OfferBonusType::discount: Praise("Offer.Template.dicount_label", _defaultColor); break;
    case OfferBonusType::health: Praise("Global.Health", _healthColor); break;
    case OfferBonusType::damage: Praise("Global.Damage", _damageColor); break;
    case OfferBonusType::none: break;
  }
  object().setActive(bonusType != OfferBonusType::none);
}

void OfferProfitPad::Praise(const Text& label, const OfferProfitPadColors& colors) {
  _labelText->Init(label, true);
  setColor(_labelText->get<Label>(), colors.textColor);
  _valueText->setColor(colors.textColor);
  _bg->setColor(colors.bgColor);
  _corner->setColor(colors.bgColorCorner);
}

void OfferProfitPad::SetProfit(const Text& text) { _valueText->setText("+" + text); }
void OfferProfitPad::SetDiscount(const Text& text) { _valueText->setText("-" + text + "%"); }

void ItemProfitPad::Init() {
  object().setActive(true);
  auto [kind, offered, current] = Compare(_templates);
  if (kind == AwardType::none) return;
  _titleText->setText(LocalizeKey::GetItemProfitLabel(kind));
  if (current == 0) return _profitText->setText(BigDigitFormat::GetPercent(offered));
  auto percent = (Decimal(offered) - current) * 100 / current;
  if (percent.truncated() == 0) return object().setActive(false);      // nothing to boast of
  _profitText->setText((percent > 0 ? "+" : "") + BigDigitFormat::GetPercent(percent) + "%");
  _backgrountImage->setColor(percent >= 0 ? _positiveColor : _negativeColor);
}

void ItemUpgradePad::Init() {
  object().setActive(true);
  auto [kind, offered, current] = Compare(_templates);
  if (kind == AwardType::none) return;
  const auto& icons = IconSetting::Icons().rowInfo;
  showSprite(_iconImage, kind == AwardType::gadget ? icons.Damage : icons.Health);
  SetValues(current, offered);
  SetColor(current < offered ? _addColor : offered < current ? _subColor : _equalColor);
}

void ItemUpgradePad::SetValues(uint64_t before, uint64_t after) {
  _beforeValueText->setText(BigDigitFormat::Get(before));
  _afterValueText->setText(BigDigitFormat::Get(after));
}

void ItemUpgradePad::SetColor(const Color& color) {
  setColor(_arrowImage, color);
  setColor(_backImage, color);
}

void DiscountPad::Init(const GoodsData& goods) {
  auto type = _priceResPad->ResourceType();
  if (type == ResourceType::none ||
      std::ranges::none_of(goods.infos, [type](const auto& each) { return each->ResourceType == type; }))
    return;
  _discoundResPad->Init(type, (Decimal(_priceResPad->Count()) * Decimal(goods.PercentProfit)).whole());
}
