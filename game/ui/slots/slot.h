// The slot of an owned item: its icon, and marks for empty, locked, selected, complete and new. Every part may be
// missing. Features derive their own slots from it and fill them.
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

  Action<Ref<ISlot>> SelectAction;                         // a tap; without an action the slot lets taps through
  Ptr<::ItemData> ItemData;                                // what it shows, set by its owner

  void Init() override;
  void SetSelect(bool state) override;
  void Deinit() override;
  void ShowProgressBar(bool state) override;
  void ShowNotification(bool state) override;
  virtual void SetEmpty(bool state);
  virtual void SetLock();

  void SetIcon(const Sprite& sprite);
  void SetEmptyIcon(const Sprite& sprite);
  void ShowComplete(bool state);
  void SetCollectionSwitch(bool state);
  void SetScale(float value);

  // The progress bar; the last three need one.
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
  PressMotion _motion;
};
