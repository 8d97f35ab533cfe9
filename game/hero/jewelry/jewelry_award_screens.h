// The award screens for jewelry: for single jewels, completed collections, and the parts and tokens. TakeAwards()
// gives an award to the player, and opens its screen (see game/awards/award_controler.h):
//
//   co_await TakeAwards(answer->items, CategoryType::collect, ReasonType::jewelry_chest);
#pragma once
#include "engine/core/color.h"
#include "game/hero/banners/banner_award_screen.h"
#include "game/hero/items/item_award_screens.h"
#include "game/hero/jewelry/collection_piece.h"

class Animator;
class JewelryProgressBlock;
struct JewelryCollectionData;

// Shows a jewel. If it is a new piece of a collection, the first tap shows the collection, and the jewel flies to
// its slot there. The second tap closes the screen.
class ScreenJewelryItemPopup : public ItemAwardScreen {
 public:
  COMPONENT(ScreenJewelryItemPopup, ItemAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void WaitForTap() override;
  void CompareWithWornJewel(const Ptr<ItemData>& jewel);
  void SetNewPiece(const Text& jewelKeyword, const List<Text>& piecesBefore);
  Task<> ShowIcon(Ptr<ItemData> item);
  void SetNextAnim();
  void ShowCollection();
  void ShowCollectionText(const JewelryCollectionData& collection);
  Task<> ShowPrize(Ptr<JewelryCollectionData> collection);
  Task<> ShowPiece(Ref<SkillGradientSlot> slot, CollectionPiece piece, bool isOwned);
  Task<> SetJewelry(Ref<SkillGradientSlot> slot);      // lights up the slot of the new piece

  REQUIRED_FIELD(_background, Ref<Image>);
  REQUIRED_FIELD(_collectionName, Ref<Label>);
  REQUIRED_FIELD(_collectionText, Ref<Label>);               // how many pieces the player has
  REQUIRED_FIELD(_prizeImage, Ref<Image>);                   // the gloves or the banner for all pieces
  REQUIRED_FIELD(_slots, List<Ref<SkillGradientSlot>>);      // one for each piece of a collection
  REQUIRED_FIELD(_animator, Ref<Animator>);
  FIELD(_legendaryColor, Color);
  FIELD(_defaultColor, Color);

  std::optional<CollectionPiece> _newPiece;      // empty if the jewel isn't a new piece of a collection
  List<Text> _piecesBefore;                      // the keys of the pieces that the player had already
};

// Shows a complete collection: its pieces, and the gloves or the banner that the player receives for it.
class ScreenJewelryCollectionPopup : public BannerAwardScreen {
 public:
  COMPONENT(ScreenJewelryCollectionPopup, BannerAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void ShowGloves(int id, int level);
  Task<> SetGloves(Text keyword);
  Task<> ShowPiece(Ref<Image> image, CollectionPiece piece);

  REQUIRED_FIELD(_collectionName, Ref<Label>);
  REQUIRED_FIELD(_collectionIcons, List<Ref<Image>>);        // one for each piece
  REQUIRED_FIELD(_bannerSocket, Ref<SceneObject>);           // holds the pole of a banner
};

// Shows new parts (`legendary_part`), and how many more parts the player needs for a legendary jewel.
class ScreenJewelryPartsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenJewelryPartsPopup, AmountAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_progressBlock, Ref<JewelryProgressBlock>);
};

class ScreenJewerlyTokenPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenJewerlyTokenPopup, AmountAwardScreen);
};
