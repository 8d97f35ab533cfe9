// The small slot that shows one award or good: coins, a chest, a booster, gloves, a skin, an item that a chest may
// hold. There is a template for each kind (GameSetting::Slots); a tap tells what it is.
//
//   if (auto slot = ResourceSlot::Create(_awards, AwardType::coins, 1500)) slot->SetScale(0.8f);
//
// None is made of kinds that have no template.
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

  static Ref<ResourceSlot> Create(Ref<SceneObject> container, ::AwardType type, uint64_t count);
  static Ref<ResourceSlot> Create(Ref<SceneObject> container, BoosterType booster, uint64_t count);
  static Ref<ResourceSlot> Create(Ref<SceneObject> container, ChestType type, uint64_t count);
  static Ref<ResourceSlot> CreateGloves(Ref<SceneObject> container, int id);
  static Ref<ResourceSlot> CreateSkin(Ref<SceneObject> container, const Text& skinName);
  static Ref<ResourceSlot> CreateTowerStone(Ref<SceneObject> container, TowerType type, uint64_t count);

  void SetCount(uint64_t count);                           // 0 isn't shown
  void SetIcon(const Sprite& sprite);
  void SetClick(std::function<void()> action);
  void SetComplete(bool state);
  void SetLock(bool state);
  void SetScale(float value) { object().setScale(value); }
  // Fills it from what a chest may hold; the item's picture may have to be loaded first. The action runs in any case.
  void SetInfo(Ptr<ChestInfoAward> info, std::function<void()> completeAction);

  void Init() override {}
  void SetSelect(bool) override {}
  void Deinit() override { object().destroy(); }
  void ShowProgressBar(bool) override {}
  void ShowNotification(bool) override {}

 private:
  static Ref<ResourceSlot> Make(const Template& prefab, const Ref<SceneObject>& container, ::AwardType type);
  void SetGloves(int id);
  void SetTooltip(const Text& text);
  Task<> Fill(Ptr<ChestInfoAward> info, std::function<void()> completeAction);
  Task<> FillItem(Ptr<ChestInfoAward> info);

  FIELD(_countText, Ref<Label>);
  FIELD(_squareButtons, Ref<SquareButtons>);
  FIELD(_icon, Ref<Image>);
  FIELD(_glovesSlot, Ref<GlovesSlot>);
  FIELD(_itemSlot, Ref<SkillGradientSlot>);
  FIELD(_completeSwitch, Ref<SceneObject>);
  FIELD(_lockSwitch, Ref<SceneObject>);
};
