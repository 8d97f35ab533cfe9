// The award screens for gadgets, equipment and airstrikes, and for upgrades of the hero. The screens for jewelry
// are in jewelry_award_screens.h. TakeAwards() gives an award to the player, and opens its screen (see
// game/awards/award_controler.h):
//
//   co_await TakeAwards(answer->items, CategoryType::buy, ReasonType::shop_chest);
#pragma once
#include "engine/draw/sprite.h"
#include "game/awards/award_screen.h"

class IconTypePad;
class Image;
class ItemComparePad;
class LevelPad;
class LocalizedText;
class RarityPad;
class RaritySwitcher;
class RowContainer;
class SlotSkillIcon;
class WeaponPopup_Anim;

// The base of the screens for gadgets, equipment and jewels. It shows the item on a card, and compares it with the
// one that the hero wears.
class ItemAwardScreen : public AwardScreen {
 public:
  COMPONENT(ItemAwardScreen, AwardScreen);

 protected:
  // Returns a text that says whether the item is stronger than the one that the hero wears.
  Text UseOf(const AwardItem& award) const override;

  // Shows what all kinds of items have: name, rarity, level and bonuses. Call this when _comparePad has compared the
  // item with the worn one, because a weaker item gets a calm background.
  void ShowValues(const ItemData& item, const Text& name);

  // Shows rays and confetti around the item, or a calm background if `isTriumph` is false.
  void ShowTriumph(bool isTriumph);

  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_figurePad, Ref<SlotSkillIcon>);
  REQUIRED_FIELD(_comparePad, Ref<ItemComparePad>);

 private:
  const Sprite& GetCard(RarityType rarity) const;

  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_raritySwitcher, Ref<RaritySwitcher>);
  REQUIRED_FIELD(_rarityPad, Ref<RarityPad>);
  REQUIRED_FIELD(_levelPad, Ref<LevelPad>);
  REQUIRED_FIELD(_rowContainer, Ref<RowContainer>);
  REQUIRED_FIELD(_weapon_Anim, Ref<WeaponPopup_Anim>);
  REQUIRED_FIELD(_cardImage, Ref<Image>);
  FIELD(_fanfare, List<Ref<SceneObject>>);  // shown only for items that aren't worse than the worn one
  FIELD(_spare, List<Ref<SceneObject>>);    // shown only for items that are worse than the worn one
  FIELD(_legendaryCard, Sprite);
  FIELD(_rareCard, Sprite);
  FIELD(_commonCard, Sprite);
};

// Shows a new gadget or piece of equipment.
class ScreenEquipmentPopup : public ItemAwardScreen {
 public:
  COMPONENT(ScreenEquipmentPopup, ItemAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  Task<> ShowGadget(Ptr<ItemData> item);
  Task<> ShowEquipment(Ptr<ItemData> item);

  REQUIRED_FIELD(_equipmentPad, Ref<IconTypePad>);
};

class ScreenAirstrikePopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenAirstrikePopup, AmountAwardScreen);
};

// Shows by how many levels the hero's health or damage has risen.
class LevelAwardScreen : public AwardScreen {
 public:
  COMPONENT(LevelAwardScreen, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void ShowGain(const ItemData& values, AwardType type);

  REQUIRED_FIELD(_localizedText, Ref<LocalizedText>);
  FIELD(_gainSwitch, Ref<SceneObject>);                    // "1800 > 1870"
  FIELD(_oldText, Ref<Label>);
  FIELD(_newText, Ref<Label>);
};

class ScreenHealthUpgradePopup : public LevelAwardScreen {
 public:
  COMPONENT(ScreenHealthUpgradePopup, LevelAwardScreen);
};

class ScreenDamageUpgradePopup : public LevelAwardScreen {
 public:
  COMPONENT(ScreenDamageUpgradePopup, LevelAwardScreen);
};
