// The jewelry box: what it can contain, the buttons to open it, and the player's progress to the next legendary
// jewel. It is a tab of the shop, and the content of JewelryChestPopup.
//
//   chest->Init(main);
//   chest->ShowButtonCollection(true);      // a button that leads to the player's collection
//   chest->SetClickCollectionInfo([] { … });
//   chest->SetClickChestOpen([](const Text& openType, const auto& complete) {
//     …                                     // open the box; `openType` is the name of a ChestOpenType
//     complete();                           // updates the buttons
//   });
#pragma once
#include "engine/template/template.h"
#include "game/shop/shop_actions.h"

class Button;
class JewelryProgressBlock;
class LocalizedText;
class PartChestItem;
struct MainPack;

class ShopChestJewelry : public Component {
 public:
  COMPONENT(ShopChestJewelry, Component);

  void Init(const Ptr<MainPack>& main);
  void ShowButtonCollection(bool state);
  void SetClickChestOpen(ShopAction::Box action) { _clickChestAction = std::move(action); }
  void SetClickCollectionInfo(ShopAction::Click action) { _clickInfoCollectionAction = std::move(action); }

 private:
  void UpdateChest();  // shows the buttons that fit the player's state
  void SetRewards();   // shows what the box can contain

  REQUIRED_FIELD(_rewardContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_chest, Ref<PartChestItem>);
  REQUIRED_FIELD(_progressBlock, Ref<JewelryProgressBlock>);
  REQUIRED_FIELD(_infoText, Ref<LocalizedText>);
  REQUIRED_FIELD(_buttonCollectionSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_collectionButton, Ref<Button>);
  FIELD(_scaleSlotReward, float) = 0.8f;
  FIELD(_namePrefab, Template);  // the label below each reward

  Ptr<MainPack> _main;
  ShopAction::Box _clickChestAction;
  ShopAction::Click _clickInfoCollectionAction;
};
