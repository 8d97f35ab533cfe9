// What lets several events share one template: parts that take their picture, boss or words from the event that is on.
#pragma once
#include "engine/scene/component.h"

// Beside an Image; see EventInfo::GetPicture.
class EventPicture : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(EventPicture, Component);
  void created() override;

 private:
  FIELD(_role, Text);
};

// Beside a Label: "{}" in the key stands for the event's key.
class EventWords : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(EventWords, Component);
  void created() override;

 private:
  FIELD(_key, Text);
};

// One of the event's bosses steps in here when it is first seen.
class EventBoss : public Component {
 public:
  COMPONENT(EventBoss, Component);
  void activated() override;

 private:
  FIELD(_index, int) = 0;
  Ref<SceneObject> _body;
};
