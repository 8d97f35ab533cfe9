// Small parts of an offer's picture that show how good the offer is:
//
//   OfferProfitPad    the badge of the whole offer: "+50" or "-50%"
//   ItemProfitPad     by how many per cent the offered items are better than the player's own: "+35%"
//   ItemUpgradePad    the damage or the health of the player's own items and of the offered ones: "1000 > 1200"
//   DiscountPad       how much the player would get for the same money without the offer: "100" instead of "140"
//
// ProfitPad, the base class of ItemProfitPad, is the badge on the shop's cards.
//
// ItemProfitPad and ItemUpgradePad read the offered items from the cells of the offer (OfferTemplate). So
// OfferSet fills the cells first, and then calls Init().
#pragma once
#include "engine/core/color.h"
#include "game/shop/offers/profit_pad.h"

class Decimal;
class Image;
class OfferTemplate;
class ResourcePad;
struct GoodsData;

// The colours of an OfferProfitPad.
struct OfferProfitPadColors {
  RECORD(OfferProfitPadColors);
  FIELD(textColor, Color);
  FIELD(bgColor, Color);
  FIELD(bgColorCorner, Color);
};

// The badge of an offer. Its text and its colours depend on what makes the offer good (OfferBonusType).
class OfferProfitPad : public Component {
 public:
  COMPONENT(OfferProfitPad, Component);

  void Show(OfferBonusType bonusType);  // `none` hides it
  void SetProfit(const Text& text);     // "50" shows "+50"
  void SetDiscount(const Text& text);   // "50" shows "-50%"

 private:
  void SetLabel(const Text& key, const OfferProfitPadColors& colors);

  REQUIRED_FIELD(_valueText, Ref<Label>);
  REQUIRED_FIELD(_labelText, Ref<LocalizedText>);
  REQUIRED_FIELD(_bg, Ref<Image>);
  REQUIRED_FIELD(_corner, Ref<Image>);
  FIELD(_defaultColor, OfferProfitPadColors);
  FIELD(_damageColor, OfferProfitPadColors);
  FIELD(_healthColor, OfferProfitPadColors);
};

class ItemProfitPad : public ProfitPad {
 public:
  COMPONENT(ItemProfitPad, ProfitPad);

  void Init();

 private:
  void ShowDifference(const Decimal& percent);

  REQUIRED_FIELD(_titleText, Ref<Label>);
  REQUIRED_FIELD(_backgrountImage, Ref<Image>);
  FIELD(_negativeColor, Color);
  FIELD(_positiveColor, Color);
  FIELD(_templates, List<Ref<OfferTemplate>>);  // the cells, assigned by the content file
};

class ItemUpgradePad : public Component {
 public:
  COMPONENT(ItemUpgradePad, Component);

  void Init();

 private:
  void SetValues(uint64_t before, uint64_t after);
  void SetColor(const Color& color);

  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_beforeValueText, Ref<Label>);
  REQUIRED_FIELD(_afterValueText, Ref<Label>);
  FIELD(_backImage, Ref<Image>);
  FIELD(_arrowImage, Ref<Image>);
  FIELD(_addColor, Color) = Color(0, 1, 0, 1);
  FIELD(_subColor, Color) = Color(1, 0, 0, 1);
  FIELD(_equalColor, Color) = Color(0.5f, 0.5f, 0.5f, 1);
  FIELD(_templates, List<Ref<OfferTemplate>>);  // the cells, assigned by the content file
};

class DiscountPad : public Component {
 public:
  COMPONENT(DiscountPad, Component);

  void Init(const GoodsData& goods);

 private:
  REQUIRED_FIELD(_priceResPad, Ref<ResourcePad>);     // how much the offer contains
  REQUIRED_FIELD(_discoundResPad, Ref<ResourcePad>);  // how much the same price buys at other times
};
