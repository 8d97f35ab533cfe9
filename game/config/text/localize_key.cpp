/*
 * Turns short arguments such as an id, a type or a rarity into the keys of the language table, and
 * fetches the texts through JsonLocalization. Most functions only join a fixed prefix, the
 * argument and sometimes a suffix, so each key that can arise this way needs an entry in every
 * language. A missing entry isn't an error: the player then sees the key itself, and Get logs it.
 * Where a text may be missing on purpose, the code asks JsonLocalization::Extra instead, which
 * returns "". Nothing is cached here, so a caller must ask again after the language has changed.
 */
#include "game/config/text/localize_key.h"

#include "engine/core/language.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"

namespace {
// Doesn't touch placeholders: "Level {0}" comes back with its braces. Numbered, GetBonusGain and
// GetBonusNumber rely on this, because they examine the words before a value is filled in.
Text Localize(const Text& key) { return JsonLocalization::Localize(key); }
// Fills {0}, {1} and so on with the values in their order. A value without a placeholder is
// dropped silently: the text "lvl" with the value 3 stays "lvl". Numbered exists for the texts
// where the number must not get lost like this.
Text Localize(const Text& key, const TextArgs& values) { return JsonLocalization::Instance().Get(key, values); }

// Returns a text with one or two numbers: "Level {0}" becomes "Level 3". In some languages, the text has no
// placeholder, for example "lvl". The numbers are then written before the text: "3 lvl" or "3-5 lvl".
Text Numbered(const Text& key, const TextArgs& numbers) {
  // If the language lacks the text, `words` is the key. It has no placeholder, so the result is
  // then the number followed by the key, as in "3 Popup.level_label".
  Text words = Localize(key);
  Text filled = JsonLocalization::Fill(words, numbers);
  // Fill leaves a text alone if none of its placeholders has a value, so a difference means that
  // at least one number was put in. One is enough: "from {0}" with 3 and 5 becomes "from 3" and is
  // returned without the 5.
  bool hasPlaces = filled != words;
  if (hasPlaces) return filled;

  // front() requires a list that isn't empty. The callers in this file pass one or two numbers.
  Text range = numbers.front().text;
  // Only the first and the last number are used, so a third one in the middle would not appear.
  if (numbers.size() > 1) range += "-" + numbers.back().text;
  return range + " " + words;
}
}  // namespace

// A TextArg can be made from a number as well as from a text, and `.text` is what goes into the
// key. The id 7 leads to "BattleBanner.name.id_7".
Text LocalizeKey::GetBannerName(const TextArg& id) { return Localize("BattleBanner.name.id_" + id.text); }
Text LocalizeKey::GetCollectionName(const TextArg& key) { return Localize("Collection.name." + key.text); }
Text LocalizeKey::GetDuelEmblemName(const TextArg& type) { return Localize("DuelEmblem." + type.text); }
// Both overloads build keys of the same form. If nameOf returns the same name for a RarityType and
// a GlovesType, the two share one text, and a change to it shows in both places.
Text LocalizeKey::GetRarityName(RarityType type) { return Localize("Rarity." + nameOf(type) + "_name"); }
Text LocalizeKey::GetRarityName(GlovesType type) { return Localize("Rarity." + nameOf(type) + "_name"); }
Text LocalizeKey::GetArtifactsName(const TextArg& id) { return Localize("Artifacts.name." + id.text); }
// Looks for the special text first and falls back to the common one. For the id 12 and the value
// 1, it tries "Artifacts.info.12_single", then "Artifacts.info.12". The search for ">1<" includes
// both brackets, so that a coloured 10 or 21 doesn't count as 1.
Text LocalizeKey::GetArtifactsInfo(const TextArg& id, const TextArg& val) {
  // Some artifacts have another text for the number 1: "Breaks 1 crate". The number may stand between colour tags.
  bool isOne = val.text == "1" || val.text.contains(">1<");
  // This must be Extra, not Localize. For a missing text, Localize returns the key, which is never
  // empty, so the fallback in the next line would never be used.
  Text single = isOne ? JsonLocalization::Extra("Artifacts.info." + id.text + "_single", {val}) : "";
  return single.empty() ? Localize("Artifacts.info." + id.text, {val}) : single;
}
Text LocalizeKey::GetLeagueName(const TextArg& keyword) { return Localize("League." + keyword.text + "_name"); }
Text LocalizeKey::GetChestReview(const TextArg& type) { return Localize("Popup.ChestInfo." + type.text + "_review"); }
Text LocalizeKey::GetChestName(const TextArg& type) { return Localize("Chest.Name." + type.text); }
Text LocalizeKey::GetSlotType(const TextArg& type) { return Localize("Popup.Inventory.slot_" + type.text + "_name"); }
Text LocalizeKey::GetGlovesName(const TextArg& key) { return Localize("Gloves.Name." + key.text); }
Text LocalizeKey::GetResourceName(const TextArg& type) {
  // The capitals are made after the lookup, because keys are case-sensitive. If the text is
  // missing, the key itself appears in capitals.
  return upperCase(Localize("Resource." + type.text + "_name"));
}
Text LocalizeKey::GetCharacterName(const TextArg& name) { return Localize("Character." + name.text); }
Text LocalizeKey::GetLocation(const TextArg& location) { return Localize("Location." + location.text); }
Text LocalizeKey::GetBonusName(const TextArg& key) { return upperCase(Localize("Bonus." + key.text + "_name")); }
// The order of the parts is fixed: key, figure, rarity. All three parameters have the same type,
// so the compiler accepts swapped arguments, and the mistake shows only as a key on the screen.
Text LocalizeKey::GetGadgetName(const TextArg& key, const TextArg& figure, const TextArg& rarity) {
  return Localize("Gadget." + key.text + "_" + figure.text + "_" + rarity.text);
}
// Here the type comes before the key, whereas GetEquipmentName starts with the key and puts the
// slot second.
Text LocalizeKey::GetJewelryName(const TextArg& type, const TextArg& key, const TextArg& rarity) {
  return Localize("Jewelry." + type.text + "_" + key.text + "_" + rarity.text);
}
Text LocalizeKey::GetEquipmentName(const TextArg& key, const TextArg& slot, const TextArg& rarity) {
  return Localize("Equipment." + key.text + "_" + slot.text + "_" + rarity.text);
}
// `value` replaces {0} and needn't be a single number. GetBonusGain passes a whole range such as
// "4% › +7".
Text LocalizeKey::GetBonusDescription(const TextArg& name, const TextArg& value) {
  return Localize("Perk." + name.text, {value});
}
// Shows the step from the old bonus to the new one, but only for a real increase. From 4 to 7
// gives both numbers. From 0 to 7, from 7 to 7 or from 7 to 4 gives only the new one, in the usual
// description.
Text LocalizeKey::GetBonusGain(const TextArg& name, int oldBonus, int newBonus) {
  bool isStronger = oldBonus > 0 && newBonus > oldBonus;
  if (!isStronger) return GetBonusDescription(name, newBonus);

  // From the words "+{0}% critical chance", this makes "+4% › +7% critical chance". The words already contain the
  // first "+" and the last "%". So the text that replaces {0} is "4% › +7".
  Text words = Localize("Perk." + name.text);
  // The sign must directly follow the placeholder. With "{0} %", which has a space, nothing is
  // added after the old number, and the result is "4 › 7 %".
  const char* percentAfterOld = words.contains("{0}%") ? "%" : "";
  const char* plusBeforeNew = words.contains("+{0}") ? "+" : "";
  // With 4, 7 and the words "+{0}% critical chance", this is "4% › +7". With "{0} armour", both
  // signs are empty, and it is "4 › 7".
  Text bothBonuses = fmt::format("{}{} › {}{}", oldBonus, percentAfterOld, plusBeforeNew, newBonus);
  return GetBonusDescription(name, bothBonuses);
}

// Returns the number with the signs that surround it in the description, but without the words:
// "+{0}% critical chance" and 7 give "+7%". If the text is missing, `words` is the key, which has
// no {0}, and the bare number remains.
Text LocalizeKey::GetBonusNumber(const TextArg& name, int bonus) {
  Text words = Localize("Perk." + name.text);
  const char* plus = words.contains("+{0}") ? "+" : "";
  const char* percent = words.contains("{0}%") ? "%" : "";
  return fmt::format("{}{}{}", plus, bonus, percent);
}

Text LocalizeKey::GetMapObjectName(const TextArg& name) { return Localize("Popup.MapObject." + name.text + "_header"); }
Text LocalizeKey::GetMapObjectReview(const TextArg& name) {
  return Localize("Popup.MapObject." + name.text + "_review");
}
Text LocalizeKey::GetBoosterName(const TextArg& key) { return Localize("Booster." + key.text + "_name"); }
// In spite of its name, `args` is one value, which replaces {0}. GetBoosterDescr takes a whole
// list.
Text LocalizeKey::GetBoosterReview(const TextArg& key, const TextArg& args) {
  return Localize("Booster." + key.text + "_review", {args});
}
Text LocalizeKey::GetBoosterDescr(const TextArg& key, const TextArgs& vars) {
  return Localize("Booster." + key.text + "_descr", vars);
}
Text LocalizeKey::GetTowerName(TowerType type) { return Localize("Tower.name." + nameOf(type)); }
Text LocalizeKey::GetDayName(DayType type) { return Localize("Day.name." + nameOf(type)); }

// Goes through Numbered, because some languages have no placeholder in this text. A plain Localize
// would lose the level there.
Text LocalizeKey::GetLevel(const TextArg& level) { return Numbered("Popup.level_label", {level}); }
Text LocalizeKey::EveryHourLabel() { return Localize("Popup.every_hour_label"); }
Text LocalizeKey::GetHeaderUpgrade(const TextArg& type) {
  return Localize("Popup.Inventory.upgrade_" + type.text + "_header");
}
Text LocalizeKey::GetItemProfitLabel(const TextArg& key) {
  return Localize("Offer.Template.upgrade_" + key.text + "_label");
}
Text LocalizeKey::GetPremiumExpireAt() { return Localize("Premium.ExpireAt"); }
Text LocalizeKey::GetTimeActivity() { return Localize("Popup.Main.Map.activity_time_label"); }
Text LocalizeKey::GetTime(const TextArg& v) { return Localize("Time." + v.text); }

Text LocalizeKey::GetLockActivity(const TextArg& lockLevel) {
  return Localize("Popup.Main.Map.activity_lock_label", {lockLevel});
}
// The space at the start belongs to the result, even if the text is missing. A caller that shows
// this text on its own gets the space too. GetTalentSelect and GetTopWinnerLabel do the same.
Text LocalizeKey::GetAlertAdsNotAvailable() { return " " + Localize("Hint.ads_not_available"); }
Text LocalizeKey::GetAlertEquipmentEmpty() { return Localize("Hint.equipment_empty"); }
Text LocalizeKey::GetAlertGadgetEmpty() { return Localize("Hint.gadget_empty"); }
Text LocalizeKey::GetAlertJewelryEmpty() { return Localize("Hint.jewelry_empty"); }
Text LocalizeKey::GetHintNotValorMarks() { return Localize("Hint.no_valor_marks"); }
Text LocalizeKey::GetHintNotDuelsTrophies() { return Localize("Hint.no_duels_trophies"); }
Text LocalizeKey::GetAlertCopyId() { return Localize("Hint.copy_id"); }
// This key is in the group "Friends.Hint", not in "Hint" like those of the neighbouring alerts.
Text LocalizeKey::GetAlertCopyInviteLink() { return Localize("Friends.Hint.LinkCopied"); }
Text LocalizeKey::GetAlertDayAdsLimit(const TextArg& count) { return Localize("Hint.ads_daily_limit", {count}); }
Text LocalizeKey::GetAlertAdsMaximumEnergy() { return Localize("Hint.ads_maximum_energy"); }
Text LocalizeKey::GetAlertInvalidNickname() { return Localize("Hint.invalid_nickname"); }
Text LocalizeKey::GetAlertSmallNickname() { return Localize("Hint.small_nickname"); }
Text LocalizeKey::GetAlertClaimAllStar() { return Localize("Hint.lock_claim_star"); }
Text LocalizeKey::GetLockLevel(const TextArg& level) { return Localize("Hint.lock_level", {level}); }

Text LocalizeKey::GetAnomalyName(const TextArg& type) { return Localize("Anomaly.name." + type.text); }
Text LocalizeKey::GetAnomalyInfo(const TextArg& type) { return Localize("Anomaly.info." + type.text); }
Text LocalizeKey::GetHintBannerEmpty() { return Localize("Hint.battle_banner_empty"); }
Text LocalizeKey::GetHintBossBuff(const TextArg& type, const TextArgs& vars) {
  return Localize("Buff.boss." + type.text, vars);
}
// Expects a finished text in the current language, not a key. Cuts it at the first colon, so "Hits
// you back: after every …" gives "Hits you back". Returns "" if there is no colon, so translations
// of such hints must keep a plain ":" after the name.
Text LocalizeKey::NameInHint(const Text& hint) {
  auto colon = hint.find(':');
  bool hasName = colon != Text::npos;  // as in "Hits you back: after every …"
  return hasName ? hint.substr(0, colon) : "";
}
Text LocalizeKey::GetDebuffBossName(const TextArg& key, const TextArg& val) {
  return Localize("Debuff.boss." + key.text, {val});
}
Text LocalizeKey::GetAlertLockUseBooster() { return Localize("Hint.lock_use_booster"); }
Text LocalizeKey::GetLockBoosterLimit(const TextArg& limit) { return Localize("Hint.lock_booster_limit", {limit}); }
Text LocalizeKey::GetDayReviveLimit(const TextArg& limit) { return Localize("Hint.day_revive_limit", {limit}); }
// Shares the prefix "Battle.Hint." with GetHitSpecial and GetHitAttack. A key that starts with
// "special_" or "attack_" would therefore find one of their texts.
Text LocalizeKey::GetBossBonusIndicator(const TextArg& key) { return Localize("Battle.Hint." + key.text); }
Text LocalizeKey::GetLevelComplete(const TextArg& level) { return Localize("Popup.Win.level_complete_label", {level}); }
Text LocalizeKey::GetBattleMapComplete(const TextArg& type) {
  return Localize("Popup.Win." + type.text + "_complete_label");
}
Text LocalizeKey::GetBattleEventMapComplete(const TextArg& key) {
  return Localize("Popup.Win.eventmap_" + key.text + "_complete_label");
}
Text LocalizeKey::GetHitSpecial(const TextArg& v) { return Localize("Battle.Hint.special_" + v.text); }
Text LocalizeKey::GetHitAttack(const TextArg& v) { return Localize("Battle.Hint.attack_" + v.text); }
Text LocalizeKey::GetAlertBattleGadgetSlot() { return Localize("Hint.battle_gadget_slot"); }
Text LocalizeKey::GetAlertBattleBoosterButton() { return Localize("Hint.battle_booster_button"); }
Text LocalizeKey::GetHintPVPTurnEnemy() { return Localize("Hint.Battle.pvpmove_enemy"); }
Text LocalizeKey::GetHintPVPTurnPlayer() { return Localize("Hint.Battle.pvpmove"); }

Text LocalizeKey::GetAlertResetTalent() { return Localize("Hint.reset_talent"); }
Text LocalizeKey::GetTalentDescription(const TextArg& v, const TextArg& value) {
  return Localize("Talent.Descr." + v.text, {value});
}
Text LocalizeKey::GetTalentName(const TextArg& v) { return Localize("Talent.Name." + v.text); }
Text LocalizeKey::GetQuestCollectKey() { return Localize("Popup.Quest.key_collect_label"); }
Text LocalizeKey::GetTalentSelect(const TextArg& v) { return " " + Localize("Talent.Descr.select_" + v.text); }
Text LocalizeKey::GetTalentUpgraded() { return Localize("Popup.Talent.upgraded_label"); }
Text LocalizeKey::GetTalentUnlock(const TextArg& needUnlock) {
  return Localize("Popup.Talent.unlock_label", {needUnlock});
}
// The "_id" at the end is a fixed part of the key, not a placeholder: the argument 5 leads to
// "Achievement.Name.5_id". The descriptions of achievements and quests follow the same pattern.
Text LocalizeKey::GetAchievementName(const TextArg& v) { return Localize("Achievement.Name." + v.text + "_id"); }
Text LocalizeKey::GetAchievementDescr(const TextArg& v, const TextArgs& vars) {
  return Localize("Achievement.Descr." + v.text + "_id", vars);
}
Text LocalizeKey::GetQuestDescr(const TextArg& v, const TextArgs& vars) {
  return Localize("Quest.Descr." + v.text + "_id", vars);
}
Text LocalizeKey::GetAchievementMenuName(const TextArg& type) {
  return Localize("Popup.Achievement." + type.text + "_menu");
}
Text LocalizeKey::GetAlertNotTalent() { return Localize("Hint.not_talent"); }

Text LocalizeKey::GetTooltipHuntTrophyReward() { return Localize("Hint.hunt_boss_trophy_reward"); }
Text LocalizeKey::GetResourceEventName(const TextArg& type, const TextArg& evenkey) {
  return Localize("Resource." + type.text + "_" + evenkey.text);
}
// The tower is the last part of the key, after a dot, and `val` replaces {0} in the text.
Text LocalizeKey::GetStoneProgressLabel(TowerType type, const TextArg& val) {
  return Localize("Popup.Tower.BattlePage.progress_label." + nameOf(type), {val});
}
Text LocalizeKey::GetHuntTimeEndLabel() { return "Popup.Main.Home.hunt_time_end_label"; }
Text LocalizeKey::GetHuntTimeStartLabel() { return "Popup.Main.Home.hunt_time_start_label"; }
Text LocalizeKey::GetHuntTimeCompleteLabel() { return "Popup.Main.Home.hunt_time_complete_label"; }

Text LocalizeKey::GetTopWinnerLabel(const TextArg& keyword) {
  return " " + Localize("Popup.TopWinner." + keyword.text + "_label");
}
Text LocalizeKey::GetPlace(const TextArg& place) { return Numbered("Popup.Top.place_label", {place}); }
Text LocalizeKey::GetTopArenaWinnerLabel(const TextArg& place) {
  return Localize("Popup.TopWinner.arena_place_label", {place});
}
// A language can write both places itself, as in "Places {0} to {1}". If it uses only {0}, `to` is
// not shown, because Numbered then regards the text as filled.
Text LocalizeKey::GetPlaces(const TextArg& from, const TextArg& to) {
  return Numbered("Popup.Top.place_fromto_label", {from, to});
}
Text LocalizeKey::GetTopHeader(const TextArg& value) { return Localize("Popup.Top.popup_header", {value}); }
Text LocalizeKey::GetTowerTopReview(const TextArg& type) { return Localize("Popup.TowerTop." + type.text + "_review"); }
Text LocalizeKey::GetDuelsTopReview(const TextArg& type) { return Localize("Popup.DuelsTop." + type.text + "_review"); }
// This key separates its parts by dots, up to ".review", while the reviews of the other tops end
// in "_review".
Text LocalizeKey::GetEventTopReview(const TextArg& type, const TextArg& key) {
  return Localize("Popup.EventTop." + type.text + "." + key.text + ".review");
}
Text LocalizeKey::GetTopMenuName(const TextArg& menuType, const TextArg& topType) {
  return Localize("Top.Menu." + menuType.text + "." + topType.text);
}

Text LocalizeKey::GetClanRank(const TextArg& type) { return Localize("Clan.Rank." + type.text); }
Text LocalizeKey::GetClanHintNoBuilding() { return Localize("Hint.clan_no_buildings"); }
Text LocalizeKey::GetClanHintHasInvite() { return Localize("Hint.clan_has_invited"); }
Text LocalizeKey::GetClanIdLabel() { return Localize("Clans.ClanID"); }
Text LocalizeKey::GetClanHintOwnerLeave() { return Localize("Hint.clan_lock_owner_leave"); }
// `rank` goes into the button's text as it is, without a lookup. The caller has to pass words that
// the player can read, for example the result of GetClanRank.
Text LocalizeKey::GetClanRankUpButton(const TextArg& rank) { return Localize("Clans.Button.RankUp", {rank}); }
Text LocalizeKey::GetClanRankDownButton(const TextArg& rank) { return Localize("Clans.Button.RankDown", {rank}); }
// Uses the same key as GetConfirmClanKickButton, so a new wording changes both buttons.
Text LocalizeKey::GetClanKickButton() { return Localize("Popup.Confirm.clan_kick_button"); }
Text LocalizeKey::GetTimeActiveLabel() { return Localize("Popup.ClanEmblem.time_active_label"); }
Text LocalizeKey::GetClanBuildName(const TextArg& type) { return Localize("ClanBuild.Name." + type.text); }
Text LocalizeKey::GetClanNeedForUpgrade() { return Localize("Clans.ForUpgradeNeed"); }
Text LocalizeKey::GetClanNeedForBuild() { return Localize("Clans.ForBuildNeed"); }
Text LocalizeKey::GetClanTopReview(const TextArg& type) { return Localize("Popup.ClanTop." + type.text + "_review"); }
Text LocalizeKey::GetClanHintCreate() { return Localize("Hint.create_clan"); }
// A gain of 2 replaces {0}, or stands before the words if the language has no placeholder there.
Text LocalizeKey::GetClanRoomAfterUpgradeLabel(const TextArg& gain) {
  return Numbered("Clans.RoomBlock.after_upgrade_label", {gain});
}
Text LocalizeKey::GetClanRoomAfterBuildLabel(const TextArg& gain) {
  return Numbered("Clans.RoomBlock.after_build_label", {gain});
}
Text LocalizeKey::GetClanHintLockBuilding() { return Localize("Hint.clan_lock_building"); }
Text LocalizeKey::GetClanHintLockRank() { return Localize("Hint.clan_lock_rank"); }
Text LocalizeKey::GetClanHintLockSave() { return Localize("Hint.clan_lock_save"); }
Text LocalizeKey::GetClanSpeedupTime(const TextArg& time) {
  return Localize("Clans.Buttons.SpeedUpConstruction", {time});
}
Text LocalizeKey::GetClanRoomBuildButton() { return Localize("Clans.RoomBlock.build_button"); }
Text LocalizeKey::GetClanRoomUpgradeButton() { return Localize("Clans.RoomBlock.upgrade_button"); }
Text LocalizeKey::GetClanHintPlayerInClan() { return Localize("Hint.player_in_clan"); }
Text LocalizeKey::GetClanHintLockJoin() { return Localize("Hint.clan_lock_join"); }
Text LocalizeKey::GetClanHintIsFullJoin() { return Localize("Hint.clan_is_full_join"); }
Text LocalizeKey::GetClanHintSmallLevelJoin() { return Localize("Hint.clan_small_level_join"); }
Text LocalizeKey::GetClanHintMaxRequestsJoin() { return Localize("Hint.clan_max_request_join"); }
Text LocalizeKey::GetClanHintLimitSuperusers() { return Localize("Hint.clan_limit_superusers"); }
Text LocalizeKey::GetClanTopMenuName(const TextArg& type) { return Localize("Popup.Top.menu_" + type.text + "_label"); }
Text LocalizeKey::GetClanHintSpeedup() { return Localize("Hint.clan_buy_speedup"); }
Text LocalizeKey::GetClanHintInvite() { return Localize("Hint.clan_invite"); }
Text LocalizeKey::GetClanHintRequestNone() { return Localize("Hint.request_none"); }
Text LocalizeKey::GetClanType(const TextArg& type) { return Localize("Clans.ClanType." + type.text); }
// Passes on only as many values as the message has, judged by which texts are empty. A placeholder
// without a value stays visible in the message, so the text of each type must fit the values that
// arrive with it.
Text LocalizeKey::GetChatMessage(const TextArg& type, const TextArg& first, const TextArg& second) {
  auto key = "ChatMessage." + type.text;
  // The second value is checked first. If only `first` is empty, both are still passed, so that
  // `second` keeps its place at {1} and {0} becomes empty.
  if (!second.text.empty()) return Localize(key, {first, second});
  if (!first.text.empty()) return Localize(key, {first});
  return Localize(key);
}

Text LocalizeKey::GetResetTalentConfirmTitle() { return Localize("Popup.Confirm.reset_talent_header"); }
Text LocalizeKey::GetResetTalentConfirmText() { return Localize("Popup.Confirm.reset_talent_message"); }
Text LocalizeKey::GetChangeNickConfirmTitle() { return Localize("Popup.Confirm.change_nick_header"); }
Text LocalizeKey::GetChangeNickConfirmText() { return Localize("Popup.Confirm.change_nick_message"); }
Text LocalizeKey::GetChangeNickConfirmButton() { return Localize("Popup.Confirm.change_nick_button"); }
// One header serves the sale of gadgets, jewelry and equipment. Only the review below it differs.
Text LocalizeKey::GetConfirmSellHeader() { return Localize("Popup.Confirm.sell_header"); }
Text LocalizeKey::GetConfirmSellGadgetReview() { return Localize("Popup.Confirm.sell_gadget_review"); }
Text LocalizeKey::GetConfirmSellJewelryReview() { return Localize("Popup.Confirm.sell_jewelry_review"); }
Text LocalizeKey::GetConfirmSellEquipmentReview() { return Localize("Popup.Confirm.sell_equipment_review"); }
Text LocalizeKey::GetConfirmSkipOfferHeader() { return Localize("Popup.Confirm.skip_offer_header"); }
Text LocalizeKey::GetConfirmSkipOfferReview() { return Localize("Popup.Confirm.skip_offer_review"); }
Text LocalizeKey::GetConfirmSkipOfferButton() { return Localize("Popup.Confirm.skip_offer_button"); }
Text LocalizeKey::GetConfirmExitBattleHeader() { return Localize("Popup.Confirm.exit_battle_header"); }
// Joins the common question and the warning for this kind of battle, if the language has one. A
// new BattleType works without a warning: the player then sees only the question.
Text LocalizeKey::GetConfirmExitBattleReview(BattleType type) {
  Text review = Localize("Popup.Confirm.exit_battle_review");

  // For some kinds of battles, the dialog has an additional warning: "Leaving costs rating."
  // Only the text for the campaign contains {0}, which stands for the energy that this battle has cost.
  uint64_t energy = AppSettings::Global()->energy_price_arr().campaign;
  // The energy is passed for each type, which does no harm, because Fill ignores a value without a
  // placeholder. Extra returns "" for a type without a warning. Get would return the key, and the
  // dialog would show it.
  Text warning = JsonLocalization::Extra("Popup.Confirm.exit_" + nameOf(type) + "_review", {energy});
  return warning.empty() ? review : review + " " + warning;
}
Text LocalizeKey::GetConfirmExitBattleButton() { return Localize("Popup.Confirm.exit_battle_button"); }
Text LocalizeKey::GetConfirmChangeAccountHeader() { return Localize("Popup.Confirm.change_account_header"); }
Text LocalizeKey::GetConfirmChangeAccountReview(const TextArgs& args) {
  return Localize("Popup.Confirm.change_account_review", args);
}
Text LocalizeKey::GetConfirmChangeAccountButton() { return Localize("Popup.Confirm.change_account_button"); }
// The dialog for deleting a friend borrows its texts from "Global" and "Friends" instead of
// "Popup.Confirm". A change to "Global.Delete" also affects other places that use this key.
Text LocalizeKey::GetConfirmDeleteFriendHeader() { return Localize("Global.Friends"); }
Text LocalizeKey::GetConfirmDeleteFriendReview() { return Localize("Friends.RemoveFriends"); }
Text LocalizeKey::GetConfirmDeleteFriendButton() { return Localize("Global.Delete"); }
Text LocalizeKey::GetConfirmDownRankHeader() { return Localize("Popup.Confirm.down_rank_header"); }
Text LocalizeKey::GetConfirmDownRankReview() { return Localize("Popup.Confirm.down_rank_review"); }
Text LocalizeKey::GetConfirmDownRankButton() { return Localize("Popup.Confirm.down_rank_button"); }
Text LocalizeKey::GetConfirmLeaveClanHeader() { return Localize("Popup.Confirm.leave_clan_header"); }
Text LocalizeKey::GetConfirmLeaveClanReview() { return Localize("Popup.Confirm.leave_clan_review"); }
Text LocalizeKey::GetConfirmLeaveClanButton() { return Localize("Popup.Confirm.leave_clan_button"); }
Text LocalizeKey::GetConfirmDeleteClanHeader() { return Localize("Popup.Confirm.delete_clan_header"); }
Text LocalizeKey::GetConfirmDeleteClanReview() { return Localize("Popup.Confirm.delete_clan_review"); }
Text LocalizeKey::GetConfirmDeleteClanButton() { return Localize("Popup.Confirm.delete_clan_button"); }
Text LocalizeKey::GetConfirmUpRankHeader() { return Localize("Popup.Confirm.up_rank_header"); }
Text LocalizeKey::GetConfirmUpRankReview() { return Localize("Popup.Confirm.up_rank_review"); }
Text LocalizeKey::GetConfirmUpRankButton() { return Localize("Popup.Confirm.up_rank_button"); }
Text LocalizeKey::GetConfirmOwnerRankHeader() { return Localize("Popup.Confirm.owner_rank_header"); }
Text LocalizeKey::GetConfirmOwnerRankReview() { return Localize("Popup.Confirm.owner_rank_review"); }
Text LocalizeKey::GetConfirmOwnerRankButton() { return Localize("Popup.Confirm.owner_rank_button"); }
Text LocalizeKey::GetConfirmClanKickHeader() { return Localize("Popup.Confirm.clan_kick_header"); }
Text LocalizeKey::GetConfirmClanKickReview() { return Localize("Popup.Confirm.clan_kick_review"); }
Text LocalizeKey::GetConfirmClanKickButton() { return Localize("Popup.Confirm.clan_kick_button"); }
Text LocalizeKey::GetConfirmResetHuntHeader() { return Localize("Popup.Confirm.reset_hunt_header"); }
Text LocalizeKey::GetConfirmResetHuntReview() { return Localize("Popup.Confirm.reset_hunt_review"); }
Text LocalizeKey::GetConfirmResetHuntButton() { return Localize("Popup.Confirm.reset_hunt_button"); }
Text LocalizeKey::GetConfirmResetEventmapHeader() { return Localize("Popup.Confirm.reset_eventmap_header"); }
Text LocalizeKey::GetConfirmResetEventmapReview() { return Localize("Popup.Confirm.reset_eventmap_review"); }
Text LocalizeKey::GetConfirmResetEventmapButton() { return Localize("Popup.Confirm.reset_eventmap_button"); }

// Nothing here checks the platform. The caller chooses between this pair of texts and the one for
// Game Center.
Text LocalizeKey::GetPlayMarketGoogleHeader() { return Localize("Popup.PlayMarket.popup_header"); }
Text LocalizeKey::GetPlayMarketGoogleDescr() { return Localize("Popup.PlayMarket.descr"); }
Text LocalizeKey::GetPlayMarketGameCenterHeader() { return Localize("Popup.GameCenter.popup_header"); }
Text LocalizeKey::GetPlayMarketGameCenterDescr() { return Localize("Popup.GameCenter.descr"); }
