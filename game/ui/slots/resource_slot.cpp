#include "game/ui/slots/resource_slot.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/slots/slot_hooks.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(ResourceSlot);

namespace {
// Returns whether each event has its own name for this resource.
bool IsNamedByEvent(AwardType type) {
  return type == AwardType::event_tickets || type == AwardType::gloves_resource || type == AwardType::free_open;
}

// Loads the icon of a gadget or a piece of equipment. ItemController has stored the functions for this in
// slotHooks. Returns an empty sprite if the function is missing, as in some tests, or if it fails.
Task<Sprite> LoadItemIcon(Ptr<ChestInfoAward> info) {
  bool isGadget = info->awardType == AwardType::gadget;
  Sprite icon;
  try {
    if (isGadget && slotHooks.GadgetIcon) icon = co_await slotHooks.GadgetIcon(info->ItemKeyword, info->RarityType);
    if (!isGadget && slotHooks.EquipmentIcon)
      icon = co_await slotHooks.EquipmentIcon(info->ItemKeyword, info->RarityType, info->EquipmentType);
  } catch (...) {
    logException(std::current_exception(), "picture of an item");
  }
  co_return icon;
}

// Returns the description of a booster, with the numbers from its config.
Text DescriptionOf(BoosterType booster) {
  TextArgs numbers;
  auto config = GlobalSettingData::Instance()->GetBooster(booster);
  if (config) {
    for (int value : config->vars) numbers.push_back(value);
  }
  return LocalizeKey::GetBoosterDescr(booster, numbers);
}

// Returns whether the caller of Create() fills the slot of this award, for example with the picture of a gadget.
bool IsFilledLater(AwardType type) {
  switch (type) {
    case AwardType::chest:
    case AwardType::gadget:
    case AwardType::equipment:
    case AwardType::booster:
    case AwardType::stars:
    case AwardType::gloves:
    case AwardType::tokens_gold:
    case AwardType::tokens:
    case AwardType::skin:
    case AwardType::amp_resource: return true;
    default: return false;
  }
}
}  // namespace

// Creates a slot from a template. Returns null if `prefab` is empty.
Ref<ResourceSlot> ResourceSlot::Make(const Template& prefab, const Ref<SceneObject>& container, ::AwardType type) {
  if (!prefab) return nullptr;

  auto slot = TemplateOf<ResourceSlot>(prefab.path()).instantiate(container);
  if (slot) slot->AwardType = type;
  return slot;
}

// Creates the slot for an award. For simple awards such as coins, the slot also gets its amount and tooltip. For
// others, such as a gadget or a jewel, the caller has to add the contents.
Ref<ResourceSlot> ResourceSlot::Create(Ref<SceneObject> container, ::AwardType type, uint64_t count) {
  auto slot = Make(GameSetting::Slots().GetResource(type), container, type);
  if (!slot) return nullptr;
  if (IsFilledLater(type)) return slot;

  // Most slots keep the icon of their template. Only the icon of a random booster is a setting.
  if (type == AwardType::booster_random) slot->SetIcon(IconSetting::Icons().awardIcons.Get(type));

  bool isSingleJewel = type == AwardType::jewelry_item;
  if (isSingleJewel) {
    slot->HideCount();
  } else {
    slot->SetCount(count);
    slot->NameInTooltip();
  }
  return slot;
}

// Makes a tap on the slot show the name of the resource.
void ResourceSlot::NameInTooltip() {
  if (!IsNamedByEvent(AwardType)) SetTooltip(LocalizeKey::GetResourceName(AwardType));
  else if (slotHooks.EventResourceName) SetTooltip(slotHooks.EventResourceName(AwardType));
}

Ref<ResourceSlot> ResourceSlot::Create(Ref<SceneObject> container, BoosterType booster, uint64_t count) {
  auto slot = Make(GameSetting::Slots().GetBooster(), container, AwardType::booster);
  if (!slot) return nullptr;

  slot->SetCount(count);

  // If this version of the game doesn't know the booster, its type is `none`, and the slot keeps the icon of the
  // template.
  if (booster != BoosterType::none) slot->SetIcon(IconSetting::Icons().boosters.Get(booster));

  slot->SetTooltip(DescriptionOf(booster));
  return slot;
}

Ref<ResourceSlot> ResourceSlot::Create(Ref<SceneObject> container, ChestType type, uint64_t count) {
  auto slot = Make(GameSetting::Slots().GetResource(AwardType::chest), container, AwardType::chest);
  if (!slot) return nullptr;

  if (type != ChestType::none) slot->SetIcon(IconSetting::Icons().chestIcon.Get(type));
  slot->SetCount(count);
  show(slot->_countText, count > 1);  // a single chest needs no number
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
  if (!slot) return nullptr;

  slot->SetTooltip(LocalizeKey::GetResourceName(AwardType::skin));
  Sprite icon = slotHooks.SkinIcon ? slotHooks.SkinIcon(skinName) : Sprite();
  if (!icon) return slot;  // the slot keeps the picture of its template

  slot->SetIcon(icon);
  slot->SetComplete(MainServerData::Own()->HasSkin(skinName));  // marks a skin that the player has already
  return slot;
}

// Creates a slot for stones of the tower. As an award, they have the type `amp_resource`.
Ref<ResourceSlot> ResourceSlot::CreateTowerStone(Ref<SceneObject> container, TowerType type, uint64_t count) {
  auto slot = Make(GameSetting::Slots().GetResource(AwardType::amp_resource), container, AwardType::amp_resource);
  if (!slot) return nullptr;

  slot->SetCount(count);
  slot->SetTooltip(LocalizeKey::GetResourceName(type));
  slot->SetIcon(IconSetting::Icons().tower.GetSlotStone(type));
  return slot;
}

void ResourceSlot::SetGloves(int id) {
  if (!_glovesSlot) return;

  auto info = GlovesSettingData::Instance()->GetById(id);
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

void ResourceSlot::SetCountText(const Text& text) {
  if (!_countText) return;
  _countText->setText(text);
  _countText->setFontSize(28);  // leaves a margin on the number's plate
}

void ResourceSlot::SetCountScale(float value) {
  if (_countText) _countText->object().setScale(value);
}

void ResourceSlot::HideFrame() {
  auto frame = object().get<Image>();
  if (frame) frame->setEnabled(false);
}

void ResourceSlot::SetIcon(const Sprite& sprite) { showSprite(_icon, sprite); }
void ResourceSlot::SetClick(std::function<void()> action) {
  SquareButtonstExtensions::SetClickDown(_squareButtons, std::move(action));
}
void ResourceSlot::SetComplete(bool state) { show(_completeSwitch, state); }
void ResourceSlot::SetLock(bool state) { show(_lockSwitch, state); }

Ref<Label> ResourceSlot::ShowName(const Template& label) {
  if (!label) return nullptr;

  const auto type = this->AwardType;
  bool hasEventName = IsNamedByEvent(type) && slotHooks.EventResourceName;
  Text name = hasEventName ? slotHooks.EventResourceName(type)
                           : JsonLocalization::Localize("Resource." + nameOf(type) + "_name");

  // The player may not know the material of this event. So the text also says that it is for gloves.
  bool isForEventGloves = type == AwardType::gloves_resource || type == AwardType::gold_parts;
  if (isForEventGloves) name = JsonLocalization::Localize("Event.Gloves.material_label", {name});

  auto nameText = label.instantiate(object())->get<Label>();
  nameText->setText(name);
  return nameText;
}

void ResourceSlot::SetTooltip(const Text& text) {
  SetClick([slot = Ref(this), text] { Tooltip::Show(slot, text); });
}

void ResourceSlot::SetInfo(Ptr<ChestInfoAward> info, std::function<void()> completeAction) {
  ::run(Fill(info, std::move(completeAction)));
}

// Shows the details of an award that a chest may contain, and runs `completeAction` at the end.
Task<> ResourceSlot::Fill(Ptr<ChestInfoAward> info, std::function<void()> completeAction) {
  bool isItem = info->awardType == AwardType::gadget || info->awardType == AwardType::equipment;
  if (isItem && _itemSlot) co_await FillItem(info);
  if (!isAlive()) co_return;  // the slot has been destroyed while its icon was being loaded

  ShowType(info->awardType);
  if (completeAction) completeAction();
}

void ResourceSlot::ShowType(::AwardType type) {
  if (type == ::AwardType::none) return SetIcon({});

  // If this type of award has no icon, keep the icon of the template.
  Sprite icon = IconSetting::Icons().awardIcons.Get(type);
  if (icon) SetIcon(icon);
  SetTooltip(LocalizeKey::GetResourceName(type));
}

// Shows a gadget or a piece of equipment in the inner slot. If the chest contains a random item of a type, there is
// no certain item to show, so the inner slot stays hidden.
Task<> ResourceSlot::FillItem(Ptr<ChestInfoAward> info) {
  bool isCertainItem = !info->ItemKeyword.empty();
  show(_itemSlot, isCertainItem);
  if (!isCertainItem) co_return;

  Sprite icon = co_await LoadItemIcon(info);
  if (!isAlive()) co_return;

  if (icon) ShowItem(*info, icon);
  else ShowItemWithoutIcon(*info);
}

// Shows the item's icon, its rarity and its element or kind. A touch shows its name.
void ResourceSlot::ShowItem(const ChestInfoAward& info, const Sprite& icon) {
  _itemSlot->SetIcon(icon);
  _itemSlot->SetRarity(info.RarityType);

  Text name;
  if (info.awardType == AwardType::gadget) {
    _itemSlot->SetSkill(info.GadgetType);
    name = LocalizeKey::GetGadgetName(info.ItemKeyword, info.GadgetType, info.RarityType);
  } else {
    _itemSlot->SetSkill(info.EquipmentType);
    name = LocalizeKey::GetEquipmentName(info.ItemKeyword, info.EquipmentType, info.RarityType);
  }
  _itemSlot->SelectAction.set([name = upperCase(name)](Ref<ISlot> slot) { Tooltip::Show(slot, name); });
}

// Shows only the icon of the item's type, because the icon of the item itself couldn't be loaded.
void ResourceSlot::ShowItemWithoutIcon(const ChestInfoAward& info) {
  _itemSlot->SetEmpty(true);
  _itemSlot->ShowSkill(false);

  bool isGadget = info.awardType == AwardType::gadget;
  if (isGadget) _itemSlot->SetEmptyIcon(IconSetting::Icons().skills.GetIconByFigure(info.GadgetType));
  else _itemSlot->SetEmptyIcon(IconSetting::Icons().armorIcon.Get(info.EquipmentType));
}
