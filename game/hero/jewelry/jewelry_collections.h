// JewelryCollectionsPopup shows the collections of legendary jewels. A player who has all five pieces of a
// collection receives gloves or a battle banner for it.
//
//   InventoryController::OpenJewelryCollection(main);      // loads the pictures, and then opens the popup
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"

class BattleBannerSlot;
class Button;
class CameraImage;
class Character;
class GlovesSlot;
class Label;
class SkillGradientSlot;
struct JewelryCollectionData;
struct MainPack;

// One entry of JewelryCollectionsPopup: the pieces of a collection, and the hero with the reward for it.
class JewelryCollectionsBlock : public Component {
 public:
  COMPONENT(JewelryCollectionsBlock, Component);

  JewelryCollectionsBlock();
  ~JewelryCollectionsBlock() override;
  void Init(const Ptr<MainPack>& main, const JewelryCollectionData& collection);
  void destroyed() override;

 private:
  void ShowGloves(const Ptr<MainPack>& main, int id);
  void ShowPrizeKind(int starsWithReward);
  void ShowBanner(const Ptr<MainPack>& main, int id);
  void ShowHeroWithGloves(const MainPack& main, int glovesId);
  void ShowHeroWithBanner(const MainPack& main, int bannerId);
  void ShowHero(const MainPack& main, int glovesId, int bannerId, bool showsGloves);
  void PlaceHero(bool showsGloves);
  void ShowPieces(const MainPack& main, const Text& collection, bool isDone);

  REQUIRED_FIELD(_collectionName, Ref<Label>);
  REQUIRED_FIELD(_slots, List<Ref<SkillGradientSlot>>);      // one for each piece
  REQUIRED_FIELD(_completeText, Ref<SceneObject>);
  REQUIRED_FIELD(_infoText, Ref<Label>);
  REQUIRED_FIELD(_awardText, Ref<Label>);
  REQUIRED_FIELD(_prizeText, Ref<Label>);                // what the reward is: a new thing, or a star for it
  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);
  REQUIRED_FIELD(_bannerSlot, Ref<BattleBannerSlot>);
  // The picture of the hero. It stands in _glovesHeroBox or in _bannerHeroBox, depending on the reward.
  REQUIRED_FIELD(_cameraImage, Ref<CameraImage>);
  REQUIRED_FIELD(_glovesHeroBox, Ref<SceneObject>);
  REQUIRED_FIELD(_bannerHeroBox, Ref<SceneObject>);
  REQUIRED_FIELD(_heroButton, Ref<Button>);

  Keep<Character> _character;
};

// Shows all collections, and a button that leads to the jewelry in the shop.
class JewelryCollectionsPopup : public Popup {
 public:
  COMPONENT(JewelryCollectionsPopup, Popup);

  void Init(const Ptr<MainPack>& main);
  void SetClickShop(std::function<void()> action) { _shopJewelryAction = std::move(action); }

 private:
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_collectionBlockPrfeab, TemplateOf<JewelryCollectionsBlock>);
  REQUIRED_FIELD(_shopButton, Ref<Button>);

  std::function<void()> _shopJewelryAction;
};
