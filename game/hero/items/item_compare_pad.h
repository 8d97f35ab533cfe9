// ItemComparePad shows the damage or health of an item, and the difference to another item. In offers it also
// compares upgrades with what the player has.
//
//   pad->CompareGadget(gadget, *MainServerData::Own());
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
struct OfferData;

// Colour and text of a difference. All popups about heroes and items use them.
namespace Difference {
Color ColorOf(const Decimal& difference);
Text TextOf(const Decimal& difference);  // "+120", "-30", "0"
}  // namespace Difference

class ItemComparePad : public Component {
 public:
  COMPONENT(ItemComparePad, Component);

  // Compare an item with what this player wears in its place.
  void CompareGadget(const Ptr<ItemData>& gadget, const MainPack& main);
  void CompareEquipment(const Ptr<ItemData>& item, const MainPack& main);

  // Compare an item with `current`, which may be null. The shown value includes the bonus of the hero's slot. The
  // difference doesn't include it, because both items would get the same bonus.
  void InitGadget(const Ptr<ItemData>& gadget, const Ptr<ItemData>& current, uint64_t slotDamage);
  void InitEquipment(const Ptr<ItemData>& item, const Ptr<ItemData>& current, uint64_t slotHealth);
  // The difference includes the bonus of the slot, because this bonus is a percentage of the jewel's damage.
  void InitJewelry(const Ptr<ItemData>& jewel, const Ptr<ItemData>& current, int slotLevel);

  // For offers: shows the item of `_template`, or the upgrade of the type `awardType`.
  void InitTemplate(const Ptr<OfferData>& data);
  void SetBaseCapacityUpg(const MainbaseCapacityUpg& upgrade, const MainPack& main);
  void SetBaseMineUpg(const MainbaseMineUpg& upgrade, const MainPack& main);

  // These functions set a single part of the pad.
  void SetDiff(const Decimal& difference);
  // Shows only an arrow: up if `otherMinusThis` is negative, which means that this value is the higher one.
  void SetDiffArrow(const Decimal& otherMinusThis);
  void HideDiffValueBlock();
  void SetDiffColor(const Color& color);
  void Arrow(std::string_view direction);                  // "up" or "down"; any other text hides the arrow
  void SetValue(uint64_t value);
  void SetIcon(const Sprite& sprite);
  void SetGreenColor(bool state);
  void SetRedColor(bool state);
  void SetHidden(bool state) { _isHidden = state; }        // used only in offers

 private:
  void Compare(const Sprite& icon, uint64_t ItemData::* field, const ItemData& item, const Ptr<ItemData>& current,
               uint64_t slotValue);
  void CompareOfferedItem(const MainPack& main);
  void CompareOfferedUpgrade(const OfferData& data, const MainPack& main);
  void CompareOfferedLevels(const OfferData& data, uint64_t currentValue);

  FIELD(_paramTypeImage, Ref<Image>);
  FIELD(_redColor, Color) = Difference::ColorOf(-1);       // for SetRedColor(); templates may choose another colour
  REQUIRED_FIELD(_valueText, Ref<Label>);
  FIELD(_diffImage, Ref<Image>);
  FIELD(_diffValue, Ref<Label>);
  FIELD(_diffValueBlock, Ref<SceneObject>);
  FIELD(_arrowUpSwitch, Ref<SceneObject>);
  FIELD(_arrowDownSwitch, Ref<SceneObject>);
  FIELD(_localizedText, Ref<LocalizedText>);               // the number of levels that an offered upgrade brings

  // These fields are only used in offers.
  FIELD(_isHidden, bool) = false;                          // InitTemplate() doesn't show the pad
  FIELD(_template, Ref<OfferTemplate>);                    // contains the offered item
  FIELD(_compareWithTemplate, Ref<OfferTemplate>);         // compares with this, or if null, with the worn item
  FIELD(awardType, AwardType) = AwardType::none;           // the offered upgrade, if there is no _template
};
