// One fight in the row of fights at the top of the battle's screen.
#pragma once
#include "engine/scene/component.h"

class Label;

class MatchLevelProgressSlot : public Component {
 public:
  MEMBER_ENUM(SlotSate, normal, present, done);  // the fight is to come, is running, or has been won
  COMPONENT(MatchLevelProgressSlot, Component);

  SlotSate SlotState() const { return _slotState; }
  void SlotState(SlotSate state);
  bool hasLine() const;
  void hasLine(bool state);                      // shows the line to the fight before this one
  void Number(int number);

 private:
  FIELD(switchNormal, Ref<SceneObject>);
  FIELD(switchPresent, Ref<SceneObject>);
  FIELD(switchDone, Ref<SceneObject>);
  FIELD(line, Ref<SceneObject>);
  FIELD(_numberTexts, List<Ref<Label>>);
  SlotSate _slotState = SlotSate::normal;
};
