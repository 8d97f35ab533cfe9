// The portrait of a skin: a tile to choose it by, and the face of a player wherever he is named.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"
#include "engine/ui/press_motion.h"

class CircleLoading;
class Image;
class IndicatorComponent;

class SkinCharacterItem : public Component, public PointerTarget {
 public:
  COMPONENT(SkinCharacterItem, Component);

  int SortIndex = 0;

  // The picture shows once it is there, unless the tile stands for another skin by then.
  void Init(const Text& skin);
  void SetActiveBg(bool state);                  // the player's present skin
  void SetSelectBoreder(bool state);
  void SetClick(std::function<void()> action) { _clickAction = std::move(action); }  // without one it lets taps through
  const Text& SkinName() const { return _skin; }
  const Ref<IndicatorComponent>& Indicator() const { return _indicator; }

  void deactivated() override { _motion.reset(*this); }
  Box reach(const SceneObject& object) const override { return _clickAction ? object.box() : nowhere; }
  void pressed(const Pointer&) override { _motion.press(*this); }
  void released(const Pointer&) override { _motion.release(*this); }
  void cancelled(const Pointer&) override { _motion.release(*this); }
  void clicked(const Pointer&) override;

 private:
  Task<> SetIcon(Text skin);

  REQUIRED_FIELD(_icon, Ref<Image>);
  FIELD(_selectSwitch, Ref<SceneObject>);
  FIELD(_indicator, Ref<IndicatorComponent>);
  FIELD(_loadingIcon, Ref<CircleLoading>);
  FIELD(_bg, Ref<Image>);
  FIELD(_bgCurrentColor, Color);
  FIELD(_bgDefaultColor, Color);

  std::function<void()> _clickAction;
  Text _skin = "male";
  PressMotion _motion;
};
