// GlovePopup shows all gloves that the player owns or can get. The hero tries on the selected pair, and its perks
// are shown below him. The player can wear or buy the pair, or go to the place where he can get it.
//
// GloveController opens the popup, and sets what the buttons do:
//
//   popup->Init(main, *AppSettings::Gloves(), character);
//   popup->SetClickWearGloves([this](int id) { run(OnClickWearGloves(id)); });  // calls AfterWear() at the end
#pragma once
#include "engine/motion/tween.h"
#include "game/board/fighters/character.h"
#include "game/ui/popups/popup.h"

class Button;
class GlovesEliteRowInfo;
class GlovesPerkBlock;
class GlovesSlot;
class Label;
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
  // Buys the gloves or their next star, and then calls `complete`, which updates the popup.
  using Buy = std::function<void(int id, std::function<void()> complete)>;
  COMPONENT(GlovePopup, Popup);

  // Shows all gloves, and `character`, who tries them on. He is the hero of the main menu, and is hidden again
  // when the popup closes. Load the pictures of the gloves first, with GloveInfo::GetGlovesTask(). Gloves without
  // pictures aren't shown.
  void Init(const Ptr<MainPack>& main, const GlovesSettingData& gloves, const Keep<Character>& character);

  // These functions set what the buttons do. Call them after Init().
  void SetClickWearGloves(WithGloves action) { _clickWearAction = std::move(action); }
  void SetClickBuy(Buy action) { _clickBuyAction = std::move(action); }
  void SetClickShop(WithGloves action) { _clickToShop = std::move(action); }
  void SetClickJewelryCollection(std::function<void()> action) { _clickToCollection = std::move(action); }
  void SetClickGameEvent(WithGloves action) { _clickToGameEventAction = std::move(action); }
  void SetClickOverviewPerks(std::function<void()> action);

  void AfterWear();  // updates the popup; call this when the hero has put on other gloves
  void AfterBuy();   // the same for bought gloves; the callback `complete` of Buy calls this

  void OnFront() override;
  void OnClose() override;

 private:
  // --- The slots with all gloves ---
  void SetEquipment();
  void ShowWornStars();
  void CreateSlots();
  void CreateSlot(const Ptr<GlovesInfo>& entry);
  void SortingSlot();
  bool IsWorn(int id) const;

  // --- The selected gloves ---
  void SelectSlot(Ptr<GlovesInfo> entry);
  void MarkSelected();
  void ShowWearButton(int id);
  void ShowGloves(const GlovesInfo& entry);
  void ShowPriceOrSource(GlovesInfo& entry, const GlovesData& record);
  void ShowStarPrice(const GlovesData& record);
  void RemoveRedDot(int id);
  void ShowSource(const GlovesInfo& entry);
  void ShowSourceInfo(const GlovesInfo& entry, const WithGloves& open);
  void ShowPrice(uint64_t price);
  void ShowPriceReview(uint64_t price);
  void OnClickWear();
  void ManualFitter();

  // --- The hero, who tries on the gloves ---
  void SetCharacter();
  void StartPose();
  Task<> WaitAndPose();
  void SetPose(bool holdsUpGloves);

  REQUIRED_FIELD(_stage, Ref<SceneObject>);                // the hero and the buttons beside him, above _card
  REQUIRED_FIELD(_card, Ref<SceneObject>);                 // the panel about the selected gloves
  REQUIRED_FIELD(_equipSlot, Ref<GlovesSlot>);             // the gloves that the hero wears
  REQUIRED_FIELD(_slotContainer, Ref<SlotContainer>);      // all other gloves
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);
  REQUIRED_FIELD(_characterContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_selectRow, Ref<PopupRow>);
  REQUIRED_FIELD(_perkBlock, Ref<GlovesPerkBlock>);
  REQUIRED_FIELD(_eqipedBlockSwitch, Ref<SceneObject>);    // contains _eqipedLabelSwitch and _eqipButtonSwitch
  REQUIRED_FIELD(_previewMark, Ref<SceneObject>);          // says that the player doesn't own the gloves
  REQUIRED_FIELD(_eqipedLabelSwitch, Ref<SceneObject>);    // says that the hero wears the selected gloves
  REQUIRED_FIELD(_eqipButtonSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_footerSwitch, Ref<SceneObject>);         // contains the price or the source
  REQUIRED_FIELD(_commonInfoSwitch, Ref<SceneObject>);     // the price
  REQUIRED_FIELD(_priceText, Ref<Label>);                  // what the player buys, or how many rubies he lacks
  REQUIRED_FIELD(_eliteInfoSwitch, Ref<SceneObject>);      // where the player can get the gloves
  REQUIRED_FIELD(_starBuyButtonSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_eliteRowInfo, Ref<GlovesEliteRowInfo>);
  REQUIRED_FIELD(_perksButton, Ref<Button>);
  REQUIRED_FIELD(_equipButton, Ref<Button>);
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_resourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_scroll, Ref<LayoutElement>);             // sets the visible height of _content
  REQUIRED_FIELD(_content, Ref<SceneObject>);              // the perks
  FIELD(_maxHeight, float) = 400;                          // of _scroll

  WithGloves _clickWearAction;
  WithGloves _clickToShop;
  WithGloves _clickToGameEventAction;
  Buy _clickBuyAction;
  std::function<void()> _clickToCollection;

  List<Ptr<GlovesInfo>> _infoItems;
  Keep<Character> _character;
  Ptr<MainPack> _main;
  Ptr<GlovesInfo> _selectedInfo;
  Map<int, Ref<GlovesSlot>> _slots;                        // by the id of the gloves; without _equipSlot
  Routine _pose;
  Tween _stageMove;
};
