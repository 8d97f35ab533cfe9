#include "game/ui/slots/resource_slot.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/extensions.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/slots/slot_hooks.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(ResourceSlot);

Ref<ResourceSlot> ResourceSlot::Make(const Template& prefab, const Ref<SceneObject>& container, ::AwardType type) {
  auto slot = prefab ? TemplateOf<ResourceSlot>(prefab.path()).instantiate(container) : nullptr;
  if (slot) slot->AwardType = type;
  return slot;
}

Ref<ResourceSlot> ResourceSlot::Create(Ref<SceneObject> container, ::AwardType type, uint64_t count) {
  auto slot = Make(GameSetting::Slots().GetResource(type), container, type);
  if (!slot) return slot;
  switch (type) {
    // These have creators of their own, or are filled by SetInfo.
    case AwardType::chest:
    case AwardType::gadget:
    case AwardType::equipment:
    case AwardType::booster:
    case AwardType::stars:
    case AwardType::gloves:
    case AwardType::tokens_gold:
    case AwardType::tokens:
    case AwardType::skin:
    case AwardType::amp_resource: break;
    case AwardType::jewelry_item: slot->SetCount(0); break;
    case AwardType::event_tickets:
    case AwardType::gloves_resource:
    case AwardType::free_open:
      slot->SetCount(count);
      if (slotHooks.EventResourceName) slot->SetTooltip(slotHooks.EventResourceName(type));
      break;
    case AwardType::booster_random: slot->SetIcon(IconSetting::Icons().awardIcons.Get(type)); [[fallthrough]];
    default: slot->SetCount(count); slot->SetTooltip(LocalizeKey::GetResourceName(type));
  }
  return slot;
}

Ref<ResourceSlot> ResourceSlot::Create(Ref<SceneObject> container, BoosterType booster, uint64_t count) {
  auto slot = Make(GameSetting::Slots().GetBooster(), container, AwardType::booster);
  if (!slot) return slot;
  slot->SetCount(count);
  if (booster != BoosterType::none) slot->SetIcon(IconSetting::Icons().boosters.Get(booster));
  TextArgs vars;
  if (auto config = GlobalSettingData::Instance()->GetBooster(booster))
    for (int value : config->vars) vars.push_back(value);
  slot->SetTooltip(LocalizeKey::GetBoosterDescr(booster, vars));
  return slot;
}

Ref<ResourceSlot> ResourceSlot::Create(Ref<SceneObject> container, ChestType type, uint64_t count) {
  auto slot = Make(GameSetting::Slots().GetResource(AwardType::chest), container, AwardType::chest);
  if (!slot) return slot;
  if (type != ChestType::none) slot->SetIcon(IconSetting::Icons().chestIcon.Get(type));
  slot->SetCount(count);
  show(slot->_countText, count > 1);
  slot->SetClick([type] {
    if (slotHooks.ShowInfoChest) slotHooks.ShowInfoChest(type);
  });
  return slot;
}

Ref<ResourceSlot> ResourceSlot::CreateGloves(Ref<SceneObject> container, int id) {
  auto slot = Make(GameSetting::Slots().GetResource(AwardType::gloves), container, AwardType::gloves);
  if (slot) slot->SetGloves(id);
  return slot;
}

Ref<ResourceSlot> ResourceSlot::CreateSkin(Ref<SceneObject> container, const Text& skinName) {
  auto slot = Make(GameSetting::Slots().GetResource(AwardType::skin), container, AwardType::skin);
  if (!slot) return slot;
  slot->SetTooltip(LocalizeKey::GetResourceName(AwardType::skin));
  if (auto icon = slotHooks.SkinIcon ? slotHooks.SkinIcon(skinName) : Sprite()) {
    slot->SetIcon(icon);
    slot->SetComplete(MainServerData::Own()->HasSkin(skinName));
  }
  return slot;
}

Ref<ResourceSlot> ResourceSlot::CreateTowerStone(Ref<SceneObject> container, TowerType type, uint64_t count) {
  auto slot = Make(GameSetting::Slots().GetResource(AwardType::amp_resource), container, AwardType::amp_resource);
  if (!slot) return slot;
  slot->SetCount(count);
  slot->SetTooltip(LocalizeKey::GetResourceName(type));
  slot->SetIcon(IconSetting::Icons().tower.GetSlotStone(type));
  return slot;
}

void ResourceSlot::SetGloves(int id) {
  auto info = _glovesSlot ? GlovesSettingData::Instance()->GetById(id) : nullptr;
  if (!info) return;
  _glovesSlot->Init(info);
  _glovesSlot->SelectAction.set([info](Ref<ISlot>) {
    if (slotHooks.ShowInfoGloves) slotHooks.ShowInfoGloves(info);
  });
}

void ResourceSlot::SetCount(uint64_t count) {
  Count = count;
  setText(_countText, BigDigitFormat::Get(count));
  show(_countText, count != 0);
}

void ResourceSlot::SetIcon(const Sprite& sprite) { showSprite(_icon, sprite); }
void ResourceSlot::SetClick(std::function<void()> action) {
  SquareButtonstExtensions::SetClickDown(_squareButtons, std::move(action));
}
void ResourceSlot::SetComplete(bool state) { show(_completeSwitch, state); }
void ResourceSlot::SetLock(bool state) { show(_lockSwitch, state); }

void ResourceSlot::SetTooltip(const Text& text) {
  SetClick([slot = Ref(this), text] { Tooltip::Show(slot, text); });
}

void ResourceSlot::SetInfo(Ptr<ChestInfoAward> info, std::function<void()> completeAction) {
  ::run(Fill(info, std::move(completeAction)));
}

Task<> ResourceSlot::Fill(Ptr<ChestInfoAward> info, std::function<void()> completeAction) {
  bool isItem = info->awardType == AwardType::gadget || info->awardType == AwardType::equipment;
  if (isItem && _itemSlot) co_await FillItem(info);
  if (!isAlive()) co_return;
  if (info->awardType == AwardType::none) {
    SetIcon({});
  } else {
    // Kinds without an award picture keep the one of their template.
    if (auto icon = IconSetting::Icons().awardIcons.Get(info->awardType)) SetIcon(icon);
    SetTooltip(LocalizeKey::GetResourceName(info->awardType));
  }
  if (completeAction) completeAction();
}

// A gadget or a piece of equipment as it looks; when that can't be had, an empty slot with the picture of its kind.
Task<> ResourceSlot::FillItem(Ptr<ChestInfoAward> info) {
  if (info->ItemKeyword.empty()) {
    show(_itemSlot, false);
    co_return;
  }
  bool isGadget = info->awardType == AwardType::gadget;
  show(_itemSlot, true);
  Sprite icon;
  try {
    if (isGadget && slotHooks.GadgetIcon) icon = co_await slotHooks.GadgetIcon(info->ItemKeyword, info->RarityType);
    if (!isGadget && slotHooks.EquipmentIcon)
      icon = co_await slotHooks.EquipmentIcon(info->ItemKeyword, info->RarityType, info->EquipmentType);
  } catch (...) {
    logException(std::current_exception(), "picture of an item");
  }
  if (!isAlive()) co_return;

  if (!icon) {
    _itemSlot->SetEmpty(true);
    _itemSlot->ShowSkill(false);
    _itemSlot->SetEmptyIcon(isGadget ? IconSetting::Icons().skills.GetIconByFigure(info->GadgetType)
                                     : IconSetting::Icons().armorIcon.Get(info->EquipmentType));
    co_return;
  }
  _itemSlot->SetIcon(icon);
  _itemSlot->SetRarity(info->RarityType);
  isGadget ? _itemSlot->SetSkill(info->GadgetType) : _itemSlot->SetSkill(info->EquipmentType);
  Text name = isGadget ? LocalizeKey::GetGadgetName(info->ItemKeyword, info->GadgetType, info->RarityType)
                       : LocalizeKey::GetEquipmentName(info->ItemKeyword, info->EquipmentType, info->RarityType);
  _itemSlot->SelectAction.set([name = upperCase(name)](Ref<ISlot> slot) { Tooltip::Show(slot, name); });
}
