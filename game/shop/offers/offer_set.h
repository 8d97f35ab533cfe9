// OfferSet is a part of an offer's picture that shows goods. It has cells (OfferTemplate) for items and amounts,
// and may have other views, for example for gloves or skins. Each of the goods takes the first free cell that can
// show it. Goods for which there is no cell or view aren't shown.
//
//   co_await set->InitTask(offer, /*isUpgraded=*/false);
//   set->SetComplete(offer->IsBuy());
//   set->InitCharacters();
#pragma once
#include "engine/scene/component.h"
#include "game/config/files/offer_trigger_setting_data.h"

class ArtifactItem;
class Button;
class GlovesSlot;
class ItemComparePad;
class ItemProfitPad;
class ItemUpgradePad;
class Label;
class LocalizedText;
class OfferCharacter;
class OfferTemplate;
class ShopSlotBackColor;
class SkinCharacterItem;
class TimerItem;
struct Offer;
struct OfferData;

class OfferSet : public Component {
 public:
  COMPONENT(OfferSet, Component);

  // Shows the goods. An offer that improves items of the player has two OfferSets, so that he can compare. One
  // shows the offered items: pass false for `isUpgraded`. The other shows his own items as they are now: pass
  // true, in spite of the parameter's name.
  Task<> InitTask(Ptr<OfferData> data, bool isUpgraded);
  void ShowComparison();            // shows how the offered items compare with the player's own
  void SetComplete(bool isBought);  // hides the comparison if the player has bought the offer, else shows it
  void InitCharacters();            // shows the hero with the items

 private:
  using Cells = List<Ref<OfferTemplate>>;

  Task<> ShowGoods(Ptr<OfferGoods::Info> goods, Ptr<Offer> offer, bool showsOwnItems, Ptr<Cells> freeCells);
  void ShowAmount(const OfferGoods::Info& goods, const Offer& offer, Cells& freeCells);
  void SetBackColor(const OfferGoods::Info& amount);
  Task<> ShowItem(Ptr<OfferGoods::ItemInfo> item, Ptr<Offer> offer, bool showsOwnItem, Ptr<Cells> freeCells);
  Task<> ShowChest(Ptr<OfferGoods::ChestInfo> chest, Ptr<Cells> freeCells);
  void ShowArtifact(int id);
  void ShowSkin(const OfferGoods::SkinInfo& skin);
  void ShowCount(uint64_t count);
  void ShowPrices(const List<Ptr<OfferGoods::Info>>& allGoods);
  void ShowQuestRubies();
  void ShowEventTime();
  void HideComparison();

  FIELD(_templates, Cells);
  FIELD(_backColor, Ref<ShopSlotBackColor>);
  FIELD(_afterPreloadSwitch, List<Ref<SceneObject>>);  // hidden until all goods have been loaded

  // These parts compare the offered items with the player's own.
  FIELD(_itemProfitPads, List<Ref<ItemProfitPad>>);    // "+20%"
  FIELD(_itemUpgradePads, List<Ref<ItemUpgradePad>>);  // "1000 > 1200"
  FIELD(_itemComparePads, List<Ref<ItemComparePad>>);  // "1200 +200"

  // The views for goods that don't go into the cells. Each template has only those that its offer needs.
  FIELD(_offerCharacters, List<Ref<OfferCharacter>>);  // the hero with the items
  FIELD(_offerSkinCharacters, Ref<OfferCharacter>);    // a hero for each skin
  FIELD(_skinSlots, List<Ref<SkinCharacterItem>>);
  FIELD(_chestButtons, List<Ref<Button>>);
  FIELD(_glovesSlot, Ref<GlovesSlot>);
  FIELD(_artifactItem, Ref<ArtifactItem>);
  FIELD(_artifactInfoButton, Ref<Button>);
  FIELD(_offerLocalizedText, Ref<LocalizedText>);  // shows the number of chests or premium days

  // These parts tell where else the player gets the goods.
  FIELD(_priceTexts, List<Ref<LocalizedText>>);  // show what the goods cost outside of the offer
  FIELD(_eventTimer, Ref<TimerItem>);            // counts down to the end of the present event
  FIELD(_piecesText, Ref<Label>);                // "Kite Fair: win 10 pieces"
  FIELD(_questRubiesText, Ref<LocalizedText>);  // how many rubies the chest for 3 daily quests contains

  Ptr<OfferData> _offerData;
};
