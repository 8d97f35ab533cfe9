// A group of cells, with whatever else an offer's picture has for its goods. Each of them takes the first free cell
// that can show it; what finds none isn't shown.
#pragma once
#include "engine/scene/component.h"
#include "game/config/files/offer_trigger_setting_data.h"

class ArtifactItem;
class Button;
class GlovesSlot;
class ItemComparePad;
class ItemProfitPad;
class ItemUpgradePad;
class LocalizedText;
class OfferCharacter;
class OfferTemplate;
class ShopSlotBackColor;
class SkinCharacterItem;
struct Offer;
struct OfferData;

class OfferSet : public Component {
 public:
  COMPONENT(OfferSet, Component);

  // `isUpgraded`: the player's own copies in place of the offered items.
  Task<> InitTask(Ptr<OfferData> data, bool isUpgraded);
  // An offer that has been had compares nothing.
  void SetComplete(bool state);
  void InitCharacters();

 private:
  using Cells = List<Ref<OfferTemplate>>;

  void ShowAmount(const OfferGoods::Info& goods, const Offer& offer, Cells& free);
  Task<> ShowItem(Ptr<OfferGoods::ItemInfo> item, Ptr<Offer> offer, bool isUpgraded, Ptr<Cells> free);
  Task<> ShowChest(Ptr<OfferGoods::ChestInfo> chest, Ptr<Cells> free);
  void ShowArtifact(int id);
  void ShowSkin(const OfferGoods::SkinInfo& skin);
  void ShowCount(uint64_t count);

  FIELD(_templates, Cells);
  FIELD(_backColor, Ref<ShopSlotBackColor>);
  FIELD(_afterPreloadSwitch, List<Ref<SceneObject>>);      // hidden while it fills
  FIELD(_itemProfitPads, List<Ref<ItemProfitPad>>);
  FIELD(_itemUpgradePads, List<Ref<ItemUpgradePad>>);
  FIELD(_itemComparePads, List<Ref<ItemComparePad>>);
  FIELD(_offerCharacters, List<Ref<OfferCharacter>>);
  FIELD(_offerSkinCharacters, Ref<OfferCharacter>);
  FIELD(_chestButtons, List<Ref<Button>>);
  FIELD(_glovesSlot, Ref<GlovesSlot>);
  FIELD(_skinSlots, List<Ref<SkinCharacterItem>>);
  FIELD(_artifactItem, Ref<ArtifactItem>);
  FIELD(_artifactInfoButton, Ref<Button>);
  FIELD(_offerLocalizedText, Ref<LocalizedText>);          // says how many chests or days

  Ptr<OfferData> _offerData;
};
