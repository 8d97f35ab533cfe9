// A row of slots. It creates the slots and stores which of them is selected.
//
//   auto slot = _slotContainer->Create<GlovesSlot>();      // from the row's template
//   _slotContainer->Create(AwardType::coins, 1500);        // or a ResourceSlot for an award
//   _slotContainer->ShowSelect(slot);
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"
#include "game/ui/slots/i_slot.h"

class ResourceSlot;
class Slot;
struct ChestInfoAward;

class SlotContainer : public Component {
 public:
  COMPONENT(SlotContainer, Component);

  // Creates a slot from the row's template. If `prefab` isn't empty, it becomes the template of this slot and of
  // all later ones. Returns null if there is no template, or if the new slot isn't of the class T.
  template <class T>
  Ref<T> Create(const Template& prefab = {}) {
    if (prefab) _slotPrefab = prefab;
    return dynamic_cast<T*>(CreateSlot().get());
  }

  // Add a ResourceSlot to the row. Return null if there is no template for this type of award.
  Ref<ResourceSlot> Create(BoosterType booster, uint64_t count);
  Ref<ResourceSlot> Create(ChestType type, uint64_t count);
  Ref<ResourceSlot> Create(AwardType type, uint64_t count);
  // Adds a ResourceSlot for an award that a chest may contain. The slot is hidden until its icon has been loaded.
  void Create(Ptr<ChestInfoAward> info, uint64_t count);

  // Adds a slot that looks locked. Its template is _lockSlot.
  Ref<Slot> CreateLock();

  // Selects one slot and deselects all others. With null, no slot is selected.
  void ShowSelect(const Ref<ISlot>& slot);
  // Call this after RemoveSlot() has removed the selected slot. Selects the slot that has moved to its place. Does
  // nothing if there is no slot at this place.
  void ShowLastSlot();
  // Returns the slot that ShowLastSlot() would select. If this slot is missing or empty, returns the slot with an
  // item that is nearest to the end of the row, or null if no slot has an item.
  Ref<ISlot> GetLastSlot() const;

  // Remove one slot or all slots from the row, and destroy them.
  void RemoveSlot(const Ref<ISlot>& slot);
  void RemoveAll();

  const List<Ref<ISlot>>& Slots() const { return _slots; }
  // Returns all slots of the row that are of the class T.
  template <class T>
  List<Ref<T>> GetSlots() const {
    List<Ref<T>> found;
    for (const auto& slot : _slots)
      if (auto* match = dynamic_cast<T*>(slot.get())) found.push_back(match);
    return found;
  }

 protected:
  SceneObject& Container();

  FIELD(_slotPrefab, Template);          // the row's template
  FIELD(_lockSlot, Template);            // the template for CreateLock
  FIELD(_isShowProgress, bool) = false;  // whether new slots show their progress bar
  FIELD(_container, Ref<SceneObject>);   // the parent of the slots; if not set, this object
  FIELD(_scaleItem, float) = 1;          // the size of award slots and locked slots
  FIELD(_namePrefab, Template);          // the label below each award; if not set, awards have no names
  List<Ref<ISlot>> _slots;

 private:
  Ref<ISlot> CreateSlot();
  Ref<ResourceSlot> Add(Ref<ResourceSlot> slot);
  bool HasSelection() const;

  int _selectedItemIndex = -1;  // -1 if no slot is selected
};
