// A row of slots: makes them from a template or from awards, keeps their order, and one of them selected.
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

  // A new slot, or none without a template. One that is given here stays the row's template.
  template <class T>
  Ref<T> Create(const Template& prefab = {}) {
    if (prefab) _slotPrefab = prefab;
    return dynamic_cast<T*>(CreateSlot().get());
  }
  // One of the awards that a chest may hold; it shows once its picture is there.
  void Create(Ptr<ChestInfoAward> info, uint64_t count);
  // None when such an award isn't shown in a slot.
  Ref<ResourceSlot> Create(BoosterType booster, uint64_t count);
  Ref<ResourceSlot> Create(ChestType type, uint64_t count);
  Ref<ResourceSlot> Create(AwardType type, uint64_t count);
  Ref<Slot> CreateLock();

  void ShowSelect(const Ref<ISlot>& slot);                 // this one alone; nothing selects none
  void ShowLastSlot();                                     // the one that was selected last, again
  // The selected slot of a row of owned items, or the last one that isn't empty.
  Ref<ISlot> GetLastSlot() const;

  void RemoveSlot(const Ref<ISlot>& slot);
  void RemoveAll();

  const List<Ref<ISlot>>& Slots() const { return _slots; }
  template <class T>
  List<Ref<T>> GetSlots() const {
    List<Ref<T>> found;
    for (const auto& slot : _slots)
      if (auto* match = dynamic_cast<T*>(slot.get())) found.push_back(match);
    return found;
  }

 protected:
  SceneObject& Container();

  FIELD(_slotPrefab, Template);
  FIELD(_lockSlot, Template);
  FIELD(_isShowProgress, bool) = false;                    // new slots show their progress bar
  FIELD(_container, Ref<SceneObject>);                     // where the slots stand; else its own object
  FIELD(_scaleItem, float) = 1;                            // of slots made from awards
  List<Ref<ISlot>> _slots;

 private:
  Ref<ISlot> CreateSlot();
  Ref<ResourceSlot> Add(Ref<ResourceSlot> slot);

  int _selectedItemIndex = -1;
};
