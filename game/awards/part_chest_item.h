// A chest with the button for the way in which it can be opened: free, for rubies, for watching an advertisement, or
// not any more. Event chests can also be bought by the pack.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"
#include "game/services/ads/ads_manager.h"

class Animator;
class Button;
class Label;
class ResourcePad;

class PartChestItem : public Component {
 public:
  COMPONENT(PartChestItem, Component);

  static constexpr double lidSeconds = 0.75;                               // Clips/UI/chest_opening

  ::ChestOpenType ChestOpenType = ::ChestOpenType::free;
  const Ref<SceneObject>& FlyPoint() const { return _flyResourcePoint; }   // where what it held starts to fly

  void Init(::ChestOpenType type, std::function<void(Ref<PartChestItem>)> clickAction,
            AdsManager::PlacementType placement, uint64_t price);
  // With one button for a single chest and one for `count`; the action learns which one was pressed.
  void InitPackChest(::ChestOpenType type, int count, uint64_t price, bool isAds, AdsManager::PlacementType placement,
                     std::function<void(::ChestOpenType)> clickAction);
  void SetBuy(uint64_t ruby, std::function<void(Ref<PartChestItem>)> clickAction);
  void OpenChest();                        // the player sees it open
  // Until its lid has flown off; what it held comes up then. Nothing can be touched meanwhile.
  static Task<> LidTask();
  void SetOpenState(bool state);

  void activated() override { SetOpenState(ChestOpenType == ::ChestOpenType::opened); }

 private:
  void Close();
  void HideButtons();
  void ShowOpen(std::function<void()> action);
  void ShowAds(std::function<void()> action, AdsManager::PlacementType placement);
  static void ShowPrice(const Ref<Button>& button, const Ref<ResourcePad>& pad, uint64_t rubies,
                        std::function<void()> action);

  FIELD(_openButton, Ref<Button>);
  FIELD(_adsButton, Ref<Button>);
  FIELD(_buyButton, Ref<Button>);
  FIELD(_openedText, Ref<SceneObject>);
  FIELD(_resourcePad, Ref<ResourcePad>);
  FIELD(_animator, Ref<Animator>);
  FIELD(_flyResourcePoint, Ref<SceneObject>);
  FIELD(_buyPackButton, Ref<Button>);
  FIELD(_resourcePackPad, Ref<ResourcePad>);
  FIELD(_packButtonText, Ref<Label>);
};
