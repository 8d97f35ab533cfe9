#include "game/hero/items/slot_containers.h"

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

void ShowEmpty(Slot& slot, const Sprite& icon, const Text& hint) {
  slot.SetEmpty(true);
  slot.SetEmptyIcon(icon);
  HintOnTap(slot, hint);
}

void ShowLocked(Slot& slot, int openLevel) {
  slot.SetLock();
  HintOnTap(slot, LocalizeKey::GetLockLevel(openLevel));
}
}  // namespace

// Creates a slot for each element, with the gadget that the hero wears there. Slots are locked below a certain
// level.
void GadgetSlotContainer::InitGadgets(const Ptr<MainPack>& main, std::function<void(FigureType)> select) {
  _gadgetSlots.clear();
  RemoveAll();

  const auto& openLevels = AppSettings::Global()->gadget_slot_from_camp_level;
  for (auto figure : _slotTypes) {
    auto slot = Create<SkillGradientSlot>();
    if (!slot) continue;
    slot->SetSkill(figure);

    auto wornGadget = main->GetEquipGadget(figure);
    bool isLocked = !wornGadget && openLevels.IsLock(figure, main->profile->level);
    if (isLocked) {
      ShowLocked(*slot, openLevels.LockLevel(figure));
      continue;
    }

    _gadgetSlots[figure] = slot;
    if (wornGadget) ShowItem(*slot, wornGadget, GadgetIcon(*wornGadget));
    else ShowEmpty(*slot, IconSetting::Icons().skills.GetIconByFigure(figure), LocalizeKey::GetAlertGadgetEmpty());

    // An empty slot can be opened if the player has a gadget to put there.
    bool canOpen = wornGadget || (main->IsMy && !main->GetFreeGadgets(figure).empty());
    if (canOpen) SelectOnTap(*slot, select, figure);
  }
}

Ref<SkillGradientSlot> GadgetSlotContainer::GetGadgetSlot(FigureType type) const {
  return FindSlot(_gadgetSlots, type);
}
void GadgetSlotContainer::ShowSelect(FigureType type) { SelectOnly(_gadgetSlots, type); }

// Creates a slot for each type of equipment, with the item that the hero wears there.
void EquipmentSlotContainer::Init(const Ptr<MainPack>& main, std::function<void(EquipmentType)> select) {
  _armorSlots.clear();
  RemoveAll();

  const auto& openLevels = AppSettings::Global()->equipment_type_from_camp_level;
  for (auto type : _slotTypes) {
    bool isLocked = openLevels.IsLock(type, main->profile->level);
    if (isLocked) {
      CreateLock();
      continue;
    }

    auto slot = Create<SkillGradientSlot>();
    if (!slot) continue;
    slot->Init();
    slot->ShowSkill(false);
    _armorSlots[type] = slot;

    auto wornItem = main->GetEquipEquipment(type);
    if (wornItem) ShowItem(*slot, wornItem, GetArmorIconFromSetting(*wornItem));
    else ShowEmpty(*slot, IconSetting::Icons().armorIcon.Get(type), LocalizeKey::GetAlertEquipmentEmpty());

    // An empty slot can be opened if the player has an item to put there.
    bool canOpen = wornItem || (main->IsMy && !main->GetFreeEquipment(type).empty());
    if (canOpen) SelectOnTap(*slot, select, type);
  }
}

void EquipmentSlotContainer::ShowSelect(EquipmentType type) { SelectOnly(_armorSlots, type); }

// Creates a slot for each jewel that a hero can wear. Slots are locked below a certain level.
void JewelrySlotContainer::Init(const Ptr<MainPack>& main) {
  _jewelrySlots.clear();
  RemoveAll();

  std::function<void(JewelrySlotType)> select = [this](JewelrySlotType type) {
    CallIfSet(_clickSlotAction, type, /*complete=*/nullptr);
  };
  const auto& openLevels = AppSettings::Global()->jewelry_type_from_camp_level;
  for (auto type : _slotTypes) {
    auto slot = Create<SkillGradientSlot>();
    if (!slot) continue;
    _jewelrySlots[type] = slot;
    slot->SetSkill(type);

    auto wornJewel = main->GetEquipJewelry(type);
    int openLevel = openLevels.GetByType(Enums::JewelrySlotToType(type));
    if (wornJewel) {
      ShowItem(*slot, wornJewel, JewelIcon(*wornJewel));
      SelectOnTap(*slot, select, type);
    } else if (main->profile->level >= openLevel) {
      ShowEmpty(*slot, IconSetting::Icons().jewelryIcons.Get(type), LocalizeKey::GetAlertJewelryEmpty());
    } else {
      ShowLocked(*slot, openLevel);
    }
  }
}

Ref<SkillGradientSlot> JewelrySlotContainer::GetSlot(JewelrySlotType type) const {
  return FindSlot(_jewelrySlots, type);
}
void JewelrySlotContainer::ShowSelect(JewelrySlotType type) { SelectOnly(_jewelrySlots, type); }
