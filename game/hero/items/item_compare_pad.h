// One value of an item or an upgrade, and by how much it is better or worse than what the player has.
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

// Gain, loss and no change look the same in all views of heroes and items.
namespace Difference {
Color ColorOf(const Decimal& difference);
Text TextOf(const Decimal& difference);      // "+120", "-30", "0"
}  // namespace Difference

class ItemComparePad : public Component {
 public:
  COMPONENT(ItemComparePad, Component);

  // The value includes what the slot adds, the difference doesn't. `current` may be none.
  void InitGadget(const Ptr<ItemData>& gadget, const Ptr<ItemData>& current, uint64_t slotDamage);
  void InitEquipment(const Ptr<ItemData>& item, const Ptr<ItemData>& current, uint64_t slotHealth);
  // A jewel's slot adds a share of its damage, so both count with what they have there.
  void InitJewelry(const Ptr<ItemData>& jewel, const Ptr<ItemData>& current, int slotLevel);
  // Against what this player wears in the item's place.
  void CompareGadget(const Ptr<ItemData>& gadget, const MainPack& main);
  void CompareEquipment(const Ptr<ItemData>& item, const MainPack& main);

  // In an offer: the item of its cell, or the upgrade that its template names.
  void InitTemplate(const Ptr<OfferData>& data);
  void SetBaseCapacityUpg(const MainbaseCapacityUpg& upgrade, const MainPack& main);
  void SetBaseMineUpg(const MainbaseMineUpg& upgrade, const MainPack& main);

  void SetDiff(const Decimal& difference);
  void SetDiffArrow(const Decimal& otherMinusThis);  // an arrow in place of the number: up when this one is ahead
  void HideDiffValueBlock();
  void SetDiffColor(const Color& color);
  void Arrow(std::string_view direction);  // "up", "down", else none
  void SetValue(uint64_t value);
  void SetIcon(const Sprite& sprite);
  void SetGreenColor(bool state);
  void SetRedColor(bool state);
  void SetHidden(bool state) { _isHidden = state; }

 private:
  void Compare(const Sprite& icon, uint64_t ItemData::* value, const ItemData& item, const Ptr<ItemData>& current,
               uint64_t slotValue);
  void CompareOfferedItem(const MainPack& main);
  void CompareOfferedUpgrade(const OfferData& data, const MainPack& main);

  FIELD(_paramTypeImage, Ref<Image>);
  FIELD(_redColor, Color) = Difference::ColorOf(-1);  // of a lowered value: for a rival's it is good news
  REQUIRED_FIELD(_valueText, Ref<Label>);
  FIELD(_diffImage, Ref<Image>);
  FIELD(_diffValue, Ref<Label>);
  FIELD(_diffValueBlock, Ref<SceneObject>);
  FIELD(_arrowUpSwitch, Ref<SceneObject>);
  FIELD(_arrowDownSwitch, Ref<SceneObject>);
  FIELD(_localizedText, Ref<LocalizedText>);  // tells how many levels an offered upgrade brings
  FIELD(_isHidden, bool) = false;  // an offer doesn't show it
  FIELD(_template, Ref<OfferTemplate>);
  FIELD(_compareWithTemplate, Ref<OfferTemplate>);  // else with what the player wears
  FIELD(awardType, AwardType) = AwardType::none;
};
