#include "game/hero/items/slot_containers.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/hero/items/item_display.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(GadgetSlotContainer);
DESCRIBE_COMPONENT(EquipmentSlotContainer);
DESCRIBE_COMPONENT(JewelrySlotContainer);
DESCRIBE_COMPONENT(JewelrySlot);

namespace {
template <class Key>
using SlotMap = Map<Key, Ref<SkillGradientSlot>>;

template <class Key>
Ref<SkillGradientSlot> FindSlot(const SlotMap<Key>& slots, Key key) {
  auto found = slots.find(key);
  return found == slots.end() ? nullptr : found->second;
}

template <class Key>
void SelectOnly(const SlotMap<Key>& slots, Key selectedKey) {
  for (const auto& [key, slot] : slots) {
    if (slot) slot->SetSelect(key == selectedKey);
  }
}

template <class Key>
void SelectOnTap(Slot& slot, const std::function<void(Key)>& select, Key key) {
  slot.SelectAction.set([select, key](const Ref<ISlot>&) { CallIfSet(select, key); });
}

void HintOnTap(Slot& slot, const Text& text) {
  slot.SelectAction.set([text](const Ref<ISlot>&) { Hint::Show(text); });
}

int OpenLevel(const EquipmentTypeFromCampLevel& levels, EquipmentType type) {
  switch (type) {
    case EquipmentType::helmet: return levels.helmet;
    case EquipmentType::armor: return levels.armor;
    default: return levels.boots;
  }
}

void ShowEmpty(Slot& slot, const Sprite& icon, const Text& hint) {
  slot.SetEmpty(true);
  slot.SetEmptyIcon(icon);
  HintOnTap(slot, hint);
}

// Shows what the slot is for, such as "Helmet".
void ShowSlotName(Slot& slot, EquipmentType type) {
  auto label = slot.object().find("slotName");
  if (label) setText(label->get<Label>(), LocalizeKey::GetSlotType(nameOf(type)));
}

// Returns the level at which the player gets his next slot, or 0 if all his slots are open.
int NextOpenLevel(int playerLevel) {
  // In the settings, the player's level is called "camp level".
  const auto& global = *AppSettings::Global();
  const auto& gadgets = global.gadget_slot_from_camp_level;
  const auto& equipment = global.equipment_type_from_camp_level;
  const auto& jewelry = global.jewelry_type_from_camp_level;

  int next = 0;
  for (int openLevel : {gadgets.fire, gadgets.ice, gadgets.poison, gadgets.electro, gadgets.beast, equipment.helmet,
                        equipment.armor, equipment.boots, jewelry.ring, jewelry.bracelet, jewelry.necklace}) {
    bool isLocked = openLevel > playerLevel;
    bool isSooner = next == 0 || openLevel < next;
    if (isLocked && isSooner) next = openLevel;
  }
  return next;
}

// Shows what a locked slot is for, and at which level it opens, if the template has places for that. The slot that
// the player gets next is highlighted. The slots of another player don't show their level.
void ShowClosed(Slot& slot, const Sprite& icon, int openLevel, const MainPack& main) {
  auto picture = slot.object().find("closedIcon");
  if (picture) showSprite(picture->get<Image>(), icon);

  auto label = slot.object().find("lockLevel");
  if (label) setText(label->get<Label>(), LocalizeKey::GetLevel(openLevel));
  show(label, main.IsMy);
  show(slot.object().find("opensAt"), main.IsMy);  // contains the label and a lock

  bool isNext = main.IsMy && openLevel == NextOpenLevel(main.profile->level);
  show(slot.object().find("nextSlot"), isNext);
  show(slot.object().find("nextLock"), isNext);
}

void ShowLocked(Slot& slot, const Sprite& icon, int openLevel, const MainPack& main) {
  slot.SetLock();
  ShowClosed(slot, icon, openLevel, main);
  HintOnTap(slot, LocalizeKey::GetLockLevel(openLevel));
}

// Shows the gadget that the hero wears in this slot. A tap calls `select`. This also works for an empty slot if the
// player has a gadget for it.
void ShowGadget(GradientSlot& slot, FigureType figure, const MainPack& main,
                const std::function<void(FigureType)>& select) {
  auto wornGadget = main.GetEquipGadget(figure);
  if (wornGadget) {
    ShowItem(slot, wornGadget, GadgetIcon(*wornGadget));
  } else {
    ShowEmpty(slot, IconSetting::Icons().skills.GetIconByFigure(figure), LocalizeKey::GetAlertGadgetEmpty());
  }

  auto otherGadgets = main.GetFreeGadgets(figure);
  bool canSelect = wornGadget || (main.IsMy && !otherGadgets.empty());
  if (canSelect) SelectOnTap(slot, select, figure);
}

// Shows the piece of equipment that the hero wears in this slot. A tap calls `select`. This also works for an empty
// slot if the player has an item for it.
void ShowEquipment(GradientSlot& slot, EquipmentType type, const MainPack& main,
                   const std::function<void(EquipmentType)>& select) {
  auto wornItem = main.GetEquipEquipment(type);
  if (wornItem) {
    ShowItem(slot, wornItem, GetArmorIconFromSetting(*wornItem));
  } else {
    ShowEmpty(slot, IconSetting::Icons().armorIcon.Get(type), LocalizeKey::GetAlertEquipmentEmpty());
  }

  auto otherItems = main.GetFreeEquipment(type);
  bool canSelect = wornItem || (main.IsMy && !otherItems.empty());
  if (canSelect) SelectOnTap(slot, select, type);
}
}  // namespace

// Creates a slot for each element, such as FigureType::fire, with the gadget that the hero wears there. An empty
// slot is locked until the player has reached a certain level.
void GadgetSlotContainer::InitGadgets(const Ptr<MainPack>& main, std::function<void(FigureType)> select) {
  _gadgetSlots.clear();
  RemoveAll();

  // In the settings, the player's level is called "camp level".
  const auto& openLevels = AppSettings::Global()->gadget_slot_from_camp_level;
  for (auto figure : _slotTypes) {
    auto slot = Create<SkillGradientSlot>();
    if (!slot) continue;
    slot->SetSkill(figure);

    bool isLocked = !main->GetEquipGadget(figure) && openLevels.IsLock(figure, main->profile->level);
    if (isLocked) {
      ShowLocked(*slot, IconSetting::Icons().skills.GetIconByFigure(figure), openLevels.LockLevel(figure), *main);
    } else {
      _gadgetSlots[figure] = slot;
      ShowGadget(*slot, figure, *main, select);
    }
  }
}

Ref<SkillGradientSlot> GadgetSlotContainer::GetGadgetSlot(FigureType type) const {
  return FindSlot(_gadgetSlots, type);
}
void GadgetSlotContainer::ShowSelect(FigureType type) { SelectOnly(_gadgetSlots, type); }

// Creates a slot for each type of equipment, with the item that the hero wears there. Each slot is locked until the
// player has reached a certain level.
void EquipmentSlotContainer::Init(const Ptr<MainPack>& main, std::function<void(EquipmentType)> select) {
  _armorSlots.clear();
  RemoveAll();

  const auto& openLevels = AppSettings::Global()->equipment_type_from_camp_level;
  for (auto type : _slotTypes) {
    bool isLocked = openLevels.IsLock(type, main->profile->level);
    if (isLocked) AddLock(type, OpenLevel(openLevels, type), *main);
    else AddSlot(type, *main, select);
  }
}

void EquipmentSlotContainer::AddSlot(EquipmentType type, const MainPack& main,
                                     const std::function<void(EquipmentType)>& select) {
  auto slot = Create<SkillGradientSlot>();
  if (!slot) return;

  slot->Init();
  slot->ShowSkill(false);  // hides the badge, which shows the element of a gadget
  _armorSlots[type] = slot;
  ShowSlotName(*slot, type);
  ShowEquipment(*slot, type, main, select);
}

// Adds a locked slot, which says what it is for, and at which level it opens.
void EquipmentSlotContainer::AddLock(EquipmentType type, int openLevel, const MainPack& main) {
  auto slot = CreateLock();
  if (!slot) return;

  ShowSlotName(*slot, type);
  ShowClosed(*slot, IconSetting::Icons().armorIcon.Get(type), openLevel, main);
}

void EquipmentSlotContainer::ShowSelect(EquipmentType type) { SelectOnly(_armorSlots, type); }

// Creates a slot for each jewel that the hero can wear.
void JewelrySlotContainer::Init(const Ptr<MainPack>& main) {
  _jewelrySlots.clear();
  RemoveAll();

  for (auto type : _slotTypes) {
    auto slot = Create<SkillGradientSlot>();
    if (!slot) continue;
    _jewelrySlots[type] = slot;
    slot->SetSkill(type);  // shows for which type of jewel the slot is
    FillSlot(*slot, type, *main);
  }
}

// Shows the jewel that the hero wears in this slot. The server puts each new jewel into an empty slot. So if the
// slot is empty, the player has no jewel for it, and there is nothing to open.
void JewelrySlotContainer::FillSlot(GradientSlot& slot, JewelrySlotType type, const MainPack& main) {
  auto wornJewel = main.GetEquipJewelry(type);
  if (wornJewel) {
    ShowItem(slot, wornJewel, JewelIcon(*wornJewel));
    slot.SelectAction.set([this, type](const Ref<ISlot>&) { CallIfSet(_clickSlotAction, type, /*complete=*/nullptr); });
    return;
  }

  // In the settings, the player's level is called "camp level".
  int openLevel = AppSettings::Global()->jewelry_type_from_camp_level.GetByType(Enums::JewelrySlotToType(type));
  bool isLocked = main.profile->level < openLevel;
  Sprite icon = IconSetting::Icons().jewelryIcons.Get(type);
  if (isLocked) ShowLocked(slot, icon, openLevel, main);
  else ShowEmpty(slot, icon, LocalizeKey::GetAlertJewelryEmpty());
}

Ref<SkillGradientSlot> JewelrySlotContainer::GetSlot(JewelrySlotType type) const {
  return FindSlot(_jewelrySlots, type);
}
void JewelrySlotContainer::ShowSelect(JewelrySlotType type) { SelectOnly(_jewelrySlots, type); }
