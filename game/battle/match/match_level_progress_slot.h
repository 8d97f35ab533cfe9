// One fight on a path of fights: it lies ahead, is the present one, or is done.
#pragma once
#include "engine/scene/component.h"

class Label;

class MatchLevelProgressSlot : public Component {
 public:
  MEMBER_ENUM(SlotSate, normal, present, done);
  COMPONENT(MatchLevelProgressSlot, Component);

  SlotSate SlotState() const { return _slotState; }
  void SlotState(SlotSate state);
  bool hasLine() const;
  void hasLine(bool state);                      // the line to the fight before
  void Number(int number);

 private:
  FIELD(switchNormal, Ref<SceneObject>);
  FIELD(switchPresent, Ref<SceneObject>);
  FIELD(switchDone, Ref<SceneObject>);
  FIELD(line, Ref<SceneObject>);
  FIELD(_numberTexts, List<Ref<Label>>);
  SlotSate _slotState = SlotSate::normal;
};
