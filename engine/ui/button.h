// Things to press.
#pragma once
#include "engine/draw/image.h"
#include "engine/ui/input.h"
#include "engine/ui/press_motion.h"

// Acts when it is released over the place where it was pressed.
//
//   _buyButton->onClick.set(this, [this] { buy(); });      this handler alone; add() and clear() as for every event
class Button : public Component, public PointerTarget {
 public:
  COMPONENT(Button, Component);

  Action<> onClick;

  bool isInteractable() const { return interactable_; }
  void setInteractable(bool on);
  // The grey frame of something that can't be had now; the button can still be pressed, to say why.
  void setDimmed(bool on);
  bool isDimmed() const { return dimmed_; }
  void setTint(const Color& color);              // of its picture
  // For whom it acts, where several share one button: a touch that was meant for another doesn't count.
  void setPurpose(const Object* purpose) { purpose_ = purpose; }

  void created() override;
  void deactivated() override;
  void pressed(const Pointer&) override;
  void released(const Pointer&) override;
  void cancelled(const Pointer&) override;
  void clicked(const Pointer&) override;
  float smallestTouch() const override { return 88; }
  uint64_t meaning(const SceneObject& object) const override;      // what is written on it, and its purpose

 protected:
  FIELD(interactable_, bool) = true;
  FIELD(disabledFrame_, Sprite);                 // shown while dimmed or not interactable
  FIELD(moves_, bool) = true;                    // gives way under the finger

 private:
  void showFrame();

  const Object* purpose_ = nullptr;
  PressMotion motion_;
  Sprite frame_;
  bool dimmed_ = false;
  bool isPressed_ = false;
};

// Acts as soon as it is touched; may cover the whole screen.
class PressArea : public Component, public PointerTarget {
 public:
  COMPONENT(PressArea, Component);

  Action<> onPress;
  // The only action from now on; an empty one stops it.
  void setAction(std::function<void()> action) { onPress.set(std::move(action)); }

  void pressed(const Pointer&) override;
};
