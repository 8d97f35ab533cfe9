// Components for templates that several events share. Each takes something from the current event: a picture, a
// text or a boss.
//
//   <Image><EventPicture _role="sign"/></Image>
//   <Label><EventWords _key="Event.{}.title"/></Label>
//   <EventBoss _index="0"/>
#pragma once
#include "engine/scene/component.h"

// Shows a picture of the current event in an Image, or in a BehindDialogs, which is the background behind a dialog.
// `_role` selects the picture; see EventInfo::GetPicture().
class EventPicture : public Component {
 public:
  static constexpr bool joinsParent = true;  // belongs to the object of the Image or the BehindDialogs
  COMPONENT(EventPicture, Component);
  void created() override;

 private:
  FIELD(_role, Text);
};

// Sets the text of a Label. `_key` is the key of the text. The "{}" in the key is replaced by the name of the
// current event, so that each event has a text of its own.
class EventWords : public Component {
 public:
  static constexpr bool joinsParent = true;  // belongs to the object of the Label
  COMPONENT(EventWords, Component);
  void created() override;

 private:
  FIELD(_key, Text);
};

// Shows one of the event's bosses. The boss is created as a child of this object when the object is shown for the
// first time.
class EventBoss : public Component {
 public:
  COMPONENT(EventBoss, Component);
  void activated() override;

 private:
  FIELD(_index, int) = 0;  // for EventInfo::GetBoss()
  Ref<SceneObject> _boss;
};
