// A tab, or another entry of a SelectBox. It reacts as soon as the player touches it, not when the finger leaves
// the screen.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class Image;
class IndicatorComponent;
class LocalizedText;
class Sprite;

class SelectItem : public Component, public PointerTarget {
 public:
  COMPONENT(SelectItem, Component);

  Action<> SelectAction;  // runs when the player touches the entry

  virtual void Init() {}
  virtual void Select() { SelectAction(); }  // does the same as a touch
  virtual void ShowSelect(bool state);       // changes the entry's look, and shows or hides its page

  // Sets whether ShowSelect has an effect. Pass `false` for an entry that never looks selected.
  void ActiveSelectSwitch(bool state) { _isUseSelectSwitch = state; }
  // Sets an object that is shown while the entry is selected, for example the page of a tab.
  void SetPage(Ref<SceneObject> page) { _page = std::move(page); }
  void ShowIcon(bool state);
  void SetIcon(const Sprite& sprite, bool nativeSize = false);
  void SetName(const Text& localizationKey);
  void Show(bool state) { object().setActive(state); }
  void Deinit();  // destroys the entry

  // A tab can have two marks for something new. Indicator() is a red dot that appears and disappears by itself,
  // for example when a reward is ready. The other mark is visible only after ShowNotification(true).
  const Ref<IndicatorComponent>& Indicator() const { return _indicatorComponent; }
  void ShowNotification(bool state);

  void pressed(const Pointer&) override { Select(); }

 protected:
  FIELD(iconImage, Ref<Image>);
  FIELD(_nameText, Ref<LocalizedText>);
  FIELD(selectSwitch, Ref<SceneObject>);
  FIELD(_notificationSwitch, Ref<SceneObject>);
  FIELD(_indicatorComponent, Ref<IndicatorComponent>);
  FIELD(_page, Ref<SceneObject>);
  FIELD(_isUseSelectSwitch, bool) = true;
};
