// PartChestItem is a chest with the buttons to open it: for free, for rubies, or for watching an advertisement. A
// chest that is open already has no button.
//
//   chest->Init(ChestOpenType::ruby, [this](Ref<PartChestItem> chest) { Buy(chest); }, placement, price);
//   …
//   chest->OpenChest();                         // when the server has answered
//   co_await PartChestItem::WaitForLid();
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

  // The seconds until the lid of the chest has flown off, in the animation clip Clips/UI/chest_opening.
  static constexpr double lidSeconds = 0.75;

  // How the player opens the chest. Init() and SetBuy() set this. The member has the same name as its type, so this
  // class must write the type as ::ChestOpenType.
  ::ChestOpenType ChestOpenType = ::ChestOpenType::free;

  // Shows a chest with one button, or with none for ChestOpenType::opened. A press calls `clickAction` with this
  // chest. `placement` is only used for ChestOpenType::ads, and `price` only for ChestOpenType::ruby.
  void Init(::ChestOpenType type, std::function<void(Ref<PartChestItem>)> clickAction,
            AdsManager::PlacementType placement, uint64_t price);

  // Use this instead of Init() for a chest that is also sold in packs of `count` chests. These are its buttons:
  // - If `type` is ChestOpenType::free: one chest for free.
  // - If `type` is ChestOpenType::ruby: one chest for `price` rubies, and a pack for `count` times this price.
  // - If `isAds` is true: also one chest for an advertisement.
  // A press calls `clickAction` with the way of opening that the player has chosen.
  void InitPackChest(::ChestOpenType type, int count, uint64_t price, bool isAds, AdsManager::PlacementType placement,
                     std::function<void(::ChestOpenType)> clickAction);

  // Call this after Init() to sell the chest for rubies instead of giving it away for free.
  void SetBuy(uint64_t ruby, std::function<void(Ref<PartChestItem>)> clickAction);

  // Plays the animation in which the lid of the chest flies off.
  void OpenChest();
  // Waits until the lid of the chest has flown off, so that the prizes can be shown. Locks the screen meanwhile.
  static Task<> WaitForLid();

  // If `state` is true, shows the chest open at once, without an animation. Otherwise the chest stays closed.
  void SetOpenState(bool state);

  // Returns the object from which the prizes fly to the counters.
  const Ref<SceneObject>& FlyPoint() const { return _flyResourcePoint; }

  void activated() override { SetOpenState(ChestOpenType == ::ChestOpenType::opened); }

 private:
  void Reset();                                  // closes the lid and hides all buttons
  void HideButtons();
  void ShowPackText(int count);
  void ShowPrices(int count, uint64_t pricePerChest, const std::function<void(::ChestOpenType)>& clickAction);
  void ShowOpen(std::function<void()> action);
  void ShowAds(std::function<void()> action, AdsManager::PlacementType placement);
  static void ShowPrice(const Ref<Button>& button, const Ref<ResourcePad>& pad, uint64_t rubies,
                        std::function<void()> action);

  FIELD(_openButton, Ref<Button>);               // for free
  FIELD(_adsButton, Ref<Button>);
  FIELD(_buyButton, Ref<Button>);
  FIELD(_openedText, Ref<SceneObject>);
  FIELD(_resourcePad, Ref<ResourcePad>);         // the price on _buyButton
  FIELD(_animator, Ref<Animator>);
  FIELD(_flyResourcePoint, Ref<SceneObject>);
  FIELD(_buyPackButton, Ref<Button>);
  FIELD(_resourcePackPad, Ref<ResourcePad>);     // the price on _buyPackButton
  FIELD(_packButtonText, Ref<Label>);
};
