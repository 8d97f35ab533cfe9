// Switches. A Toggle is on or off. In a ToggleGroup only one of the toggles is on, as with the tabs of a screen:
//
//   <Row> <ToggleGroup/>
//     <Toggle isOn="true"/>
//     <Toggle/>
//   </Row>
#pragma once
#include "engine/ui/input.h"

class Toggle;

// If one of the toggles below its object is switched on, the group switches off all others.
class ToggleGroup : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, it belongs to the object of the element around it
  COMPONENT(ToggleGroup, Component);

  Ref<Toggle> selected() const;
  bool mayBeEmpty() const { return mayBeEmpty_; }

 private:
  FIELD(mayBeEmpty_, bool) = false;  // the player can switch off the toggle that is on
};

class Toggle : public Component, public PointerTarget {
 public:
  COMPONENT(Toggle, Component);

  Action<bool> onChange;  // called after every change, also if code has made it

  bool isOn() const { return isOn_; }
  void setOn(bool on);
  void setSilently(bool on);  // calls no onChange, not even that of the other toggles
  void setInteractable(bool on) { interactable_ = on; }

  void created() override { updateParts(); }
  void clicked(const Pointer&) override;

 private:
  void change(bool on, bool isSilent);
  void switchOffOthers(bool isSilent);
  void updateParts();

  FIELD(isOn_, bool) = false;
  FIELD(interactable_, bool) = true;
  FIELD(shownOn_, List<Ref<SceneObject>>);   // visible while the toggle is on
  FIELD(shownOff_, List<Ref<SceneObject>>);  // visible while the toggle is off
};
