// One building of the clan, the fort or one of its rooms: its picture and level, and what its next level is doing:
// waiting for the fort, ready to be built, or being built.
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

class Button;
class Image;
class Label;
class ResourcePad;
class TimerItem;
struct Clan;
struct RoomInfo;

// What the screens of the fort ask of the controller.
struct FortActions {
  std::function<void(Text bundle)> BuyTokens = [](Text) {};
  std::function<void(Text keyword)> Build = [](Text) {};
  std::function<void()> Speedup = [] {}, EndUpgrade = [] {}, Perks = [] {}, RoomsUpgradeInfo = [] {};
  std::function<void(ClanBuildType)> InfoRoom = [](ClanBuildType) {};
};

// The picture of a room; boarded up while it isn't built.
class ClanRoomObject : public Component {
 public:
  COMPONENT(ClanRoomObject, Component);

  void Init(ClanBuildType type);
  void SetDisable(bool state);

 private:
  REQUIRED_FIELD(_picture, Ref<Image>);
  REQUIRED_FIELD(_disableSwitch, Ref<SceneObject>);
};

// The countdown of the running build, and the button that shortens it for rubies.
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

class RoomBlock : public Component {
 public:
  COMPONENT(RoomBlock, Component);

  // The level of a building that a clan has, or its first one while that isn't built. None when the configuration lacks
  // it.
  static Ptr<RoomInfo> LevelOf(const Clan& clan, ClanBuildType type);

  // `isConstruct`: `info` is built, and the block is about the level after it.
  void Init(const Ptr<RoomInfo>& info, const Ptr<Clan>& clan, bool isConstruct, const FortActions& actions);
  void ShowLevel(bool state);
  void SetClickInfoRoom(std::function<void()> action);  // without one there is no button

 private:
  void ShowTarget(const RoomInfo& target, const Clan& clan, bool isUpgrade, const FortActions& actions);
  void ShowReady(const RoomInfo& target, const Clan& clan, bool isUpgrade, const FortActions& actions);

  REQUIRED_FIELD(_name, Ref<Label>);
  REQUIRED_FIELD(_level, Ref<Label>);
  REQUIRED_FIELD(_levelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_upgradeLevel, Ref<Label>);
  REQUIRED_FIELD(_upgradeInfoSwitch, Ref<SceneObject>);  // the next level
  REQUIRED_FIELD(_perkSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_perkText, Ref<Label>);
  REQUIRED_FIELD(_perkImage, Ref<Image>);
  REQUIRED_FIELD(_maxLevelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_needLevelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_needLevel, Ref<Label>);
  REQUIRED_FIELD(_needText, Ref<Label>);
  REQUIRED_FIELD(_upgradeButton, Ref<Button>);
  REQUIRED_FIELD(_upgradeText, Ref<Label>);
  REQUIRED_FIELD(_upgradeResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyIndicator, Ref<SceneObject>);
  REQUIRED_FIELD(_buildingSwitch, Ref<BuildProgress>);
  REQUIRED_FIELD(_buildEffectSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_infoRoomButton, Ref<Button>);
  REQUIRED_FIELD(_roomButton, Ref<Button>);
  FIELD(_roomObject, Ref<ClanRoomObject>);  // the fort has none
};
