// Two parts of a RoomBlock: the picture of the room, and the countdown of its build.
#pragma once
#include "engine/template/template.h"
#include "game/clans/fort/fort_actions.h"
#include "game/core/enums.h"

class Button;
class Image;
class Label;
class ResourcePad;
class TimerItem;
struct Clan;

// Shows the picture of a room.
class ClanRoomObject : public Component {
 public:
  COMPONENT(ClanRoomObject, Component);

  void Init(ClanBuildType type);
  void SetDisable(bool state);  // shows the picture of a closed room, because the clan hasn't built it yet

 private:
  REQUIRED_FIELD(_picture, Ref<Image>);
  REQUIRED_FIELD(_disableSwitch, Ref<SceneObject>);
};

// The countdown of the current build, and a button that shortens it for rubies.
class BuildProgress : public Component {
 public:
  COMPONENT(BuildProgress, Component);

  void Init(const Clan& clan, const FortActions& actions);

 private:
  REQUIRED_FIELD(_processTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_speedupButton, Ref<Button>);
  REQUIRED_FIELD(_speedupResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_speedupText, Ref<Label>);
};
