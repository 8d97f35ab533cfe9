// Badges that tell how good an offer is: by itself, and against what the hero wears.
#pragma once
#include "engine/core/color.h"
#include "game/shop/offers/profit_pad.h"

class Image;
class OfferTemplate;
class ResourcePad;
struct GoodsData;

struct OfferProfitPadColors {
  RECORD(OfferProfitPadColors);
  FIELD(textColor, Color);
  FIELD(bgColor, Color);
  FIELD(bgColorCorner, Color);
};

// In the colours of what it praises.
class OfferProfitPad : public Component {
 public:
  COMPONENT(OfferProfitPad, Component);

  void Show(OfferBonusType bonusType);                     // `none` hides it
  void SetProfit(const Text& text);
  void SetDiscount(const Text& text);

 private:
  void Praise(const Text& label, const OfferProfitPadColors& colors);

  REQUIRED_FIELD(_valueText, Ref<Label>);
  REQUIRED_FIELD(_labelText, Ref<LocalizedText>);
  REQUIRED_FIELD(_bg, Ref<Image>);
  REQUIRED_FIELD(_corner, Ref<Image>);
  FIELD(_defaultColor, OfferProfitPadColors);
  FIELD(_damageColor, OfferProfitPadColors);
  FIELD(_healthColor, OfferProfitPadColors);
};

// By how many percent the items of its cells are better than those that are worn.
class ItemProfitPad : public ProfitPad {
 public:
  COMPONENT(ItemProfitPad, ProfitPad);

  void Init();

 private:
  REQUIRED_FIELD(_titleText, Ref<Label>);
  REQUIRED_FIELD(_backgrountImage, Ref<Image>);
  FIELD(_negativeColor, Color);
  FIELD(_positiveColor, Color);
  FIELD(_templates, List<Ref<OfferTemplate>>);
};

// The same as before and after.
class ItemUpgradePad : public Component {
 public:
  COMPONENT(ItemUpgradePad, Component);

  void Init();
  void SetValues(uint64_t before, uint64_t after);
  void SetColor(const Color& color);

 private:
  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_beforeValueText, Ref<Label>);
  REQUIRED_FIELD(_afterValueText, Ref<Label>);
  FIELD(_backImage, Ref<Image>);
  FIELD(_arrowImage, Ref<Image>);
  FIELD(_addColor, Color) = Color(0, 1, 0, 1);
  FIELD(_subColor, Color) = Color(1, 0, 0, 1);
  FIELD(_equalColor, Color) = Color(0.5f, 0.5f, 0.5f, 1);
  FIELD(_templates, List<Ref<OfferTemplate>>);
};

// How much of a cell's resource there would be without the offer.
class DiscountPad : public Component {
 public:
  COMPONENT(DiscountPad, Component);

  void Init(const GoodsData& goods);

 private:
  REQUIRED_FIELD(_priceResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_discoundResPad, Ref<ResourcePad>);
};
