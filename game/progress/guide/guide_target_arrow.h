// Marks a button or an object that the guide may point at, by a key. While it does, the object stands in the guide's
// own layer, where it is seen and pressed as ever; an empty stand-in keeps its place among its neighbours.
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class GuideTargetArrow : public Component, public PointerTarget {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(GuideTargetArrow, Component);

  static Ref<GuideTargetArrow> Create(SceneObject& object, const Text& key);
  void SetTargetKey(const Text& key) { _targetKey = key; }
  const Text& Key() const { return _targetKey; }
  bool IsCopy() const { return isCopy; }
  const Text& WordsKey() const { return _wordsKey; }

  // Makes ready for a step of the guide; ends when its popup has come up. `clickAction` runs once, at the press.
  virtual Task<> InitButton(std::function<void()> clickAction);
  // Its own place can be seen, for no page hides it and no popup lies over it, and it isn't grey.
  virtual bool MayBePressed() const;
  // Into the layer, at the same place on the screen; called again, it follows that place.
  void Lift(SceneObject& container);
  // Back to where it was. When that is gone, so is the object.
  void PutBack();
  void OnClickButton();

  Box reach(const SceneObject& object) const override { return _isLifted ? object.box() : nowhere; }
  void pressed(const Pointer&) override;
  void clicked(const Pointer&) override { OnClickButton(); }

 private:
  void SetButton(bool isHooked);

  FIELD(_targetKey, Text);
  FIELD(isCopy, bool) = false;  // its object is there for the guide alone: hidden before, destroyed after the press
  FIELD(_wordsKey, Text);  // what Skerry says about it, if anything

  std::function<void()> ClickAction;
  Ref<SceneObject> _standIn, _holder;  // in its parent, and in the layer
  bool _isLifted = false;
};

// One on the map: the player sees where he is, then the map glides there.
class MapGuideTargetArrow : public GuideTargetArrow {
 public:
  COMPONENT(MapGuideTargetArrow, GuideTargetArrow);

  Task<> InitButton(std::function<void()> clickAction) override;
};

// One in a battle: the banner at the bell is read first, and only with the move is there anything to press.
class BattleGuideTargetArrow : public GuideTargetArrow {
 public:
  COMPONENT(BattleGuideTargetArrow, GuideTargetArrow);

  bool MayBePressed() const override;
};
