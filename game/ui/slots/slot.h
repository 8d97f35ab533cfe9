// The base class of slots for the player's items. It shows an icon, and marks for states such as empty, locked,
// selected or new. A template may lack some of these parts. The functions for a missing part do nothing.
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

  void Init() override;
  void SetSelect(bool state) override;
  void Deinit() override;
  void ShowProgressBar(bool state) override;
  void ShowNotification(bool state) override;
  virtual void SetEmpty(bool state);
  virtual void SetLock();

  void SetIcon(const Sprite& sprite);
  void SetEmptyIcon(const Sprite& sprite);  // the icon of an empty slot
  void ShowComplete(bool state);            // replaces the progress bar by a mark
  void SetCollectionSwitch(bool state);     // marks a piece of a collection that the player has
  void SetScale(float value);

  // Change the slot's progress bar. The functions with the same names in progress_bar.h explain how. Except for
  // SetProgressMaxValue, call them only if the template has a progress bar.
  void SetProgressMaxValue(uint64_t max);
  void SetProgress(uint64_t value);
  void ChangeProgress(uint64_t value);
  void OverallProgress();

  const Ref<::ProgressBar>& ProgressBar() const { return _progressBar; }
  const Ref<SceneObject>& Notification() const { return _notificationSwitch; }
  const Ref<IndicatorComponent>& Indicator() const { return _indicator; }
  const Ref<Image>& Icon() const { return _iconImage; }
  bool IsEmpty() const;
  bool IsLock() const;

  void deactivated() override { _motion.reset(*this); }
  // Returns the area that reacts to touches. If the slot has no SelectAction, it is empty, so that objects behind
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
