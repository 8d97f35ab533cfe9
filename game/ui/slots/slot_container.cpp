#include "game/ui/slots/slot_container.h"

#include <algorithm>
#include <ranges>

#include "game/config/files/chests_setting_data.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/slot.h"

DESCRIBE_COMPONENT(SlotContainer);

namespace {
bool HasItem(const Ref<ISlot>& slot) {
  auto* itemSlot = dynamic_cast<Slot*>(slot.get());
  return itemSlot && !itemSlot->IsEmpty();
}

// Loads the details of an award, such as its picture. The slot stays hidden until then.
void ShowWhenLoaded(const Ref<ResourceSlot>& slot, const Ptr<ChestInfoAward>& details) {
  slot->object().setActive(false);
  slot->SetInfo(details, [slot] {
    if (slot) slot->object().setActive(true);
  });
}
}  // namespace

SceneObject& SlotContainer::Container() {
  if (!_container) _container = object();
  return *_container;
}

Ref<ISlot> SlotContainer::CreateSlot() {
  if (!_slotPrefab) return {};

  auto created = _slotPrefab.instantiate(Container());
  auto slot = created ? created->get<ISlot>() : nullptr;
  if (!slot) return {};

  slot->Init();
  slot->ShowProgressBar(_isShowProgress);
  _slots.push_back(slot);
  return slot;
}

Ref<ResourceSlot> SlotContainer::Add(Ref<ResourceSlot> slot) {
  if (!slot) return slot;

  slot->SetScale(_scaleItem);
  slot->ShowName(_namePrefab);
  _slots.push_back(slot);
  return slot;
}

// Adds a slot for an award that a chest may contain. `count` is 0 for a single item, which needs no number.
void SlotContainer::Create(Ptr<ChestInfoAward> info, uint64_t count) {
  if (info->awardType == AwardType::gloves) {
    Add(ResourceSlot::CreateGloves(Container(), info->GlovesId));
    return;
  }

  auto slot = Add(ResourceSlot::Create(Container(), info->awardType, count));
  if (!slot) return;

  slot->SetCount(count);  // for awards such as gadgets, Create() hasn't set the number
  ShowWhenLoaded(slot, info);
}

Ref<ResourceSlot> SlotContainer::Create(BoosterType booster, uint64_t count) {
  return Add(ResourceSlot::Create(Container(), booster, count));
}
Ref<ResourceSlot> SlotContainer::Create(ChestType type, uint64_t count) {
  return Add(ResourceSlot::Create(Container(), type, count));
}
Ref<ResourceSlot> SlotContainer::Create(AwardType type, uint64_t count) {
  return Add(ResourceSlot::Create(Container(), type, count));
}

Ref<Slot> SlotContainer::CreateLock() {
  TemplateOf<Slot> slotTemplate(_lockSlot.path());
  auto slot = slotTemplate.instantiate(Container());
  if (!slot) return slot;

  slot->SetScale(_scaleItem);
  _slots.push_back(slot);
  return slot;
}

void SlotContainer::ShowSelect(const Ref<ISlot>& slot) {
  auto found = std::find(_slots.begin(), _slots.end(), slot);
  _selectedItemIndex = found == _slots.end() ? -1 : static_cast<int>(found - _slots.begin());

  // Loop over a copy of the list, because SetSelect may add or remove slots.
  for (const auto& other : List<Ref<ISlot>>(_slots))
    if (other) other->SetSelect(other == slot);
}

bool SlotContainer::HasSelection() const {
  return _selectedItemIndex >= 0 && static_cast<size_t>(_selectedItemIndex) < _slots.size();
}

// Selects the slot that is now at the selected place. It is another one if the selected slot was removed.
void SlotContainer::ShowLastSlot() {
  if (HasSelection()) ShowSelect(_slots[_selectedItemIndex]);
}

// Returns the selected slot. If this slot is empty, or if no slot is selected, returns the last slot with an item.
Ref<ISlot> SlotContainer::GetLastSlot() const {
  bool isItemSelected = HasSelection() && HasItem(_slots[_selectedItemIndex]);
  if (isItemSelected) return _slots[_selectedItemIndex];

  for (const auto& slot : _slots | std::views::reverse)
    if (HasItem(slot)) return slot;
  return nullptr;
}

void SlotContainer::RemoveSlot(const Ref<ISlot>& slot) {
  auto removed = slot;  // a copy, because `slot` may refer to the entry that is erased
  if (removed) removed->Deinit();
  std::erase(_slots, removed);
}

void SlotContainer::RemoveAll() {
  auto removed = std::exchange(_slots, {});
  for (const auto& slot : removed)
    if (slot) slot->Deinit();
}
