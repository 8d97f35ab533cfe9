#include "game/clans/fort/clan_perk_popups.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/toggle.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/find.h"
#include "game/player/clan.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(ClanPerkBlock);
DESCRIBE_COMPONENT(ClanRoomPerkBlock);
DESCRIBE_COMPONENT(ClanPerkPopup);
DESCRIBE_COMPONENT(ClanRoomInfoPopup);
DESCRIBE_COMPONENT(ClanFortUpgradeInfo);

void ClanPerkBlock::Init(const RoomInfo& info) {
  for (const auto& label : _levelText) label->setText(std::to_string(info.Index));
  for (const auto& label : _perkText)
    label->setText(upperCase(LocalizeKey::GetBonusDescription(info.Bonus, info.AmountBonus)));
  for (const auto& icon : _iconPerk) icon->setSprite(IconSetting::Icons().clans.GetPerk(nameOf(info.Bonus)));
}

void ClanPerkBlock::SetLock(bool state) {
  show(_normalSwitch, !state);
  show(_lockSwitch, state);
}

void ClanRoomPerkBlock::Init(ClanBuildType type) {
  setText(_name, LocalizeKey::GetClanBuildName(type));
  if (_roomObject) _roomObject->Init(type);
  _perkContainer->destroyChildren();
  _perks.clear();
  for (const auto& level : AppSettings::Forts()->GetListByType(type))
    if (!_perks.contains(level->Index)) (_perks[level->Index] = _perkPrefab.instantiate(_perkContainer))->Init(*level);
}

void ClanRoomPerkBlock::SetActive(int index) {
  for (const auto& [level, perk] : _perks) perk->SetLock(level > index);
}

void ClanRoomPerkBlock::ShowActive(int index) {
  for (const auto& [level, perk] : _perks) show(perk, level <= index);
}

void ClanPerkPopup::Init(const Ptr<Clan>& clan) {
  bool hasPerks = clan && clan->Id() >= 0 && clan->HasRooms();
  _clan = hasPerks ? clan : make<Clan>();
  for (auto type : _roomTypes)
    if (!_blocks.contains(type)) (_blocks[type] = _roomPrefab.instantiate(_roomContainer))->Init(type);
  show(_activeToggle, hasPerks);
  _activeToggle->onChange.set(this, [this](bool isOn) { ShowActive(isOn); });
  ShowActive(hasPerks && _activeToggle->isOn());
}

void ClanPerkPopup::ShowActive(bool isOnlyActive) {
  for (const auto& [type, block] : _blocks) {
    int built = _clan->GetRoomIndex(type);
    show(block, !isOnlyActive || built > 0);
    isOnlyActive ? block->ShowActive(built) : block->ShowAll();
    block->SetActive(built);
  }
  _roomContainer->setPosition({});
}

void ClanRoomInfoPopup::Init(const Ptr<Clan>& clan, ClanBuildType type) {
  _clan = clan;
  _type = type;
  for (auto* change : {&clan->StartBuildAction, &clan->SpeedupAction, &clan->EndBuildAction})
    change->add(this, &ClanRoomInfoPopup::Draw);
  _perks->Init(type);
  Draw();
}

void ClanRoomInfoPopup::Draw() {
  int built = _clan->GetRoomIndex(_type);
  auto info = RoomBlock::LevelOf(*_clan, _type);
  show(_roomBlock, info != nullptr);
  if (info) _roomBlock->Init(info, _clan, built > 0, _actions);
  _roomBlock->SetClickInfoRoom(nullptr);
  _perks->SetActive(built);
}

void ClanFortUpgradeInfo::Init(const Ptr<Clan>& clan) {
  for (auto type : _roomTypes) {
    auto levels = AppSettings::Forts()->GetListByType(type);
    if (auto opened = FindFirst(levels, &RoomInfo::level, clan->level + 1); opened && opened->StartLevel)
      AddRoom(opened, clan, false);
    else if (auto highest = FindFirst(levels, &RoomInfo::level, clan->level)) AddRoom(highest, clan, true);
  }
  show(_buildLineSwitch, !_buildContainer->children().empty());
  show(_upgradeLineSwitch, !_upgradeContainer->children().empty());
}

void ClanFortUpgradeInfo::AddRoom(const Ptr<RoomInfo>& info, const Ptr<Clan>& clan, bool isUpgrade) {
  auto block = _roomPrefab.instantiate(isUpgrade ? _upgradeContainer : _buildContainer);
  block->Init(info, clan, isUpgrade, {});
  block->ShowLevel(false);
  block->SetClickInfoRoom([this, type = info->BuildType()] { _clickInfoRoomAction(type); });
}
