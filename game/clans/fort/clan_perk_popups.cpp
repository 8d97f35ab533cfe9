#include "game/clans/fort/clan_perk_popups.h"

#include "engine/core/language.h"
#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/toggle.h"
#include "game/clans/clan_texts.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/find.h"
#include "game/player/clan.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(ClanPerkBlock);
DESCRIBE_COMPONENT(ClanRoomPerkBlock);
DESCRIBE_COMPONENT(ClanPerkPopup);
DESCRIBE_COMPONENT(ClanRoomInfoPopup);
DESCRIBE_COMPONENT(ClanFortUpgradeInfo);

namespace {
// Returns a text that stands before the price of a room's next level. If the clan has the room, the text also says
// what the room then gives in all, for example "Next +4%:".
Text NextLevelText(ClanBuildType type, const RoomInfo& next) {
  bool isFirstLevel = next.Index <= 1;
  if (isFirstLevel) return JsonLocalization::Localize("Clans.RoomBlock.price_label", {next.Index});

  int sum = AppSettings::Forts()->SumOfBonus(type, next.Bonus, next.Index);
  return JsonLocalization::Localize("Clans.RoomBlock.next_price_label", {LocalizeKey::GetBonusNumber(next.Bonus, sum)});
}

// With each level of the fort, the clan can build one more level of each room. Returns the level of the room that
// this level of the fort adds, or null if there is none.
Ptr<RoomInfo> RoomLevelAddedBy(int fortLevel, ClanBuildType type) {
  auto roomLevels = AppSettings::Forts()->GetListByType(type);
  return FindFirst(roomLevels, &RoomInfo::level, fortLevel);  // RoomInfo::level is the fort's level
}

// Returns which level of this room the clan is building now, or 0 if it isn't building this room.
int LevelBeingBuilt(const Clan& clan, ClanBuildType type) {
  bool isBuildingThis = clan.IsBuilding() && clan.BuildingType() == type;
  return isBuildingThis ? clan.BuildingIndex() : 0;
}
}  // namespace

void ClanPerkBlock::Init(const RoomInfo& info) {
  auto level = std::to_string(info.Index);
  auto description = upperCase(LocalizeKey::GetBonusDescription(info.Bonus, info.AmountBonus));
  auto sprite = IconSetting::Icons().clans.GetPerk(nameOf(info.Bonus));
  for (const auto& label : _levelText) label->setText(level);
  for (const auto& label : _perkText) label->setText(description);
  for (const auto& icon : _iconPerk) icon->setSprite(sprite);
  if (_price) _price->Init(ResourceType::clan_tokens, static_cast<uint64_t>(info.tokens));
}

void ClanPerkBlock::SetLock(bool state) {
  show(_normalSwitch, !state);
  show(_lockSwitch, state);
}

void ClanPerkBlock::SetSum(const Text& perks) {
  for (const auto& label : _sumText) label->setText(perks);
}

void ClanPerkBlock::SetBuilding(bool state) {
  show(_buildingSwitch, state);
  show(_price, !state);
}

void ClanRoomPerkBlock::Init(ClanBuildType type) {
  setText(_name, LocalizeKey::GetClanBuildName(type));
  if (_roomObject) _roomObject->Init(type);

  _type = type;
  if (_perkContainer) ListLevels();
}

// Lists the perks that the room gives at each of its levels.
void ClanRoomPerkBlock::ListLevels() {
  _perkContainer->destroyChildren();
  _perks.clear();
  for (const auto& level : AppSettings::Forts()->GetListByType(_type)) {
    bool isListedTwice = _perks.contains(level->Index);  // for example, if the settings contain two entries "lab_2"
    if (isListedTwice) continue;

    auto perk = _perkPrefab.instantiate(_perkContainer);
    _perks[level->Index] = perk;
    perk->Init(*level);
    perk->SetSum(ClanTexts::Perks(_type, level->Index));
  }
}

void ClanRoomPerkBlock::ShowBuiltLevel(int builtLevel) {
  bool isBuilt = builtLevel > 0;
  if (_roomObject) _roomObject->SetDisable(!isBuilt);
  SetActive(builtLevel);  // unlocks the perks up to this level
  ShowNextPrice(builtLevel);
  show(_activeSwitch, isBuilt);
  setText(_perkGain, ClanTexts::Perks(_type, std::max(builtLevel, 1)));  // before it is built, what it would give
  setColor(_perkGain, styleColor(isBuilt ? "text_better" : "text_value"));
}

// Shows what the next level of the room costs.
void ClanRoomPerkBlock::ShowNextPrice(int builtLevel) {
  auto next = AppSettings::Forts()->GetItem(_type, builtLevel + 1);
  show(_nextPrice, next != nullptr);
  if (!next) {
    setText(_nextText, JsonLocalization::Localize("Clans.RoomBlock.max_level_label"));
    return;
  }

  setText(_nextText, NextLevelText(_type, *next));
  if (_nextPrice) _nextPrice->Init(ResourceType::clan_tokens, static_cast<uint64_t>(next->tokens));
}

// Shows what the highest level of the room gives, instead of a price: a player without a clan can't build yet.
void ClanRoomPerkBlock::ShowHighestLevel() {
  auto levels = AppSettings::Forts()->GetListByType(_type);
  if (levels.empty()) return;

  const auto& highest = *levels.back();
  int sum = AppSettings::Forts()->SumOfBonus(_type, highest.Bonus, highest.Index);
  show(_nextPrice, false);
  setText(_nextText, JsonLocalization::Localize("Clans.RoomBlock.highest_gain_label",
                                                {LocalizeKey::GetBonusNumber(highest.Bonus, sum)}));
}

void ClanRoomPerkBlock::SetActive(int builtLevel) {
  for (const auto& [level, perk] : _perks) {
    bool isLocked = level > builtLevel;
    perk->SetLock(isLocked);
  }
}

void ClanRoomPerkBlock::SetBuilding(int buildingLevel) {
  for (const auto& [level, perk] : _perks) perk->SetBuilding(level == buildingLevel);

  bool isBuilding = buildingLevel > 0;
  if (!isBuilding) return;
  show(_nextPrice, false);  // the clan has paid this price
  setText(_nextText, JsonLocalization::Localize("Clans.RoomBlock.next_building_label", {buildingLevel}));
}

void ClanRoomPerkBlock::ShowPreview() {
  if (_roomObject) _roomObject->SetDisable(false);
}

void ClanRoomPerkBlock::ShowActive(int builtLevel) {
  for (const auto& [level, perk] : _perks) show(perk, level <= builtLevel);
}

// Shows the perks of all rooms in the fort. If the clan has built rooms, the player can hide the perks that the
// clan doesn't have.
void ClanPerkPopup::Init(const Ptr<Clan>& clan) {
  bool isInClan = clan && clan->Id() >= 0;
  bool hasPerks = isInClan && clan->HasRooms();
  _clan = isInClan ? clan : make<Clan>();  // an empty Clan has built nothing, so all perks are locked
  show(_reviewText, isInClan);
  show(_joinText, !isInClan);
  if (isInClan && clan->IsMy) resources = {ResourceType::clan_tokens};  // the resource bar shows what it can spend

  for (auto type : _roomTypes) {
    if (_blocks.contains(type)) continue;
    auto block = _roomPrefab.instantiate(_roomContainer);
    _blocks[type] = block;
    block->Init(type);
  }

  show(_activeToggle, hasPerks);
  _activeToggle->onChange.set(this, [this](bool isOnlyBuilt) { ShowActive(isOnlyBuilt); });
  bool isOnlyBuilt = hasPerks && _activeToggle->isOn();
  ShowActive(isOnlyBuilt);
}

// Shows the perks of all rooms, or only those of the rooms and levels that the clan has built.
void ClanPerkPopup::ShowActive(bool isOnlyBuilt) {
  bool isInClan = _clan->Id() >= 0;  // if the player is in no clan, Init() has set an empty Clan
  for (const auto& [type, room] : _blocks) {
    int builtLevel = _clan->GetRoomIndex(type);
    bool isBuilt = builtLevel > 0;
    show(room, isBuilt || !isOnlyBuilt);

    // Choose which perks of the room are listed.
    if (isOnlyBuilt) room->ShowActive(builtLevel);
    else room->ShowAll();

    // Among the listed perks, lock those that the clan hasn't built, and mark the one that it is building.
    room->ShowBuiltLevel(builtLevel);
    room->SetBuilding(LevelBeingBuilt(*_clan, type));
    if (!isInClan) room->ShowHighestLevel();

    // The picture of a room that isn't built is dark. But if the clan has no rooms yet, the popup advertises them
    // with bright pictures.
    if (!_clan->HasRooms()) room->ShowPreview();
  }
  _roomContainer->setPosition({});  // scrolls to the top
}

void ClanRoomInfoPopup::Init(const Ptr<Clan>& clan, ClanBuildType type) {
  _clan = clan;
  _type = type;
  for (auto* event : {&clan->StartBuildAction, &clan->SpeedupAction, &clan->EndBuildAction})
    event->add(this, &ClanRoomInfoPopup::Draw);
  _perks->Init(type);
  Draw();
}

// Shows the room, the perks of all its levels, and which level is being built.
void ClanRoomInfoPopup::Draw() {
  int builtLevel = _clan->GetRoomIndex(_type);
  bool isBuilt = builtLevel > 0;
  auto info = RoomBlock::BuiltOrFirstLevel(*_clan, _type);
  show(_roomBlock, info != nullptr);
  if (info) _roomBlock->Init(info, _clan, isBuilt, _actions);
  _roomBlock->SetClickInfoRoom(nullptr);  // hides the info button, which would open this popup again
  _perks->ShowBuiltLevel(builtLevel);
  _perks->SetBuilding(LevelBeingBuilt(*_clan, _type));
}

// Lists what the next level of the fort allows: new rooms, and higher levels of the existing rooms.
void ClanFortUpgradeInfo::Init(const Ptr<Clan>& clan) {
  for (auto type : _roomTypes) AddRoom(type, clan);
  show(_buildLineSwitch, !_buildContainer->children().empty());
  show(_upgradeLineSwitch, !_upgradeContainer->children().empty());

  auto nextFort = AppSettings::Forts()->GetItem(ClanBuildType::fort, clan->level + 1);
  show(_priceSwitch, nextFort != nullptr);
  if (!nextFort) return;

  auto fortPerk = LocalizeKey::GetBonusDescription(nextFort->Bonus, nextFort->AmountBonus);
  _fortGain->setText(JsonLocalization::Localize("Popup.ClanPerks.fort_gain_label", {fortPerk}));

  auto price = static_cast<uint64_t>(nextFort->tokens);
  auto owned = std::min(clan->clan_tokens, price);
  bool isAffordable = owned == price;
  Text key = isAffordable ? "Popup.ClanPerks.affordable_label" : "Popup.ClanPerks.missing_label";
  _priceText->setText(JsonLocalization::Localize(key, {price - owned}));
  show(_earnText, !isAffordable);
  _priceBar->Init(price);
  _priceBar->SetValue(owned);
}

// Lists what the next level of the fort allows for this type of room: a new room, or an upgrade of the existing
// one.
void ClanFortUpgradeInfo::AddRoom(ClanBuildType type, const Ptr<Clan>& clan) {
  auto nextLevel = RoomLevelAddedBy(clan->level + 1, type);
  bool isNewRoom = nextLevel && nextLevel->StartLevel;  // it is the first level of the room
  if (isNewRoom) {
    AddNewRoom(nextLevel, clan);
    return;
  }

  // The clan has the room already. From the room's first level on, each level of the fort adds one level to the
  // room. So the present level of the fort has added the highest level that the clan can build now.
  auto presentLevel = RoomLevelAddedBy(clan->level, type);
  if (presentLevel) AddExistingRoom(presentLevel, clan);
}

// Lists a room that the clan will be able to build.
void ClanFortUpgradeInfo::AddNewRoom(const Ptr<RoomInfo>& firstLevel, const Ptr<Clan>& clan) {
  AddBlock(_buildContainer, firstLevel, clan, /*isBuilt=*/false);
}

// Lists an existing room. If there is no level after `presentLevel`, the room's block says so.
void ClanFortUpgradeInfo::AddExistingRoom(const Ptr<RoomInfo>& presentLevel, const Ptr<Clan>& clan) {
  AddBlock(_upgradeContainer, presentLevel, clan, /*isBuilt=*/true);
}

void ClanFortUpgradeInfo::AddBlock(const Ref<SceneObject>& list, const Ptr<RoomInfo>& info, const Ptr<Clan>& clan,
                                   bool isBuilt) {
  auto block = _roomPrefab.instantiate(list);
  block->Init(info, clan, isBuilt, /*actions=*/{});
  block->ShowLevel(false);
  block->SetClickInfoRoom([this, type = info->BuildType()] { _clickInfoRoomAction(type); });
}
