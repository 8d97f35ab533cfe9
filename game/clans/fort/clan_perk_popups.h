// Three popups about the perks that the rooms of a clan's fort give: ClanRoomInfoPopup shows one room,
// ClanPerkPopup the perks of all rooms, and ClanFortUpgradeInfo what the next level of the fort makes possible.
#pragma once
#include "game/clans/fort/room_block.h"
#include "game/ui/popups/popup.h"

class ProgressBar;
class ResourcePad;
class Toggle;

// Shows the perk that a room gives at one level. The block has a different look if the clan
// hasn't built this level yet.
class ClanPerkBlock : public Component {
 public:
  COMPONENT(ClanPerkBlock, Component);

  void Init(const RoomInfo& info);
  void SetLock(bool state);
  void SetSum(const Text& perks);  // what this level and the lower ones give together
  void SetBuilding(bool state);    // marks the level that the clan is building now

 private:
  // The block has two looks, and each has its own labels and icon. So these lists contain two objects, which show
  // the same.
  REQUIRED_FIELD(_levelText, List<Ref<Label>>);
  REQUIRED_FIELD(_perkText, List<Ref<Label>>);
  REQUIRED_FIELD(_iconPerk, List<Ref<Image>>);
  REQUIRED_FIELD(_normalSwitch, Ref<SceneObject>);  // the look of a level that is built
  REQUIRED_FIELD(_lockSwitch, Ref<SceneObject>);    // the look of a level that isn't
  FIELD(_sumText, List<Ref<Label>>);
  FIELD(_price, Ref<ResourcePad>);                  // the tokens that the level costs
  FIELD(_buildingSwitch, Ref<SceneObject>);         // replaces the price while the level is being built
};

// The perks of all levels of a room. Some templates also show the picture and the name of the room, and some show only
// what the next level brings.
// Example: the clan has built the levels 1 and 2, and is building level 3.
//
//   block->Init(type);             // lists the perks of all levels
//   block->ShowBuiltLevel(2);      // locks the perks of level 3 and above, and shows the price of level 3
//   block->SetBuilding(3);         // marks level 3, and replaces its price by "Level 3 is being built"
class ClanRoomPerkBlock : public Component {
 public:
  COMPONENT(ClanRoomPerkBlock, Component);

  void Init(ClanBuildType type);
  void ShowBuiltLevel(int builtLevel);  // 0 if the clan hasn't built the room
  void SetBuilding(int buildingLevel);  // 0 if the clan isn't building this room

  // These functions decide which perks the list shows: only those up to `builtLevel`, or all.
  void ShowActive(int builtLevel);
  void ShowAll() { ShowActive(std::numeric_limits<int>::max()); }

  void ShowPreview();                   // shows the picture of the finished room, even if it isn't built
  void ShowHighestLevel();              // what the room gives in the end, in place of a price

 private:
  void ListLevels();
  void SetActive(int builtLevel);       // marks the perks of all higher levels as locked
  void ShowNextPrice(int builtLevel);

  FIELD(_name, Ref<Label>);
  FIELD(_roomObject, Ref<ClanRoomObject>);
  FIELD(_perkGain, Ref<Label>);            // what the room gives now, and what it gives with its next level
  FIELD(_activeSwitch, Ref<SceneObject>);  // tells that the clan has built the room
  FIELD(_nextText, Ref<Label>);            // "Level 3 costs", or that there is no higher level
  FIELD(_nextPrice, Ref<ResourcePad>);
  FIELD(_perkContainer, Ref<SceneObject>);  // the list of all levels
  FIELD(_perkPrefab, TemplateOf<ClanPerkBlock>);
  Map<int, Ref<ClanPerkBlock>> _perks;  // by level
  ClanBuildType _type = ClanBuildType::none;
};

class ClanPerkPopup : public Popup {
 public:
  COMPONENT(ClanPerkPopup, Popup);

  // Shows which perks this clan has. If the clan is null or has no rooms, all perks are locked.
  void Init(const Ptr<Clan>& clan);

 private:
  void ShowActive(bool isOnlyBuilt);  // true: hides the perks that the clan doesn't have

  FIELD(_roomTypes, List<ClanBuildType>);
  REQUIRED_FIELD(_roomContainer, Ref<SceneObject>);
  FIELD(_roomPrefab, TemplateOf<ClanRoomPerkBlock>);
  REQUIRED_FIELD(_activeToggle, Ref<Toggle>);
  REQUIRED_FIELD(_reviewText, Ref<SceneObject>);
  REQUIRED_FIELD(_joinText, Ref<SceneObject>);  // shown instead of _reviewText to players without a clan
  Ptr<Clan> _clan;
  Map<ClanBuildType, Ref<ClanRoomPerkBlock>> _blocks;
};

class ClanRoomInfoPopup : public Popup {
 public:
  COMPONENT(ClanRoomInfoPopup, Popup);

  // Call these setters before Init. FortActions describes the actions.
  void SetClickBuild(std::function<void(Text keyword)> action) { _actions.Build = std::move(action); }
  void SetClickSpeedup(std::function<void()> action) { _actions.Speedup = std::move(action); }
  void SetEndUpgrade(std::function<void()> action) { _actions.EndUpgrade = std::move(action); }
  // Shows the room. The popup is redrawn when a build of the clan starts or ends.
  void Init(const Ptr<Clan>& clan, ClanBuildType type);

 private:
  void Draw();

  REQUIRED_FIELD(_roomBlock, Ref<RoomBlock>);
  REQUIRED_FIELD(_perks, Ref<ClanRoomPerkBlock>);
  Ptr<Clan> _clan;
  ClanBuildType _type = ClanBuildType::none;
  FortActions _actions;
};

class ClanFortUpgradeInfo : public Popup {
 public:
  COMPONENT(ClanFortUpgradeInfo, Popup);

  void Init(const Ptr<Clan>& clan);
  // Sets what the info button of each room does: it opens ClanRoomInfoPopup.
  void SetclickInfoRoom(std::function<void(ClanBuildType type)> action) { _clickInfoRoomAction.set(std::move(action)); }

 private:
  void AddRoom(ClanBuildType type, const Ptr<Clan>& clan);
  void AddNewRoom(const Ptr<RoomInfo>& firstLevel, const Ptr<Clan>& clan);
  void AddExistingRoom(const Ptr<RoomInfo>& presentLevel, const Ptr<Clan>& clan);
  void AddBlock(const Ref<SceneObject>& list, const Ptr<RoomInfo>& info, const Ptr<Clan>& clan, bool isBuilt);

  FIELD(_roomTypes, List<ClanBuildType>);
  FIELD(_roomPrefab, TemplateOf<RoomBlock>);
  REQUIRED_FIELD(_buildContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_upgradeContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_buildLineSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_upgradeLineSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_priceSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_priceText, Ref<Label>);      // how many tokens the clan lacks
  REQUIRED_FIELD(_earnText, Ref<SceneObject>);  // how it gets them
  REQUIRED_FIELD(_fortGain, Ref<Label>);        // the perk of the fort itself
  REQUIRED_FIELD(_priceBar, Ref<ProgressBar>);  // the clan's tokens, and how many the fort's next level costs
  Action<ClanBuildType> _clickInfoRoomAction;
};
