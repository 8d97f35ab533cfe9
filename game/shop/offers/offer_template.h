// One cell of an offer: an item, or an amount of something.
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

class OfferTemplate : public Component {
 public:
  COMPONENT(OfferTemplate, Component);

  OfferTemplateType TemplateType() const { return _templateType; }
  const Ptr<ItemData>& GetGadget() const { return _gadget; }
  const Ptr<ItemData>& GetEquipment() const { return _equipment; }

  void SetRuby(const OfferGoods::RubyInfo& ruby);
  void SetSpin(const OfferGoods::SpinInfo& spins);                   // with the template's own picture
  void SetAirstrikes(const OfferGoods::AirstrikesInfo& airstrikes);  // likewise
  void SetBooster(const OfferGoods::BoosterInfo& booster);
  void SetToken(const OfferGoods::Info& token, const Offer& offer);
  void SetCoins(const OfferGoods::Info& coins, const Offer& offer) { SetToken(coins, offer); }
  void SetTalent(const OfferGoods::TalentInfo& talents);
  Task<> SetItemTask(const OfferGoods::ItemInfo& item, const Offer& offer);
  // The player's own copy of it, as it is now.
  Task<> SetUpgaradedItemTask(const OfferGoods::ItemInfo& item, const Offer& offer);

  void ShowItemTemplate();
  void ShowResourceTemplate();
  static void OnClickSlotItem(AwardType awardType, const Ptr<ItemData>& item);

 private:
  void ShowAmount(ResourceType type, uint64_t count, const Sprite& icon);
  void ShowName(const Text& name);
  Task<> ShowItem(AwardType kind, Ptr<ItemData> item);

  FIELD(_templateType, OfferTemplateType) = OfferTemplateType::any;
  FIELD(_slot, Ref<SkillGradientSlot>);
  FIELD(_itemSwitch, Ref<SceneObject>);
  FIELD(_resourcePad, Ref<ResourcePad>);
  FIELD(_nameText, Ref<Label>);
  FIELD(_iconImage, Ref<Image>);
  FIELD(_resourceSwitch, Ref<SceneObject>);
  FIELD(_boosterImage, Ref<Image>);
  FIELD(_boosterSwitch, Ref<SceneObject>);
  FIELD(_boosterButton, Ref<Button>);

  Ptr<ItemData> _gadget, _equipment;       // at most one of them
};
