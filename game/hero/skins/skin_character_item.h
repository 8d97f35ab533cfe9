// SkinCharacterItem shows the portrait of a skin. It is used as a tile to choose a skin, and as the portrait of a
// player in lists and in the chat.
//
//   _skinItem->Init(player.skin);
//   _skinItem->SetClick([this] { OpenHero(); });      // optional
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"
#include "engine/ui/press_motion.h"

class CircleLoading;
class Image;
class IndicatorComponent;
struct PlayerInfo;

class SkinCharacterItem : public Component, public PointerTarget {
 public:
  COMPONENT(SkinCharacterItem, Component);

  int SortIndex = 0;                             // the place of the skin in the list of skins; nothing uses this

  // Shows the portrait of this skin, and loads it first if necessary.
  void Init(const Text& skin);
  void SetActiveBg(bool state);                  // true: this is the skin that the player's hero wears
  void SetSelectBoreder(bool state);             // true: the player has selected this tile
  // Sets what a tap does. Without an action, the portrait ignores taps, and the object behind it gets them.
  void SetClick(std::function<void()> action) { _clickAction = std::move(action); }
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
  Task<Ptr<PlayerInfo>> LoadSkin(const Text& skin);

  REQUIRED_FIELD(_icon, Ref<Image>);
  FIELD(_selectSwitch, Ref<SceneObject>);
  FIELD(_indicator, Ref<IndicatorComponent>);
  FIELD(_loadingIcon, Ref<CircleLoading>);
  FIELD(_bg, Ref<Image>);
  FIELD(_currentSwitch, Ref<SceneObject>);      // marks the skin that the player wears
  FIELD(_bgCurrentColor, Color);
  FIELD(_bgDefaultColor, Color);

  std::function<void()> _clickAction;
  Text _skin = "male";
  PressMotion _motion;
};
