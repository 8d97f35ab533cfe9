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
using Squares = Map<Key, Ref<SkillGradientSlot>>;

template <class Key>
Ref<SkillGradientSlot> Find(const Squares<Key>& slots, Key key) {
  auto found = slots.find(key);
  return found == slots.end() ? nullptr : found->second;
}

template <class Key>
void SelectOnly(const Squares<Key>& slots, Key key) {
  for (const auto& [each, slot] : slots)
    if (slot) slot->SetSelect(each == key);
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

void GadgetSlotContainer::InitGadgets(const Ptr<MainPack>& main, std::function<void(FigureType)> select) {
  _gadgetSlots.clear();
  RemoveAll();
  const auto& openLevels = AppSettings::Global()->gadget_slot_from_camp_level;
  for (auto figure : _slotTypes) {
    auto slot = Create<SkillGradientSlot>();
    if (!slot) continue;
    slot->SetSkill(figure);
    auto worn = main->GetEquipGadget(figure);
    if (!worn && openLevels.IsLock(figure, main->profile->level)) {
      ShowLocked(*slot, openLevels.LockLevel(figure));
      continue;
    }
    _gadgetSlots[figure] = slot;
    if (worn) ShowItem(*slot, worn, GadgetIcon(*worn));
    else ShowEmpty(*slot, IconSetting::Icons().skills.GetIconByFigure(figure), LocalizeKey::GetAlertGadgetEmpty());
    if (worn || (main->IsMy && !main->GetFreeGadgets(figure).empty())) SelectOnTap(*slot, select, figure);
  }
}

Ref<SkillGradientSlot> GadgetSlotContainer::GetGadgetSlot(FigureType type) const { return Find(_gadgetSlots, type); }
void GadgetSlotContainer::ShowSelect(FigureType type) { SelectOnly(_gadgetSlots, type); }

void EquipmentSlotContainer::Init(const Ptr<MainPack>& main, std::function<void(EquipmentType)> select) {
  _armorSlots.clear();
  RemoveAll();
  for (auto type : _slotTypes) {
    if (AppSettings::Global()->equipment_type_from_camp_level.IsLock(type, main->profile->level)) {
      CreateLock();
      continue;
    }
    auto slot = Create<SkillGradientSlot>();
    if (!slot) continue;
    slot->Init();
    slot->ShowSkill(false);
    _armorSlots[type] = slot;
    auto worn = main->GetEquipEquipment(type);
    if (worn) ShowItem(*slot, worn, GetArmorIconFromSetting(*worn));
    else ShowEmpty(*slot, IconSetting::Icons().armorIcon.Get(type), LocalizeKey::GetAlertEquipmentEmpty());
    if (worn || (main->IsMy && !main->GetFreeEquipment(type).empty())) SelectOnTap(*slot, select, type);
  }
}

void EquipmentSlotContainer::ShowSelect(EquipmentType type) { SelectOnly(_armorSlots, type); }

void JewelrySlotContainer::Init(const Ptr<MainPack>& main) {
  _jewelrySlots.clear();
  RemoveAll();
  std::function<void(JewelrySlotType)> select = [this](JewelrySlotType type) {
    if (auto action = _clickSlotAction) action(type, {});
  };
  for (auto type : _slotTypes) {
    auto slot = Create<SkillGradientSlot>();
    if (!slot) continue;
    _jewelrySlots[type] = slot;
    slot->SetSkill(type);
    int openLevel = AppSettings::Global()->jewelry_type_from_camp_level.GetByType(Enums::JewelrySlotToType(type));
    if (auto worn = main->GetEquipJewelry(type)) {
      ShowItem(*slot, worn, JewelIcon(*worn));
      SelectOnTap(*slot, select, type);
    } else if (main->profile->level >= openLevel) {
      ShowEmpty(*slot, IconSetting::Icons().jewelryIcons.Get(type), LocalizeKey::GetAlertJewelryEmpty());
    } else {
      ShowLocked(*slot, openLevel);
    }
  }
}

Ref<SkillGradientSlot> JewelrySlotContainer::GetSlot(JewelrySlotType type) const { return Find(_jewelrySlots, type); }
void JewelrySlotContainer::ShowSelect(JewelrySlotType type) { SelectOnly(_jewelrySlots, type); }
