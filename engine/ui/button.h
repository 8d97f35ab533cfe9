// Buttons, and areas that react as soon as they are touched.
#pragma once
#include "engine/draw/image.h"
#include "engine/ui/input.h"
#include "engine/ui/press_motion.h"

// Calls onClick when the player presses the button and lifts the finger over it.
//
//   _buyButton->onClick.set(this, [this] { buy(); });      replaces all earlier handlers; add() keeps them
class Button : public Component, public PointerTarget {
 public:
  COMPONENT(Button, Component);

  Action<> onClick;

  // A button that isn't interactable ignores clicks and shows its disabled frame.
  bool isInteractable() const { return interactable_; }
  void setInteractable(bool on);
  // A dimmed button looks as if it weren't interactable, but still reacts to clicks, for example to say why it is
  // dimmed.
  void setDimmed(bool on);
  bool isDimmed() const { return dimmed_; }
  // Changes the colour of the button's image.
  void setTint(const Color& color);
  // Call this if one button serves several objects in turn. For example, the same close button serves all popups,
  // and `purpose` is the popup that it closes now. If another popup opens just before the player taps the button,
  // the tap was meant for the old popup. So Input ignores it.
  void setPurpose(const Object* purpose) { purpose_ = purpose; }

  void created() override;
  void deactivated() override;
  void pressed(const Pointer&) override;
  void released(const Pointer&) override;
  void cancelled(const Pointer&) override;
  void clicked(const Pointer&) override;
  float minTouchSize() const override { return 88; }
  // Returns a number that changes if the button shows other texts or has another purpose.
  uint64_t actionId(const SceneObject& object) const override;

 protected:
  FIELD(interactable_, bool) = true;
  FIELD(disabledFrame_, Sprite);  // replaces the image's sprite while the button is dimmed or not interactable
  FIELD(moves_, bool) = true;     // the button gets smaller while it is pressed

 private:
  void updateFrame();
  void cancelPress();

  const Object* purpose_ = nullptr;
  PressMotion motion_;
  Sprite normalFrame_;
  bool dimmed_ = false;
  bool isPressed_ = false;
};

// An area, up to the whole screen, that calls onPress as soon as a finger comes down on it.
class PressArea : public Component, public PointerTarget {
 public:
  COMPONENT(PressArea, Component);

  Action<> onPress;
  // Calls `action` at each touch, instead of all earlier handlers of onPress. An empty action only removes them.
  void setAction(std::function<void()> action) { onPress.set(std::move(action)); }

  void pressed(const Pointer&) override;
};
