// The gloves: the hero tries on whichever pair is touched, its perks show below him, and the player wears it, buys it
// or is shown the way to it.
#pragma once
#include "engine/motion/tween.h"
#include "game/board/fighters/character.h"
#include "game/ui/popups/popup.h"

class Button;
class GlovesEliteRowInfo;
class GlovesPerkBlock;
class GlovesSlot;
class LayoutElement;
class PlayerSpawner;
class PopupRow;
class ResourcePad;
class SlotContainer;
struct GlovesData;
struct GlovesInfo;
struct GlovesSettingData;
struct MainPack;

class GlovePopup : public Popup {
 public:
  using WithGloves = std::function<void(int id)>;
  using Buy = std::function<void(int id, std::function<void()> complete)>;
  COMPONENT(GlovePopup, Popup);

  void Init(const Ptr<MainPack>& main, const GlovesSettingData& gloves, const Keep<Character>& character);
  void SetClickWearGloves(WithGloves action) { _clickWearAction = std::move(action); }
  void SetClickBuy(Buy action) { _clickBuyAction = std::move(action); }
  void SetClickShop(WithGloves action) { _clickToShop = std::move(action); }
  void SetClickJewelryCollection(std::function<void()> action) { _clickToCollection = std::move(action); }
  void SetClickGameEvent(WithGloves action) { _clickToGameEventAction = std::move(action); }
  void SetClickOverviewPerks(std::function<void()> action);

  void AfterWear();
  void AfterBuy();

  void OnFront() override;
  void OnClose() override;

 private:
  void SetEquipment();
  void ShowWornStars();
  void CreateSlots();
  void SortingSlot();
  void SelectSlot(Ptr<GlovesInfo> entry);
  void MarkSelected();
  void ShowGloves(const GlovesInfo& entry);
  void ShowOwned(const GlovesData& record);
  void ShowSource(GlovesInfo& entry);
  void ShowPrice(uint64_t price);
  void OnClickWear();
  void ManualFitter();
  void SetCharacter();
  void StartPose();
  void SetPose(bool state);
  bool IsWorn(int id) const;

  REQUIRED_FIELD(_stage, Ref<SceneObject>);  // the hero with what is beside him, on the card's upper edge
  REQUIRED_FIELD(_card, Ref<SceneObject>);
  REQUIRED_FIELD(_equipSlot, Ref<GlovesSlot>);
  REQUIRED_FIELD(_slotContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);
  REQUIRED_FIELD(_characterContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_selectRow, Ref<PopupRow>);
  REQUIRED_FIELD(_perkBlock, Ref<GlovesPerkBlock>);
  REQUIRED_FIELD(_eqipedBlockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_eqipedLabelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_eqipButtonSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_footerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_commonInfoSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_eliteInfoSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_starBuyButtonSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_eliteRowInfo, Ref<GlovesEliteRowInfo>);
  REQUIRED_FIELD(_perksButton, Ref<Button>);
  REQUIRED_FIELD(_equipButton, Ref<Button>);
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_resourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_scroll, Ref<LayoutElement>);  // the window onto the perks
  REQUIRED_FIELD(_content, Ref<SceneObject>);
  FIELD(_maxHeight, float) = 400;

  WithGloves _clickWearAction, _clickToShop, _clickToGameEventAction;
  Buy _clickBuyAction;
  std::function<void()> _clickToCollection;

  List<Ptr<GlovesInfo>> _infoItems;
  Keep<Character> _character;
  Ptr<MainPack> _main;
  Ptr<GlovesInfo> _selectedInfo;
  Map<int, Ref<GlovesSlot>> _slots;  // of the list; the worn pair has its own
  Routine _pose;
  Tween _step;
};
