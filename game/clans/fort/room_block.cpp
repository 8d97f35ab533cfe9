#include "game/clans/fort/room_block.h"

#include <fmt/format.h>

#include "engine/core/language.h"
#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ClanRoomObject);
DESCRIBE_COMPONENT(BuildProgress);
DESCRIBE_COMPONENT(RoomBlock);

namespace {
// Returns true if the player can't start a build in the clan now.
bool IsBuildLocked(const Clan& clan) { return clan.IsBuilding() || !clan.MayManage(); }

// Returns a short reason why the build is locked, for example "First finish the Bag Room". Without a current build,
// only the player's rank can be the reason.
Text ReasonOfLock(const Clan& clan) {
  if (!clan.IsBuilding()) return JsonLocalization::Localize("Clans.RoomBlock.rank_label");

  auto presentBuild = LocalizeKey::GetClanBuildName(clan.BuildingType());
  return JsonLocalization::Localize("Clans.RoomBlock.after_label", {presentBuild});
}

// If the player can't start a build now, locks the button that starts it. A press then shows the reason.
void LockIfNeeded(const Ref<Button>& buildButton, const Clan& clan) {
  auto reason = clan.IsBuilding() ? LocalizeKey::GetClanHintLockBuilding() : LocalizeKey::GetClanHintLockRank();
  Hint::Add(buildButton, reason, IsBuildLocked(clan));
}
}  // namespace

void ClanRoomObject::Init(ClanBuildType type) { _picture->setSprite(Sprite("clan/room_" + Text(nameOf(type)))); }

void ClanRoomObject::SetDisable(bool state) {
  show(_disableSwitch, state);
  _picture->setColor(state ? styleColor("unbuilt_tint") : Color{});
}

void BuildProgress::Init(const Clan& clan, const FortActions& actions) {
  const auto& global = *AppSettings::Global();
  _speedupText->setText(LocalizeKey::GetClanSpeedupTime(global.clans_build_speedup_time));
  _speedupResPad->Init(ResourceType::ruby, static_cast<uint64_t>(global.clans_build_speedup_price));
  ResourceButton::Create(_speedupButton, _speedupResPad, actions.Speedup);

  // The countdown gets an additional second, so that the server has surely finished the build when the countdown
  // ends and the client asks for the result.
  _processTimer->SetEndTimeAction(actions.EndUpgrade);
  _processTimer->Init(clan.GetBuildExpTime() + 1);
}

Ptr<RoomInfo> RoomBlock::BuiltOrFirstLevel(const Clan& clan, ClanBuildType type) {
  const auto& forts = *AppSettings::Forts();
  int builtLevel = clan.GetRoomIndex(type);
  if (builtLevel > 0) return forts.GetItem(type, builtLevel);
  return ListExtensions::GetByIndex(forts.GetListByType(type), 0);
}

// Shows the picture and the level of a building, and its next level, if there is one.
void RoomBlock::Init(const Ptr<RoomInfo>& info, const Ptr<Clan>& clan, bool isBuilt, const FortActions& actions) {
  ShowBuilding(*info, isBuilt);

  // Until the building is built, `info` is its first level. After the highest level, there is no next one.
  auto nextLevel = isBuilt ? AppSettings::Forts()->GetItem(info->BuildType(), info->Index + 1) : info;
  show(_maxLevelSwitch, !nextLevel);
  show(_upgradeInfoSwitch, nextLevel != nullptr);

  HideNextLevel();
  if (nextLevel) ShowNextLevel(*nextLevel, *clan, isBuilt, actions);
}

// Hides all parts about the next level. ShowNextLevel() shows the ones that are needed.
void RoomBlock::HideNextLevel() {
  show(_perkSwitch, false);
  show(_needLevelSwitch, false);
  show(_buildEffectSwitch, false);
  show(_upgradeButton, false);
  show(_buildingSwitch, false);
}

void RoomBlock::ShowBuilding(const RoomInfo& info, bool isBuilt) {
  auto type = info.BuildType();
  object().name = nameOf(type) + Text("Block");  // such as "labBlock", so that tests can find it
  _name->setText(LocalizeKey::GetClanBuildName(type));
  _level->setText(std::to_string(info.Index));
  ShowLevel(isBuilt);
  show(_bgOffSwitch, !isBuilt);

  if (!_roomObject) return;
  _roomObject->Init(type);
  _roomObject->SetDisable(!isBuilt);
}

// Shows how the clan can get the next level of the building: raise the level of the fort first, wait for the end of
// the current build, or start the build.
void RoomBlock::ShowNextLevel(const RoomInfo& nextLevel, const Clan& clan, bool isBuilt, const FortActions& actions) {
  _upgradeLevel->setText(std::to_string(nextLevel.Index));
  ShowPerk(nextLevel, isBuilt);

  int neededFortLevel = nextLevel.level;
  bool needsHigherFort = clan.level < neededFortLevel;  // the level of a clan is that of its fort
  bool isBeingBuilt = nextLevel.keyword == clan.build_key;
  if (needsHigherFort) ShowNeededFort(neededFortLevel, isBuilt);
  else if (isBeingBuilt) ShowCurrentBuild(nextLevel, clan, actions);
  else ShowBuildButton(nextLevel, clan, isBuilt, actions);
}

void RoomBlock::ShowCurrentBuild(const RoomInfo& nextLevel, const Clan& clan, const FortActions& actions) {
  if (_readyText) _readyText->SetValue(nextLevel.Index);
  show(_buildEffectSwitch, true);
  _buildingSwitch->Init(clan, actions);
  show(_buildingSwitch, true);
}

// Shows the perk that the next level of the building will give.
void RoomBlock::ShowPerk(const RoomInfo& nextLevel, bool isBuilt) {
  show(_perkSwitch, true);
  _perkImage->setSprite(IconSetting::Icons().clans.GetPerk(nameOf(nextLevel.Bonus)));

  auto perk = LocalizeKey::GetBonusDescription(nextLevel.Bonus, nextLevel.AmountBonus);
  _perkText->setText(isBuilt ? LocalizeKey::GetClanRoomAfterUpgradeLabel(perk)
                             : LocalizeKey::GetClanRoomAfterBuildLabel(perk));
}

void RoomBlock::ShowNeededFort(int fortLevel, bool isBuilt) {
  show(_needLevelSwitch, true);
  _needLevel->setText(std::to_string(fortLevel));
  _needText->setText(isBuilt ? LocalizeKey::GetClanNeedForUpgrade() : LocalizeKey::GetClanNeedForBuild());
}

// Shows the button that starts the build. It is locked while the clan builds something else, and for
// members who may not build.
void RoomBlock::ShowBuildButton(const RoomInfo& nextLevel, const Clan& clan, bool isBuilt, const FortActions& actions) {
  show(_upgradeButton, true);
  auto buttonText = isBuilt ? LocalizeKey::GetClanRoomUpgradeButton() : LocalizeKey::GetClanRoomBuildButton();
  _upgradeText->setText(upperCase(buttonText));

  InitBuildButton(nextLevel, clan, actions);
  PrepareLockedLook(nextLevel, clan);
}

// Locks the button if the player can't start a build now. Its text and its price are then replaced by `_waitText`
// and `_waitResPad`.
void RoomBlock::PrepareLockedLook(const RoomInfo& nextLevel, const Clan& clan) {
  LockIfNeeded(_upgradeButton, clan);
  setText(_waitText, ReasonOfLock(clan));
  if (_waitResPad) _waitResPad->Init(ResourceType::clan_tokens, static_cast<uint64_t>(nextLevel.tokens));
}

// Sets the price of the build, and lets the button start it.
void RoomBlock::InitBuildButton(const RoomInfo& nextLevel, const Clan& clan, const FortActions& actions) {
  _upgradeResPad->Init(ResourceType::clan_tokens, static_cast<uint64_t>(nextLevel.tokens));
  InitRedDot(/*isLocked=*/IsBuildLocked(clan));

  auto startBuild = [build = actions.Build, key = nextLevel.keyword] { build(key); };
  ResourceButton::Create(_upgradeButton, _upgradeResPad, startBuild);
}

// Shows a red dot on the button while the player can start the build: the button isn't locked, and the clan has
// enough tokens. Call this before ResourceButton::Create(), which compares the price with the tokens and reports
// the result to LowResourceAction.
void RoomBlock::InitRedDot(bool isLocked) {
  _upgradeResPad->LowResourceAction.add(this, [this, isLocked](bool lacksTokens) {
    bool canStart = !isLocked && !lacksTokens;
    show(_buyIndicator, canStart);
  });
}

void RoomBlock::ShowLevel(bool state) { show(_levelSwitch, state); }

void RoomBlock::SetClickInfoRoom(std::function<void()> action) {
  show(_infoRoomButton, action != nullptr);
  setClick(_infoRoomButton, this, action);
  setClick(_roomButton, this, action);
}
