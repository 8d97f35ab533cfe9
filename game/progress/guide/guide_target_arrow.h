// Marks a button or another object as a target of the guide's arrow. The guide finds the object by the marker's
// key. A marker is added in a template or by the program:
//
//   <GuideTargetArrow _targetKey="button_shop" _wordsKey="Guide.button_shop"/>
//   GuideTargetArrow::Create(button->object(), "button_shop");
//
// To point at the object, GuideArrowPopup dims the screen and lifts the object above the dimmed part, where
// the player can press it as usual. After the press the marker removes itself, so the guide points at each
// object only once.
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class GuideTargetArrow : public Component, public PointerTarget {
 public:
  static constexpr bool joinsParent = true;  // in a template, the marker belongs to the element around it
  COMPONENT(GuideTargetArrow, Component);

  static Ref<GuideTargetArrow> Create(SceneObject& object, const Text& key);
  void SetTargetKey(const Text& key) { _targetKey = key; }
  const Text& Key() const { return _targetKey; }
  const Text& WordsKey() const { return _wordsKey; }
  bool IsCopy() const { return isCopy; }  // the object exists only for the guide

  // Only GuideArrowPopup calls the functions below. It calls InitButton first. Then, in each frame, it calls Lift
  // if MayBePressed returns true, and otherwise PutBack.

  // Waits until the popup that contains the object has opened. `clickAction` runs once, when the player has
  // pressed the object.
  virtual Task<> InitButton(std::function<void()> clickAction);
  // Returns false while the object is hidden, dimmed or behind a popup.
  virtual bool MayBePressed() const;
  // Moves the object into `container`. Its position on the screen doesn't change.
  void Lift(SceneObject& container);
  // Moves the object back to its parent. If the parent has been destroyed, the object is destroyed, too.
  void PutBack();

  Box reach(const SceneObject& object) const override { return _isLifted ? object.box() : nowhere; }
  void pressed(const Pointer&) override;
  void clicked(const Pointer&) override { OnClickButton(); }

 private:
  const SceneObject* PlaceOnPage() const;
  bool IsVisibleAt(const SceneObject& place) const;
  void SetButton();
  void StopListeningToButtons();
  void OnClickButton();

  FIELD(_targetKey, Text);
  FIELD(_wordsKey, Text);        // the text that the guide shows beside the arrow; may be empty
  // True if the object is a copy for the guide: it is hidden until the guide points at it, and destroyed when the
  // player has pressed it.
  FIELD(isCopy, bool) = false;

  std::function<void()> ClickAction;
  bool _isLifted = false;
  Ref<SceneObject> _standIn;     // an empty object at the original place of the object
  Ref<SceneObject> _holder;      // the parent of the lifted object
};

// Marks an object on the global map. Before the guide points at it, the map scrolls to it.
class MapGuideTargetArrow : public GuideTargetArrow {
 public:
  COMPONENT(MapGuideTargetArrow, GuideTargetArrow);

  Task<> InitButton(std::function<void()> clickAction) override;
};

// Marks an object in a battle. It can be pressed only if it is the player's turn and no banner is shown.
class BattleGuideTargetArrow : public GuideTargetArrow {
 public:
  COMPONENT(BattleGuideTargetArrow, GuideTargetArrow);

  Task<> InitButton(std::function<void()> clickAction) override;
  bool MayBePressed() const override;
};
