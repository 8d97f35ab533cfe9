// A small slot that shows an award or goods, such as coins, a chest or a skin. When the player taps it, a
// description appears.
//
//   auto slot = ResourceSlot::Create(_awards, AwardType::coins, 1500);
//   if (slot) slot->SetScale(0.8f);
//
// An award that a chest may contain (ChestInfoAward) has more details, for example the picture of a certain gadget.
// To show them, call SetInfo after Create, or use SlotContainer::Create, which does both.
//
// The templates of the slots are in GameSetting::Slots. If a type has no template, the functions return null.
#pragma once
#include "game/core/enums.h"
#include "game/ui/slots/i_slot.h"

class GlovesSlot;
class Image;
class Label;
class SkillGradientSlot;
class Sprite;
class SquareButtons;
class Template;
struct ChestInfoAward;

class ResourceSlot : public ISlot {
 public:
  COMPONENT(ResourceSlot, ISlot);

  ::AwardType AwardType = ::AwardType::none;
  uint64_t Count = 0;

  // Create a slot for an award, as a child of `container`. Boosters, chests, gloves, skins and tower stones have
  // functions of their own.
  static Ref<ResourceSlot> Create(Ref<SceneObject> container, ::AwardType type, uint64_t count);
  static Ref<ResourceSlot> Create(Ref<SceneObject> container, BoosterType booster, uint64_t count);
  static Ref<ResourceSlot> Create(Ref<SceneObject> container, ChestType type, uint64_t count);
  static Ref<ResourceSlot> CreateGloves(Ref<SceneObject> container, int id);
  static Ref<ResourceSlot> CreateSkin(Ref<SceneObject> container, const Text& skinName);
  static Ref<ResourceSlot> CreateTowerStone(Ref<SceneObject> container, TowerType type, uint64_t count);

  void SetCount(uint64_t count);                // 0 hides the number
  void SetCountText(const Text& text);          // shows words in place of the number, such as "+1 piece"
  void SetIcon(const Sprite& sprite);
  void SetClick(std::function<void()> action);  // runs when the player taps the slot; replaces the description
  void SetComplete(bool state);                 // marks an award that the player already has
  void SetLock(bool state);
  // Writes the name of the award below the slot. `label` is the template of the text. Returns the new text, or null
  // if `label` is empty.
  Ref<Label> ShowName(const Template& label);
  void SetScale(float value) { object().setScale(value); }
  void SetCountScale(float value);              // makes the number larger or smaller than the slot
  void HideFrame();                             // for an award that is drawn on another picture, such as a kite
  // Shows the details of an award that a chest may contain, such as the picture of a certain gadget. The picture may
  // have to be loaded first. `completeAction` runs when the slot is ready, even if the loading has failed.
  void SetInfo(Ptr<ChestInfoAward> info, std::function<void()> completeAction);

  void Init() override {}
  void SetSelect(bool) override {}
  void Deinit() override { object().destroy(); }
  void ShowProgressBar(bool) override {}
  void ShowNotification(bool) override {}

 private:
  static Ref<ResourceSlot> Make(const Template& prefab, const Ref<SceneObject>& container, ::AwardType type);
  void HideCount() { SetCount(0); }
  void NameInTooltip();
  void SetGloves(int id);
  void SetTooltip(const Text& text);
  Task<> Fill(Ptr<ChestInfoAward> info, std::function<void()> completeAction);
  void ShowType(::AwardType type);
  Task<> FillItem(Ptr<ChestInfoAward> info);
  void ShowItem(const ChestInfoAward& info, const Sprite& icon);
  void ShowItemWithoutIcon(const ChestInfoAward& info);

  FIELD(_countText, Ref<Label>);
  FIELD(_squareButtons, Ref<SquareButtons>);
  FIELD(_icon, Ref<Image>);
  FIELD(_glovesSlot, Ref<GlovesSlot>);       // only in the template for gloves
  FIELD(_itemSlot, Ref<SkillGradientSlot>);  // only in the templates for gadgets and equipment
  FIELD(_completeSwitch, Ref<SceneObject>);
  FIELD(_lockSwitch, Ref<SceneObject>);
};
