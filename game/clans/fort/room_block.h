// RoomBlock shows one building of a clan: the fort, or one of its rooms. It shows the picture, the level, and how
// to get the next level: start the build, wait for its end, or raise the level of the fort first.
//
//   auto info = RoomBlock::BuiltOrFirstLevel(*clan, type);
//   bool isBuilt = clan->GetRoomIndex(type) > 0;
//   if (info) block->Init(info, clan, isBuilt, actions);
#pragma once
#include "engine/template/template.h"
#include "game/clans/fort/fort_actions.h"
#include "game/clans/fort/room_parts.h"
#include "game/core/enums.h"

class Button;
class Image;
class Label;
class LocalizedText;
class ResourcePad;
struct Clan;
struct RoomInfo;

class RoomBlock : public Component {
 public:
  COMPONENT(RoomBlock, Component);

  // Returns the level that this building has in the clan, or its first level if it isn't built. Returns null if
  // the configuration doesn't contain it.
  static Ptr<RoomInfo> BuiltOrFirstLevel(const Clan& clan, ClanBuildType type);

  // Shows the building and offers its next level. `info` is the present level of the building. If the clan hasn't
  // built it yet, `isBuilt` is false, and `info` is the first level.
  void Init(const Ptr<RoomInfo>& info, const Ptr<Clan>& clan, bool isBuilt, const FortActions& actions);
  void ShowLevel(bool state);                           // shows or hides the level of the building
  void SetClickInfoRoom(std::function<void()> action);  // an empty action hides the button

 private:
  void ShowBuilding(const RoomInfo& info, bool isBuilt);
  void ShowPerk(const RoomInfo& nextLevel, bool isBuilt);
  void ShowNeededFort(int fortLevel, bool isBuilt);
  void HideNextLevel();
  void ShowNextLevel(const RoomInfo& nextLevel, const Clan& clan, bool isBuilt, const FortActions& actions);
  void ShowCurrentBuild(const RoomInfo& nextLevel, const Clan& clan, const FortActions& actions);
  void ShowBuildButton(const RoomInfo& nextLevel, const Clan& clan, bool isBuilt, const FortActions& actions);
  void InitBuildButton(const RoomInfo& nextLevel, const Clan& clan, const FortActions& actions);
  void PrepareLockedLook(const RoomInfo& nextLevel, const Clan& clan);
  void InitRedDot(bool isLocked);

  // --- The building ---

  REQUIRED_FIELD(_name, Ref<Label>);
  REQUIRED_FIELD(_level, Ref<Label>);
  REQUIRED_FIELD(_levelSwitch, Ref<SceneObject>);
  FIELD(_bgOffSwitch, List<Ref<SceneObject>>);  // shown instead of the level until the building is built
  // --- What the next level brings and needs ---

  REQUIRED_FIELD(_upgradeLevel, Ref<Label>);
  REQUIRED_FIELD(_upgradeInfoSwitch, Ref<SceneObject>);  // contains all parts about the next level
  REQUIRED_FIELD(_perkSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_perkText, Ref<Label>);
  REQUIRED_FIELD(_perkImage, Ref<Image>);
  REQUIRED_FIELD(_maxLevelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_needLevelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_needLevel, Ref<Label>);
  REQUIRED_FIELD(_needText, Ref<Label>);
  // --- The button that starts the build, and the current build ---

  REQUIRED_FIELD(_upgradeButton, Ref<Button>);
  REQUIRED_FIELD(_upgradeText, Ref<Label>);
  FIELD(_waitText, Ref<Label>);          // replaces _upgradeText while the button is locked
  FIELD(_waitResPad, Ref<ResourcePad>);  // replaces _upgradeResPad while the button is locked
  REQUIRED_FIELD(_upgradeResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyIndicator, Ref<SceneObject>);
  REQUIRED_FIELD(_buildingSwitch, Ref<BuildProgress>);
  FIELD(_readyText, Ref<LocalizedText>);  // stands above the countdown
  REQUIRED_FIELD(_buildEffectSwitch, Ref<SceneObject>);
  // --- The picture of the room ---

  REQUIRED_FIELD(_infoRoomButton, Ref<Button>);
  REQUIRED_FIELD(_roomButton, Ref<Button>);
  FIELD(_roomObject, Ref<ClanRoomObject>);  // the fort has none
};
