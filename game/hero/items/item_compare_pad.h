// ItemComparePad shows a value with a green or red difference, for example "1200 +150". A single call fills it:
//
//   pad->CompareGadget(gadget, *MainServerData::Own());      // an item, compared with what the hero wears
//   pad->InitGadget(gadget, otherGadget, slotDamage);        // an item, compared with any other one
//   pad->SetBaseMineUpg(upgrade, main);                      // an upgrade of the main base
//   pad->InitTemplate(offer);                                // what an offer contains
//
// To show any other value, call SetValue() and SetDiffArrow().
#pragma once
#include "engine/core/color.h"
#include "engine/core/decimal.h"
#include "engine/scene/component.h"
#include "game/core/item_data.h"

class Image;
class Label;
class LocalizedText;
class OfferTemplate;
class Sprite;
struct MainPack;
struct Offer;
struct OfferData;

// The colour and the text of the difference between two values. All popups about heroes and items use them.
namespace Difference {
Color ColorOf(const Decimal& difference);
Text TextOf(const Decimal& difference);  // "+120", "-30", "0"
}  // namespace Difference

class ItemComparePad : public Component {
 public:
  COMPONENT(ItemComparePad, Component);

  // These functions compare an item with the one that this player's hero wears in its place.
  void CompareGadget(const Ptr<ItemData>& gadget, const MainPack& main);
  void CompareEquipment(const Ptr<ItemData>& item, const MainPack& main);

  // These functions compare an item with `current`, which may be null. The shown value includes the bonus of the
  // hero's slot. The difference doesn't include this bonus, because both items would get the same.
  void InitGadget(const Ptr<ItemData>& gadget, const Ptr<ItemData>& current, uint64_t slotDamage);
  void InitEquipment(const Ptr<ItemData>& item, const Ptr<ItemData>& current, uint64_t slotHealth);
  // Compares a jewel with `current`, which may be null. The difference includes the bonus of the slot, because this
  // bonus is a percentage of the jewel's damage.
  void InitJewelry(const Ptr<ItemData>& jewel, const Ptr<ItemData>& current, int slotLevel);

  // These functions show a value of the player's main base after an upgrade, and how much the upgrade adds to it.
  void SetBaseCapacityUpg(const MainbaseCapacityUpg& upgrade, const MainPack& main);  // how many coins it can store
  void SetBaseMineUpg(const MainbaseMineUpg& upgrade, const MainPack& main);          // the coins per hour

  // Compares what an offer contains with what the player has. The fields at the end of this class decide what is
  // compared: an item or an upgrade.
  void InitTemplate(const Ptr<OfferData>& data);
  void SetHidden(bool state) { _isHidden = state; }        // true: InitTemplate() doesn't show the pad

  // These functions set a single part of the pad.
  void SetValue(uint64_t value);
  void SetIcon(const Sprite& sprite);
  void SetGreenColor(bool state);                          // the colour of the value; false: white
  void SetRedColor(bool state);
  // Shows whether the value is higher or lower than another one, by an arrow or by words such as "46 less". Pass the
  // other value minus the shown one. If the shown value is higher, this difference is negative, and the arrow points
  // up.
  void SetDiffArrow(const Decimal& otherMinusShown);

  // Returns how much higher the shown value is than the one that it is compared with. The result is negative if the
  // shown value is lower.
  const Decimal& ShownDifference() const { return _shownDifference; }

 private:
  // --- Showing the difference ---
  void SetDiff(const Decimal& difference);
  void SetCurrent(bool isWorn, uint64_t value);
  void SetBefore(const Decimal& value);
  void SetDiffColor(const Color& color);
  void Arrow(const Decimal& difference);
  void HideDiffValueBlock();

  // --- Comparing items, and the contents of offers ---
  void ShowDamageType();
  void ShowHealthType();
  void Compare(uint64_t ItemData::* field, const ItemData& item, const Ptr<ItemData>& current, uint64_t slotValue);
  void CompareOfferedItem(const MainPack& main);
  void CompareOfferedGadget(const Ptr<ItemData>& gadget, const MainPack& main);
  void CompareOfferedEquipment(const Ptr<ItemData>& item, const MainPack& main);
  void CompareOfferedUpgrade(const OfferData& data, const MainPack& main);
  void CompareOfferedMining(const Offer& offer, const MainPack& main);
  void CompareOfferedCapacity(const Offer& offer, const MainPack& main);
  void CompareOfferedLevels(const OfferData& data, uint64_t currentValue);

  FIELD(_paramTypeImage, Ref<Image>);
  FIELD(_redColor, Color) = Difference::ColorOf(-1);       // for SetRedColor(); templates may change it
  REQUIRED_FIELD(_valueText, Ref<Label>);
  FIELD(_diffImage, Ref<Image>);
  FIELD(_diffValue, Ref<Label>);
  FIELD(_diffValueBlock, List<Ref<SceneObject>>);
  FIELD(_currentText, Ref<Label>);                         // the value of the worn item: "Equipped now: 327"
  FIELD(_beforeText, Ref<Label>);                          // what the shown value would replace: "306"
  FIELD(_arrowUpSwitch, Ref<SceneObject>);
  FIELD(_arrowDownSwitch, Ref<SceneObject>);
  FIELD(_arrowTexts, List<Ref<LocalizedText>>);            // words in place of the arrows: "50 more", "46 less"
  FIELD(_paramTypeText, Ref<Label>);                       // "Damage" or "Health"
  FIELD(_localizedText, Ref<LocalizedText>);               // the number of levels that an offered upgrade brings

  // These fields decide what InitTemplate() compares. An OfferTemplate is a cell in the picture of an offer, which
  // shows an item.
  FIELD(_isHidden, bool) = false;
  FIELD(_template, Ref<OfferTemplate>);                    // the cell with the offered item
  FIELD(_compareWithTemplate, Ref<OfferTemplate>);         // the cell with the other item; if null, the worn item
  FIELD(awardType, AwardType) = AwardType::none;           // without _template: the kind of the offered upgrade

  Decimal _shownDifference;
};
