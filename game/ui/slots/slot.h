// The base class of slots for the player's items. It shows an icon, and marks for states such as empty, locked,
// selected or new. A template may lack some of these parts. The functions for a missing part do nothing, unless
// their comment says that they need the part.
//
//   slot->Init();
//   slot->SetIcon(icon);
//   slot->SelectAction.set([this](Ref<ISlot> touched) { Select(touched); });
#pragma once
#include "engine/core/action.h"
#include "engine/ui/pointer.h"
#include "engine/ui/press_motion.h"
#include "game/ui/slots/i_slot.h"

class Image;
class IndicatorComponent;
class ProgressBar;
class Sprite;
struct ItemData;

class Slot : public ISlot, public PointerTarget {
 public:
  COMPONENT(Slot, ISlot);

  Action<Ref<ISlot>> SelectAction;  // runs when the player taps the slot
  Ptr<::ItemData> ItemData;         // the item; set by the code that fills the slot

  void Init() override;                         // makes the slot filled, unlocked and not selected
  void Deinit() override;

  // ---- State
  void SetSelect(bool state) override;
  virtual void SetEmpty(bool state);
  virtual void SetLock();                       // to unlock the slot, call Init
  bool IsEmpty() const;
  bool IsLock() const;

  // ---- Marks
  void ShowNotification(bool state) override;   // the item is new
  void ShowComplete(bool state);                // the progress bar is full; the mark replaces it
  void SetCollectionSwitch(bool state);         // the player has this piece of a collection

  void SetIcon(const Sprite& sprite);
  void SetEmptyIcon(const Sprite& sprite);      // the icon of an empty slot
  void SetScale(float value);

  // ---- Progress bar
  void ShowProgressBar(bool state) override;
  void SetProgressMaxValue(uint64_t max);       // also moves the bar to 0

  // SetProgress, ChangeProgress and OverallProgress need a progress bar in the template.
  void SetProgress(uint64_t value);             // shows a value at once
  // To animate a change, call both: ChangeProgress marks the part of the bar between the old value and the new one,
  // and OverallProgress slowly fills this part.
  void ChangeProgress(uint64_t value);
  void OverallProgress();

  // ---- Parts; null if the template doesn't have them
  const Ref<::ProgressBar>& ProgressBar() const { return _progressBar; }
  const Ref<SceneObject>& Notification() const { return _notificationSwitch; }
  const Ref<IndicatorComponent>& Indicator() const { return _indicator; }  // a red dot that switches itself
  const Ref<Image>& Icon() const { return _iconImage; }

  void deactivated() override { _motion.reset(*this); }
  // Returns the area that reacts to touches. If SelectAction isn't set, the area is empty, so that objects behind
  // the slot get the touches.
  Box reach(const SceneObject& object) const override;
  void pressed(const Pointer&) override { _motion.press(*this); }
  void released(const Pointer&) override { _motion.release(*this); }
  void cancelled(const Pointer&) override { _motion.release(*this); }
  void clicked(const Pointer&) override { SelectAction(this); }

 protected:
  FIELD(_iconImage, Ref<Image>);
  FIELD(_iconEmptyImage, Ref<Image>);
  FIELD(emptySwitch, Ref<SceneObject>);
  FIELD(_selectSwitch, Ref<SceneObject>);
  FIELD(_lockSwitch, Ref<SceneObject>);
  FIELD(_completeSwitch, Ref<SceneObject>);
  FIELD(_notificationSwitch, Ref<SceneObject>);
  FIELD(_indicator, Ref<IndicatorComponent>);
  FIELD(_collectionSwitch, List<Ref<SceneObject>>);
  FIELD(_progressBar, Ref<::ProgressBar>);

 private:
  PressMotion _motion;  // makes the slot smaller while it is pressed
};
