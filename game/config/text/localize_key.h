// Returns the game's texts in the player's language. Each function builds the key of a text, looks it up and
// fills in the values:
//
//   label->setText(LocalizeKey::GetGlovesName("storm"));      // the text "Gloves.Name.storm": "Storm Mitts"
//   Hint::Show(LocalizeKey::GetLockLevel(8));                 // "Opens at level 8."
#pragma once
#include "game/core/enums.h"
#include "game/core/text_arg.h"

class LocalizeKey {
 public:
  // Names and descriptions. The arguments are keywords, ids or enum values.
  static Text GetBannerName(const TextArg& id);
  static Text GetCollectionName(const TextArg& key);
  static Text GetDuelEmblemName(const TextArg& type);
  static Text GetRarityName(RarityType type);
  static Text GetRarityName(GlovesType type);
  static Text GetArtifactsName(const TextArg& id);
  static Text GetArtifactsInfo(const TextArg& id, const TextArg& val);
  static Text GetLeagueName(const TextArg& keyword);
  static Text GetChestReview(const TextArg& type);
  static Text GetChestName(const TextArg& type);
  static Text GetSlotType(const TextArg& type);
  static Text GetGlovesName(const TextArg& key);
  static Text GetResourceName(const TextArg& type);  // in capital letters
  static Text GetCharacterName(const TextArg& name);
  static Text GetLocation(const TextArg& location);
  static Text GetBonusName(const TextArg& key);      // in capital letters
  static Text GetGadgetName(const TextArg& key, const TextArg& figure, const TextArg& rarity);
  static Text GetJewelryName(const TextArg& type, const TextArg& key, const TextArg& rarity);
  static Text GetEquipmentName(const TextArg& key, const TextArg& slot, const TextArg& rarity);
  static Text GetBonusDescription(const TextArg& name, const TextArg& value);  // "+5% critical chance"
  // Returns a bonus before and after an upgrade: "+4% › +7% critical chance". `oldBonus` is 0 for a new perk.
  static Text GetBonusGain(const TextArg& name, int oldBonus, int newBonus);
  static Text GetBonusNumber(const TextArg& name, int bonus);  // only the number, such as "+4%"
  static Text GetMapObjectName(const TextArg& name);
  static Text GetMapObjectReview(const TextArg& name);
  static Text GetBoosterName(const TextArg& key);
  static Text GetBoosterReview(const TextArg& key, const TextArg& args);
  static Text GetBoosterDescr(const TextArg& key, const TextArgs& vars);
  static Text GetTowerName(TowerType type);
  static Text GetDayName(DayType type);

  // Levels, times and other labels.
  static Text GetLevel(const TextArg& level);  // "Lv 7"
  static Text EveryHourLabel();                // "/h"
  static Text GetHeaderUpgrade(const TextArg& type);
  static Text GetItemProfitLabel(const TextArg& key);
  static Text GetPremiumExpireAt();
  static Text GetTimeActivity();               // "A new opponent comes in"
  static Text GetTime(const TextArg& v);       // the unit of a time: "d", "h", "m" or "s"

  // Short hints, for Hint::Show.
  static Text GetLockActivity(const TextArg& lockLevel);
  static Text GetAlertAdsNotAvailable();           // begins with a space
  static Text GetAlertEquipmentEmpty();
  static Text GetAlertGadgetEmpty();
  static Text GetAlertJewelryEmpty();
  static Text GetHintNotValorMarks();
  static Text GetHintNotDuelsTrophies();
  static Text GetAlertCopyId();
  static Text GetAlertCopyInviteLink();
  static Text GetAlertDayAdsLimit(const TextArg& count);
  static Text GetAlertAdsMaximumEnergy();
  static Text GetAlertInvalidNickname();
  static Text GetAlertSmallNickname();
  static Text GetAlertClaimAllStar();
  static Text GetLockLevel(const TextArg& level);  // "Opens at level 8."

  // Battles.
  static Text GetAnomalyName(const TextArg& type);
  static Text GetAnomalyInfo(const TextArg& type);
  static Text GetHintBannerEmpty();
  static Text GetHintBossBuff(const TextArg& type, const TextArgs& vars);
  // Returns the name of a boss's buff, with which its hint begins: "Hits you back" for "Hits you back: after …".
  // Returns "" if the hint has no name.
  static Text NameInHint(const Text& hint);
  static Text GetDebuffBossName(const TextArg& key, const TextArg& val);
  static Text GetAlertLockUseBooster();
  static Text GetLockBoosterLimit(const TextArg& limit);
  static Text GetDayReviveLimit(const TextArg& limit);
  static Text GetBossBonusIndicator(const TextArg& key);
  static Text GetLevelComplete(const TextArg& level);
  static Text GetBattleMapComplete(const TextArg& type);
  static Text GetBattleEventMapComplete(const TextArg& key);
  static Text GetHitSpecial(const TextArg& v);  // a HitSpecialType: "Blocked"
  static Text GetHitAttack(const TextArg& v);   // a HitAttackType: "Critical"
  static Text GetAlertBattleGadgetSlot();
  static Text GetAlertBattleBoosterButton();
  static Text GetHintPVPTurnEnemy();
  static Text GetHintPVPTurnPlayer();

  // Talents, quests and achievements.
  static Text GetAlertResetTalent();
  static Text GetTalentDescription(const TextArg& v, const TextArg& value);
  static Text GetTalentName(const TextArg& v);
  static Text GetQuestCollectKey();
  static Text GetTalentSelect(const TextArg& v);           // " Fire", with the space before it
  static Text GetTalentUpgraded();
  static Text GetTalentUnlock(const TextArg& needUnlock);  // "Points still needed: 8"
  static Text GetAchievementName(const TextArg& v);
  static Text GetAchievementDescr(const TextArg& v, const TextArgs& vars);
  static Text GetQuestDescr(const TextArg& v, const TextArgs& vars);
  static Text GetAchievementMenuName(const TextArg& type);
  static Text GetAlertNotTalent();

  // Events and the tower.
  static Text GetTooltipHuntTrophyReward();
  static Text GetResourceEventName(const TextArg& type, const TextArg& evenkey);
  static Text GetStoneProgressLabel(TowerType type, const TextArg& val);
  // Unlike all other functions of this class, these three return the key of a text, and not the text itself.
  static Text GetHuntTimeEndLabel();
  static Text GetHuntTimeStartLabel();
  static Text GetHuntTimeCompleteLabel();

  // Leaderboards.
  static Text GetTopWinnerLabel(const TextArg& keyword);          // " – most wins", with the space before it
  static Text GetPlace(const TextArg& place);
  static Text GetTopArenaWinnerLabel(const TextArg& place);
  static Text GetPlaces(const TextArg& from, const TextArg& to);  // "Places 4-10"
  static Text GetTopHeader(const TextArg& value);                 // "Top 100"
  static Text GetTowerTopReview(const TextArg& type);
  static Text GetDuelsTopReview(const TextArg& type);
  static Text GetEventTopReview(const TextArg& type, const TextArg& key);
  static Text GetTopMenuName(const TextArg& menuType, const TextArg& topType);

  // Clans.
  static Text GetClanRank(const TextArg& type);
  static Text GetClanHintNoBuilding();
  static Text GetClanHintHasInvite();
  static Text GetClanIdLabel();
  static Text GetClanHintOwnerLeave();
  static Text GetClanRankUpButton(const TextArg& rank);  // "Raise to Bosun"
  static Text GetClanRankDownButton(const TextArg& rank);
  static Text GetClanKickButton();
  static Text GetTimeActiveLabel();                               // "… Without them, it ends on", before a date
  static Text GetClanBuildName(const TextArg& type);
  static Text GetClanNeedForUpgrade();
  static Text GetClanNeedForBuild();
  static Text GetClanTopReview(const TextArg& type);
  static Text GetClanHintCreate();
  static Text GetClanRoomAfterUpgradeLabel(const TextArg& gain);  // the gain: "+2% damage"
  static Text GetClanRoomAfterBuildLabel(const TextArg& gain);
  static Text GetClanHintLockBuilding();
  static Text GetClanHintLockRank();
  static Text GetClanHintLockSave();
  static Text GetClanSpeedupTime(const TextArg& time);
  static Text GetClanRoomBuildButton();
  static Text GetClanRoomUpgradeButton();
  static Text GetClanHintPlayerInClan();
  static Text GetClanHintLockJoin();
  static Text GetClanHintIsFullJoin();
  static Text GetClanHintSmallLevelJoin();
  static Text GetClanHintMaxRequestsJoin();
  static Text GetClanHintLimitSuperusers();
  static Text GetClanTopMenuName(const TextArg& type);
  static Text GetClanHintSpeedup();
  static Text GetClanHintInvite();
  static Text GetClanHintRequestNone();
  static Text GetClanType(const TextArg& type);
  // Returns an automatic message of the clan's chat. `first` and `second` replace {0} and {1} in the text, and may
  // be empty.
  static Text GetChatMessage(const TextArg& type, const TextArg& first, const TextArg& second);

  // The texts of confirmation dialogs: title, question and button.
  static Text GetResetTalentConfirmTitle();
  static Text GetResetTalentConfirmText();
  static Text GetChangeNickConfirmTitle();
  static Text GetChangeNickConfirmText();
  static Text GetChangeNickConfirmButton();
  static Text GetConfirmSellHeader();
  static Text GetConfirmSellGadgetReview();
  static Text GetConfirmSellJewelryReview();
  static Text GetConfirmSellEquipmentReview();
  static Text GetConfirmSkipOfferHeader();
  static Text GetConfirmSkipOfferReview();
  static Text GetConfirmSkipOfferButton();
  static Text GetConfirmExitBattleHeader();
  static Text GetConfirmExitBattleReview(BattleType type);
  static Text GetConfirmExitBattleButton();
  static Text GetConfirmChangeAccountHeader();
  static Text GetConfirmChangeAccountReview(const TextArgs& args);
  static Text GetConfirmChangeAccountButton();
  static Text GetConfirmDeleteFriendHeader();
  static Text GetConfirmDeleteFriendReview();
  static Text GetConfirmDeleteFriendButton();
  static Text GetConfirmDownRankHeader();
  static Text GetConfirmDownRankReview();
  static Text GetConfirmDownRankButton();
  static Text GetConfirmLeaveClanHeader();
  static Text GetConfirmLeaveClanReview();
  static Text GetConfirmLeaveClanButton();
  static Text GetConfirmDeleteClanHeader();
  static Text GetConfirmDeleteClanReview();
  static Text GetConfirmDeleteClanButton();
  static Text GetConfirmUpRankHeader();
  static Text GetConfirmUpRankReview();
  static Text GetConfirmUpRankButton();
  static Text GetConfirmOwnerRankHeader();
  static Text GetConfirmOwnerRankReview();
  static Text GetConfirmOwnerRankButton();
  static Text GetConfirmClanKickHeader();
  static Text GetConfirmClanKickReview();
  static Text GetConfirmClanKickButton();
  static Text GetConfirmResetHuntHeader();
  static Text GetConfirmResetHuntReview();
  static Text GetConfirmResetHuntButton();
  static Text GetConfirmResetEventmapHeader();
  static Text GetConfirmResetEventmapReview();
  static Text GetConfirmResetEventmapButton();

  // Sign-in to the game service of the app store.
  static Text GetPlayMarketGoogleHeader();
  static Text GetPlayMarketGoogleDescr();
  static Text GetPlayMarketGameCenterHeader();
  static Text GetPlayMarketGameCenterDescr();
};
