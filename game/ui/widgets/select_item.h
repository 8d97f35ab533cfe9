// A tab, or another entry of a SelectBox. It reacts as soon as the player touches it, not when the finger leaves the
// screen.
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
  virtual void ShowSelect(bool state);
  virtual void Select() { SelectAction(); }

  // Call it with `false` for an entry that is never shown as selected.
  void ActiveSelectSwitch(bool state) { _isUseSelectSwitch = state; }
  // Sets an object that is shown while the entry is selected, for example the page of a tab.
  void SetPage(Ref<SceneObject> page) { _page = std::move(page); }
  void ShowIcon(bool state);
  void SetIcon(const Sprite& sprite, bool nativeSize = false);
  void SetName(const Text& localizationKey);
  void ShowNotification(bool state);
  void Show(bool state) { object().setActive(state); }
  void Deinit();  // destroys the entry
  const Ref<IndicatorComponent>& Indicator() const { return _indicatorComponent; }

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
