// A tab, or an entry of another strip of which one is selected. It reacts as soon as it is touched.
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

  Action<> SelectAction;

  virtual void Init() {}
  virtual void ShowSelect(bool state);
  virtual void Select() { SelectAction(); }

  void ActiveSelectSwitch(bool state) { _isUseSelectSwitch = state; }      // off: it never looks selected
  void SetPage(Ref<SceneObject> page) { _page = std::move(page); }         // shown while it is selected
  void ShowIcon(bool state);
  void SetIcon(const Sprite& sprite, bool nativeSize = false);
  void SetName(const Text& localizationKey);
  void ShowNotification(bool state);
  void Show(bool state) { object().setActive(state); }
  void Deinit();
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
