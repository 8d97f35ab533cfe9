// The screens on which the player receives a jewel, a collection's reward, gem splinters or the jeweller's tokens.
#pragma once
#include "engine/core/color.h"
#include "game/hero/banners/banner_award_screen.h"
#include "game/hero/items/item_award_screens.h"
#include "game/hero/jewelry/collection_piece.h"

class Animator;
class JewelryProgressBlock;

// A legendary jewel that is new to its collection takes two taps: at the first it flies to its place there.
class ScreenJewelryItemPopup : public ItemAwardScreen {
 public:
  COMPONENT(ScreenJewelryItemPopup, ItemAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void WaitForTap() override;
  Task<> ShowIcon(Ptr<ItemData> item);
  void SetNextAnim();
  void ShowCollection();
  Task<> ShowPiece(Ref<SkillGradientSlot> slot, CollectionPiece piece, bool isOwned);
  Task<> SetJewelry(Ref<SkillGradientSlot> slot);

  REQUIRED_FIELD(_background, Ref<Image>);
  REQUIRED_FIELD(_collectionName, Ref<Label>);
  REQUIRED_FIELD(_slots, List<Ref<SkillGradientSlot>>);      // one for each piece
  REQUIRED_FIELD(_animator, Ref<Animator>);
  FIELD(_legendaryColor, Color);
  FIELD(_defaultColor, Color);

  std::optional<CollectionPiece> _newPiece;
  List<Text> _hadPieces;                   // of the same collection
};

// Five pieces have come together.
class ScreenJewelryCollectionPopup : public BannerAwardScreen {
 public:
  COMPONENT(ScreenJewelryCollectionPopup, BannerAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void ShowGloves(int id, int level);
  Task<> SetGloves(Text keyword);
  Task<> ShowPiece(Ref<Image> place, CollectionPiece piece);

  REQUIRED_FIELD(_collectionName, Ref<Label>);
  REQUIRED_FIELD(_collectionIcons, List<Ref<Image>>);        // one for each piece
};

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
