// A switch, alone or as one of a group of which one is on.
#pragma once
#include "engine/ui/input.h"

class Toggle;

// Of the toggles below it one is on.
class ToggleGroup : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(ToggleGroup, Component);

  Ref<Toggle> selected() const;
  bool mayBeEmpty() const { return mayBeEmpty_; }

 private:
  FIELD(mayBeEmpty_, bool) = false;              // a tap on the one that is on switches it off
};

class Toggle : public Component, public PointerTarget {
 public:
  COMPONENT(Toggle, Component);

  Action<bool> onChange;                         // also when code changes it

  bool isOn() const { return isOn_; }
  void setOn(bool on);                           // in a group the others go off
  void setSilently(bool on);                     // without onChange, here and in the group
  void setInteractable(bool on) { interactable_ = on; }

  void created() override { show(); }
  void clicked(const Pointer&) override;

 private:
  void change(bool on, bool silently);
  void show();

  FIELD(isOn_, bool) = false;
  FIELD(interactable_, bool) = true;
  FIELD(shownOn_, List<Ref<SceneObject>>);             // shown while it is on
  FIELD(shownOff_, List<Ref<SceneObject>>);            // and while it is off
};
