// OfferTemplate is one cell in the picture of an offer, and not a template, in spite of its name. It shows one
// item, or an amount of something. OfferSet chooses the cells, and calls the Set function that fits the goods.
#pragma once
#include "engine/scene/component.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/net/receive_data.h"

class Button;
class Image;
class Label;
class ResourcePad;
class SkillGradientSlot;
class Sprite;
struct BoostersConfig;

class OfferTemplate : public Component {
 public:
  COMPONENT(OfferTemplate, Component);

  OfferTemplateType TemplateType() const { return _templateType; }
  // The item in the cell. Both return null if the cell shows something else.
  const Ptr<ItemData>& GetGadget() const { return _gadget; }
  const Ptr<ItemData>& GetEquipment() const { return _equipment; }

  void SetRuby(const OfferGoods::RubyInfo& ruby);
  // SetSpin() and SetAirstrikes() only set the amount and the text. The cell keeps its picture, which stands in the
  // XML file.
  void SetSpin(const OfferGoods::SpinInfo& spins);
  void SetAirstrikes(const OfferGoods::AirstrikesInfo& airstrikes);
  void SetBooster(const OfferGoods::BoosterInfo& booster);
  void SetToken(const OfferGoods::Info& token, const Offer& offer);
  void SetCoins(const OfferGoods::Info& coins, const Offer& offer) { SetToken(coins, offer); }
  void SetTalent(const OfferGoods::TalentInfo& talents);
  Task<> SetItemTask(const OfferGoods::ItemInfo& item, const Offer& offer);
  // Shows an item of the player that the offer would upgrade. The item is shown as it is now, before the upgrade.
  Task<> SetUpgaradedItemTask(const OfferGoods::ItemInfo& item, const Offer& offer);

  // Shows a gadget or a piece of equipment. `kind` says which. If `item` is null, the cell stays empty.
  Task<> ShowItem(AwardType kind, Ptr<ItemData> item);
  // Opens the description of an item.
  static void OnClickSlotItem(AwardType awardType, const Ptr<ItemData>& item);

 private:
  void ShowItemTemplate();      // shows the part of the cell for items
  void ShowResourceTemplate();  // shows the part for resources and boosters
  void ShowAmount(ResourceType icon, uint64_t count);
  void SetLargePicture(const Sprite& picture);  // an empty picture changes nothing
  void ShowName(const Text& name);
  void ShowBoosterImage(BoosterType booster);
  void ExplainBoosterOnTap(const Ptr<BoostersConfig>& config);
  void ShowTypeBadge(AwardType kind, const ItemData& item);
  Task<> ShowItemIcon(AwardType kind, Ptr<ItemData> item);

  FIELD(_templateType, OfferTemplateType) = OfferTemplateType::any;

  // The part for items.
  FIELD(_itemSwitch, Ref<SceneObject>);
  FIELD(_slot, Ref<SkillGradientSlot>);
  FIELD(_itemNameText, Ref<Label>);

  // The part for resources and boosters. Boosters have their own image, and a button that explains them.
  FIELD(_resourceSwitch, Ref<SceneObject>);
  FIELD(_resourcePad, Ref<ResourcePad>);
  FIELD(_nameText, Ref<Label>);
  FIELD(_effectText, Ref<Label>);  // what a booster does, in a few words
  FIELD(_iconImage, Ref<Image>);
  FIELD(_boosterImage, Ref<Image>);
  FIELD(_boosterSwitch, Ref<SceneObject>);
  FIELD(_boosterButton, Ref<Button>);

  // The item in the cell. At most one of these two is set.
  Ptr<ItemData> _gadget;
  Ptr<ItemData> _equipment;
};
